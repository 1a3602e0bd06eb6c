import { groundForWhite } from '@/common/contrast'
import { apiaxios } from '@/common/request'

export interface Banner {
  /** The picture. */
  bannerFile: string
  /** Colour of the page's top while the banner shows. */
  bgColor: string
  show?: boolean | number
  /** A link of the mall that the banner leads to. */
  openUrl?: string
  status?: number
}

/** The banners of the home tab, or of another place. Answers nothing when they could not be had. */
export async function getBanner(display_location?: number) {
  const reply = await apiaxios<{ list?: Banner[] | null }>({
    url: '/banner/getBannerList',
    data: display_location ? { display_location, StatusIsNotNull: true } : undefined,
  })
  if (!reply.ok) return
  const banners = (reply.data.list ?? []).filter(({ status }) => !display_location || status)
  return banners.map(banner => ({ ...banner, bgColor: groundForWhite(banner.bgColor) }))
}

import { groundForWhite } from '@/common/contrast'
import { apiaxios } from '@/common/request'

export interface Banner {
  /** The picture. */
  bannerFile: string
  /** Colour of the page's top while the banner shows. */
  bgColor: string
  show?: boolean | number
}

/** Answers nothing when the banners could not be had. */
export async function getBanner() {
  const reply = await apiaxios<{ list?: Banner[] | null }>({
    url: '/banner/getBannerList',
  })
  if (!reply.ok) return
  const banners = reply.data.list ?? []
  return banners.map(banner => ({ ...banner, bgColor: groundForWhite(banner.bgColor) }))
}

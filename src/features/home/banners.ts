import { apiaxios } from '@/common/request'

export interface Banner {
  /** The picture. */
  bannerFile: string
  /** Colour of the page's top while the banner shows. */
  bgColor: string
  show?: boolean | number
}

export async function getBanner() {
  const reply = await apiaxios<{ list?: Banner[] | null }>({
    url: '/banner/getBannerList',
  })
  return (reply.ok && reply.data.list) || []
}

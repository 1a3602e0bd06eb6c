import { apiaxios } from '@/common/request'

/** The home that a shop composed block by block, as text; empty for a shop without one. */
export async function findComposedHome(shop_id: number) {
  const reply = await apiaxios<{ list?: { components?: string }[] }>({
    url: '/super_diy/getSuper_diyList',
    data: { shop_id, StatusIsNot1: true },
    hideToast: true,
  })
  return reply.ok ? (reply.data.list?.[0]?.components ?? '') : undefined
}

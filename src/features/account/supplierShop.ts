import { apiaxios } from '@/common/request'
import { dialog, toast } from '@/runtime/feedback'

/** How the application of a shop stands whose goods others want to supply. */
export const supplierStates = ['未申请', '已通过', '已驳回', '审核中']
const approved = 1
const underReview = 3

/** There is no record of a shop that never applied. */
export const getShopApplySupplier = (shop_id: number) =>
  apiaxios<{ readdress?: { status: number } | null }>({
    url: '/shop_apply_supplier/getShopApplySupplier',
    data: { shop_id },
  })

/** Answers whether the shop has just applied. */
export async function applyAsSupplierShop(shop_id: number, state?: number) {
  if (state === approved) return toast('已经通过申请')
  if (state === underReview) return toast('已经提交申请')
  const message = '申请成为供应商店铺,其他用户可以申请该店铺的供应商,提供其商品供该商品上架'
  if (!(await dialog({ message }))) return
  const reply = await apiaxios({
    url: '/shop_apply_supplier/createShopApplySupplier',
    method: 'POST',
    data: JSON.stringify({ shop_id, status: underReview }),
    loading: true,
    done: '申请成功',
  })
  return reply.ok
}

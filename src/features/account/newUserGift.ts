import { askMarket } from '@/common/market'
import { apiaxios } from '@/common/request'
import { toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'
import { settings } from '@/store/settings'

interface SignInActivity {
  ID: number
  is_on: boolean
  sign_writing: string
  sign_img: string
}

const shop = settings.fallbackShop

/**
 * Gives a new buyer the points of the sign-in activity: an order that is complete from the start, and a
 * sign-in record for it. Answers whether all of it worked.
 */
export async function grantNewUserGift(uid: number) {
  const isHere = stayingHere()
  /** Who has gone on meanwhile would take it for a failure of what they do now, such as an order. */
  function fail(fault: string) {
    if (isHere()) toast(fault)
    return false
  }

  const found = await askMarket<{ renuis?: SignInActivity }>('findNewUserIntegralSign', {}, 'GET', {
    followUp: true,
    hideToast: true,
    refused: '查找新用户签到活动失败',
    failed: '查找新用户签到活动出错',
  })
  if (!found.ok) return fail(found.msg)
  const activity = found.data.renuis
  if (!activity?.is_on) return false

  const order = await askMarket<{ id?: number }>(
    'createNewUserOrder',
    {
      userID: uid,
      ShopID: shop,
      name: activity.sign_writing,
      GoodBannerImgs: activity.sign_img,
      deliver_method: 3,
      integral_id: activity.ID,
      is_fast: true,
      status: 9,
    },
    'POST',
    {
      followUp: true,
      hideToast: true,
      refused: '创建新用户签到活动订单失败',
      failed: '创建新用户签到活动订单出错',
    },
  )
  if (!order.ok) return fail(order.msg)
  if (!order.data.id) return fail('没有创建新用户签到活动订单id')

  const process = await apiaxios({
    url: '/address/createShop_Address_Process',
    method: 'POST',
    data: JSON.stringify({ order_id: order.data.id, user_id: uid }),
    followUp: true,
    hideToast: true,
    refused: '创建新用户签到活动订单相关失败',
    failed: '创建新用户签到活动订单相关出错',
  })
  if (!process.ok) return fail(process.msg)

  const signed = await askMarket(
    'createNewUserSign',
    { user_id: uid, integral_id: activity.ID, shop_id: shop, order_id: order.data.id },
    'POST',
    {
      followUp: true,
      hideToast: true,
      refused: '添加新用户签到活动记录出错',
      failed: '添加新用户签到活动记录出错',
    },
  )
  return signed.ok || fail(signed.msg)
}

import { computed, reactive, ref } from 'vue'
import { useOnce } from '@/common/useOnce'
import { apiaxios, type Reply } from '@/common/request'
import { buyer, signedIn } from '@/common/session'
import { toast } from '@/runtime/feedback'
import { onShow } from '@/runtime/page'
import { findGoods } from './categoryGoods'
import type { GoodsRecord } from './records'

/** A buyer's favourite. */
export interface Favourite {
  ID: number
  uid: number
  goodId: number
  shopId: number
  /** Of the goods, when a list asks for them. */
  goodName?: string
  goodBannerImgs?: string
  goodMarketPrice?: number
  goodStatus?: number
}

type Goods = Pick<GoodsRecord, 'ID' | 'ShopID'>

export const removeFavourite = (id: number, loading?: string) =>
  apiaxios({
    url: '/user_collect/deleteUser_collect',
    method: 'DELETE',
    data: { id },
    loading,
    done: '取消收藏成功',
  })

/** Whether the goods that a page shows are a favourite of the buyer, and the heart that changes it. */
export function useFavourite(goods: () => Goods) {
  const { isBusy, once } = useOnce({ resumes: false })
  /** The favourite's ID; nothing while there is none. */
  const kept = ref<number>()
  /** What the buyer has just chosen. The heart shows it until the server has answered. */
  const wish = ref<boolean>()
  const isKeep = computed(() => wish.value ?? kept.value !== undefined)
  /** Whether the server's answer is known; without it a favourite could be created twice. */
  let isKnown = false
  let reading: Promise<void> | undefined

  async function askServer() {
    const user = signedIn()
    if (user?.userType !== buyer) return
    const reply = await apiaxios<{ list?: Favourite[] | null }>({
      url: '/user_collect/getUser_collectList',
      data: { uid: user.uid, goodId: goods().ID },
      hideToast: true,
    })
    isKnown = reply.ok
    if (reply.ok) kept.value = reply.data.list?.[0]?.ID
  }
  const read = () => (reading ??= askServer().finally(() => (reading = undefined)))

  async function create(uid: number): Promise<Reply<number>> {
    const { ID } = goods()
    let { ShopID } = goods()
    // The heart can be tapped before the page has its item, and a favourite names the item's shop.
    if (ShopID === undefined) {
      const found = await findGoods(ID)
      if (!found.ok) return found
      ShopID = found.data.reshop_goods?.ShopID
    }
    if (ShopID === undefined) {
      toast('商品已失效')
      return { ok: false, why: 'refused', msg: '' }
    }
    return apiaxios<number>({
      url: '/user_collect/createUser_collect',
      method: 'POST',
      data: JSON.stringify({ uid, goodId: ID, shopId: ShopID }),
      loading: '操作中',
      done: '收藏成功',
    })
  }
  async function change(uid: number, wanted: boolean) {
    if (reading || !isKnown) await read()
    if (!isKnown) return toast('网络异常，请稍后重试')
    if (wanted === (kept.value !== undefined)) return

    const reply = await (wanted ? create(uid) : removeFavourite(kept.value!, '操作中'))
    if (reply.ok) kept.value = wanted ? (reply.data as number) : undefined
    // It may have been done all the same, with its answer lost.
    else isKnown = false
  }

  /** The heart turns at once, and back when it could not be done. */
  async function keep() {
    const user = signedIn()
    if (user && user.userType !== buyer) return toast('当前用户不是买家')
    if (!user) return toast('登录后才能保存收藏')
    await once(async () => {
      wish.value = !isKeep.value
      try {
        await change(user.uid, wish.value)
      } finally {
        wish.value = undefined
      }
    })
  }

  onShow(() => void (isBusy.value || read()))

  return reactive({ isKeep, keep })
}

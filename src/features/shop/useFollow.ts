import { computed, reactive, ref } from 'vue'
import { useOnce } from '@/common/useOnce'
import { buyer, signedIn } from '@/common/session'
import { requireSignIn } from '@/common/requireSignIn'
import { dialog, toast } from '@/runtime/feedback'
import { onPullDownRefresh, onShow } from '@/runtime/page'
import { findcollection, getFocusOrFansCount, insertCollect, updataCollect } from './follows'

/** Whether the buyer follows the shop that a page shows, how many do, and the button that changes it. */
export function useFollow(shop: () => number) {
  const { isBusy, once } = useOnce({ resumes: false })
  /** Missing until the service has told. */
  const isKept = ref<boolean>()
  /** What the button shows while the change is under way. */
  const wish = ref<boolean>()
  const follow = computed(() => wish.value ?? isKept.value ?? false)
  const followTotal = ref<number>()
  let changes = 0

  async function getfollowtype() {
    const user = signedIn()
    if (user?.userType !== buyer) return void (isKept.value = false)
    const before = changes
    const reply = await findcollection({ user_id: user.uid, shop_id: shop() })
    // An answer that was requested before the last change is out of date.
    if (reply.ok && before === changes) isKept.value = reply.data.look === true
  }

  async function getfanslistTotal() {
    const reply = await getFocusOrFansCount(shop())
    if (reply.ok) followTotal.value = reply.data.total ?? 0
  }

  /** Follows the shop, or ends that. */
  async function followtype(user_id: number, wanted: boolean) {
    changes++
    wish.value = wanted
    // Some services would keep a second follow.
    if (isKept.value === undefined) await getfollowtype()
    if (isKept.value === wanted) return void (wish.value = undefined)
    const send = wanted ? insertCollect : updataCollect
    const done = wanted ? '关注成功!' : '已取消关注'
    const texts = { done, refused: '操作失败', failed: '操作出错' }
    const reply = await send({ user_id, shop_id: shop() }, texts)
    if (reply.ok) isKept.value = wanted
    wish.value = undefined
    if (reply.ok) getfanslistTotal()
  }

  async function gofollow() {
    if (!requireSignIn()) return
    const { uid, userType } = signedIn()!
    if (userType !== buyer) return toast('当前用户不是买家')
    await once(async () => {
      const isSure = !follow.value || (await dialog({ title: '提示', message: '确认不再关注该店铺？' }))
      if (isSure) await followtype(uid, !follow.value)
    })
  }

  function load() {
    if (!isBusy.value) getfollowtype()
    getfanslistTotal()
  }
  onShow(load)
  onPullDownRefresh(load)

  return reactive({ follow, followTotal, gofollow })
}

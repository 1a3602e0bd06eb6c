import { apiaxios } from '@/common/request'
import { owner, setStorage, signedIn } from '@/common/session'
import type { ProfileRow } from './profileRows'
import { syncBuyer, syncShop } from './profileSync'

type ProfileField = Pick<ProfileRow, 'field' | 'opt' | 'done' | 'isShared'>

/** Sends one field of a buyer, or of an owner's shop. Answers whether it has changed, here and on the server. */
export async function saveField(
  { field, opt, done = '更新成功', isShared }: ProfileField,
  value: string | number,
) {
  const { userType, userInfo, shopInfo } = signedIn()!
  const isShop = userType === owner
  const ID = isShop ? shopInfo?.ID : userInfo.ID
  const reply = await apiaxios({
    url: isShop ? '/shop/updateShopSpecificUpd' : '/shopuser/updateShopUserSpecificField',
    method: 'PUT',
    data: { ID, opt, [field!]: value },
    loading: true,
    done,
    refused: msg => msg || '更新失败',
    failed: '更改出错',
  })
  const now = signedIn()
  if (!reply.ok || !now) return false

  if (isShop) {
    const shop = { ...now.shopInfo!, [field!]: value }
    setStorage({ shopInfo: { ...shop, avatar: shop.head_img } })
    if (isShared) syncShop({ ...shop, usernames: now.userInfo.userName })
  } else {
    const user = { ...now.userInfo, [field!]: value }
    setStorage({ userInfo: user })
    if (isShared) syncBuyer(user)
  }
  return true
}

/** Answers whether the buyer's account is closed for good. */
export async function closeAccount() {
  const reply = await apiaxios({
    url: '/shopuser/updateShopUserSpecificField',
    method: 'PUT',
    data: { opt: 12, ID: signedIn()!.uid },
    loading: true,
    done: '操作成功',
    refused: '操作失败',
    failed: '操作出错',
  })
  return reply.ok
}

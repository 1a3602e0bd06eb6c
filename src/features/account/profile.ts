import { apiaxios } from '@/common/request'
import { getStorage, setStorage, type ShopRecord, signedIn, type UserRecord } from '@/common/session'
import { emailFault, nicknameFault, shopNameFault } from './checks'
import { syncBuyer, syncShop } from './profileSync'

/** A field that its user may change: `opt` names it to the main server. */
export interface ProfileField<R> {
  name: keyof R & string
  opt: number
  title: string
  hint?: string
  maxlength?: number
  check?: (text: string) => string | undefined
  /** The messaging service keeps a copy. */
  isShared?: boolean
}

export const buyerFields = {
  nickname: {
    name: 'nickname',
    opt: 1,
    title: '修改昵称',
    hint: '昵称只允许中文、数字、英文、-、_组成，长度为2-20位。',
    maxlength: 20,
    check: nicknameFault,
    isShared: true,
  },
  email: { name: 'email', opt: 3, title: '修改电子邮箱', maxlength: 50, check: emailFault },
  gender: { name: 'gender', opt: 4, title: '修改性别' },
  avatar: { name: 'avatar', opt: 6, title: '修改头像', isShared: true },
} satisfies Record<string, ProfileField<UserRecord>>

export const shopFields = {
  name: {
    name: 'name',
    opt: 7,
    title: '修改店铺名称',
    hint: '店铺名称只允许中文、数字、英文组成，长度为2-20位。',
    maxlength: 20,
    check: shopNameFault,
    isShared: true,
  },
  picture: { name: 'head_img', opt: 6, title: '修改头像', isShared: true },
  person: { name: 'responsible_person_name', opt: 11, title: '修改负责人' },
  email: { name: 'responsible_person_email', opt: 12, title: '修改电子邮箱' },
} satisfies Record<string, ProfileField<ShopRecord>>

async function send(url: string, data: object) {
  const reply = await apiaxios({
    url,
    method: 'PUT',
    data,
    loading: true,
    done: '更新成功',
    refused: msg => msg || '更新失败',
    failed: '更改出错',
  })
  return reply.ok
}

/** Answers whether the buyer's record has changed, here and on the server. */
export async function saveBuyer({ name, opt, isShared }: ProfileField<UserRecord>, value: string | number) {
  const userInfo = { ...signedIn()!.userInfo, [name]: value }
  if (!(await send('/shopuser/updateShopUserSpecificField', { ...userInfo, opt }))) return false
  setStorage({ userInfo })
  if (isShared) syncBuyer(userInfo)
  return true
}

/** The same for the record of the owner's shop. */
export async function saveShop({ name, opt, isShared }: ProfileField<ShopRecord>, value: string) {
  const { phone, userName: usernames } = signedIn()!.userInfo
  const shopInfo = { ...getStorage('shopInfo')!, [name]: value }
  const owner = { uid: shopInfo.ID, mobile: phone, phone, usernames }
  if (!(await send('/shop/updateShopSpecificUpd', { ...shopInfo, ...owner, opt }))) return false
  setStorage({ shopInfo: { ...shopInfo, avatar: shopInfo.head_img } })
  if (isShared) syncShop({ ...shopInfo, usernames })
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

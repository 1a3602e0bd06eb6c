import { apiaxios, type Reply, withReason } from '@/common/request'
import { buyer, currentUser, owner, setStorage, signedIn, type User } from '@/common/session'
import { findShop } from '@/features/shop/shopInfo'
import { hideLoading, showLoading, toast } from '@/runtime/feedback'
import { wait } from '@/runtime/wait'
import type { ProfileRow } from './profileRows'
import { syncBuyer, syncShop } from './profileSync'
import { findOwnRecord } from './useUser'

type ProfileField = Pick<ProfileRow, 'field' | 'opt' | 'done' | 'isShared'>
type Value = string | number

const texts = { refused: (msg: string) => msg || '更新失败', failed: '更改出错' }
const reading = { ...texts, retry: true }

/** The record in an answer. Without one there is nothing to send back, which the user is told. */
function recordOf<Data, T>(reply: Reply<Data>, read: (data: Data) => T | undefined) {
  const record = reply.ok ? read(reply.data) : undefined
  if (reply.ok && !record) toast('更新失败')
  return record
}

/** Answers whether the record is stored and its user still signed in. */
async function put(user: User, url: string, record: object, { opt, done = '更新成功' }: ProfileField) {
  const isSignedIn = () => signedIn()?.utoken === user.utoken
  if (!isSignedIn()) return false
  const reply = await apiaxios({ url, method: 'PUT', data: { ...record, opt }, done, ...texts })
  return reply.ok && isSignedIn()
}

async function saveBuyer(user: User, row: ProfileField, value: Value) {
  const found = recordOf(await findOwnRecord(buyer, user.uid, reading), record => record)
  if (!found) return false

  const userInfo = { ...found, [row.field!]: value }
  if (!(await put(user, '/shopuser/updateShopUserSpecificField', userInfo, row))) return false
  setStorage({ userInfo })
  if (row.isShared) syncBuyer(userInfo)
  return true
}

async function saveShop(user: User, row: ProfileField, value: Value) {
  const [ownerReply, shopReply] = await Promise.all([
    findOwnRecord(owner, user.uid, reading),
    findShop({ ID: user.shopID, is_admin: true }, reading),
  ])
  const account = recordOf(ownerReply, record => record)
  const found = recordOf(shopReply, ({ reshop }) => reshop)
  if (!account || !found) return false

  const shop = { ...found, [row.field!]: value, usernames: account.userName }
  const record = { ...shop, uid: shop.ID, mobile: account.phone, phone: account.phone }
  if (!(await put(user, '/shop/updateShopSpecificUpd', record, row))) return false
  setStorage({ shopInfo: { ...shop, avatar: shop.head_img } })
  if (row.isShared) syncShop(shop)
  return true
}

/** One change after the other: of two at once, the later would write back what the earlier has replaced. */
let lastSave: Promise<unknown> = Promise.resolve()

/**
 * Changes one field of a buyer, or of an owner's shop, and answers whether that worked. The server stores the whole
 * record that it gets, so the record is read anew first: the session's copy may be out of date.
 */
export async function saveField(row: ProfileField, value: Value) {
  const user = currentUser()!
  const save = () => (user.userType === owner ? saveShop : saveBuyer)(user, row, value)
  const saving = lastSave.then(save, save)
  lastSave = saving
  // One indicator for both requests, long enough not to flash.
  showLoading()
  const [isSaved] = await Promise.all([saving, wait(500)])
  hideLoading()
  return isSaved
}

/** Answers whether the buyer's account is closed for good. */
export async function closeAccount() {
  const reply = await apiaxios({
    url: '/shopuser/updateShopUserSpecificField',
    method: 'PUT',
    data: { opt: 12, ID: signedIn()!.uid },
    loading: true,
    done: '操作成功',
    refused: withReason('操作失败'),
    failed: '操作出错',
  })
  return reply.ok
}

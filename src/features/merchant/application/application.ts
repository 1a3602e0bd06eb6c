import { linksOf } from '@/common/photos'
import { apiaxios, formHeaders, type Reply, withReason } from '@/common/request'
import type { ShopRecord, UserRecord } from '@/common/session'
import type { Applicant } from '@/features/shop/shopAudit'
import { toast } from '@/runtime/feedback'
import { type Application, flagship, paperNames, stepsOf, unused } from './fields'
import type { StoreType } from './storeTypes'

const underReview = 1

interface SmsProof {
  smsCodeId: number
  smsCode: string
}

/**
 * Why the typed SMS code can't be accepted, or nothing. A server that does not name the code it has sent checks it at
 * the registration instead.
 */
export async function findCodeFault({ smsCodeId, smsCode }: SmsProof) {
  const reply = await apiaxios<{ reverify_code?: { code?: string | number } }>({
    url: '/verify_code/findVerify_code',
    data: { ID: smsCodeId },
    retry: true,
    hideToast: true,
    refused: withReason('手机验证码获取失败'),
    failed: '手机验证码获取错误',
  })
  if (!reply.ok) return { text: reply.msg, isAboutCode: reply.why === 'refused' }
  const sent = String(reply.data.reverify_code?.code ?? '')
  if (sent && sent !== smsCode) return { text: '手机验证码输入错误', isAboutCode: true }
}

/** Whether no other shop has the name, which the user hears when one has; nothing when it can't be learned. */
export async function isNameFree(name: string, applicant?: Applicant) {
  const reply = await apiaxios<{ list?: ShopRecord[] }>({
    url: '/shop/getShopList',
    data: { name, notFuzzy: true },
    loading: true,
  })
  if (!reply.ok) return
  const isTaken = reply.data.list?.some(({ ID }) => ID !== applicant?.ID) ?? false
  if (isTaken) toast('店铺名字已被使用')
  return !isTaken
}

/** Makes the owner's account with a shop that still has to be applied for. */
export async function register(
  { name, account, mobile, password }: Application,
  proof: SmsProof,
): Promise<Reply<Applicant>> {
  const [phone, userName, passWord] = [mobile, account, password].map(text => text.trim())
  const reply = await apiaxios<{ user: UserRecord; token?: string }>({
    url: '/user/shopRegister',
    method: 'POST',
    data: JSON.stringify({
      phone,
      userName,
      nickName: name.trim(),
      passWord,
      authorityId: 888,
      ...proof,
    }),
    // The shop's name may change between two tries: it goes with the application again.
    fingerprint: [phone, userName, passWord].join(),
    loading: true,
  })
  if (!reply.ok) return reply
  // A server that lets applicants go on unsigned gives no token.
  const { user, token = '' } = reply.data
  return { ok: true, data: { ID: user.ShopID!, usernames: userName, mobile: phone, token } }
}

/** The shop's record in an application, without its papers and without fields that this type of shop is not asked. */
function shopOf(type: StoreType, application: Application) {
  const { store_type, shop_type } = type
  const hidden = unused(type, application)
  const asked = stepsOf(type)
    .flat()
    .flatMap(({ fields }) => fields)
    .filter(name => !hidden.includes(name))
  const given = <K extends keyof Application>(...names: K[]) =>
    Object.fromEntries(names.filter(name => asked.includes(name)).map(name => [name, application[name]]))
  const codeName = application.threeone ? 'business_license_no' : 'unified_social_credit_code'
  return {
    name: application.name.trim(),
    mobile: application.mobile.trim(),
    is_drugs: 2,
    audit_status: underReview,
    store_type,
    shop_type,
    ...given('nature_business', 'company_address', 'business_term', 'term_of_validity'),
    ...(asked.includes('credit_code') && { [codeName]: application.credit_code.trim() }),
    papers: paperNames.filter(name => asked.includes(name) && application[name].length),
  }
}

/** Uploads the papers and answers the shop's record with their links; nothing when an upload failed. */
export async function withStoredPapers(type: StoreType, application: Application) {
  const { papers, ...shop } = shopOf(type, application)
  const links = await linksOf(papers.flatMap(name => application[name]))
  if (!links) return
  const letter =
    type.store_type === flagship ? 'first_level_exclusive_power_of_attorney' : 'exclusive_power_of_attorney'
  const stored = papers.map((name, index) => [name === 'power_of_attorney' ? letter : name, links[index]])
  return { ...shop, ...Object.fromEntries(stored) }
}

/** Hands the application in. Answers whether it is under review now. */
export async function apply(shop: object, { ID, token }: Applicant) {
  const reply = await apiaxios({
    url: '/shop/updateShop',
    method: 'PUT',
    header: { 'x-token': token },
    data: { ID, uid: ID, ...shop },
    loading: true,
    done: '提交成功',
    failed: '更新店铺信息失败',
  })
  return reply.ok
}

/** Whether others may supply the shop is decided apart from the shop itself. */
export const askForSuppliers = ({ ID, token }: Applicant, wants: boolean) =>
  apiaxios({
    url: '/shop_apply_supplier/createShopApplySupplier',
    method: 'POST',
    header: { ...formHeaders, 'x-token': token },
    data: JSON.stringify({ shop_id: ID, status: wants ? 3 : 0 }),
    done: wants ? '申请成功' : undefined,
  })

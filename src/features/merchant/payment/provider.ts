import { uploadToImageHost } from '@/common/imageHost'
import { apiaxios, formHeaders, type Reply, withReason } from '@/common/request'
import { toast } from '@/runtime/feedback'
import { stayingHere } from '@/runtime/stack'
import { applicationBody } from './body'
import type { Account } from './fields'
import { bindingStatus, type Progress, type Stage, stepAfter } from './stages'

/** How a shop is known to the payment provider. */
interface Binding {
  status: number
  is_authorization?: number
  task_apply_id?: string
  encryption_address?: string
  auth_address?: string
}

/** The stage with what the page has to know of the record, and says when it comes to this stage. */
export type Standing = Stage & {
  isBound: boolean
  /** The number of the shop's last application. */
  number?: string
  hasLetter: boolean
  text: string
}

/** The provider's id for a picture; nothing when it has not taken it. */
export async function sendImage(file: File) {
  const data = new FormData()
  data.append('file', file)
  const reply = await apiaxios<{ resp?: string }>({
    url: '/payment_form/wechatImageUpload',
    method: 'POST',
    data,
    loading: '上传中',
    refused: withReason('上传失败'),
    failed: '上传失败',
  })
  return reply.ok ? reply.data.resp || undefined : undefined
}

const missing = 1004

/** A letter of which only one address has been stored is still due. */
function hasLetter({ is_authorization, encryption_address, auth_address }: Partial<Binding> = {}) {
  const addresses = [encryption_address, auth_address]
  return is_authorization === 1 && !(addresses.some(Boolean) && addresses.includes(''))
}

/** Where a shop stands, by its record and by what the provider says of the application. */
export async function findStanding(shop_id: number): Promise<Reply<Standing>> {
  const found = await apiaxios<{ rewxshop?: Binding }>({
    url: '/wx_shop/findWxShop',
    data: { shop_id },
    hideToast: true,
  })
  // A refusal means that there is no record, unless the question itself went wrong.
  if (!found.ok && (found.why !== 'refused' || found.code === missing)) {
    toast('请求错误')
    return found
  }
  const binding = found.ok ? found.data.rewxshop : undefined
  const standing = (stage: Stage, text = ''): Reply<Standing> => ({
    ok: true,
    data: {
      ...stage,
      text,
      isBound: Boolean(binding),
      number: binding?.task_apply_id,
      hasLetter: hasLetter(binding),
    },
  })
  if (!binding) return standing({ kind: 'form' })
  if (binding.status === bindingStatus.passed)
    return standing({ kind: 'letter' }, '您已经通过审核,无需再次提交')
  if (binding.status === bindingStatus.unsignable) return standing({ kind: 'form', isNew: true })

  const reply = await apiaxios<{ resp: Progress }>({
    url: '/payment_form/wechatQueryApplicationStatus',
    method: 'POST',
    data: JSON.stringify({ out_request_no: binding.task_apply_id }),
    hideToast: true,
  })
  if (!reply.ok) {
    toast('请求错误')
    return reply
  }
  const { text, stage, status } = stepAfter(reply.data.resp)
  if (status !== undefined && status !== binding.status) {
    await apiaxios({
      url: '/wx_shop/updateStatus',
      method: 'PUT',
      data: { shop_id, status },
      hideToast: true,
    })
  }
  return standing(stage, text)
}

/** Hands an application to the provider; answers its id there. */
export async function submitApplication(account: Account, fingerprint: string) {
  const kind = account.organization_type === '4' ? '' : 'ForEnterprise'
  const reply = await apiaxios<{ resp: { applyment_id: number | string } }>({
    url: `/payment_form/wechatSecondaryMerchantsSettle${kind}`,
    method: 'POST',
    data: JSON.stringify(applicationBody(account)),
    fingerprint,
    loading: true,
    hideToast: true,
  })
  return reply.ok ? { ...reply, data: String(reply.data.resp.applyment_id) } : reply
}

/** Keeps the provider's id with the shop; `isKnown` when the shop has had another one. */
export async function recordApplication(
  shop_id: number,
  { wx_pay_apply_id, task_apply_id }: { wx_pay_apply_id: string; task_apply_id: string },
  isKnown: boolean,
) {
  const { submitted: status } = bindingStatus
  const reply = await apiaxios({
    url: `/wx_shop/${isKnown ? 'update' : 'create'}WxShop`,
    header: formHeaders,
    data: { shop_id, wx_pay_apply_id, task_apply_id, merchant_id: '', status },
    done: '提交成功',
    refused: '微信申请单号同步失败,请联系平台',
    failed: '微信申请单号同步失败,请联系平台',
  })
  return reply.ok
}

/** The letter counts once the provider and the image host have it. */
export async function sendLetter(shop_id: number, file: File) {
  const isHere = stayingHere()
  const [encryption_address, auth_address] = await Promise.all([
    sendImage(file),
    uploadToImageHost(file, 'letters'),
  ])
  if (!encryption_address || !auth_address) {
    toast('上传失败')
    return false
  }
  if (!isHere()) return false
  // The server takes one address in a request.
  const replies = await Promise.all(
    [{ encryption_address }, { auth_address }].map(address =>
      apiaxios({
        url: '/wx_shop/updateStatus',
        method: 'PUT',
        header: formHeaders,
        data: JSON.stringify({ is_authorization: 1, shop_id, ...address }),
        idempotent: true,
        loading: true,
        hideToast: true,
      }),
    ),
  )
  const isStored = replies.every(({ ok }) => ok)
  toast(isStored ? '上传成功' : '上传失败')
  return isStored
}

import { computed, reactive, ref, toRefs } from 'vue'
import { apiaxios } from '@/common/request'
import { useOnce } from '@/common/useOnce'
import { toast } from '@/runtime/feedback'
import { onHide, onShow, useTimers } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import { mobileFault } from './checks'

interface SmsCodeOptions {
  /** Whether a code may go to this number; it tells the user itself when not. */
  mayReceive?: (mobile: string) => Promise<boolean>
  /** Where number and code are typed, such as the values of a form. */
  typed?: { mobile: string; code: string }
}

/** How far the phone's clock is ahead of the page's own, which stands still while the phone sleeps. */
const lead = () => Date.now() - performance.now()

/** A mobile number and the code that proves it: typed by the user, sent and counted down here. */
export function useSmsCode({ mayReceive, typed = reactive({ mobile: '', code: '' }) }: SmsCodeOptions = {}) {
  const { every } = useTimers()
  const smsCodeId = ref(0)
  /** Codes sent so far. */
  const count = ref(0)
  // The code of an earlier tap may have expired.
  const { isBusy: isSending, once } = useOnce({ resumes: false })
  /** When the last code went out, by the page's clock. */
  let sentAt = -Infinity
  const seconds = ref(0)

  const getCodeisWaiting = computed(() => isSending.value || seconds.value > 0)
  const getCodeText = computed(() => {
    if (isSending.value) return '发送中...'
    return seconds.value ? `重新获取(${Math.min(seconds.value, 60)})` : '获取验证码'
  })

  function tick() {
    const passed = performance.now() - sentAt
    // One second more than is shown, so that the server's own minute is over too.
    return (seconds.value = Math.max(0, Math.round(61 - passed / 1000)))
  }

  // The phone may sleep only while the page is out of sight; else its clock was put right.
  let leadBefore = lead()
  onHide(() => (leadBefore = lead()))
  onShow(() => {
    sentAt -= Math.max(0, lead() - leadBefore)
    tick()
  })

  function countDown() {
    sentAt = performance.now()
    tick()
    const stop = every(1000, () => tick() || stop())
  }

  async function send(mobile: string) {
    const reply = await apiaxios<number>({
      url: '/verify_code/getMessageCode',
      method: 'POST',
      data: JSON.stringify({ mobile }),
      loading: '发送中',
      refused: msg => msg || '验证码发送失败',
      failed: '验证码发送出错',
    })
    smsCodeId.value = reply.ok ? reply.data : 0
    if (!reply.ok) return
    toast('验证码已发送，5分钟内有效。')
    count.value++
    countDown()
  }

  async function getCode() {
    if (getCodeisWaiting.value) return
    const { mobile } = typed
    const fault = mobileFault(mobile)
    if (fault) return toast(fault)
    await once(async () => {
      const isHere = stayingHere()
      if (mayReceive && !(await mayReceive(mobile))) return
      // The number may have been corrected meanwhile.
      if (isHere() && typed.mobile === mobile) await send(mobile)
    })
  }

  /** The proof as the main server takes it, beside the number. */
  const proof = () => ({ smsCodeId: smsCodeId.value, smsCode: typed.code.trim() })

  return reactive({ ...toRefs(typed), count, getCodeText, getCodeisWaiting, getCode, proof })
}

export type SmsCode = ReturnType<typeof useSmsCode>

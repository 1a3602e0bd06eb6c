import { reactive, toRefs } from 'vue'
import { useOnce } from '@/common/useOnce'
import { apiaxios } from '@/common/request'
import { buyer, getStorage, owner, ssg, staff, type UserType } from '@/common/session'
import { plainMobile } from '@/common/text'
import { isWeiXin } from '@/runtime/agent'
import { toast } from '@/runtime/feedback'
import { usePage } from '@/runtime/page'
import { stayingHere } from '@/runtime/stack'
import { useAgreement } from './useAgreement'
import { accountFault, codeFault, mobileFault, newAccountFault, passwordFault } from './checks'
import type { SignInHost } from './hosts'
import { loginAfter, type SignInReply } from './loginAfter'
import { loginForOwnNumber } from './ownNumber'
import { isLastUser } from './record'
import type { Share } from '@/features/sharing/share'
import { useSmsCode } from './useSmsCode'
import { askForToken, loginOrRegisterUserForWx } from './weChat'
import { startWebAuthorisation } from './weChatWeb'
import type { SignInMethod } from './welcome'

type Tab = 'password' | 'smsCode'

/** Shop people sign in at one place, whatever they prove themselves with. */
const paths = {
  [buyer]: { password: '/shopuser/loginForUsernameOrMobile', smsCode: '/shopuser/loginOrRegister' },
  [owner]: { password: '/user/shopLogin', smsCode: '/user/shopLogin' },
  [staff]: { password: '/shop_assistant/login', smsCode: '/shop_assistant/login' },
}

/** All ways to sign in. `share` is what led the user here and decides where they go on to. */
export function useSignInForm(host: SignInHost, share: Share, agreed = false) {
  const page = usePage()
  const sms = useSmsCode()
  const agreement = useAgreement(agreed)
  const fields = reactive({
    tab: 'password' as Tab,
    username: '',
    passwd: '',
    /** Buyers sign in here; else shop people do. */
    ishow: true,
    isshopassistant: false,
  })
  const { isBusy, once } = useOnce()

  /** When the tap was made, in unix seconds. */
  let begunAt = 0
  const begin = (work: () => Promise<unknown>) =>
    once(() => {
      begunAt = Date.now() / 1000
      return work()
    })

  async function enter(reply: SignInReply, method: SignInMethod, type: UserType = buyer) {
    const user = (type === owner ? reply.user : reply.reshopuser)!
    // Who went back from a slow sign-in may have signed in as somebody else since, and stays that.
    if ((getStorage('lastLogin') ?? 0) > begunAt && !isLastUser(user, type)) return
    await loginAfter({
      user,
      userType: type,
      token: reply.token,
      isNew: reply.isNewUserFromLoginOrReg ?? false,
      method,
      share,
      host,
      page,
    })
  }

  /** Buyers are also known by their number, however they write it; what can be a name is one. */
  const account = () =>
    fields.ishow && newAccountFault(fields.username) ? plainMobile(fields.username) : fields.username
  const forms = {
    password: {
      fault: () => accountFault(account()) ?? passwordFault(fields.passwd),
      data: () => ({ username: account().trim(), password: fields.passwd.trim(), noCaptcha: true }),
    },
    smsCode: {
      fault: () => mobileFault(sms.mobile) ?? codeFault(sms.code),
      data: () => ({ phone: sms.mobile, ...sms.proof() }),
    },
  }

  async function signIn() {
    const { tab, ishow, isshopassistant } = fields
    const type = ishow ? buyer : isshopassistant ? staff : owner
    if (!agreement.agreed && !(await agreement.ask())) return
    const fault = forms[tab].fault()
    if (fault) return toast(fault)

    const reply = await apiaxios<SignInReply>({
      url: paths[type][tab],
      method: 'POST',
      data: JSON.stringify(forms[tab].data()),
      // A new code for the same number must still learn that the lost try has created the account.
      fingerprint: tab === 'smsCode' ? sms.mobile : undefined,
      loading: true,
      refused: msg => msg || '登录失败(账号、密码、验证码错误)',
      failed: '登录出错',
    })
    if (!reply.ok) return
    if (host.marksNewBuyer) {
      ssg({ isnew: reply.data.isNewUserFromLoginOrReg ?? false, uid: reply.data.reshopuser?.ID })
    }
    await enter(reply.data, tab, type)
  }

  async function signInByOwnNumber() {
    const reply = await loginForOwnNumber()
    if (reply) await enter(reply, 'ownNumber')
  }

  /** The form stays free meanwhile: who leaves the other window open may sign in here by other means. */
  async function signInByOAuth(provider: string) {
    if (!agreement.agreed) {
      toast('请阅读并同意协议')
      if (!(await agreement.ask())) return
    }
    if (isWeiXin()) return startWebAuthorisation(share)
    const isHere = stayingHere()
    const token = await askForToken(provider)
    if (!token || !isHere()) return
    await begin(async () => {
      const reply = await loginOrRegisterUserForWx(token, 'app')
      if (reply.ok) await enter(reply.data, 'weChat')
    })
  }

  return reactive({
    ...toRefs(fields),
    sms,
    agreement,
    isBusy,
    signIn: () => begin(signIn),
    signInByOwnNumber: () => begin(signInByOwnNumber),
    signInByOAuth,
  })
}

export type SignInForm = ReturnType<typeof useSignInForm>

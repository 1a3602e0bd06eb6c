import { buyer, owner, signedIn, type UserRecord } from '@/common/session'
import { getAddress } from '@/features/address/addresses'
import { independentShop } from '@/features/shop/independence'
import { isShopApproved } from '@/features/shop/shopAudit'
import { getShopInfo } from '@/features/shop/shopInfo'
import { bindShare, type SignedInBuyer } from '@/features/sharing/bindShare'
import type { Share } from '@/features/sharing/share'
import { dialog, toast } from '@/runtime/feedback'
import { back, open, redirect } from '@/runtime/page'
import { closeOthers, goHome, type Page, showAgain, stack, stayingHere, topPage } from '@/runtime/stack'
import { wait } from '@/runtime/wait'
import { activationcoupon } from './activationcoupon'
import { type SignInHost, signInPage } from './hosts'
import { grantNewUserGift } from './newUserGift'
import { syncBuyer, syncShop } from './profileSync'
import { isLastUser, shopOf, writeRecord } from './record'
import { chainPage, homeTab, loginSkipTarget, type Target } from './signInTarget'
import { useUser } from './useUser'
import { giftText, type Greeted, type SignInMethod, welcome } from './welcome'

/** What the main server answers to every kind of sign-in. */
export interface SignInReply {
  token: string
  /** A buyer or a staff member. */
  reshopuser?: UserRecord
  /** A shop's owner. */
  user?: UserRecord
  isNewUserFromLoginOrReg?: boolean
}

interface SignIn extends Omit<Greeted, 'hasGift'> {
  token: string
  share: Share
  host: SignInHost
  /** The page that is left in the end, unless the user has left it before. */
  page: Page
  /** Where the user wanted to go, when that is known better than by the share. */
  target?: Target
}

/** Turns an accepted sign-in into a signed-in app and leads the user on. */
export async function loginAfter(signIn: SignIn) {
  const { user, userType, token, share, host } = signIn
  const isHere = stayingHere()
  if (userType === buyer) await creditShare(signIn)
  if (userType === owner && !(await isShopApproved(user, token))) return

  const home = homeTarget(signIn)
  // The pages of another user, who was signed in before, are closed.
  if (writeRecord(user, userType, token)) {
    if (topPage() === signIn.page) closeOthers()
    else goHome()
  }
  // From here on the user is signed in: whatever can't be read now doesn't hold them up.
  const gift = isRegistration(signIn) ? grantNewUserGift(user.ID) : Promise.resolve(false)
  await soon(gift)
  await soon(userType === buyer ? settleBuyer(user) : settleShop(signIn))

  const shared = signIn.target ?? loginSkipTarget(share, host.target, home)
  // Owners and staff can't use what was shared for buyers.
  const target = userType === buyer ? shared : home
  // One that is still on its way is not promised.
  const hasGift = await Promise.race([gift, false])
  const choice = await greet({ ...signIn, hasGift }, host)
  if (!hasGift) tellLate(gift, signIn.method)
  // A user who has left the signing page meanwhile stays where they are, unless they have just chosen a page.
  if (topPage() !== signIn.page) return choice && open(choice.path)
  // Who has closed the sheet in which they signed in goes on with the page below it.
  if (isHere()) leave(host, choice ?? target)
  else showAgain()
}

const syncTexts = {
  done: '同步至服务2成功',
  refused: '同步至服务2失败',
  failed: '同步至服务2出错',
}

/** A first sign-in by password is no registration: the account was made before, and had its gifts then. */
const isRegistration = ({ userType, isNew, method }: SignIn) =>
  userType === buyer && isNew && method !== 'password'

/** A server that doesn't answer holds nobody up for long: its work goes on beside them. */
const soon = <T>(work: Promise<T>) => Promise.race([work, wait(5000)])

async function credit(share: Share, buyer: SignedInBuyer, ownShareToo?: boolean) {
  const reply = await soon(bindShare(share, buyer, ownShareToo))
  if (reply) toast(reply.ok ? '绑定分享信息成功' : `绑定出错(${reply.msg})`)
}

async function creditShare(signIn: SignIn) {
  const { share, host } = signIn
  if (!share.from) await credit(share, signIn, host.bindsOwnShare)
  if (isRegistration(signIn) && (!share.from || host.activatesCouponFromShop)) activationcoupon(signIn, share)
}

async function settleBuyer(user: UserRecord) {
  const steps = [syncBuyer(user, syncTexts), getAddress(user.ID)]
  if (user.shop_id) steps.push(getShopInfo(user.shop_id, buyer))
  await Promise.all(steps)
}

async function settleShop({ user, userType }: SignIn) {
  const shop = await getShopInfo(shopOf(user, userType), userType)
  if (shop.ok && shop.data.reshop && userType === owner) {
    await syncShop({ usernames: user.userName, ...shop.data.reshop }, syncTexts)
    await wait(500)
  }
}

/** Says how it went. Answers the user's own page when they choose to go there first. */
async function greet(greeted: Greeted, { ending, cheers }: SignInHost): Promise<Target | undefined> {
  const { text, isUrgent } = welcome(greeted)
  if (cheers) toast('登录成功', { duration: 1000, icon: 'success' })
  if (ending === 'choice' && isUrgent) {
    const choice = '点击“确定”跳转到【我的】-【个人信息】。点击“取消”继续进行其他跳转。'
    const agreed = await dialog({ title: '提示', message: text + choice })
    return agreed ? { path: '/pages/tabBar/user/userinfo' } : undefined
  }
  if (ending === 'notice' && greeted.hasGift) {
    await dialog({ title: '提示', message: text, alert: true })
    return
  }
  // The hint to set a first password takes longer to read. The toast stays when the next page opens.
  toast(text, { duration: isUrgent ? 5000 : 1000 })
  await wait(500)
}

/** Tells of a gift that came too late for the greeting, once that has been read. */
async function tellLate(gift: Promise<boolean>, method: SignInMethod) {
  const [hasGift] = await Promise.all([gift, wait(5000)])
  if (hasGift) toast(giftText(method), { duration: 5000 })
}

function homeTarget({ host, page, user, userType }: SignIn): Target {
  if (!host.knowsOtherHomes) return homeTab
  const below = stack[stack.indexOf(page) - 1]
  if (below && isLastUser(user, userType)) return below
  const shopid = independentShop()
  return shopid ? { path: '/pages/shop/shophome/samehome', query: { shopid } } : homeTab
}

function leave(host: SignInHost, target: Target) {
  const below = stack.at(-2)
  // The page on which the session ran out still has what was typed there.
  if (target === below) return back()
  // A chain's page starts anew for who has signed in; others with parameters are opened for that.
  const isAsWanted = !target.query || (target.path === chainPage && target.query.id === below?.query.id)
  if (!host.staysBelow && below?.path === target.path && isAsWanted) return back()
  const go = host.staysBelow ? open : redirect
  go(target.path, target.query)
}

/**
 * A buyer who is signed in already and follows a share to where others sign in: it is credited, and on they go.
 * Whose session has run out stays on this page: the share is credited when they have signed in.
 */
export async function appendShareRecord(share: Share, page: Page) {
  await useUser().getuserinfo()
  const session = signedIn()
  if (!session) return
  const { userInfo: user, utoken: token } = session
  if (!share.from) await credit(share, { user, token })
  toast('准备跳转')
  await wait(500)
  if (topPage() === page) leave(signInPage, loginSkipTarget(share, signInPage.target, homeTab))
}

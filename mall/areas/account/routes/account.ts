/*
 * Registers the routes by which buyers, shop owners and staff prove who they are and change their
 * own records. Password logins go through userFor, which takes a password or a text-message code
 * depending on what the request carries, while WeChat sign-in confirms a token that was exchanged
 * for a code earlier. A successful sign-in starts a session on the reply, and the later routes
 * read the session to decide whose record is changed. Edits are picked by number from small
 * tables, and a number without an entry is refused.
 */
import type { FastifyInstance } from 'fastify'
import { buyer, owner, type ShopRecord, staff, type UserRecord } from '../../../../src/common/session'
import { phoneHide } from '../../../../src/common/text'
import {
  emailFault,
  newAccountFault,
  nicknameFault,
  shopNameFault,
} from '../../../../src/features/account/checks'
import { settings } from '../../../../src/store/settings'
import { type Input, inputOf, number, text } from '../../../input'
import type { Mall } from '../../../mall'
import type { SignInType } from '../../../people'
import { Refusal } from '../../../replies'
import type { Session } from '../../../session'
import { leads } from '../../chain/readers'
import { approved, refused, unfinished } from '../../shop/states'
import { enter } from '../entry'
import { smsCodesOf } from '../smsCodes'
import { weChatOf } from '../weChat'

/**
 * Returns the value itself when faultOf finds nothing, so that a check can stand inside the object
 * literal of a change; a fault ends the request as a Refusal.
 */
function valid(value: string, faultOf: (value: string) => string | undefined) {
  const fault = faultOf(value)
  if (fault) throw new Refusal(fault)
  return value
}

/** Sign-in, registration, passwords and numbers of the three kinds of user. */
export function account(app: FastifyInstance, mall: Mall) {
  const { people, sessions, store, visitor } = mall
  const smsCodes = smsCodesOf(mall)
  const weChat = weChatOf(mall)

  app.post('/verify_code/getMessageCode', async request => smsCodes.send(text(inputOf(request).mobile)))

  /** Never names the code, which anybody could read here: it is checked where it is used. */
  app.get('/verify_code/findVerify_code', async request => ({
    reverify_code: { ID: number(inputOf(request).ID) },
  }))

  /** The number that a text message has just proven. */
  function provenMobile(input: Input) {
    // `phone` wins when a request has both fields. The number returned is the very one the code
    // was checked against, so callers should use this result and not read the input again.
    const mobile = text(input.phone ?? input.mobile)
    smsCodes.use(input.smsCodeId, mobile, text(input.smsCode))
    return mobile
  }

  // The mere presence of smsCode chooses the way: without it username and password count, with it
  // the password is ignored here. The code is used before the account is looked up, so an
  // unregistered number costs the code as well.
  function userFor(type: SignInType, input: Input): UserRecord {
    if (input.smsCode === undefined) {
      return people.withPassword(type, text(input.username), text(input.password))
    }
    const user = people.byMobile(type, provenMobile(input))
    if (!user) throw new Refusal('该手机号未注册')
    return people.letIn(user)
  }

  app.post('/shopuser/loginForUsernameOrMobile', async (request, reply) => {
    const user = userFor(buyer, inputOf(request))
    return { reshopuser: user, token: sessions.start(reply, buyer, user.ID) }
  })

  // Unlike the plain login, an unknown number is no error here: `enter` registers a buyer with
  // just this mobile.
  app.post('/shopuser/loginOrRegister', async (request, reply) => {
    const mobile = provenMobile(inputOf(request))
    return enter(mall, reply, people.byMobile(buyer, mobile), { mobile })
  })

  app.post('/shopuser/register', async (request, reply) => {
    const input = inputOf(request)
    const [username, nickname, password] = [input.username, input.nickname, input.password].map(text)
    const fault = newAccountFault(username)
    if (fault) throw new Refusal(fault)
    // Asked before the code is used up, so that another name can be tried with it.
    if (people.byAccount(buyer, username)) throw new Refusal('该账号已被注册')
    const mobile = provenMobile(input)
    const fields = {
      username,
      nickname,
      mobile,
      shop_id: number(input.shop_id),
      parent_id: number(input.parent_id),
    }
    const user = people.registerBuyer(fields, password)
    return { reshopuser: user, token: sessions.start(reply, buyer, user.ID) }
  })

  // Both paths share one handler. A guest has no session yet and gets the token only in the
  // answer; for somebody signed in it is also kept in the session, where binding WeChat to the
  // account (`opt` 10) reads it later.
  for (const path of ['wechatGetAccessToken', 'wechatGetAccessTokenOtherAppId']) {
    app.post(`/payment_form/${path}`, async request => {
      const resp = weChat.exchange(text(inputOf(request).code))
      if (!resp) throw new Refusal('微信授权码无效')
      const session = sessions.find(request)
      if (session) session.weChatToken = resp.access_token
      return { resp }
    })
  }

  // The identifiers come from the confirmed WeChat user, not from the request, so what is stored
  // is what WeChat confirmed.
  function weChatBinding(accessToken: string, openid: string) {
    const user = weChat.confirmed(accessToken, openid)
    if (!user) throw new Refusal('微信授权已失效')
    return { wx_openid: user.openid, wxUnionid: user.unionid }
  }

  app.post('/shopuser/loginOrRegisterUserForWx', async (request, reply) => {
    const { access_token, openid } = inputOf(request)
    const binding = weChatBinding(text(access_token), text(openid))
    // The nickname passed below matters only when nobody is found, because `enter` uses the fields
    // for new accounts alone.
    const known = store.buyers.all().find(user => user.wx_openid === binding.wx_openid)
    return enter(mall, reply, known, { ...binding, nickname: '微信用户' })
  })

  app.post('/shop_assistant/login', async (request, reply) => {
    const user = userFor(staff, inputOf(request))
    return { reshopuser: user, token: sessions.start(reply, staff, user.ID) }
  })

  app.post('/user/shopLogin', async (request, reply) => {
    // The approval state belongs to the shop, so ownerRecord copies it onto the answer; the stored
    // user stays unchanged.
    const user = ownerRecord(userFor(owner, inputOf(request)))
    if (user.audit_status === approved) return { user, token: sessions.start(reply, owner, user.ID) }
    // An owner whose shop is not approved learns why, but is not signed in.
    const mayApply = user.audit_status === unfinished || user.audit_status === refused
    // An unfinished or refused application gets a token for applying again; with any other state
    // the token is an empty string.
    return { user, token: mayApply ? sessions.startApplication(user.ID) : '' }
  })

  // The handler above may use this constant although it is defined later, because handlers run
  // only once requests arrive.
  const ownerRecord = (user: UserRecord): UserRecord => ({
    ...user,
    audit_status: store.shops.find(user.ShopID)?.audit_status as number,
  })

  /** An owner sees the shop's staff as they are. */
  const employs = (reader: Session, type: SignInType, user: UserRecord) =>
    type === staff && reader.userType === owner && mall.speakerOf(reader).shop === user.shop_id

  /** Others see of a user what a chat shows of them. */
  const seenBy = (reader: Session, type: SignInType, user: UserRecord) =>
    (reader.userType === type && reader.id === user.ID) || employs(reader, type, user)
      ? user
      : { ID: user.ID, nickname: user.nickname, avatar: user.avatar }

  // Registers one lookup route whose answer carries the user under `name`. For owners the shop's
  // state is added before seenBy cuts the record down, so strangers do not receive it.
  const profile = (type: SignInType, path: string, name: string) =>
    app.get(path, async request => {
      // Read before the lookup, because what is shown depends on who is asking.
      const reader = sessions.of(request)
      const user = people.of[type].find(inputOf(request).ID)
      if (!user) throw new Refusal('用户不存在')
      return { [name]: seenBy(reader, type, type === owner ? ownerRecord(user) : user) }
    })
  /** Guests read reviews too, and see who wrote them. */
  app.get('/shopuser/findSimpleShopUser', async request => {
    const user = store.buyers.find(inputOf(request).ID)
    if (!user) throw new Refusal('用户不存在')
    const { ID, nickname, avatar, gender, email, mobile, CreatedAt } = user
    // A guest may ask too and then has no shop. Without the Boolean test below, an undefined shop
    // could equal the missing shop_id of a buyer.
    const asking = visitor(request)
    const shop = asking?.shop
    const isCustomer =
      Boolean(shop) &&
      (user.shop_id === shop || store.follows.all().some(one => one.user_id === ID && one.shop_id === shop))
    // A shop reads more about its followers and members. Whoever stands above a chain's member reads their contacts.
    const more = isCustomer && { gender, CreatedAt, mobile: phoneHide(mobile) }
    // Spreading false adds nothing, so each group appears only when its condition holds. `contact`
    // is spread after `more`: for a reader who qualifies for both, the full mobile replaces the
    // hidden one.
    const contact = leads(store, asking, ID) && { gender, email, mobile }
    return { reshopuser: { ID, nickname, avatar, ...more, ...contact } }
  })
  profile(buyer, '/shopuser/findShopUser', 'reshopuser')
  profile(owner, '/user/findUserById', 'userInfo')
  profile(staff, '/shop_assistant/findShop_assistant', 'reshop_goods')
  profile(staff, '/shop_assistant/findSimpleShop_assistant', 'reshop_goods')

  // Closing the account is kept out of the table of changes, since it also ends sessions and does
  // not merely write fields.
  const closure = 12

  /** What `opt` lets a request change of a buyer's record. */
  const changes: Record<number, (input: Input, session: Session) => Partial<UserRecord>> = {
    // A non-empty openid must be confirmed with the token kept in this session; an empty one
    // unbinds WeChat by clearing both fields.
    10: ({ wx_openid }, { weChatToken = '' }) => {
      const openid = text(wx_openid)
      return openid ? weChatBinding(weChatToken, openid) : { wx_openid: '', wxUnionid: '' }
    },
    1: ({ nickname }) => ({ nickname: valid(text(nickname), nicknameFault) }),
    3: ({ email }) => ({ email: valid(text(email), emailFault) }),
    // Anything but 0, 1 or 2 is stored as 0 and not refused: a request with 7 saves 0.
    4: ({ gender }) => ({ gender: [0, 1, 2].includes(number(gender)) ? number(gender) : 0 }),
    6: ({ avatar }) => ({ avatar: text(avatar) }),
  }

  app.put('/shopuser/updateShopUserSpecificField', async request => {
    const input = inputOf(request)
    const session = sessions.own(request, buyer, input.ID)
    if (number(input.opt) === closure) {
      // The record is closed first and the buyer's sessions end afterwards, so no session stays
      // open on a closed account.
      people.close(people.of[buyer].find(session.id)!)
      sessions.end(buyer, session.id)
      return {}
    }
    // The entry runs its own checks here, before anything is stored; a number without an entry
    // yields undefined and is refused.
    const change = changes[number(input.opt)]?.(input, session)
    if (!change) throw new Refusal('不支持这项修改')
    const isTaken = store.buyers
      .all()
      .some(({ ID, wx_openid }) => ID !== session.id && wx_openid === change.wx_openid)
    // The first condition is needed: a change without wx_openid, such as a nickname, would
    // otherwise match every other buyer who has none either. It also lets several buyers be
    // unbound with an empty value.
    if (change.wx_openid && isTaken) throw new Refusal('该微信已绑定其他账号')
    store.buyers.update(session.id, change)
    return {}
  })

  const shopChanges: Record<number, (input: Input) => Partial<ShopRecord>> = {
    6: ({ head_img }) => ({ head_img: text(head_img) }),
    7: ({ name }) => ({ name: valid(text(name), shopNameFault) }),
    11: input => ({ responsible_person_name: text(input.responsible_person_name) }),
    12: input => ({ responsible_person_email: text(input.responsible_person_email) }),
  }

  app.put('/shop/updateShopSpecificUpd', async request => {
    const { userType, shop } = mall.speaker(request)
    const input = inputOf(request)
    // Staff of the shop are refused too, and an owner has to name their own shop.
    if (userType !== owner || number(input.ID) !== shop) throw new Refusal('只能操作自己的数据')
    const change = shopChanges[number(input.opt)]?.(input)
    if (!change) throw new Refusal('不支持这项修改')
    store.shops.update(shop, change)
    return {}
  })

  for (const type of [buyer, owner, staff] as const) {
    const { check, updPwd, updMobile } = settings.userTypeUrlMap[type]

    // Answers 1 when an account of this type has the number and 0 when none has; the same mobile
    // may give different answers for different types.
    app.get(check, async request => (people.byMobile(type, text(inputOf(request).mobile)) ? 1 : 0))

    /** A signed-in user proves the old password, everybody else their number. */
    app.put(updPwd, async request => {
      const input = inputOf(request)
      // `password` changes its meaning with the branch: next to a text-message code it is the new
      // password, without one it is the old password and `newPassword` holds the new one.
      if (input.smsCode !== undefined) {
        const user = userFor(type, input)
        people.setPassword(user, text(input.password))
        sessions.endOthers(request, type, user.ID)
        return {}
      }
      const user = people.of[type].find(sessions.own(request, type, input.uid).id)!
      if (!people.passwordFits(user, text(input.password))) throw new Refusal('旧密码错误')
      people.setPassword(user, text(input.newPassword))
      // Runs after the password is set, so that other devices have to sign in with the new one.
      sessions.endOthers(request, type, user.ID)
      return {}
    })

    app.put(updMobile, async request => {
      const input = inputOf(request)
      const user = people.of[type].find(sessions.own(request, type, input.id).id)!
      // The arguments are evaluated first, so a code that fails throws before the number is
      // changed. What is proven is the new number, not the one on record.
      people.setMobile(type, user, provenMobile(input))
      return {}
    })
  }
}

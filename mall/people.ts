/*
 * Finds, registers and signs in the users of three kinds, each kind in a table of its own. The
 * tables hold the records, while password hashes and closed accounts are kept here under the
 * record objects. Signing in by password runs from byAccount through passwordFits to letIn, and
 * what is refused is thrown as a Refusal.
 */
import { day } from '../src/common/dates'
import { buyer, owner, staff, type UserRecord, type UserType } from '../src/common/session'
import { passwordFault } from '../src/features/account/checks'
import { settings } from '../src/store/settings'
import { hashPassword, passwordFits } from './passwords'
import { Refusal } from './replies'
import type { Table } from './store'

export type SignInType = Exclude<UserType, 0>

/**
 * The kinds name the same things differently, so lookups go through these two maps.
 */
const accountField = { [buyer]: 'username', [owner]: 'userName', [staff]: 'username' } as const
const mobileField = { [buyer]: 'mobile', [owner]: 'phone', [staff]: 'mobile' } as const

function checkedHash(password: string) {
  const fault = passwordFault(password)
  if (fault) throw new Refusal(fault)
  return hashPassword(password)
}

/** All accounts. Password hashes are kept apart from the records, so that no answer can carry one. */
export class People {
  /**
   * The key is the record object itself, so a copy of a record finds no password.
   */
  private passwords = new Map<UserRecord, string>()
  /**
   * A closed user stays in the table, so their account name and number remain taken.
   */
  private closed = new Set<UserRecord>()

  constructor(readonly of: Record<SignInType, Table<UserRecord>>) {}

  /** Gives everybody who is here the same password, of which this is the hash. */
  setPasswords(hash: string) {
    for (const table of Object.values(this.of)) for (const user of table.all()) this.passwords.set(user, hash)
  }

  byMobile(type: SignInType, mobile: string) {
    // Users without a number hold an empty one; the check keeps an empty search from matching the
    // first of them.
    return this.of[type].all().find(user => mobile !== '' && user[mobileField[type]] === mobile)
  }

  byAccount(type: SignInType, name: string) {
    // An account name wins over a number. Through this fallback, register also refuses an account
    // name that equals somebody's number.
    return this.of[type].all().find(user => user[accountField[type]] === name) ?? this.byMobile(type, name)
  }

  /** A closed account lets nobody in, whatever they prove. */
  letIn(user: UserRecord) {
    if (this.closed.has(user)) throw new Refusal('该账号已注销，无法登录')
    return user
  }

  close = (user: UserRecord) => void this.closed.add(user)

  withPassword(type: SignInType, name: string, password: string) {
    const user = this.byAccount(type, name)
    // One message for both cases, so it does not tell whether the account exists. Whether it is
    // closed is said only after the password fits.
    if (!user || !this.passwordFits(user, password)) throw new Refusal('账号或密码错误')
    return this.letIn(user)
  }

  passwordFits = (user: UserRecord, password: string) => passwordFits(password, this.passwords.get(user))

  setPassword(user: UserRecord, password: string) {
    this.passwords.set(user, checkedHash(password))
  }

  setMobile(type: SignInType, user: UserRecord, mobile: string) {
    // Looks only among users of the same kind: a buyer and an owner may share a number.
    if (this.byMobile(type, mobile)) throw new Refusal('该手机号已被使用')
    user[mobileField[type]] = mobile
  }

  /** An account and a number belong to one user of their kind. */
  register(type: SignInType, fields: Partial<UserRecord>, password: string) {
    const [account, mobile] = [fields[accountField[type]], fields[mobileField[type]]]
    if (account && this.byAccount(type, account)) throw new Refusal('该账号已被注册')
    if (mobile && this.byMobile(type, mobile)) throw new Refusal('该手机号已被注册')
    // Hashed before the record is created, so a password that is turned down leaves no user
    // behind.
    const hash = checkedHash(password)
    const user = this.of[type].create(fields)
    this.passwords.set(user, hash)
    return user
  }

  /** New users have gifts of their own, for a day. */
  isNewBuyer = (id: number, now: number) => now - Date.parse(this.of[buyer].find(id)?.CreatedAt ?? '') < day

  registerBuyer(fields: Partial<UserRecord>, password: string) {
    // Missing values become empty strings, for which register skips its check for duplicates.
    const { username = '', mobile = '' } = fields
    const user = this.register(
      buyer,
      {
        nickname: `橙友${mobile.slice(-4)}`,
        avatar: '',
        gender: 0,
        email: '',
        shop_id: settings.fallbackShop,
        parent_id: 0,
        ...fields,
        username,
        mobile,
      },
      password,
    )
    // The ID exists only once the record does, so the name is filled in afterwards: user 812
    // without a username becomes orbmart_812.
    user.username ||= `orbmart_${user.ID}`
    return user
  }
}

import { owner, type SessionRecord, staff } from '@/common/session'

/** A card bound to a buyer or to a shop. */
export interface BankCard {
  ID: number
  bankCardNo: string
}

export interface CardOrigin {
  bankName: string
  cardTypeName: string
}

/** The first six digits of the common cards of each bank. */
const prefixes: [bankName: string, debit: string, credit?: string][] = [
  ['中国工商银行', '622202 622203 622208 621226 621558', '622230 622235'],
  ['中国建设银行', '621700 622700 436742 622280', '622166 622168'],
  ['中国农业银行', '622848 622845 622846 622849', '622836'],
  ['中国银行', '621660 621661 621785 456351 601382', '356833'],
  ['交通银行', '622258 622260 622261 622262', '628216 520169'],
  ['招商银行', '622588 622580 622609 621485 621486', '622575 622576'],
  ['中国邮政储蓄银行', '622188 622150 621098 621799', '622812'],
  ['中信银行', '622690 622691 622696 622698'],
  ['浦发银行', '622518 622521 622522'],
  ['中国民生银行', '622615 622617 622622', '622600'],
  ['平安银行', '622298 622989', '622155'],
  ['兴业银行', '622908 622909'],
  ['中国光大银行', '622660 622662 622663', '622658'],
  ['华夏银行', '622630 622631 622632'],
  ['广发银行', '622568', '622555'],
]

/** Who issued a card, read from its number; nothing for a card that is not known. */
export function bankCardAttribution(number = ''): CardOrigin | undefined {
  const prefix = number.slice(0, 6)
  for (const [bankName, debit, credit] of prefixes) {
    if (debit.split(' ').includes(prefix)) return { bankName, cardTypeName: '储蓄卡' }
    if (credit?.split(' ').includes(prefix)) return { bankName, cardTypeName: '信用卡' }
  }
}

/** People copy card numbers with their gaps. */
export const plainCardNumber = (text: string) => text.replace(/\s/g, '')

export function bankCardFault(text: string) {
  if (!/^[1-9](\d{15}|\d{16}|\d{18})$/.test(plainCardNumber(text))) return '请填写正确银行卡卡号'
}

/** A card number of which only the last four digits are seen, and none of a shorter one. */
export const bandcardnoHide = (number = '') =>
  number.replace(/^.{1,4}$|.(?=.{4})/g, shown => '*'.repeat(shown.length))

/** Under which id cards are kept: an owner's belong to the shop, and its staff see them. */
export const cardHolder = ({ userType, uid, shopID }: Pick<SessionRecord, 'userType' | 'uid' | 'shopID'>) =>
  userType === owner || userType === staff ? shopID : uid

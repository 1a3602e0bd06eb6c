/*
 * Defines the form with which a merchant applies for a shop: its data, its fields with their
 * checks, and the steps that show them. The store type drives everything: stepsOf picks and groups
 * the fields, applicationFields words their labels and messages, and unused and labelsFor adjust
 * both to the answers given so far. The application's record is put together from the same stepsOf
 * and unused, so a change to either also changes what is sent to the server.
 */
import { largestProof } from '@/common/fileLimits'
import { filled, fits } from '@/common/form/checks'
import { checkSocialCardNumber } from '@/common/creditCode'
import { dateformat } from '@/common/dates'
import type { Field, Fields } from '@/common/form/useForm'
import { optionsOf } from '@/common/form/options'
import type { Section } from '@/common/form/sections'
import type { Photo } from '@/common/photos'
import { mobileRule } from '@/common/text'
import { accountRule, passwordHint, shopPasswordRule } from '@/features/account/checks'
import type { Applicant } from '@/features/shop/shopAudit'
import type { StoreType } from './storeTypes'

/** The papers of an application, as the server calls them. */
interface Papers<Picture> {
  business_license: Picture
  legal_person_front_id: Picture
  legal_person_back_id: Picture
  trademark_registration_certificate: Picture
  /** What a brand's owner allows; the kinds of shop have two names for it. */
  power_of_attorney: Picture
}

export interface Application extends Papers<Photo[]> {
  name: string
  account: string
  mobile: string
  code: string
  password: string
  /** 0 when one licence holds all three numbers of old. */
  threeone: number
  /** 0 for a company, 1 for another organisation. */
  organization: number
  /** 0 when the applicant owns the brand. */
  brand: number
  /**
   * Sent as unified_social_credit_code while threeone is 0, and as business_license_no otherwise.
   */
  credit_code: string
  company_address: string
  /**
   * Holds a value from terms, or empty text until one is chosen.
   */
  business_term: string
  /**
   * A date as yyyy-MM-dd text, which sorts like the date itself, so the check below can compare
   * strings.
   */
  term_of_validity: string
  nature_business: string
  /** 0 when others may supply the shop. */
  supplied: number
  /**
   * Comes from an earlier refusal and is only displayed; it is not part of the record that is
   * handed in.
   */
  reason: string
}

/**
 * These names double as field names in the form and, apart from power_of_attorney, as keys in the
 * record sent.
 */
export const paperNames: (keyof Papers<unknown>)[] = [
  'business_license',
  'legal_person_front_id',
  'legal_person_back_id',
  'trademark_registration_certificate',
  'power_of_attorney',
]

/**
 * These numbers are the store_type values in storeGroups. Their order matters too: store_type <
 * flagship stands for the two kinds below the brand shops.
 */
const person = 2
const company = 3
export const flagship = 4

/** How long a licence holds. */
export const terms = [
  { value: '0', text: '固定期限有效' },
  { value: '1', text: '长期有效' },
]

const yesOrNo = optionsOf(['是', '否'])

/**
 * The fault text decides whether the photo is compulsory: with one, the field is marked required
 * and checked; without one, as for power_of_attorney, it may stay empty.
 */
const photo = (label: string, fault?: string, sample?: string): Field<Photo[]> => ({
  value: [],
  label,
  control: 'photos',
  largest: largestProof,
  sample: sample && `/static/idcard/${sample}.svg`,
  required: Boolean(fault),
  check: fault ? filled(fault) : undefined,
})

/**
 * Starts at 0, so the first option is the preset answer; supplied overrides this with 1.
 */
const choice = (label: string, options = yesOrNo): Field<number> => ({
  value: 0,
  label,
  control: 'choice',
  options,
})

/** Papers must be valid for another three months and a day. */
function earliestEnd(now: Date) {
  // The Date constructor carries overflowing months and days over: 15 January gives 16 April, and
  // 30 November 2024 asks for 31 February 2025, which becomes 3 March.
  return dateformat(new Date(now.getFullYear(), now.getMonth() + 3, now.getDate() + 1), 'yyyy-MM-dd')
}

/** `known` is an applicant who has registered before: account and mobile number can't be changed then. */
export function applicationFields({ store_type }: StoreType, known?: Applicant): Fields<Application> {
  const holder = store_type < flagship ? '身份证' : '法人身份证'
  const side = store_type < flagship ? '照片' : ''
  const licence = store_type === company ? '请选择营业执照或登记证书' : '请选择营业执照'
  // Worked out once, so the picker's min, the check and its message name the same day for as long
  // as these fields are in use.
  const firstEnd = earliestEnd(new Date())
  const missingCode = store_type === person ? '请输入统一社会信用代码或营业执照号' : '请输入统一社会信用代码'
  return {
    name: {
      value: '',
      label: '店铺名称',
      placeholder: '请输入',
      hint: '提示：店铺名称由中文、数字、英文、（、）、(、)组成，长度2-20位。',
      required: true,
      maxlength: 20,
      check: fits(
        [/./, '店铺名称不能为空'],
        [/^.{2,20}$/, '店铺名称长度为2-20位'],
        [/^[a-z\d（）()\u4e00-\u9fa5]+$/i, '店铺名称只允许中文、数字、英文、（、）、(、)组成'],
      ),
    },
    account: {
      value: known?.usernames ?? '',
      label: '店铺账号',
      placeholder: '请输入',
      hint: '提示：由字母、数字、-、_组成，长度4-20位。不能由纯数字、纯减号、下划线组成。',
      required: true,
      readonly: Boolean(known),
      maxlength: 30,
      autocomplete: 'username',
      autocapitalize: 'off',
      check: fits(
        [/./, '账号不能为空'],
        [/^.{4,20}$/, '账号长度为4-20位'],
        [accountRule, '账号只允许字母、数字、-、_组成'],
        [/\D/, '账号不能由纯数字组成'],
        [/[^_-]/, '账号不能由纯数字、纯减号（-）和下划线（_）组成'],
      ),
    },
    mobile: {
      value: known?.mobile ?? '',
      label: '手机号',
      placeholder: '请输入',
      required: true,
      readonly: Boolean(known),
      inputmode: 'tel',
      autocomplete: 'tel-national',
      check: known ? undefined : fits([/./, '手机号不能为空'], [mobileRule, '请填写正确手机号码']),
    },
    code: {
      value: '',
      label: '手机验证码',
      placeholder: '请输入',
      required: true,
      maxlength: 8,
      inputmode: 'numeric',
      autocomplete: 'one-time-code',
      check: filled('手机验证码不能为空'),
    },
    password: {
      value: '',
      label: '登录密码',
      placeholder: '请输入',
      hint: passwordHint,
      required: true,
      maxlength: 20,
      autocomplete: 'new-password',
      check: fits(
        [/./, '密码不能为空'],
        [/^.{6,20}$/, '密码长度为6-20位'],
        [shopPasswordRule, '密码只允许数字、字母、指定特殊字符(-_.!@#$%^&+*=)组成'],
      ),
    },
    legal_person_front_id: photo(`${holder}头像面${side}`, `请选择${holder}头像面照片`, 'front'),
    legal_person_back_id: photo(`${holder}国徽面${side}`, `请选择${holder}国徽面照片`, 'back'),
    threeone: choice('是否三证合一'),
    organization: choice('主体类型', optionsOf(['工商企业', '其他组织'])),
    business_license: photo('营业执照', licence, 'licence'),
    credit_code: {
      value: '',
      label: '统一社会信用代码',
      placeholder: '请输入',
      required: true,
      maxlength: 30,
      autocapitalize: 'characters',
      // The number's format is examined only once the field is filled, so an empty field gets the
      // message about missing input. The text is trimmed here, as it is when the record is built.
      check: text =>
        filled(missingCode)(text) ??
        (checkSocialCardNumber(text.trim()) ? undefined : '统一社会信用代码或营业执照号格式不正确'),
    },
    company_address: {
      value: '',
      label: '公司地址',
      control: 'area',
      placeholder: '请输入公司地址，长度不超过255位。',
      required: true,
      limit: 255,
      check: filled('公司地址名称不能为空'),
    },
    nature_business: {
      value: '',
      label: '经营范围',
      control: 'area',
      placeholder: '请输入经营范围，长度不超过1024位。',
      required: true,
      limit: 1024,
      check: filled('经营范围不能为空'),
    },
    business_term: {
      value: '',
      label: '营业期限',
      control: 'picker',
      options: terms,
    },
    term_of_validity: {
      value: '',
      label: '有效期至',
      type: 'date',
      min: firstEnd,
      // Not every phone's picker keeps to its limits.
      check: date => (date && date < firstEnd ? `有效期至不能早于${firstEnd}` : undefined),
    },
    supplied: { ...choice('是否成为供应商店铺'), value: 1 },
    brand: choice('我/开店公司为品牌方'),
    trademark_registration_certificate: photo('商标注册证明', '请选择商标注册证明照片'),
    power_of_attorney: photo('品牌授权书'),
    reason: { value: known?.reason ?? '', label: '上次审核拒绝原因', control: 'area', readonly: true },
  }
}

/**
 * The first group for all store types; the brand shops spread it to add a title.
 */
const account: Section<Application> = { fields: ['name', 'account', 'mobile', 'code', 'password'] }
/**
 * Listed for all types, but unused hides it unless there is a reason to show.
 */
const last: Section<Application> = { fields: ['reason'] }

/** The steps of an application, each with its groups of fields. */
export function stepsOf({ store_type }: StoreType): Section<Application>[][] {
  // The const assertion keeps the literal names, which the spreads below need to pass as field
  // names and not as plain strings.
  const identity = ['legal_person_front_id', 'legal_person_back_id'] as const
  if (store_type === person) {
    const papers = [
      'threeone',
      'business_license',
      'credit_code',
      'business_term',
      'term_of_validity',
    ] as const
    // The outer array holds steps and the inner ones hold groups: here the account is one step and
    // everything else a second.
    return [[account], [{ fields: [...identity, ...papers, 'nature_business', 'supplied'] }, last]]
  }
  if (store_type === company) {
    // Unlike a person's shop, this one is asked for organization and company_address and not for
    // threeone. The address and the two term fields are all listed, and unused then removes one
    // side or the other.
    const papers = ['supplied', 'organization', 'business_license', 'credit_code', 'company_address'] as const
    const more = ['nature_business', 'business_term', 'term_of_validity'] as const
    return [[account], [{ fields: [...identity, ...papers, ...more] }, last]]
  }
  // All remaining types, 4 to 6 in storeGroups, fill in a single step with several groups. It has
  // no credit_code or term fields, so these are left out of the record as well.
  return [
    [
      { ...account, title: '入驻企业信息(暂时只支持境内企业入驻)' },
      { fields: ['business_license'] },
      { title: '企业法定代表人信息', fields: [...identity, 'nature_business'] },
      {
        title: '品牌信息',
        fields: ['brand', 'trademark_registration_certificate', 'power_of_attorney'],
      },
      last,
    ],
  ]
}

/** The fields that the answers so far make needless. */
export function unused({ store_type }: StoreType, { organization, brand, reason }: Application) {
  const names: (keyof Application)[] = []
  // With organization 0 the company gives its address and no term; with 1 it gives the term fields
  // and no address.
  if (store_type === company && organization) names.push('company_address')
  if (store_type === company && !organization) names.push('business_term', 'term_of_validity')
  // An applicant who owns the brand needs no letter from its owner. For types 2 and 3 brand stays
  // at its preset 0, and the name pushed here matches none of their fields.
  if (!brand) names.push('power_of_attorney')
  if (!reason) names.push('reason')
  return names
}

/**
 * Holds only the labels that differ from applicationFields. When a condition fails, false or 0 is
 * spread, which adds nothing: a person's shop with threeone 1 gets a new credit_code label, and
 * with 0 an empty object results.
 */
export const labelsFor = ({ store_type }: StoreType, { threeone, organization }: Application) => ({
  ...(store_type === person && threeone && { credit_code: '营业执照号' }),
  ...(store_type === company && organization && { business_license: '登记证书' }),
})

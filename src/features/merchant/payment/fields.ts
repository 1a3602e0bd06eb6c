/*
 * Defines the payment application: its fields, their grouping into sections, and which of them are
 * not asked for the answers so far. The keys of accountFields give the Account type, and their
 * order decides what `between` cuts out for the sections and for the rules in unaskedOf. A new
 * field therefore has to be put in the right place, and applicationBody must name it too if it is
 * to be sent.
 */
import type { Field } from '@/common/form/useForm'
import type { Section } from '@/common/form/sections'
import EndField from './EndField.vue'
import MediaField from './MediaField.vue'
import PlaceField from './PlaceField.vue'

/**
 * Each answer is a string, even the yes or no of `owner`, which is '1' or '2' until
 * applicationBody makes it a boolean.
 */
type TextField = Field<string>

/**
 * `more` is spread last, so it can replace the placeholder or add a control.
 */
const text = (label: string, more: Partial<TextField> = {}): TextField => ({
  value: '',
  label,
  placeholder: '请输入',
  ...more,
})
const lines = (label: string, more?: Partial<TextField>) => text(label, { control: 'area', ...more })
const read = (label: string) => lines(label, { readonly: true })
const day = (label: string): TextField => ({ value: '', label, type: 'date' })
/**
 * The value is still a string, so a word such as '长期' fits as well as a date.
 */
const end = (label: string): TextField => ({ value: '', label, control: EndField })
const image = (label: string, hint?: string): TextField => ({ value: '', label, control: MediaField, hint })
const jpg = '请上传jpg格式'

/**
 * Takes the shown text as key and the sent value as value: { 企业: '2' } gives the option { text:
 * '企业', value: '2' }. Options keep the order of writing, except that keys which are plain whole
 * numbers would come first.
 */
const pick = (label: string, options: Record<string, string>): TextField => ({
  value: '',
  label,
  control: 'picker',
  options: Object.entries(options).map(([name, value]) => ({ text: name, value })),
})

/**
 * submitApplication compares organization_type with the literal '4' to pick its address, so this
 * value and that one must change together.
 */
export const person = '4'
/**
 * Only this kind of shop is asked for `owner` and the beneficiary.
 */
export const company = '2'
export const identityCard = 'IDENTIFICATION_TYPE_MAINLAND_IDCARD'
/**
 * The contact type for which the authorization letter is asked.
 */
export const agent = '66'

/**
 * Shared by three pickers, but only the answer to id_doc_type decides which group of document
 * fields is asked.
 */
const documents = {
  '中国大陆居民-身份证': identityCard,
  '其他国家或地区居民-护照': 'IDENTIFICATION_TYPE_OVERSEA_PASSPORT',
}

/**
 * The names serve as both text and value, so changing the wording here changes what is sent.
 */
const banks = [
  ...['工商银行', '交通银行', '招商银行', '民生银行', '中信银行', '浦发银行', '兴业银行', '光大银行'],
  ...['广发银行', '平安银行', '北京银行', '华夏银行', '农业银行', '建设银行', '邮政储蓄银行', '中国银行'],
  ...['宁波银行', '其他银行'],
]

/** What the payment provider wants to know of a shop, by its own names. It alone judges the answers. */
export const accountFields = {
  out_request_no: read('业务申请编号'),
  organization_type: pick('主体类型', { 个体工商户: person, 企业: company }),

  cert_type: pick('证书类型', { 统一社会信用代码证书: 'CERTIFICATE_TYPE_2389' }),
  business_license_copy: image('营业执照扫描件', jpg),
  business_license_number: text('营业执照注册号'),
  merchant_name: text('商户名称'),
  legal_person: text('经营者/法定代表人姓名'),
  company_address: lines('注册地址'),
  business_begin: day('营业期限'),
  business_end: end('营业期限结束时间类型'),

  forid_holder_type: pick('证件持有人类型', { 法人: 'LEGAL' }),
  id_doc_type: pick('经营者/法人证件类型', documents),

  id_card_copy: image('身份证人像面照片', jpg),
  id_card_national: image('身份证国徽面照片', jpg),
  id_card_name: text('身份证姓名'),
  id_card_number: text('身份证号码'),
  id_card_address: lines('身份证居住地址'),
  id_card_valid_time_begin: day('身份证开始时间'),
  id_card_valid_time: end('身份证结束时间类型'),

  id_doc_copy: image('证件正面照片', jpg),
  id_doc_copy_back: image('证件反面照片', jpg),
  id_doc_name: text('证件姓名'),
  id_doc_number: text('证件号码'),
  id_doc_address: lines('证件居住地址'),
  doc_period_begin: day('证件有效期开始时间'),
  doc_period_end: day('证件有效期结束时间'),

  owner: {
    value: '1',
    label: '经营者/法人是否为受益人',
    control: 'choice',
    options: [
      { value: '1', text: '是' },
      { value: '2', text: '否' },
    ],
  } as TextField,

  ubo_id_doc_type: pick('证件类型', documents),
  ubo_id_doc_copy: image('证件正面照片'),
  ubo_id_doc_copy_back: image('证件反面照片'),
  ubo_id_doc_name: text('证件姓名'),
  ubo_id_doc_number: text('证件号码'),
  ubo_id_doc_address: lines('证件居住地址'),
  ubo_id_doc_period_begin: day('证件有效期开始时间'),
  ubo_id_doc_period_end: end('证件有效期结束时间类型'),

  bank_account_type: pick('账户类型', { 对私账户: '75', 对公账户: '74' }),
  account_bank: pick('开户银行', Object.fromEntries(banks.map(name => [name, name]))),
  account_name: text('开户名称'),
  bank_address_code: { value: '', label: '开户银行省市编码', control: PlaceField } as TextField,
  bank_branch_id: text('开户银行联行号'),
  bank_name: text('开户银行全称（含支行）'),
  account_number: text('银行账号', { inputmode: 'numeric' }),

  contact_type: pick('超级管理员类型', { '经营者/法人': '65', 经办人: agent }),
  contact_name: text('超级管理员姓名'),
  contact_id_doc_type: pick('超级管理员证件类型', documents),
  contact_id_card_number: text('超级管理员证件号码'),
  contact_id_doc_copy: image('超级管理员证件正面照片'),
  contact_id_doc_copy_back: image('超级管理员证件反面照片'),
  contact_id_doc_period_begin: day('超级管理员证件有效期开始时间'),
  contact_id_doc_period_end: end('超级管理员证件有效期结束时间'),
  business_authorization_letter: image('业务办理授权函'),
  mobile_phone: text('超级管理员手机', { inputmode: 'tel' }),
  contact_email: text('超级管理员邮箱', { inputmode: 'email' }),

  store_name: read('店铺名称'),
  store_url: read('店铺链接'),
  merchant_shortname: text('商户简称', { placeholder: '请输入,最大输入长度为10', maxlength: 10 }),
  business_addition_desc: lines('补充说明'),
}

/**
 * Follows the keys of accountFields, which is why that object has no type annotation of its own: a
 * general one would lose the names.
 */
export type Account = Record<keyof typeof accountFields, string>

/**
 * Object.keys keeps the order in which the fields are written, and `between` depends on it. A
 * field written between id_card_copy and id_card_valid_time becomes part of `identity`, and so is
 * shown and hidden with it.
 */
const names = Object.keys(accountFields) as (keyof Account)[]

/** The fields from one to another, as they stand above. */
const between = (first: keyof Account, last: keyof Account) =>
  names.slice(names.indexOf(first), names.indexOf(last) + 1)

/**
 * These three groups serve both accountSections and unaskedOf, so a section and the rule that
 * hides it cannot drift apart.
 */
const identity = between('id_card_copy', 'id_card_valid_time')
const otherDocument = between('id_doc_copy', 'doc_period_end')
const beneficiary = between('ubo_id_doc_type', 'ubo_id_doc_period_end')

/**
 * Each field must stand in exactly one section, which a test checks. The sections list all fields
 * whatever the answers are; unaskedOf tells which of them to leave out.
 */
export const accountSections: Section<Account>[] = [
  { fields: ['out_request_no', 'organization_type'] },
  { title: '营业执照/登记证书信息', fields: between('cert_type', 'business_end') },
  { fields: ['forid_holder_type', 'id_doc_type'] },
  { title: '经营者/法人身份证信息', fields: identity },
  { title: '经营者/法人其他类型证件信息', fields: otherDocument },
  { fields: ['owner'] },
  {
    title: '最终受益人信息列表',
    note: `仅企业需要填写。
根据国家相关法律法规，需要提供公司受益所有人信息，受益所有人需符合至少以下条件之一：
1、直接或者间接拥有超过25%公司股权或者表决权的自然人。
2、通过人事、财务等其他方式对公司进行控制的自然人。
3、公司的高级管理人员，包括公司的经理、副经理、财务负责人、上市公司董事会秘书和公司章程规定的其他人员。`,
    fields: beneficiary,
  },
  {
    title: '结算账户信息',
    note: '商家提现收款的银行账户信息',
    fields: between('bank_account_type', 'account_number'),
  },
  {
    title: '超级管理员信息',
    note: '超级管理员需在开户后进行签约，并可接收日常重要管理信息和进行资金操作，请确定其为商户法定代表人或负责人。',
    fields: between('contact_type', 'contact_email'),
  },
  { title: '店铺信息', fields: ['store_name', 'store_url'] },
  {
    title: '商户简称',
    note: '将在支付完成页向买家展示，需与商家的实际售卖商品相符',
    fields: ['merchant_shortname'],
  },
  {
    title: '补充说明',
    note: '若主体为“个人卖家”，该表单项必填，则需填写描述“ 该商户已持续从事电子商务经营活动满6个月，且期间经营收入累计超过20万元。”',
    fields: ['business_addition_desc'],
  },
]

/** What isn't asked now. Answers given before stay, and are sent. */
export function unaskedOf(account: Account): (keyof Account)[] {
  const { organization_type, forid_holder_type, id_doc_type, contact_type } = account
  // Each row pairs a condition with the fields that aren't asked while it holds, and one such row
  // is enough to leave a field out. For a company with 'LEGAL' and an identity card, the third row
  // drops otherDocument while identity stays. With id_doc_type still empty it is the other way
  // round. Rows look at answers alone: emptying organization_type hides forid_holder_type, but a
  // holder chosen earlier still keeps its document questions open.
  const unasked: [boolean, (keyof Account)[]][] = [
    [!organization_type, ['forid_holder_type']],
    [!forid_holder_type, ['id_doc_type', ...identity, ...otherDocument]],
    [id_doc_type === identityCard, otherDocument],
    [id_doc_type !== identityCard, identity],
    [organization_type !== company, ['owner', ...beneficiary]],
    [contact_type !== agent, ['business_authorization_letter']],
    [organization_type !== person, ['business_addition_desc']],
  ]
  // A name can come twice: for an empty account both the second and the fourth row hold, and each
  // brings `identity`. Ask whether a name is included, and don't count the result.
  return unasked.flatMap(([isSo, fields]) => (isSo ? fields : []))
}

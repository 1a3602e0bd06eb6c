/** The columns of the declaration as the tax office reads them. */
const taxColumns = [
  '工号',
  '*姓名',
  '*证件类型',
  '*证件号码',
  '*国籍(地区)',
  '*性别',
  '*出生日期',
  '人员状态',
  '任职受雇从业类型',
  '入职年度就业情形',
  '手机号码',
  '任职受雇从业日期',
  '离职日期',
  '是否残疾',
  '是否烈属',
  '是否孤老',
  '残疾证件类型',
  '残疾证号',
  '烈属证号',
  '是否扣除减除费用',
  '个人投资额',
  '个人投资比例',
  '备注',
  '中文名',
  '涉税事由',
  '出生国家(地区)',
  '首次入境时间',
  '预计离境时间',
  '其他证件类型',
  '其他证件号码',
  '户籍所在地(省)',
  '户籍所在地(市)',
  '户籍所在地(区县)',
  '户籍所在地(详细地址)',
  '经常居住地(省)',
  '经常居住地(市)',
  '经常居住地(区县)',
  '经常居住地(详细地址)',
  '联系地址(省)',
  '联系地址(市)',
  '联系地址(区县)',
  '联系地址(详细地址)',
  '电子邮箱',
  '学历',
  '开户银行',
  '银行账号',
  '开户行省份',
  '职务',
]

/** Shows what belongs into each column. */
const template = taxColumns.map(name => (name === '*姓名' ? '姓名' : name))

/** The declaration as a file of the older kind, which the tax office takes. */
export async function writeTaxSheet() {
  const { utils, write } = await import('@e965/xlsx')
  const sheet = utils.aoa_to_sheet([['报税单'], taxColumns, template])
  sheet['!merges'] = [{ s: { r: 0, c: 0 }, e: { r: 0, c: taxColumns.length - 1 } }]
  const book = utils.book_new(sheet, 'Sheet1')
  const content: ArrayBuffer = write(book, { bookType: 'xls', type: 'array' })
  return new Blob([content], { type: 'application/vnd.ms-excel' })
}

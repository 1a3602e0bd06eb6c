import { apiaxios } from '@/common/request'
import { asNumber, asText, fields, listOf, type Reader, readJson } from '@/common/text'

export interface NamedLink {
  name: string
  url: string
}

/** A picture and the goods shown under it. */
export interface Topic {
  url?: string
  arr: number[]
}

/** What the operator set for the landing pages, as the server keeps it: every field is JSON text. */
type OfficeRecord = Partial<
  Record<
    'logo' | 'tab' | 'naving' | 'naving_href' | 'avtive' | 'ess' | 'footer' | 'qr_arr' | 'qr',
    string | null
  >
>

const asLink: Reader<NamedLink> = value => {
  const { name, url = '' } = fields({ name: asText, url: asText })(value) ?? {}
  return name === undefined ? undefined : { name, url }
}
const asTopic: Reader<Topic> = value => {
  const topic = fields({ url: asText, arr: listOf(asNumber) })(value)
  return topic && { arr: [], ...topic }
}

// A text that can't be read counts as missing, so that one slip of the operator empties one section only.
const readText = (text?: string | null) => readJson(text, asText, '')
const readTexts = (text?: string | null) => readJson(text, listOf(asText), [])
const readLinks = (text?: string | null) => readJson(text, listOf(asLink), [])

export const readOffice = (record: OfficeRecord) => ({
  logoUrl: readText(record.logo),
  toplist: readLinks(record.tab),
  publicize: readText(record.naving),
  /** The install package or its download page. */
  publicizeHref: readText(record.naving_href),
  actives: readTexts(record.avtive),
  essence: readJson(record.ess, listOf(asTopic), []),
  footlist: readLinks(record.footer),
  qrArr: readTexts(record.qr_arr),
  qr: readText(record.qr),
})

export const findOffice = (options?: { loading: true }) =>
  apiaxios<{ reoff?: OfficeRecord }>({
    url: '/office/findOffice',
    data: { id: 1 },
    refused: '获取配置失败',
    failed: '获取配置出错',
    ...options,
  })

/** The footer until the operator has set one. */
export const defaultFootlist: NamedLink[] = [
  '入驻橙屿国际',
  '校园招聘',
  '关于我们',
  '帮助中心',
  '下载App',
  '消费者保障',
  '知识产权',
  '廉正举报',
  '服务协议',
  '隐私政策',
  '征求意见',
  'Investor Relations',
  '安装包下载',
].map(name => ({ name, url: '' }))

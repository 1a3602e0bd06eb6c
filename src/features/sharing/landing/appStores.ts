import { operator } from '@/store/operator'

export const pkgName = 'com.velnor.chengyu'

/** A channel that has the app's Android package; the operator's own has no store address. */
export interface AppStore {
  value: string
  label: string
  /** The phones that have this store. */
  prefix?: string
  /** Opens the app's page in the store when the package name is put behind it. */
  baseUrl?: string
}

export const platformArr: AppStore[] = [
  { value: 'chengyu', label: '橙屿商城官网下载' },
  { value: 'yyb', label: '应用宝下载', baseUrl: `${operator.storeWebsite}/o/simple.jsp?pkgname=` },
  {
    value: 'huawei',
    label: '华为应用商店下载',
    prefix: '华为手机：',
    baseUrl: 'appmarket://details?id=',
  },
  {
    value: 'xiaomi',
    label: '小米应用商店下载',
    prefix: '小米手机：',
    baseUrl: 'mimarket://details?id=',
  },
  { value: 'oppo', label: 'oppo下载', prefix: 'oppo手机：', baseUrl: 'oppomarket://details?packagename=' },
  { value: 'vivo', label: 'vivo下载', prefix: 'vivo手机：', baseUrl: 'vivomarket://details?id=' },
]

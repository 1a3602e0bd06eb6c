/*
 * Describes the form for a promotion, with its labels, starting values and checks, and supplies
 * sample promotions to look at. activityFields checks single fields, while periodFault compares
 * two of them and so stands apart from the field list.
 */
import { optional, wholeNumber } from '@/common/form/checks'
import type { Fields } from '@/common/form/useForm'
import type { Photo } from '@/common/photos'
import { settings } from '@/store/settings'

/** A promotion as its form holds it. */
export interface ActivityForm {
  name: string
  desc: string
  /**
   * Both ends are text from a datetime-local input, such as 2022-01-02T10:00. It runs from year to
   * minute in fixed widths, so periodFault can compare the strings directly; equal ends are
   * refused.
   */
  start: string
  end: string
  icon: Photo[]
  banner: Photo[]
  open_url: string
  type: string
  appId: string
  sort: string
  /**
   * A boolean here, for the switch, while the samples carry their status as text such as '1'.
   */
  status: boolean
}

const longestText = 16

export const activityFields: Fields<ActivityForm> = {
  name: { value: '', label: '名称', placeholder: '活动名称' },
  desc: {
    value: '',
    label: '描述',
    placeholder: '活动描述',
    // Spaces at the ends don't count: 16 characters pass and 17 are refused. Empty text passes
    // this check.
    check: text => (text.trim().length > longestText ? `最多${longestText}个字` : undefined),
  },
  start: { value: '', label: '开始时间', type: 'datetime-local' },
  end: { value: '', label: '结束时间', type: 'datetime-local' },
  icon: { value: [], label: '图标', control: 'photos' },
  banner: { value: [], label: '图片文件', control: 'photos' },
  open_url: {
    value: '',
    label: '点击目标地址',
    control: 'area',
    placeholder:
      '点击跳转目标地址。如果是web地址则使用内置web-view打开；如果是本地页面则跳转本地页面；如果是schema地址则打开本地的app',
  },
  type: {
    value: '',
    label: '启动类型',
    placeholder: '打开类型。mini（小程序）web（网页）,pages(本地页面)',
  },
  appId: { value: '', label: 'APPID', placeholder: '打开类型为小程序时，需要填写' },
  sort: {
    value: '',
    label: '排序',
    placeholder: '数字越小，排序越前',
    inputmode: 'numeric',
    check: optional(wholeNumber('')),
  },
  status: { value: true, label: '生效状态', control: 'switch' },
}

/**
 * Serves as both icon and banner of each sample.
 */
const banner = `${settings.pictureHost}/banner/fruit.svg`

/** What is wrong with the time of a promotion; either end may stay open. */
export const periodFault = ({ start, end }: Pick<ActivityForm, 'start' | 'end'>) =>
  start && end && start >= end ? '结束时间应晚于开始时间' : undefined

/** What such promotions look like. */
export const findActivitySamples = [
  ['新春促销', '新出商品特卖,全场五折', '1'],
  ['情人节特价', '情人节物品特卖,全场8折', '2'],
  ['双11史低价', '全场最低2折', '1'],
  ['双12新低价', '全场7折', '2'],
  ['元旦特卖', '全场4折', '3'],
  ['新品上货', '新品上市,抢先体验', '1'],
].map(([name, desc, status], index) => ({
  id: String(index + 1),
  name,
  desc,
  status,
  sort: index + 1,
  time: '2022.1.2',
  type: 'pages',
  appId: '',
  iconurl: banner,
  banner,
  open_url: settings.webOrigin,
}))

/*
 * Turns a stored setup, or none, into the fields of a form, and a chosen last day into the moment
 * that is stored. The checks work on typed text and answer with a fault or undefined. A day must
 * lie at least three years ahead, while an empty one passes its check and becomes a hundred years
 * in `endOf`.
 */
import { dateformat, hasHappened } from '@/common/dates'
import { largestProof } from '@/common/fileLimits'
import { filled } from '@/common/form/checks'
import type { Check, Fields } from '@/common/form/useForm'
import type { Photo } from '@/common/photos'
import { whole } from '@/common/quantity'
import { pictures } from '@/common/text'
import type { PointsSetup } from '../records'

export interface SetupValues {
  integral_name: string
  integral_logo: Photo[]
  issue_total: string
  /** "2031-05-01", or empty for a hundred years. */
  dead_line: string
  integral_cover: Photo[]
  remark: string
}

const dayText = (time: Date) => dateformat(time, 'yyyy-MM-dd')

/**
 * Works on a copy, because `setFullYear` changes its date in place. A day that the target year
 * lacks rolls over: 29 February 2024 and 3 years make 1 March 2027.
 */
const inYears = (years: number, now: Date) => {
  const then = new Date(now)
  then.setFullYear(then.getFullYear() + years)
  return then
}

/** The first day on which a shop's points may end. */
const firstEnd = (now = new Date()) => dayText(inYears(3, now))

const total: Check<string> = text => {
  if (!text.trim()) return '没有积分数量'
  return whole(text) > 0 ? undefined : '积分数量不能小于等于0'
}
/**
 * Text in the form yyyy-MM-dd sorts like the calendar, so comparing strings is enough. The limit
 * is worked out anew at each check and moves on with the day.
 */
const lasting: Check<string> = date => (date && date < firstEnd() ? '有效期限最少为3年' : undefined)

/** What a shop says of its points, from what it said before. */
export function setupFields(name: string, setup?: PointsSetup): Fields<SetupValues> {
  return {
    integral_name: {
      value: name,
      check: filled('没有积分名称'),
      label: '积分配置名称',
      hint: '提示：积分配置名称固定为当前店铺名称+积分。',
    },
    integral_logo: {
      value: pictures(setup?.integral_logo),
      check: filled('请上传封面积分图标'),
      control: 'photos',
      label: '积分图标',
      required: true,
      largest: largestProof,
      hint: '注:上传的图标大小不超过10k,分辨率为50像素*50像素,比例为1:1',
    },
    issue_total: {
      value: setup ? String(setup.issue_total) : '',
      check: total,
      label: '第一次发行积分数量',
      placeholder: '请输入积分数量',
      inputmode: 'numeric',
      required: true,
      hint: '提示：1元=100积分',
    },
    dead_line: {
      value: hasHappened(setup?.dead_line) ? dayText(new Date(setup!.dead_line)) : '',
      check: lasting,
      label: '有效期截止日期',
      type: 'date',
      min: firstEnd(),
      hint: '提示：有效期最少为3年。如不填则默认为长期(100年)',
    },
    integral_cover: {
      value: pictures(setup?.integral_cover),
      check: filled('请上传封面积分图标'),
      control: 'photos',
      label: '积分封面',
      required: true,
      largest: largestProof,
      hint: '注:上传的图标大小不超过10k,分辨率为200像素*100像素,比例为2:1',
    },
    remark: {
      value: setup?.remark ?? '',
      check: filled('没有简介'),
      control: 'area',
      label: '简介',
      placeholder: '请输入简介，长度不超过255位。',
      required: true,
      limit: 255,
    },
  }
}

/** Until the end of the chosen day; without one, for a hundred years. */
export function endOf(date: string, now = new Date()): string {
  // The time of day makes this local midnight; a date alone would be read as UTC and could fall on
  // another local day.
  const end = date ? new Date(`${date}T00:00:00`) : inYears(100, now)
  end.setHours(23, 59, 59, 0)
  return end.toISOString()
}

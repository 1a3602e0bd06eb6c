import { apiaxios } from '@/common/request'
import { requireSignIn } from '@/common/requireSignIn'
import { scannedRoute } from '@/features/sharing/scan'
import { isWebAddress } from '@/runtime/address'
import { openOutside } from '@/runtime/device'
import { open } from '@/runtime/page'

export interface HomeActivity {
  ID: number
  number_of_rows: number
  corresponding_img: string
  recommended_activities: string
  /** A route or a web link. */
  jump_url: string
  jump_type: number
  goods_first_id: number
  /** A small animation on the picture's corner. */
  gif: string
}

interface HomeRecommendation {
  ID: number
  top_img: string
  top_url: string
  top_word: string
}

/** Answers nothing when the rows could not be had. */
async function ask<T>(url: string) {
  const reply = await apiaxios<{ list?: T[] | null }>({ url })
  return reply.ok ? (reply.data.list ?? []) : undefined
}

/** The complete entries, as columns of an upper and a lower one; either may be missing. */
export function activityColumns(rows: HomeActivity[]) {
  const complete = rows.filter(row => row.corresponding_img && row.recommended_activities && row.jump_url)
  const [upper, lower] = [1, 2].map(place => complete.filter(row => row.number_of_rows === place))
  return Array.from({ length: Math.max(upper.length, lower.length) }, (_, index) => ({
    upper: upper.at(index),
    lower: lower.at(index),
  }))
}

export async function getactivity() {
  const rows = await ask<HomeActivity>('/home_activities/getHomeActivitiesList')
  return rows && activityColumns(rows)
}

/** The recommended links; incomplete ones are left out. */
export const getpractice = async () =>
  (await ask<HomeRecommendation>('/home_recommended_management/getHomeRecommendedManagementList'))?.filter(
    row => row.top_img && row.top_url && row.top_word,
  )

export const getlinkicons = async () =>
  (await ask<{ Icon: string }>('/order/getIconList'))?.map(({ Icon }) => Icon)

const landing = '/pages/tabBar/home/activitypage'

/** Types 1 and 2 show all categories, the others the one they are made for. */
export function activityTarget({ ID, jump_url, jump_type, goods_first_id }: HomeActivity) {
  const path = scannedRoute(jump_url) ?? jump_url
  if (path !== landing && path !== landing.slice(1)) return { path }
  const first_id = jump_type === 1 || jump_type === 2 ? undefined : goods_first_id
  return { path: landing, parameters: { activity: jump_type, sty: ID, first_id } }
}

export function openActivity(activity: HomeActivity) {
  const { path, parameters } = activityTarget(activity)
  if (isWebAddress(path)) openOutside(path)
  else open(path, parameters)
}

export function openRecommendation({ top_url }: HomeRecommendation) {
  if (requireSignIn({ text: '请登录', delay: 3000 })) open(top_url)
}

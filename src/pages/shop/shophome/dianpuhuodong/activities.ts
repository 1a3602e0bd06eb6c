/*
 * Turns compact rows into the list of activities once, when the module loads, so the banner
 * addresses take the picture host as it is set then.
 */
import { settings } from '@/store/settings'

/**
 * The other statuses, '2' and '3', both read as 关闭.
 */
const running = '1'

/** The activities that the mall runs again and again. */
export const activities = [
  ['鲜果到家', '每周一', '产地直发，坏了包赔', 'fruit', running],
  ['素居好物节', '每月 1 日至 3 日', '满 299 减 50', 'home', running],
  ['数码焕新', '每月 8 日', '以旧换新，至高补贴千元', 'digital', running],
  ['橙屿补给站', '每周五', '零食饮料第二件半价', 'summer', '2'],
  ['到家服务', '周末', '保洁维修，随约随到', 'service', '2'],
  ['新品橙屿见', '每月最后一天', '好物从这里上岸', 'app', '3'],
].map(([name, time, desc, picture, status]) => ({
  name,
  time,
  desc,
  banner: `${settings.pictureHost}/banner/${picture}.svg`,
  state: status === running ? '启动' : '关闭',
}))

/*
 * Writes the SVG text for wide banners, for the lettering of activities and for a small flame.
 * Banners and lettering are looked up by name in tables and filled into fixed templates; the flame
 * is a constant. A banner also borrows a drawing and its first colour from the motifs.
 */
import { motifs, strokes } from './motifs'

/** Title, line below it, thing shown, colours of the ground. */
const banners: Record<string, [string, string, string, string]> = {
  fruit: ['鲜果到家', '产地直发 · 坏了包赔', 'orange', '#ffa14d #d2460f'],
  home: ['素居好物节', '满299减50', 'plant', '#58b79b #28806a'],
  digital: ['数码焕新', '以旧换新至高补贴千元', 'headphones', '#7a8cf0 #5563cf'],
  summer: ['橙屿补给站', '零食饮料第二件半价', 'icecream', '#ff8fa3 #d03a5c'],
  collect: ['签到领积分', '攒下的每一分都能当钱花', 'candy', '#f5a742 #c8500a'],
  spend: ['积分换好物', '一分抵一分钱', 'handbag', '#9d83e0 #6a4fc0'],
  share: ['好物一起分享', '朋友下单 你有返现', 'bear', '#55c0a8 #1f7f70'],
  partner: ['鲜果合伙人', '当季好果 越分享越甜', 'orange', '#ffa14d #d2460f'],
  service: ['到家服务', '保洁维修 随约随到', 'broom', '#55b3dd #3288bd'],
  app: ['橙屿商城', '好物从这里上岸', 'pouch', '#ff8a4d #d81e06'],
  consultation: ['在线问诊', '名医在线 随问随答', 'medicine', '#5cc0ac #2a8f7f'],
  checkup: ['全家体检', '一份报告 专人解读', 'book', '#6fb0dd #3f7fb8'],
  medicine: ['送药上门', '常用药品 一小时达', 'truck', '#8cc56a #559a48'],
  nursing: ['居家护理', '术后康复 有人照看', 'flower', '#f0a0b4 #d0607f'],
  intro1: ['关于橙屿', '一座装满好物的小岛', 'handbag', '#f5b344 #ee8a2b'],
  intro2: ['从产地到餐桌', '每一份鲜果都有来处', 'apple', '#8cc56a #559a48'],
  intro3: ['安心到家', '专业师傅 明码标价', 'wrench', '#7fa8d8 #5079b8'],
}

/**
 * A name that is not in the table, such as fruit2, gives undefined instead of a picture. The third
 * entry of a banner must be a key of motifs, since its colours and drawing are read without a
 * check.
 */
export function bannerPicture(name: string) {
  const banner = banners[name]
  if (!banner) return
  const [title, line, thing, ground] = banner
  // Two colours parted by one space: for fruit, #ffa14d begins at the top left and #d2460f ends at
  // the bottom right.
  const [from, to] = ground.split(' ')
  // Scaled by 1.42, a drawing of 200 by 200 becomes 284 wide and reaches from x 440 to 724, inside
  // the 750. The title starts at 56 with characters 60 wide, so six Chinese characters end at 416
  // and a seventh would run into the drawing. Texts go in as markup, so an ampersand or a
  // less-than sign in the table must be written as an entity. The drawing takes its main colour
  // from currentColor, which is set on the group around it.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="320" viewBox="0 0 750 320"><style>${strokes}text{font-family:PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif;fill:#fff}</style><defs><linearGradient id="ground" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="750" height="320" fill="url(#ground)"/><g fill="#fff" opacity=".16"><circle cx="580" cy="150" r="150"/><circle cx="700" cy="300" r="90"/><circle cx="60" cy="330" r="90"/></g><text x="56" y="164" font-size="60" font-weight="700">${title}</text><text x="58" y="218" font-size="27" opacity=".92">${line}</text><g transform="translate(440 10) scale(1.42)" fill="currentColor" color="${motifs[thing].colours[0]}">${motifs[thing].drawing}</g></svg>`
}

/**
 * At size 42 and centred in a width of 300, seven Chinese characters take 294 and just fit; an
 * eighth would be cut off at both ends.
 */
const titles: Record<string, string> = {
  five: '五元小确幸',
  ten: '十元好物街',
  fruit: '鲜果集市',
  snack: '零食铺子',
  digital: '数码焕新',
  beauty: '变美计划',
}

/** The lettering at the head of an activity, on nothing. */
export const titlePicture = (name: string) =>
  titles[name] &&
  `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="72" viewBox="0 0 300 72"><text x="150" y="51" text-anchor="middle" font-size="42" font-weight="800" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif" fill="#fff">${titles[name]}</text></svg>`

/** The little flame on the corner of an activity; it breathes. */
export const hotBadge =
  '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" viewBox="0 0 40 40"><style>path{transform-origin:20px 34px;animation:b 1s ease-in-out 4 alternate}@keyframes b{to{transform:scale(.86,.94)}}@media(prefers-reduced-motion){path{animation:none}}</style><path fill="#f5482f" d="M21 3c2 8 12 11 12 21a13 13 0 0 1-26 0c0-6 4-9 5-14 3 1 4 4 4 6 4-3 5-8 5-13z"/><path fill="#ffc94d" d="M20 18c1 5 6 6 6 11a6 6 0 0 1-12 0c0-4 5-6 6-11z"/></svg>'

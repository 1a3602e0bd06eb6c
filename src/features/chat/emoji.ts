export interface Emoji {
  /** File name in the emoji folder of the image host. */
  url: string
  /** Stands for the emoji in a message's text. */
  alt: string
}

const names = `
  微笑 撇嘴 色 发呆 得意 流泪 害羞 闭嘴 睡觉 大哭 尴尬 怒火 调皮 呲牙 惊讶 难过 酷 冷汗 抓狂 吐
  偷笑 可爱 白眼 傲慢 饥饿 困 惊恐 流汗 憨笑 悠闲 奋斗 咒骂 疑问 嘘 晕 折磨 衰 骷髅 敲打 再见
  擦汗 抠鼻 鼓掌 糗大了 坏笑 左哼哼 右哼哼 哈欠 鄙视 委屈 快哭了 阴险 亲亲 吓 可怜 菜刀 西瓜 啤酒 篮球 乒乓球
  咖啡 米饭 猪头 玫瑰 凋谢 嘴唇 爱心 心碎 蛋糕 闪电 炸弹 刀 足球 瓢虫 屎 月亮 太阳 礼物 拥抱 强
  弱 握手 胜利 抱拳 勾引 拳头 差劲 爱你 NO OK 爱情 飞吻 跳跳 发抖 怄火 转圈 磕头 回头 跳绳 挥手
`

const emojis: Emoji[] = names
  .trim()
  .split(/\s+/)
  .map((name, index) => ({ url: `${100 + index}.gif`, alt: `[${name}]` }))

/** All emojis in their order: one list, or pages of the given size. */
export function getEmojiArr(pageSize?: 0): Emoji[]
export function getEmojiArr(pageSize: number): Emoji[][]
export function getEmojiArr(pageSize = 0): Emoji[] | Emoji[][] {
  if (!(pageSize > 0)) return emojis
  const pages = Math.ceil(emojis.length / pageSize)
  return Array.from({ length: pages }, (_, page) => emojis.slice(page * pageSize, (page + 1) * pageSize))
}

/** The app's own picture of an emoji. */
export const emojiPicture = ({ url }: Emoji) => `/static/images/emoji/${url.replace(/\w+$/, 'svg')}`

/** A message's text in pieces: words, and the emojis whose names stand in brackets between them. */
export function readEmojis(text: string, table: Emoji[]): (string | Emoji)[] {
  return text
    .split(/(\[[^[\]()|]*\])/)
    .filter(Boolean)
    .map(piece => table.find(({ alt }) => alt === piece) ?? piece)
}

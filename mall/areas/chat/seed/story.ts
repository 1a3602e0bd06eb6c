/*
 * Writes the long talk between one customer and shop 301, as data for the chat seed. Ninety short
 * episodes are generated in rotation over the shop's goods, flattened into lines, cut to length
 * and closed with a fixed ending. All of it depends on the index alone, so the same goods give the
 * same story.
 */
import type { UserType } from '../../../../src/common/session'
import { customerService } from '../../../../src/features/chat/roomId'
import { approved } from '../../../../src/features/goods/records'
import { goods } from '../../goods/seed/goods'

export type Who = [id: number, type: UserType, org: number]

export interface Said {
  between: [Who, Who]
  type: number
  /** When it ended. */
  days: number
  /** How many of the last messages the other side has not seen yet. */
  unread: number
  /**
   * The speaker is an index into between. Without a kind the line is a text, since the seed fills
   * in 1.
   */
  said: [speaker: 0 | 1, payload: string, kind?: number][]
}

/**
 * Must not come out empty: the first episode reads the name of its item while this module loads,
 * and would throw.
 */
const items = goods.filter(
  ({ ShopID, status, is_serve }) => ShopID === 301 && status === approved && !is_serve,
)

type Line = [speaker: 0 | 1, payload: string, kind?: number]

/** What a customer and a fruit shop have to say about one item; each time it is another. */
const episodes: ((item: (typeof items)[number], index: number) => Line[])[] = [
  ({ name }) => [
    [0, `你好，${name}今天能发吗？`],
    [1, '您好，下午四点前下单，当天发出。'],
    [0, '好的[OK]'],
    [1, '冷链包装，请放心。[微笑]'],
  ],
  (item, index) => [
    [0, '这个甜不甜？'],
    [0, item.GoodsBannerImgs!.split(',')[0], 2],
    [1, `/pictures/voice/${6 + (index % 9)}.wav**${6 + (index % 9)}`, 5],
    [0, '听起来不错，来两份[呲牙]'],
  ],
  item => [
    [1, '您上次问的，今天到货了。'],
    [
      1,
      JSON.stringify({
        ID: item.ID,
        detailImgs: item.goodsDetailsImgs?.split(',')[0] ?? '',
        bannerImgs: item.GoodsBannerImgs?.split(',')[0] ?? '',
        name: item.name,
        marketPrice: item.marketPrice,
      }),
      6,
    ],
    [0, '谢谢提醒，已经下单了！'],
  ],
  () => [
    [0, '收到后怎么保存比较好？'],
    [1, '/pictures/file/storage.txt**水果保存说明.txt', 3],
    [1, '先别洗，装保鲜盒里冷藏，三天内吃完口感最好。要是一次吃不完，也可以切块冷冻，做奶昔很合适。'],
    [0, '学到了[强]'],
  ],
  () => [
    [0, '果园是什么样的？'],
    [1, '/static/video/act.mp4', 4],
    [0, '好漂亮[色]'],
    [0, '有机会去看看'],
    [1, '欢迎来玩[玫瑰]'],
  ],
  ({ name }) => [
    [0, `${name}昨天收到了，很新鲜`],
    [1, '太好了，有空给我们一个评价吧[抱拳]'],
  ],
]

/**
 * The last three lines are the customer's, which matches the story's unread of 3 on the shop's
 * side.
 */
const ending: Line[] = [
  [0, '你好，草莓今天还能发货吗？'],
  [1, '您好，下午四点前下单，当天发出。'],
  [0, '好的，我要两盒'],
  [0, '麻烦挑大一点的'],
  [0, '送人用的[微笑]'],
]

/**
 * Counts the ending too, so 295 generated lines are kept before its five.
 */
const whole = 300
/**
 * The six episodes have 22 lines together, and 90 entries run through them 15 times: 330 lines,
 * enough for the cut. With fewer than 295 the story would just be shorter.
 */
const lines = Array.from({ length: 90 }, (_, index) =>
  episodes[index % episodes.length](items[index % items.length], index),
).flat()

/** A customer who has asked this shop for years. */
export const longStory: Said = {
  between: [
    [5, 1, 0],
    [301, 2, 0],
  ],
  type: customerService,
  days: 2,
  unread: 3,
  said: [...lines.slice(0, whole - ending.length), ...ending],
}

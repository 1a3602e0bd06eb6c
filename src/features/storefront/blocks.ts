import { asNumber, asText, fields, listOf, pictures, readJson } from '@/common/text'
import type { GoodsCard } from '@/features/goods/card'
import type { GoodsRecord } from '@/features/goods/records'
import type { DiyPart } from '@/features/shop/decoration'

export interface BlockEntry {
  name: string
  icon?: string
  /** A web address or a route of the app. */
  link?: string
}

type BlockGoods = Pick<GoodsRecord, 'ID'> &
  Partial<Pick<GoodsRecord, 'name' | 'goodsDesc' | 'GoodsBannerImgs' | 'marketPrice'>>

/** What a composed page can hold, whoever composed it. */
export type Block =
  | { kind: 'header'; colour?: string }
  /** The shop as it presents itself. */
  | { kind: 'card'; picture?: string; name?: string; text?: string }
  | { kind: 'carousel'; pictures: string[] }
  /** Side by side, or one below the other at their own height. */
  | { kind: 'pictures'; pictures: string[]; columns: number }
  | { kind: 'entries'; entries: BlockEntry[] }
  /** Goods to buy; they are on their way while there is no list. */
  | { kind: 'offer'; goods?: GoodsCard[] }
  /** Goods to look at. */
  | { kind: 'show'; goods: BlockGoods[]; columns: number; heading?: string; line?: string }
  | { kind: 'video'; address: string; ratio?: number; sound?: boolean }

const split = (text?: string) => text?.split(',') ?? []

/** The goods of all parts as one list of ids. */
export const partGoods = (parts: DiyPart[]) =>
  parts.filter(({ types }) => types === '4').flatMap(({ good_ids }) => pictures(good_ids).map(Number))

/** A home put together from single parts. Its parts of one kind show the same: all that they hold together. */
export function readParts(parts: DiyPart[], goods?: GoodsCard[]): Block[] {
  const entries = parts
    .filter(({ types }) => types === '3')
    .flatMap(({ category, class_img }) =>
      split(category).map((name, index) => ({ name, icon: split(class_img)[index] })),
    )
  const readers: Record<string, (part: DiyPart) => Block> = {
    1: ({ color_arr }) => ({ kind: 'header', colour: split(color_arr)[0] }),
    2: ({ img_url }) => ({ kind: 'carousel', pictures: pictures(img_url) }),
    3: () => ({ kind: 'entries', entries }),
    4: () => ({ kind: 'offer', goods }),
    5: ({ long_img }) => ({ kind: 'pictures', pictures: pictures(long_img), columns: 1 }),
  }
  return parts.flatMap(part => (Object.hasOwn(readers, part.types) ? readers[part.types](part) : []))
}

const asBlocks = listOf(fields({ components: asText, type: asNumber, list: asText, remake: asText }))

const asItems = listOf(
  fields({
    ID: asNumber,
    name: asText,
    goodsDesc: asText,
    GoodsBannerImgs: asText,
    marketPrice: asNumber,
    url: asText,
    introduce: asText,
    imgurl: asText,
    publiczID: asNumber,
  }),
)

type ComposedBlock = ReturnType<typeof readBlocks>[number]
type ComposedItem = ReturnType<typeof readItems>[number]
const readBlocks = (text?: string) => readJson(text, asBlocks, [])
const readItems = ({ list }: { list?: string }) => readJson(list, asItems, [])

/** Written in place of a link when a composed page was chosen. */
const pageChosen = '已选择万能页,跳转地址被替换'

const linkOf = ({ url, publiczID }: ComposedItem) =>
  url === pageChosen ? `/pages/tabBar/introduce/index?id=${publiczID}` : url

const urls = (items: ComposedItem[]) => items.flatMap(({ url }) => url || [])

const markers = {
  9: { heading: '限购特价赚取', line: '限时限量手慢无' },
  other: { heading: '限时秒杀', line: '官方优选限时低价' },
}

/** Where its cards are narrowed to fit, more than this would be too narrow to read: they take a second row. */
const mostColumns = 4
const columnsFor = (wanted: number, items: unknown[]) =>
  items.length > mostColumns ? wanted : Math.max(wanted, items.length)

const goodsColumns: Record<number, number> = { 1: 1, 2: 2, 3: 3, 4: 2 }

/** A place without an item stays free. */
const asGoods = (items: ComposedItem[]) => items.map(({ ID = 0, ...item }) => ({ ID, ...item }))

const composers: Record<string, (items: ComposedItem[], block: ComposedBlock) => Block[]> = {
  componentgoods: (goods, { type = 2, remake }) => [
    {
      kind: 'show',
      goods: asGoods(goods),
      columns: columnsFor(goodsColumns[type] ?? 2, goods),
      heading: type === 4 ? remake : undefined,
    },
  ],
  componentmarker: (goods, { type }) => [
    {
      kind: 'show',
      goods: asGoods(goods),
      columns: columnsFor(3, goods),
      ...(type === 9 ? markers[9] : markers.other),
    },
  ],
  componentimg: (items, { type = 5 }) => [
    type === 8
      ? { kind: 'carousel', pictures: urls(items) }
      : { kind: 'pictures', pictures: urls(items), columns: items.length },
  ],
  componentvideo: items =>
    urls(items)
      .slice(0, 1)
      .map(address => ({ kind: 'video', address })),
  componenthead: ([{ url: picture, name, introduce: text }], { type }) => [
    ...(type === 11 ? [{ kind: 'card' as const, picture, name, text }] : []),
    ...(picture ? [{ kind: 'pictures' as const, pictures: [picture], columns: 1 }] : []),
  ],
  componentcategroy: items => [
    {
      kind: 'entries',
      entries: items.map(item => ({ name: item.name ?? '', icon: item.imgurl, link: linkOf(item) })),
    },
  ],
}

/** A home composed block by block: JSON in JSON. What can't be read is left out. */
export function readComposed(text?: string): Block[] {
  return readBlocks(text).flatMap(block => {
    const { components: kind = '' } = block
    const items = readItems(block)
    return Object.hasOwn(composers, kind) && items.length ? composers[kind](items, block) : []
  })
}

const asUniversal = listOf(
  fields({
    type: asNumber,
    fileType: asNumber,
    address: asText,
    styles: fields({ width: asNumber, height: asNumber }),
  }),
)

/**
 * A page that the mall composed of pictures and videos. One screen knows a block by its `type` and plays videos
 * with sound, the other by its `fileType`, where whatever is no picture is a silent video.
 */
export function readUniversal(text: string | undefined, by: 'type' | 'fileType'): Block[] {
  return readJson(text, asUniversal, []).flatMap((block): Block[] => {
    const { address, styles, [by]: kind } = block
    if (!address) return []
    if (kind === 1) return [{ kind: 'pictures', pictures: [address], columns: 1 }]
    if (by === 'type' && kind !== 2) return []
    const ratio = Number(styles?.width) / Number(styles?.height)
    return [
      {
        kind: 'video',
        address,
        ratio: ratio > 0 && ratio < Infinity ? ratio : undefined,
        sound: by === 'type',
      },
    ]
  })
}

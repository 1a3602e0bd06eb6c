import { pictures } from '@/common/text'
import type { GoodsCard } from '@/features/goods/card'
import type { ShopDecoration } from '@/features/shop/decoration'
import { readable, readColour } from '../colours'

export interface LinkedPicture {
  img: string
  /** The item that it leads to. */
  goods?: number
}

/** An entry of a shop's choice; as an agent it sells the item for another shop. */
export interface ChosenGoods {
  id: number
  agent: boolean
}

export interface PatternItem extends GoodsCard {
  agent: boolean
}

/** The colours that a shop chose for one block; those that it left open are the pattern's own. */
export interface Palette {
  ground?: string
  card?: string
  name?: string
  description?: string
  price?: string
  button?: string
  onButton?: string
  /** The ground behind the price. */
  bar?: string
}

const mark = '。'

/** "56,2。57,3": the second picture leads to item 56, the third to item 57. */
export function readPictures(images?: string, links?: string): LinkedPicture[] {
  const targets = new Map(
    (links ?? '').split(mark).flatMap((link): [number, number][] => {
      const [goods, place] = link.split(',').map(Number)
      return goods && place ? [[place, goods]] : []
    }),
  )
  return pictures(images).map((img, index) => ({ img, goods: targets.get(index + 1) }))
}

/** "12,34。true": item 12, and item 34 as an agent. */
export function readGoods(text?: string): ChosenGoods[] {
  return pictures(text).flatMap(entry => {
    const [id, agent] = entry.split(mark)
    return Number(id) ? { id: Number(id), agent: agent === 'true' } : []
  })
}

/** How a decoration reads once its lists are taken apart. */
export const readDecoration = (decoration: ShopDecoration) => ({
  top: readPictures(decoration.top_img, decoration.top_img_id),
  banner: readPictures(decoration.banner, decoration.banner_id),
  middle: readPictures(decoration.con_img, decoration.bo_tm_img_id),
  priceLabel: decoration.price_text ?? '',
  above: {
    title: decoration.top_title ?? '',
    goods: readGoods(decoration.top_goods_ID),
    palette: {
      ground: decoration.page_bgc,
      card: decoration.good_bgc,
      name: decoration.info_bgc,
      description: decoration.info_text_bgc,
      price: decoration.good_price_bgc,
      button: decoration.btn_bgc,
      onButton: decoration.btn_text,
    } as Palette,
  },
  below: {
    title: decoration.bo_tm_title ?? '',
    goods: readGoods(decoration.bo_tm_goods_ID),
    palette: {
      ground: decoration.bo_tm_page_bgc,
      card: decoration.bo_tm_good_bgc,
      name: decoration.bo_tm_info_bgc,
      description: decoration.bo_tm_info_text_bgc,
      price: decoration.priceBgc,
      button: decoration.bo_tm_btn_bgc,
      onButton: decoration.bo_tm_btn_text,
      bar: decoration.price_column_bgc,
    } as Palette,
  },
})

export type GoodsPart = ReturnType<typeof readDecoration>['above']

/** The colours as variables of the style, each as the shop wants it where that can be read on its ground. */
export function patternColours(
  wanted: Palette,
  own: Required<Palette>,
  keeps: readonly (keyof Palette)[] = [],
) {
  const pick = (role: keyof Palette) =>
    (keeps.includes(role) ? undefined : readColour(wanted[role])) ?? own[role]
  const [ground, card, button, bar] = (['ground', 'card', 'button', 'bar'] as const).map(pick)
  return {
    '--ground': ground,
    '--on-ground': readable(card, ground),
    '--on-label': readable(ground, '#ffffff'),
    '--card': card,
    '--name': readable(pick('name'), card),
    '--description': readable(pick('description'), card),
    '--price': readable(pick('price'), card),
    '--button': button,
    '--on-button': readable(pick('onButton'), button),
    '--bar': bar,
    '--on-bar': readable(pick('price'), bar),
    '--on-tag': readable(pick('price'), button),
  }
}

import { yuan } from '@/common/money'
import { phoneHide } from '@/common/text'
import type { GoodsCard } from '@/features/goods/card'
import type { PosterBoard, PosterView } from './posterBoard'
import type { Sharer } from './sharer'

const large = { side: 400, price: { width: 175, height: 40, fontSize: 35 } }
const small = { side: 190, price: { width: 120, height: 30, fontSize: 25 } }

/** The first goods is shown large, five more around it. */
const places = [
  { left: 32, top: 40, ...large },
  { left: 452, top: 40, ...small },
  { left: 452, top: 250, ...small },
  { left: 32, top: 460, ...small },
  { left: 242, top: 460, ...small },
  { left: 452, top: 460, ...small },
]

function goodsViews(
  card: GoodsCard | undefined,
  { left, top, side, price }: (typeof places)[number],
  isNeeded: boolean,
) {
  const views: PosterView[] = [
    { type: 'image', src: card?.goods_thumb ?? '', left, top, width: side, height: side, isNeeded },
    {
      type: 'text',
      text: `￥${card ? yuan(card.price) : 0}`,
      left: left + side - price.width,
      top: top + side - price.height,
      ...price,
      textAlign: 'center',
      color: '#fff',
      backgroundColor: 'rgba(51, 51, 51, 0.7)',
    },
  ]
  return views
}

/** A poster of the first goods of a list, with who shares it and a QR code of the link. */
export function goodsPoster(
  cards: GoodsCard[],
  { name, avatar, mobile }: Sharer,
  link: string,
  /** There are no goods, rather than none yet. */
  isEmpty = false,
): PosterBoard {
  const signature = { left: 210, width: 260, height: 45 }
  return {
    height: 900,
    views: [
      // While there are no goods yet, there is no poster of them.
      ...places.flatMap((place, index) => goodsViews(cards[index], place, !cards.length && !isEmpty)),
      { type: 'image', src: avatar, left: 32, top: 700, width: 150, height: 150, borderRadius: 75 },
      { type: 'text', text: name, ...signature, top: mobile ? 720 : 755, fontSize: 32, bold: true },
      ...(mobile
        ? [
            {
              type: 'text' as const,
              text: `${phoneHide(mobile)}的分享`,
              ...signature,
              top: 770,
              fontSize: 25,
            },
          ]
        : []),
      { type: 'qrcode', text: link, left: 488, top: 680, width: 150, height: 150 },
      {
        type: 'text',
        text: '打开微信扫一扫',
        left: 488,
        top: 830,
        width: 150,
        height: 45,
        fontSize: 21,
        textAlign: 'center',
      },
    ],
  }
}

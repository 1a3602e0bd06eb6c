/*
 * Lays out the poster of an item as a height and a list of views at fixed positions. With three
 * pictures or more it becomes a collage, where picture, price and place belong together by their
 * index; otherwise the first picture goes to picturePoster. In the collage the sharer and the QR
 * code stand below the pictures.
 */
import { yuan } from '@/common/money'
import { phoneHide, pictures } from '@/common/text'
import { picturePoster } from '@/features/sharing/picturePoster'
import type { PosterBoard, PosterView } from '@/features/sharing/posterBoard'
import type { Sharer } from '@/features/sharing/sharer'
import type { GoodsRecord, SkuRecord } from '@/features/goods/records'

/** Where three pictures of an item and their prices stand. */
const places = [
  { left: 32, top: 32, width: 380, height: 450, price: { left: 235, top: 442, width: 175, height: 40 } },
  { left: 420, top: 32, width: 220, height: 220, price: { left: 520, top: 222, width: 120, height: 30 } },
  { left: 420, top: 260, width: 220, height: 220, price: { left: 520, top: 450, width: 120, height: 30 } },
]

const priceViews = (skus: Pick<SkuRecord, 'price'>[]) =>
  places.map(({ price }, index): PosterView => {
    // A missing specification takes the price of the first, so a single one of 1990 shows ￥19.90
    // three times. With an empty list each label reads ￥0.
    const sku = skus[index] ?? skus[0]
    return {
      type: 'text',
      text: `￥${sku ? yuan(sku.price) : 0}`,
      ...price,
      fontSize: index ? 25 : 35,
      textAlign: 'center',
      color: '#fff',
      backgroundColor: 'rgba(51, 51, 51, 0.7)',
    }
  })

const line = { left: 210, width: 260, height: 45 }

function threePictures(images: string[], skus: Pick<SkuRecord, 'price'>[], sharer: Sharer, link: string) {
  const { name, avatar, mobile } = sharer
  // Each price box lies inside its picture and ends at the same lower edge: 442 + 40 = 32 + 450
  // for the first. Moving a picture means moving its price as well.
  const views: PosterView[] = [
    ...places.map(({ price: _, ...place }, index) => ({
      type: 'image' as const,
      src: images[index],
      ...place,
    })),
    ...priceViews(skus),
    { type: 'image', src: avatar, left: 32, top: 550, width: 130, height: 130, borderRadius: 65 },
    { type: 'text', text: name, ...line, top: 570, fontSize: 32, bold: true },
    { type: 'qrcode', text: link, left: 480, top: 510, width: 150, height: 150 },
    { type: 'text', text: '打开微信扫一扫', left: 480, top: 665, width: 150, height: 45, fontSize: 21 },
  ]
  if (mobile)
    views.push({ type: 'text', text: `${phoneHide(mobile)}的分享`, ...line, top: 610, fontSize: 25 })
  return { height: 730, views }
}

/** A poster of one item, with who shares it and a QR code of the link; with three pictures it shows prices too. */
export function itemPoster(
  { GoodsBannerImgs }: Pick<GoodsRecord, 'GoodsBannerImgs'>,
  skus: Pick<SkuRecord, 'price'>[],
  sharer: Sharer,
  link: string,
): PosterBoard {
  const images = pictures(GoodsBannerImgs)
  // Pictures after the third are not used.
  if (images.length > 2) return threePictures(images, skus, sharer, link)
  return picturePoster(images[0] ?? '', sharer, link)
}

/*
 * Checks posters by their height and their texts, in the order of the views.
 */
import { expect, test } from 'vitest'
import { itemPoster } from './itemPoster'

const sharer = { name: '小满', avatar: 'face.svg', mobile: '13812345678' }
const texts = (images: string, prices: number[], by: Parameters<typeof itemPoster>[2] = sharer) => {
  const { height, views } = itemPoster(
    { GoodsBannerImgs: images },
    prices.map(price => ({ price })),
    by,
    'link',
  )
  return [height, ...views.flatMap(view => (view.type === 'text' ? view.text : []))]
}

// Two pictures give the plain poster of height 1050. From three on the height is 730 and three
// prices come first, also with a fourth picture. The guest has no mobile, so the line with the
// hidden number is missing.
test.each([
  ['two pictures', 'a,b', [1990], sharer, [1050, '小满']],
  [
    'one price stands in for the others',
    'a,b,c',
    [1990],
    sharer,
    [730, '￥19.90', '￥19.90', '￥19.90', '小满', '打开微信扫一扫', '138****5678的分享'],
  ],
  [
    'a guest, without specifications',
    'a,b,c,d',
    [],
    { name: '游客', avatar: 'face.svg' },
    [730, '￥0', '￥0', '￥0', '游客', '打开微信扫一扫'],
  ],
])('the poster of an item: %s', (_, images, prices, by, shown) =>
  expect(texts(images, prices, by)).toEqual(shown),
)

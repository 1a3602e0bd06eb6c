/*
 * Runs hand-written inputs through the readers of storefront blocks and compares the whole result,
 * so an extra, missing or reordered block fails. Parts go in as objects, the other two kinds of
 * page as JSON text. Composed blocks share one table: a helper encodes the inner list, and a
 * single assertion wraps each block into a page and reads it back.
 */
import { expect, test } from 'vitest'
import { partGoods, readComposed, readParts, readUniversal } from './blocks'

test('parts of one kind show together what they hold; an unknown one is left out', () => {
  // Plain objects inherit "constructor", so looking it up without the own-property check would
  // find a function and call it as a reader.
  const parts = [
    { types: '4', good_ids: '11,12' },
    { types: '3', category: '甜,酸', class_img: 'a.png' },
    { types: '9' },
    { types: 'constructor' },
    { types: '4', good_ids: ',13' },
  ]
  // The empty place before 13 must be gone before the conversion to numbers, which would turn it
  // into id 0.
  expect(partGoods(parts)).toEqual([11, 12, 13])
  // Names and icons pair by position: two names with one image leave the second icon undefined.
  const entries = [
    { name: '甜', icon: 'a.png' },
    { name: '酸', icon: undefined },
  ]
  expect(readParts(parts, [])).toEqual([
    { kind: 'offer', goods: [] },
    { kind: 'entries', entries },
    { kind: 'offer', goods: [] },
  ])
})

const item = { ID: 1, url: 'a.png', name: '茶' }
/**
 * A list given as a string goes in unencoded, so that a case can hold broken JSON.
 */
const block = (components: string, type?: number, list: unknown = [item], remake?: string) => ({
  components,
  type,
  list: typeof list === 'string' ? list : JSON.stringify(list),
  remake,
})

// Three goods of type 2 want 2 columns but get max(2, 3) = 3, while one item under a marker keeps
// the 3 wanted.
test.each([
  ['goods in a wide card', block('componentgoods', 1), [{ kind: 'show', goods: [item], columns: 1 }]],
  [
    'goods under the words of their remark',
    block('componentgoods', 4, [item], '常约'),
    [{ kind: 'show', goods: [item], columns: 2, heading: '常约' }],
  ],
  [
    'three goods where two have room',
    block('componentgoods', 2, [item, item, item]),
    [{ kind: 'show', goods: [item, item, item], columns: 3 }],
  ],
  [
    'a marker',
    block('componentmarker', 10),
    [{ kind: 'show', goods: [item], columns: 3, heading: '限时秒杀', line: '官方优选限时低价' }],
  ],
  ['pictures in turn', block('componentimg', 8), [{ kind: 'carousel', pictures: ['a.png'] }]],
  ['a head without card', block('componenthead', 3), [{ kind: 'pictures', pictures: ['a.png'], columns: 1 }]],
  [
    'an entry to a composed page',
    block('componentcategroy', 0, [{ name: '关于', url: '已选择万能页,跳转地址被替换', publiczID: 7 }]),
    [
      {
        kind: 'entries',
        entries: [{ name: '关于', icon: undefined, link: '/pages/tabBar/introduce/index?id=7' }],
      },
    ],
  ],
  [
    'an entry without a name',
    block('componentcategroy', 0, [{ imgurl: 'a.png' }]),
    [{ kind: 'entries', entries: [{ name: '', icon: 'a.png', link: undefined }] }],
  ],
  ['an unknown kind', block('componentmap'), []],
  ['a broken list', block('componenthead', 11, '[{'), []],
  [
    'an item with odd values',
    block('componentcategroy', 0, [{ name: ['a'], url: 5, imgurl: {} }]),
    [{ kind: 'entries', entries: [{ name: '', icon: undefined, link: '5' }] }],
  ],
  ['a head without picture', block('componenthead', 11, [{ name: '店' }]), [{ kind: 'card', name: '店' }]],
  ['a list of nothing', block('componentvideo', 0, [null]), []],
])('%s', (_, composed, blocks) => {
  // The null ahead of each block must neither throw nor add a block.
  expect(readComposed(JSON.stringify([null, composed]))).toEqual(blocks)
})

test('a page of the mall is read by the name that its screen knows', () => {
  // The last entry's height of 0 makes its ratio infinite, hence undefined. Its type 3 is dropped,
  // but without a `fileType` it counts as a video.
  const text = JSON.stringify([
    { type: 1, fileType: 1, address: 'a.png' },
    { type: 2, fileType: 2, address: 'a.mp4', styles: { width: 16, height: 9 } },
    { type: 3, address: 'b.mp4', styles: { width: 16, height: 0 } },
  ])
  const picture = { kind: 'pictures', pictures: ['a.png'], columns: 1 }
  const video = { kind: 'video', address: 'a.mp4', ratio: 16 / 9 }
  expect(readUniversal(text, 'type')).toEqual([picture, { ...video, sound: true }])
  expect(readUniversal(text, 'fileType')).toEqual([
    picture,
    { ...video, sound: false },
    { kind: 'video', address: 'b.mp4', ratio: undefined, sound: false },
  ])
  expect(readUniversal('{"a":1}', 'type')).toEqual([])
})

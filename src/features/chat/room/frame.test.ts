/*
 * Checks frames on their way out and back: whose name they carry, what is read from their payload,
 * and which of them say nothing to people. Several tests feed a written frame back through
 * `readMessage`, so writing and reading must agree on the field names. The last ones use such
 * messages to tell whose side they stand on and to find the echo of what was sent.
 */
import { expect, test } from 'vitest'
import { buyer, owner, staff, type User } from '@/common/session'
import {
  findEcho,
  hearFrame,
  isOwn,
  kinds,
  readGoodsCard,
  readMessage,
  writeFrame,
  writeHeartbeat,
  writerNote,
} from './frame'

const user = (userType: User['userType'], wsUserId: number, shopID: number) =>
  ({ userType, wsUserId, shopID }) as User
const customer = user(buyer, 5, 301)
const clerk = user(staff, 5, 301)
const shop = { id: 301, type: owner, org: 0 } as const
const service = { id: 'dc_5-1-0_301-2-0', type: 3, other: shop }

test('staff speak to customers as their shop, and among themselves under their own name', () => {
  // The clerk's own 5 and 3 stay in the `actual_from` fields while the shop's 301 and 2 stand in
  // front. The receiver's fields are text, the sender's are numbers.
  const toCustomer = writeFrame(clerk, { ...service, other: { id: 5, type: buyer, org: 301 } }, 1, '好', 9)
  expect(toCustomer).toMatchObject({
    from_account: 301,
    from_type: 2,
    from_organize: 0,
    actual_from_account: 5,
    actual_from_type: 3,
    actual_from_organize: 301,
    to_account: '5',
    to_type: '1',
    to_organize: '301',
  })
  const toColleague = writeFrame(clerk, { id: 'dc', type: 1, other: shop }, 1, '好', 9)
  expect(toColleague).toMatchObject({ from_account: 5, from_type: 3, from_organize: 301 })
  // A group has no other party, so the receiver's fields are empty but still present.
  const toGroup = writeFrame(customer, { id: 'chainGroup_1_5_1_1', type: 2 }, 1, '好', 9)
  expect(toGroup).toMatchObject({ from_organize: 301, to_account: '', to_type: '', to_organize: '' })

  const beat = writeHeartbeat(customer, service, 9)
  expect(beat).toMatchObject({ biz_type: 99, payload: 'heartCheck', m_sub_type: 0 })
  // A heartbeat must lack the field altogether; an empty text would not do.
  expect(beat).not.toHaveProperty('extend')
})

// Only the first "**" ends the address. A picture without an extra is named by what follows the
// last slash, "b.png", while a file without one gets no name. An address that isn't http or https
// gives no content.
test.each([
  [kinds.file, 'https://a/b.pdf**报告**终稿.pdf', 'https://a/b.pdf', '报告**终稿.pdf'],
  [kinds.file, 'https://a/b.pdf', 'https://a/b.pdf', ''],
  [kinds.voice, 'https://a/b.m4a**12', 'https://a/b.m4a', '12'],
  [kinds.picture, 'https://a/b.png', 'https://a/b.png', 'b.png'],
  [kinds.video, 'javascript:alert(1)', '', 'javascript:alert(1)'],
  [kinds.text, 'a**b', 'a**b', ''],
])('a payload of kind %i: %s', (biz_type, payload, content, extra) => {
  expect(readMessage({ ID: 7, biz_type, payload })).toMatchObject({ id: '7', content, extra })
})

// Kind 0 is no message at all, and 7, 97, 98 and 99 lie above `kinds.goods`, the highest that
// people are shown.
test.each(['', '{', '[]', 'null', '{}', ...[0, 7, 97, 98, 99].map(kind => `{"ID":"1","biz_type":${kind}}`)])(
  'the frame %s says nothing',
  text => expect(hearFrame(text)).toBeUndefined(),
)

test('a message with odd values is shown by what can be read of it', () => {
  // Turning this object into a text or a number throws, as neither of its methods can be called;
  // the readers have to look at the type first.
  const odd = { toString: 1, valueOf: 1 }
  const frame = { ID: '1', biz_type: 1, payload: odd, timestamp: odd, from_account: odd, from_type: 9 }
  expect(hearFrame(JSON.stringify(frame))).toMatchObject({
    content: '',
    time: 0,
    from: { id: 0, type: 0, org: 0 },
  })
})

// A banner list that isn't text is passed over, so the picture comes from `detailImgs`. `toEqual`
// takes a field that is undefined as absent, as with the unreadable price.
test.each([
  [
    { ID: 1, name: '茶', marketPrice: 5, bannerImgs: 'a,b' },
    { ID: 1, name: '茶', cents: 5, picture: 'a' },
  ],
  [
    { ID: 1, bannerImgs: ['a'], detailImgs: 'c', marketPrice: {} },
    { ID: 1, picture: 'c' },
  ],
  [{ ID: 'x', name: '茶' }, undefined],
])('the goods card %o', (card, read) => expect(readGoodsCard(JSON.stringify(card))).toEqual(read))

test('whose side a message stands on', () => {
  // The receiver is the shop itself here, which changes nothing: side and note depend on the
  // sender's fields alone.
  const frame = writeFrame(clerk, service, 1, '好', 9)
  const message = readMessage({ ...frame, ID: '1' })!
  const colleague = user(staff, 6, 301)
  const sides = [clerk, colleague, user(owner, 301, 301), customer].map(who => isOwn(message, who, 3))
  expect(sides).toEqual([true, true, true, false])
  // The customer gets the bare note although `nameOf` would know a name, since only the shop's own
  // people may learn it.
  expect([clerk, colleague, customer].map(who => writerNote(message, who, ({ id }) => `员${id}`))).toEqual([
    '(客服:员5)',
    '(客服:员5)',
    '(客服)',
  ])

  const said = readMessage({ ...writeFrame(customer, service, 1, '好', 9), ID: '2' })!
  expect(isOwn(said, { ...customer, shopID: 999 }, 3)).toBe(true)
})

test.each([
  ['under a time of the service', { timestamp: 77 }, true],
  ['trimmed', { payload: '好' }, true],
  ['without its writer', { actual_from_account: undefined, actual_from_type: undefined }, true],
  ['by a colleague', { actual_from_account: 6 }, false],
  ['by the customer', { from_account: 5, from_type: 1, actual_from_account: undefined }, false],
  ['of another kind', { biz_type: kinds.file }, false],
  ['with other words', { payload: '好的' }, false],
])('whether a new message %s is the echo of a frame', (_, change, isEcho) => {
  const frame = writeFrame(clerk, service, 1, '好 ', 9)
  // "older" has the same words but stands above "known", so it can't be the echo; only the row at
  // index 2 is left to match. Each change is laid over the frame that went out.
  const rows = [{ ID: 'older' }, { ID: 'known' }, { ID: 'new', ...change }]
  const messages = rows.map(row => readMessage({ ...frame, ...row })!)
  expect(findEcho(messages, frame, new Set(['known']))?.id).toBe(isEcho ? 'new' : undefined)
})

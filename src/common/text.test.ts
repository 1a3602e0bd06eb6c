import { expect, it, test } from 'vitest'
import {
  asNumber,
  asText,
  cutText,
  fields,
  fileSize,
  getMobileBehind4,
  handlerGoodSkuNameDispaly,
  listOf,
  phoneHide,
  pictures,
  plainMobile,
  readJson,
  tenThousands,
} from './text'

test.each([
  [phoneHide('电话 13812345678'), '电话 138****5678'],
  [phoneHide('12345'), '12345'],
  [phoneHide(undefined), undefined],
  [getMobileBehind4('13812345678'), '5678'],
  [getMobileBehind4(''), ''],
  [cutText('橙🍊屿商城', 2), '橙🍊'],
  [cutText(undefined, 2), undefined],
  [handlerGoodSkuNameDispaly('红色,'), '红色'],
  [handlerGoodSkuNameDispaly(',XL'), 'XL'],
  [handlerGoodSkuNameDispaly('红色,XL'), '红色,XL'],
  [handlerGoodSkuNameDispaly('红色,,XL'), '红色,,XL'],
  [tenThousands(10_000), '10000'],
  [tenThousands(10_001), '1.00万'],
  [tenThousands(123_456, 1), '12.3万'],
])('%s', (shown, expected) => expect(shown).toBe(expected))

test.each([
  ['138 0000 0001', '13800000001'],
  ['138-0000–0001', '13800000001'],
  ['\u202d+86 138\u00a00000\u00a00001\u202c', '13800000001'],
  ['(0086)１３８０００００００１', '13800000001'],
  ['8613800000001', '13800000001'],
  ['138 0000 000', '138 0000 000'],
  ['13800000001-', '13800000001-'],
  ['0571-8800 0001', '0571-8800 0001'],
  ['+1 380 000 0001', '+1 380 000 0001'],
])('the number "%s" counts as %s', (typed, plain) => expect(plainMobile(typed)).toBe(plain))

const asCard = fields({ name: asText, price: asNumber, more: listOf(fields({ id: asNumber })) })

test.each<[string | undefined, object | string]>([
  ['{"name":"茶","price":"12","other":1}', { name: '茶', price: 12 }],
  ['{"name":5,"price":"dear"}', { name: '5' }],
  ['{"name":{"toString":1},"price":null}', {}],
  ['{"name":["茶"],"price":""}', {}],
  ['{"more":[null,{"id":1},[2],{"id":[3]}]}', { more: [{ id: 1 }, {}] }],
  ['{"more":{"0":{"id":1}}}', {}],
  ...['{"name"', '["name"]', 'null', '7', '', undefined].map((text): [string | undefined, string] => [
    text,
    'none',
  ]),
])('what others wrote is read field by field: %s', (text, read) =>
  expect(readJson<object | string>(text, asCard, 'none')).toEqual(read),
)

test('a JSON text of another kind counts as missing', () =>
  expect(['{}', '7'].map(text => readJson(text, listOf(asText), []))).toEqual([[], []]))

test('pictures without a gap', () => expect(pictures('a.png,,b.png,')).toEqual(['a.png', 'b.png']))

it.each([
  [0, '0B'],
  [1023, '1023B'],
  [1536, '1.50KB'],
  [1024 ** 2, '1.00MB'],
  [3 * 1024 ** 4, '3072.00GB'],
])('%i bytes read %s', (bytes, text) => expect(fileSize(bytes)).toBe(text))

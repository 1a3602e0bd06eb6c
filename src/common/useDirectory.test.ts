import { expect, test, vi } from 'vitest'
import { useDirectory } from './useDirectory'

const answers: Record<string, object> = {
  '/shopuser/findSimpleShopUser': { reshopuser: { ID: 5, nickname: '小满', avatar: 'face' } },
  '/shop/findShop': { reshop: { ID: 5, name: '', head_img: '' } },
}
const asked = vi.fn((options: { url: string }) =>
  Promise.resolve(
    answers[options.url]
      ? { ok: true, data: answers[options.url] }
      : { ok: false, why: 'refused', msg: '用户不存在' },
  ),
)
vi.mock('./request', () => ({ apiaxios: (options: { url: string }) => asked(options) }))

test('one id of three kinds names three; who is unknown goes by kind and id', async () => {
  const { askFor, nameOf } = useDirectory()
  const five = ([1, 2, 3] as const).map(type => ({ type, id: 5 }))
  expect(nameOf(five[0])).toBe('用户5')
  const answered = askFor([...five, ...five])
  expect(five.map(nameOf)).toEqual(['', '', ''])
  await answered
  await askFor(five)
  expect(five.map(nameOf)).toEqual(['小满', '店铺5', '客服5'])
  expect(asked).toHaveBeenCalledTimes(3)
})

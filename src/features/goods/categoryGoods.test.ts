import { expect, test, vi } from 'vitest'
import { findAll } from './categoryGoods'

const { apiaxios } = vi.hoisted(() => ({ apiaxios: vi.fn() }))
vi.mock('@/common/request', () => ({ apiaxios }))

test.each([
  ['in the order asked for, one of them twice', [7, 5, 7], [7, 5, 7]],
  ['nothing when one is gone', [5, 6, 7], undefined],
])('goods are found all or not at all: %s', async (_, ids, found) => {
  apiaxios.mockResolvedValue({ ok: true, data: { list: [{ ID: 5 }, { ID: 7 }] } })
  expect((await findAll(ids))?.map(({ ID }) => ID)).toEqual(found)
})

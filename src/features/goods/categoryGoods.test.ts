/*
 * Checks how findOffered turns the server's answer back into the list of ids it was given.
 */
import { expect, test, vi } from 'vitest'
import { findOffered } from './categoryGoods'

const { apiaxios } = vi.hoisted(() => ({ apiaxios: vi.fn() }))
vi.mock('@/common/request', () => ({ apiaxios }))

test.each([
  ['in the order asked for, one of them twice', [7, 5, 7], [7, 5, 7]],
  ['without those that are gone', [5, 6, 7], [5, 7]],
])('picked goods are found %s', async (_, ids, found) => {
  // The rows come once and by rising ID, so repeats and order can only stem from the ids.
  apiaxios.mockResolvedValue({ ok: true, data: { list: [{ ID: 5 }, { ID: 7 }] } })
  expect((await findOffered(ids))?.map(({ ID }) => ID)).toEqual(found)
})

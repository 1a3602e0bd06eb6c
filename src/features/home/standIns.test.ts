/*
 * Checks that an empty category goes on with the goods of others page after page, and that what is
 * known of one category never leaks into another. `full` numbers its goods by page, so missing or
 * repeated pages show up in the IDs.
 */
import { expect, test, vi } from 'vitest'
import type { Reply } from '@/common/request'
import { type PageOf, usePagedList } from '@/common/usePagedList'
import { type GoodsCard, toGoodsCard } from '@/features/goods/card'
import type { LoadGoods } from './mallHosts'
import { withStandIns } from './standIns'

/** Page 2 of ten has the goods 11 to 20. */
const full: LoadGoods = async ({ page, pageSize }) => ({
  ok: true,
  data: {
    list: Array.from({ length: pageSize }, (_, index) =>
      toGoodsCard({ ID: (page - 1) * pageSize + index + 1, name: '', marketPrice: 1 }),
    ),
  },
})
const bare: Reply<PageOf<GoodsCard>> = { ok: true, data: { list: [] } }
const lost: Reply<PageOf<GoodsCard>> = { ok: false, why: 'failed', msg: '' }

test('the goods that stand in for those of an empty category are renewed and go on', async () => {
  const own = vi.fn<LoadGoods>(async () => bare)
  const load = withStandIns(own, full)
  const goods = usePagedList({ load: paging => load({ ...paging, first_id: 7 }) })
  const IDs = () => goods.rows.map(({ ID }) => ID)
  await goods.reload()
  await goods.next()
  await goods.next()
  // Only page 1 asks `own`; pages 2 and 3 follow its verdict and go straight to the others.
  expect(IDs()).toEqual(Array.from({ length: 30 }, (_, index) => index + 1))

  await goods.renew()
  expect(IDs()).toHaveLength(30)
  // Whether the category is still empty can't be known then.
  own.mockResolvedValue(lost)
  // A failed first page keeps the earlier verdict, so the next page still brings 31 to 40 from the
  // others.
  await goods.renew()
  await goods.next()
  expect(IDs()).toEqual(Array.from({ length: 40 }, (_, index) => index + 1))
})

test('an empty category that was left meanwhile takes no goods from the next one', async () => {
  // Lets the test settle category 7's first page by hand, after category 8 has been loaded.
  let answer = (_: typeof bare) => {}
  const late = new Promise<typeof bare>(resolve => (answer = resolve))
  const others = vi.fn(full)
  const load = withStandIns(filter => (filter.first_id === 7 ? late : full(filter)), others)

  const left = load({ page: 1, pageSize: 10, first_id: 7 })
  await load({ page: 1, pageSize: 10, first_id: 8 })
  answer(bare)
  await left
  // Category 7 has rightly asked the others for its own first page; that call must not count in
  // the check on category 8.
  others.mockClear()
  await load({ page: 2, pageSize: 10, first_id: 8 })
  expect(others).not.toHaveBeenCalled()
})

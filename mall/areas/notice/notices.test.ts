import { afterAll, expect, test } from 'vitest'
import { testMall } from '../../asking'

const mall = testMall()
afterAll(mall.close)

const told = (accept: string, is_show = true) =>
  mall.store.notices.create({
    shop_id: '301',
    accept,
    is_show,
    title: `给${accept}`,
    content: '正文',
    imgUrl: '',
    hrefs: '',
    create_time: 1,
  }).ID

/** buyer01 follows and belongs to shop 301, buyer02 only follows it, supplier01 buys elsewhere. */
test('who asks decides which notices they get, in lists and by link, whatever they name', async () => {
  const ids = { '3': told('3'), '4': told('4'), '6': told('6'), hidden: told('6', false) }
  mall.store.follows
    .all()
    .filter(({ user_id, shop_id }) => user_id === 7 && shop_id === 301)
    .forEach(({ ID }) => mall.store.follows.delete(ID))
  for (const [name, expected] of [
    [undefined, ['6']],
    ['supplier01', ['6']],
    ['buyer02', ['3', '6']],
    ['buyer01', ['3', '4', '6']],
    ['owner01', ['3', '4', '6', 'hidden']],
    ['owner04', ['6']],
  ] as const) {
    const ask = name ? await mall.as(name) : mall.ask
    const asked = { shop_id: '301', accept: '3,4,6', user_id: 5 }
    const listed = (await ask('POST', '/mq/user/getnotificationlist', asked)).Data.list
    const found = Object.entries(ids).filter(([, ID]) => listed.some((row: { ID: number }) => row.ID === ID))
    expect(found.map(([kind]) => kind)).toEqual(expected.filter(kind => kind !== 'hidden'))

    const open: string[] = []
    for (const [kind, ID] of Object.entries(ids)) {
      const reply = await ask('POST', '/mq/user/findnotification', { ID })
      if (reply.ErrorCode === 0) open.push(kind)
      else expect(reply.ErrorMsg).toContain('无权查看')
    }
    expect(open, name).toEqual(expected)
  }
})

test('a shop writes its own notices, by whoever manages it', async () => {
  const [owner, orders, other] = await Promise.all(['owner01', 'staff02', 'owner04'].map(mall.as))
  const notice = { title: '新品', content: '到货了', accept: '3', is_show: true }
  const create = async (who: typeof owner, more = {}) =>
    who('POST', '/mq/user/createnotification', { ...notice, ...more })
  for (const more of [{ hrefs: 'javascript:alert(1)' }, { accept: '5' }, { title: 'x'.repeat(51) }])
    expect((await create(owner, more)).ErrorCode).toBe(7)
  expect((await create(orders)).ErrorCode).toBe(7)
  expect((await create(mall.ask as typeof owner)).ErrorMsg).not.toContain('服务器')

  const { ID } = (await create(owner)).Data
  const hide = (who: typeof owner) =>
    who('POST', '/mq/user/updateNotificationShowByID', { ID, is_show: false })
  expect([(await hide(other)).ErrorCode, (await hide(orders)).ErrorCode]).toEqual([7, 7])
  expect((await hide(owner)).ErrorCode).toBe(0)
  expect(mall.store.notices.find(ID)?.is_show).toBe(false)
})

import { beforeEach, expect, test } from 'vitest'
import { readMessage } from './frame'
import { pageSize, useHistory } from './useHistory'

/** The ids of all that was said, the oldest first. */
let said: number[]
let isLost = false
beforeEach(() => {
  said = Array.from({ length: 45 }, (_, index) => index + 1)
  isLost = false
})

/** Ids are texts in no order of their own; the writers' clocks differ by some seconds. */
const row = (ID: number) => ({
  ID: `${ID % 7}-${ID}`,
  biz_type: 1,
  payload: `${ID}`,
  timestamp: ID + (ID % 3),
})
const load = async (page: number) => {
  if (isLost) return { ok: false as const, why: 'failed' as const, msg: '' }
  const list = [...said].reverse().slice((page - 1) * pageSize, page * pageSize)
  return { ok: true as const, data: { list: list.map(row), total: said.length } }
}
const open = () => {
  const history = useHistory(load)
  return Object.assign(history, {
    ids: () => history.messages.value.map(({ payload }) => Number(payload)),
    say(id: number) {
      said.push(id)
      history.hear(readMessage(row(id))!)
    },
  })
}

test('older pages come in on top until all is there, also when new messages shift them', async () => {
  const history = open()
  await history.catchUp()
  expect(history.ids()).toEqual(said.slice(-20))
  // 25 new messages come without being pushed, so the next page overlaps with what is known.
  for (let id = 100; id < 125; id++) said.push(id)
  await history.older()
  expect(history.ids()[0]).toBeLessThan(26)
  while (!history.isWhole.value) await history.older()
  await history.catchUp()
  expect(history.ids()).toEqual(said)
})

test('after a lost connection nothing is missing or doubled', async () => {
  const history = open()
  await history.catchUp()
  for (let id = 100; id < 130; id++) said.push(id)

  isLost = true
  expect(await history.catchUp()).toBe(false)
  history.say(200)
  isLost = false
  // The connection is lost again while the pages are read, and a message is missed in between.
  const first = history.catchUp()
  said.push(201)
  const second = history.catchUp()
  history.say(202)
  await Promise.all([first, second])
  expect(history.ids()).toEqual(said.slice(25))
})

test('older pages that begin among missing messages are read until they reach what is known', async () => {
  const history = open()
  await history.catchUp()
  for (let id = 100; id < 190; id++) said.push(id)
  isLost = true
  await history.catchUp()
  history.say(200)
  isLost = false
  await history.older()
  expect(history.ids()[0]).toBeLessThan(26)
  await history.catchUp()
  expect(history.ids()).toEqual(said.slice(-history.ids().length))
})

test('a page that failed is asked for again', async () => {
  const history = open()
  isLost = true
  await history.catchUp()
  expect(history.state.value).toBe('failed')
  isLost = false
  await history.catchUp()
  isLost = true
  await history.older()
  expect(history.state.value).toBe('failed')
  isLost = false
  await history.older()
  expect(history.ids()).toEqual(said.slice(5))
})

import { reactive } from 'vue'
import type { GoodsRecord } from '@/features/goods/records'
import { defaultFootlist, findOffice, readOffice } from './office'

/** The content of a landing page; `findGoods` looks up the goods of its topics. */
export function useOffice(findGoods: (ids: number[]) => Promise<GoodsRecord[]>) {
  const office = reactive({
    ...readOffice({}),
    footlist: defaultFootlist,
    extraGoods: {} as Record<number, GoodsRecord>,
    state: 'waiting' as 'waiting' | 'failed' | 'ready',
    getOfficial,
  })

  async function getOfficial() {
    office.state = 'waiting'
    office.extraGoods = {}
    const reply = await findOffice()
    office.state = reply.ok ? 'ready' : 'failed'
    const record = reply.ok && reply.data.reoff
    if (!record || !Object.keys(record).length) return

    Object.assign(office, readOffice(record))
    const ids = office.essence.flatMap(topic => topic.arr)
    if (ids.length)
      office.extraGoods = Object.fromEntries((await findGoods(ids)).map(goods => [goods.ID, goods]))
  }

  getOfficial()
  return office
}

export type Office = ReturnType<typeof useOffice>

/*
 * Answers with the landing pages' content, an empty tester list and the three edition lists. Links
 * to pages and to the package are built on the origin of the request itself, so they fit the host
 * that the client used. Goods and editions are read from the store at each request.
 */
import type { FastifyInstance } from 'fastify'
import { isOnOffer } from '../../../../src/features/goods/records'
import { inputOf, originOf } from '../../../input'
import type { Mall } from '../../../mall'
import { list } from '../../../store'

/** The landing pages' content and the install packages: their links are whole addresses, opened in a browser. */
export function office(app: FastifyInstance, { store, speaker }: Mall) {
  app.get('/office/findOffice', async request => {
    const origin = originOf(request)
    // Gives the IDs of up to four goods on offer in one shop, in the store's order; a shop with
    // fewer gives a shorter or empty array.
    const goodsOf = (shop: number) =>
      store.goods
        .all()
        .filter(goods => isOnOffer(goods) && goods.ShopID === shop)
        .slice(0, 4)
        .map(({ ID }) => ID)
    const picture = (name: string) => `/pictures/${name}.svg`
    const content = {
      logo: picture('poster/site-logo'),
      tab: [
        { name: '首页', url: `${origin}/` },
        { name: '商家入驻', url: `${origin}/#/pages/login/merchant` },
        { name: '服务协议', url: `${origin}/#/pages/protocol/servicesprotocol` },
      ],
      naving: picture('poster/site'),
      naving_href: `${origin}/outside/ChengYu_Mall.apk`,
      avtive: ['fruit', 'home', 'digital'].map(name => picture(`banner/${name}`)),
      ess: [
        { url: picture('poster/snacks'), arr: goodsOf(304) },
        { url: picture('poster/harvest'), arr: goodsOf(301) },
      ],
      footer: [
        { name: '关于我们', url: `${origin}/#/pages/tabBar/introduce/index?id=1` },
        { name: '隐私政策', url: `${origin}/#/pages/protocol/privacy/privacy` },
      ],
      qr_arr: ['home', 'app', 'home'].map(name => picture(`qr/${name}`)),
      qr: picture('qr/app'),
    }
    // Each field becomes JSON text on its own, so a reader has to parse field by field. Even a
    // plain string such as logo arrives with quotes inside it.
    const reoff = Object.fromEntries(
      Object.entries(content).map(([name, value]) => [name, JSON.stringify(value)]),
    )
    return { reoff }
  })

  /** Testers, who get new editions first; there are none here. */
  app.get('/pbeUser/getPbeUserList', async request => {
    speaker(request)
    return list([], inputOf(request))
  })

  // The three paths answer alike. The address is added to a copy of each edition, so the stored
  // row keeps no request's origin.
  for (const path of ['getEditionList', 'getEditionManageList', 'getEditionAPKList']) {
    app.get(`/edition/${path}`, async request => {
      const edition_url = `${originOf(request)}/outside/ChengYu_Mall.apk`
      return list(
        store.editions.all().map(edition => ({ ...edition, edition_url })),
        inputOf(request),
      )
    })
  }
}

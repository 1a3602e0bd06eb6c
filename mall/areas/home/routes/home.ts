/*
 * Answers from the operator's tables with whole lists or single records, and writes nothing. The
 * two strips of goods are instead picked from the goods table on each request. A single activity
 * or page that cannot be found ends in a `Refusal`.
 */
import type { FastifyInstance } from 'fastify'
import { isOnOffer } from '../../../../src/features/goods/records'
import { inputOf, number, originOf } from '../../../input'
import type { Mall } from '../../../mall'
import { Refusal } from '../../../replies'
import { list } from '../../../store'
import { goodsRules } from '../../goods/lists'

/** What the operator sets up around the goods: banners, activities, links, composed pages. */
export function home(app: FastifyInstance, { store }: Mall) {
  app.get('/banner/getBannerList', async request => {
    // A location that reads as 0 counts as place 1.
    const place = number(inputOf(request).display_location) || 1
    const banners = store.banners.all().filter(({ display_location }) => display_location === place)
    // `&&` hands an empty route back as it is, so a banner without a target does not become a link
    // to the bare origin.
    const whole = (route: string) => route && `${originOf(request)}/#${route}`
    return list(
      banners.map(banner => ({ ...banner, openUrl: whole(banner.openUrl) })),
      {},
    )
  })
  app.get('/home_activities/getHomeActivitiesList', async () => list(store.homeActivities.all(), {}))
  app.get('/order/getIconList', async () => list(store.linkIcons.all(), {}))

  app.get('/home_activities/getHomeActivities', async request => {
    const reh = store.homeActivities.find(inputOf(request).ID)
    if (!reh) throw new Refusal('活动已结束')
    return { reh }
  })

  const recommended = '/home_recommended_management'
  app.get(`${recommended}/getHomeRecommendedManagementList`, async () =>
    list(store.recommendedLinks.all(), {}),
  )

  /** The two strips of an activity: T on top, F in the middle. */
  const strip = (path: string, fits: (sold: number) => boolean) =>
    app.get(recommended + path, async request => {
      const input = inputOf(request)
      // An activity without a category of its own is about low prices.
      const MaxPrice = input.first_id ? undefined : 499
      // Services are left out here, whatever category is asked for.
      const rows = store.goods
        .all()
        .filter(goods => isOnOffer(goods) && !goods.is_serve && fits(goods.totalSellCount!))
      // `MaxPrice` and `pageSize` stand after the spread so that they override what the client
      // sent. With a `first_id`, the undefined `MaxPrice` also wipes out any price limit in the
      // query.
      return list(rows, { ...input, MaxPrice, pageSize: 8 }, goodsRules(store))
    })
  // Even and odd sales split the goods, so no item fits both strips: 15838 sold goes to T, 7919 to
  // F.
  strip('/getHomeRecommendedT', sold => sold % 2 === 0)
  strip('/getHomeRecommendedF', sold => sold % 2 === 1)

  app.get('/universal_page/findUniversalPage', async request => {
    const retestroom = store.universalPages.find(inputOf(request).ID)
    if (!retestroom) throw new Refusal('页面不存在')
    return { retestroom }
  })
}

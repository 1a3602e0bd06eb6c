import { getUrlParam } from '@/common/query'
import { buyer, owner, type SessionRecord } from '@/common/session'
import type { Parameters, Query } from '@/runtime/address'
import { settings } from '@/store/settings'

/** Who opens one of the operator's web applications. */
type Visitor = Partial<Pick<SessionRecord, 'userType' | 'utoken'>>

const isOperators = (address: string) => new URL(address).origin === new URL(settings.webOrigin).origin

/** The address at which a web application opens inside this one. Only the operator's own learn the token. */
const applicationAddress = (base: string, route: string, token: string | undefined, more: Parameters) =>
  base +
  route +
  getUrlParam({
    token: (isOperators(base) && token) || undefined,
    ...more,
  })

const embedded = { isiframe: 1, openIframeParentEnv: 2 }

export const tradeAddress = ({ userType, utoken }: Visitor, base: string = settings.baseAggregatedlinkdeal) =>
  applicationAddress(
    base,
    '/#/pages/aggregatedlinkdeal/linkmall',
    userType === buyer ? utoken : undefined,
    embedded,
  )

/** The page of the tax application for each kind of user and `opt`, and what it is told besides. */
function taxPage(userType: Visitor['userType'], { opt, chainid }: Query): [route: string, more?: Parameters] {
  if (userType === buyer && opt === '3') return ['/#/pages/index/detail', { chainid, opt }]
  if (userType !== owner) return ['']
  if (opt === '1') return ['/#/pages/index/personcontract', { chainid }]
  if (opt === '2') return ['/#/pages/index/contractlist', { chainid, mode: 1 }]
  return ['/#/pages/index/list']
}

export function taxAddress({ userType, utoken }: Visitor, query: Query) {
  const [route, more] = taxPage(userType, query)
  const mayKnow = userType === buyer || userType === owner
  return applicationAddress(settings.baseTaxation, route, mayKnow ? utoken : undefined, {
    userType,
    ...embedded,
    ...more,
  })
}

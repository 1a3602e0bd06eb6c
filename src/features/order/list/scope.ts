import { mayDo, role } from '@/common/roles'
import { buyer, signedIn, staff } from '@/common/session'
import type { Query } from '@/runtime/address'
import type { Side } from '../records'

type User = NonNullable<ReturnType<typeof signedIn>>

/** Staff who only serve see the orders that they are sent to. */
const onlyServes = ({ userType }: User) =>
  userType === staff && mayDo(role.area) && !mayDo(role.orders) && !mayDo(role.service)

/** Whose orders a side's list asks for; nothing when the user is not on that side. */
const scopes: Record<Side, (user: User, query: Query) => object | undefined> = {
  buyer: ({ userType, uid }) => (userType === buyer ? { userID: uid } : undefined),
  shop: user =>
    user.userType === buyer
      ? undefined
      : { ShopID: user.shopID, ...(onlyServes(user) && { dispatch_id: user.uid }) },
  supplier: ({ userType, uid }, { supplierid, suppliershopid = 0 }) =>
    userType === buyer && Number(supplierid) ? { ShopID: suppliershopid, supplier_id: uid } : undefined,
}

export function orderScope(side: Side, query: Query) {
  const user = signedIn()
  return user && scopes[side](user, query)
}

export const noScopeTexts: Record<Side, string> = {
  buyer: '当前用户无权限',
  shop: '用户类型不符',
  supplier: '用户类型不符',
}

/** What an order costs and why, in cents. A reduction is what it really takes off. */
export interface Amounts {
  goods: number
  freight: number
  coupon: number
  points: number
  redPacket: number
  due: number
}

const between = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most))

/** Takes the reductions off one after the other, each from what those before it leave. Freight is never reduced. */
export function settle(
  goods: number,
  freight: number,
  wished: { coupon?: number; points?: number; redPacket?: number },
): Amounts {
  const coupon = between(wished.coupon ?? 0, 0, goods)
  const points = between(wished.points ?? 0, 0, goods - coupon)
  const redPacket = between(wished.redPacket ?? 0, 0, goods - coupon - points)
  return { goods, freight, coupon, points, redPacket, due: goods - coupon - points - redPacket + freight }
}

/** What a buyer has chosen, and what they may reduce it with. Each record can be handed over whole. */
export interface Choice {
  sku: { price: number }
  quantity: number
  /** Paid once, however many pieces. */
  freight?: number
  /** With an expanding coupon, `denomination` is what it has grown to. */
  coupon?: { denomination: number; money_door: number }
  /** Points that the buyer wants to use; one point pays a cent. */
  points?: number
  /** Points that the buyer has at the shop. */
  ownPoints?: number
  /** How many points pay towards a piece, and towards how many pieces. */
  pointsRule?: { max_value: number; remaining: number }
  /** The specification's quota and the buyer's own red packet: only both together reduce. */
  redQuota?: { available_denominations: number }
  redPacket?: { balance: number }
}

interface Quote extends Amounts {
  /** Whether the goods cost enough for the chosen coupon; one that doesn't fit takes nothing off. */
  couponFits: boolean
  /** The most points that this choice can take. */
  maxPoints: number
}

/** Whether goods of this amount reach a coupon's threshold. */
export const reaches = (goods: number, coupon: { money_door: number }) => goods >= coupon.money_door

/** The price of a choice: what the buyer sees, what the order says and what the mall charges. */
export function quote(choice: Choice): Quote {
  const { sku, quantity, freight = 0, coupon, pointsRule: rule } = choice
  const goods = sku.price * quantity
  const couponFits = Boolean(coupon && reaches(goods, coupon))
  const couponValue = couponFits ? coupon!.denomination : 0

  const ruled = rule ? rule.max_value * between(quantity, 0, rule.remaining) : 0
  const left = goods - between(couponValue, 0, goods)
  const maxPoints = Math.max(0, Math.min(ruled, choice.ownPoints ?? 0, left))

  const amounts = settle(goods, freight, {
    coupon: couponValue,
    points: Math.min(Math.trunc(choice.points ?? 0) || 0, maxPoints),
    redPacket: Math.min(choice.redQuota?.available_denominations ?? 0, choice.redPacket?.balance ?? 0),
  })
  return { ...amounts, couponFits, maxPoints }
}

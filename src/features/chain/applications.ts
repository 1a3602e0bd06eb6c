/** A buyer's wish to join a chain. */
export interface ChainApplication {
  ID: number
  chain_id: number
  version_id: number
  user_id: number
  shop_id: number
  /** See `applicationTexts`. */
  status: number
  nick_name: string
  head_img: string
  gender: number
  /** What the applicant has spent in the shop, in cents. */
  money: number
  /** 2 when somebody has invited them. */
  way: number
  /** The buyer who has invited them, or 0. */
  inviter_id: number
  create_time: string
  join_time: string
  /** The chain's. */
  name?: string
}

export const applicationStatus = { waiting: 1, accepted: 2, refused: 3, barred: 4 } as const
export const applicationTexts = ['', '未满足条件', '满足条件', '已拒绝']

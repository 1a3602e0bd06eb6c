import { askMessages } from '@/common/messaging'
import type { RequestOptions } from '@/common/request'

/** A follow as one of its sides sees it: a buyer the shop, a shop the buyer. */
export interface Follow {
  /** The id of the other side. */
  pid: number
  /** Of a shop. */
  name?: string
  head_img?: string
  /** Of a buyer. */
  nickname?: string
  avatar?: string
  /** When the buyer's account was made. */
  created_at?: string
  /** When the follow began, in milliseconds. */
  focus_time: number
}

export interface FollowPair {
  user_id: number
  shop_id: number
}

export const getFocusOrFansList = (data: object) =>
  askMessages<{ list?: Follow[]; total?: number }>('getFocusOrFansList', {
    data,
    refused: '获取失败',
    failed: '获取出错',
  })

export const getFocusOrFansCount = (shop_id: number) =>
  askMessages<{ total?: number }>('getFocusOrFansCount', { data: { shop_id }, hideToast: true })

/** Asks whether the buyer follows the shop: `look` is the answer. */
export const findcollection = (data: FollowPair) =>
  askMessages<{ look?: boolean }>('findcollection', { method: 'POST', data, hideToast: true })

type Texts = Pick<RequestOptions, 'done' | 'refused' | 'failed'>

/** Makes the buyer follow the shop. */
export const insertCollect = (pair: FollowPair, texts: Texts) =>
  askMessages('insertCollect', { method: 'POST', data: { ...pair, focusTime: Date.now() }, ...texts })

/** Ends a follow, from either side. */
export const updataCollect = (pair: FollowPair, texts: Texts) =>
  askMessages('updataCollect', { method: 'POST', data: pair, ...texts })

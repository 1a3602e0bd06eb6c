import { apiaxios2, type RequestOptions } from '@/common/request'
import { settings } from '@/store/settings'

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

const send = <T>(path: string, options: Omit<RequestOptions, 'url'>) =>
  apiaxios2<T>({ url: `${settings.noticeOtherServiceAddress}/user/${path}`, ...options })

export const getFocusOrFansList = (data: object) =>
  send<{ list?: Follow[]; total?: number }>('getFocusOrFansList', {
    data,
    refused: '获取失败',
    failed: '获取出错',
  })

export const getFocusOrFansCount = (shop_id: number) =>
  send<{ total?: number }>('getFocusOrFansCount', { data: { shop_id }, hideToast: true })

export const findcollection = (data: FollowPair) =>
  send<{ look?: boolean }>('findcollection', { method: 'POST', data, hideToast: true })

type Texts = Pick<RequestOptions, 'done' | 'refused' | 'failed'>

export const insertCollect = (pair: FollowPair, texts: Texts) =>
  send('insertCollect', { method: 'POST', data: { ...pair, focusTime: Date.now() }, ...texts })

/** Ends a follow, from either side. */
export const updataCollect = (pair: FollowPair, texts: Texts) =>
  send('updataCollect', { method: 'POST', data: pair, ...texts })

import type { FastifyRequest } from 'fastify'
import { owner, staff } from '../../../src/common/session'
import { type Input, inputOf, number } from '../../input'
import type { Mall } from '../../mall'
import { Refusal } from '../../replies'
import type { Speaker } from '../../speaker'
import type { Addressee } from './tables'

/** Who asks, provided that the request names them and nobody else. */
export function reader({ speaker }: Mall, request: FastifyRequest, input: Input = inputOf(request)) {
  const asking = speaker(request)
  if (asking.userType !== number(input.userType) || asking.wsUserId !== number(input.userId))
    throw new Refusal('只能操作自己的消息')
  return asking
}

/** Whether a service notice is for somebody; staff see what their roles cover of their shop's, whatever they ask. */
export const isNoticeFor =
  ({ userType, wsUserId, shop, may }: Speaker) =>
  (to: Addressee) =>
    (to.userType === userType && to.userId === wsUserId) ||
    (userType === staff &&
      to.userType === owner &&
      to.userId === shop &&
      to.role !== undefined &&
      may(to.role))

/** The newest service notice of each kind. */
export function latestNotices({ store }: Mall, asking: Speaker) {
  const oldestFirst = store.serviceNotices
    .all()
    .filter(isNoticeFor(asking))
    .sort((a, b) => a.timestamp - b.timestamp)
  return [...new Map(oldestFirst.map(notice => [notice.m_sub_type, notice])).values()]
}

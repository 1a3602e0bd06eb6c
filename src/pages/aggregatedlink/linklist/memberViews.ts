export type MemberView = 'orders' | 'team' | 'earnings'

/** What can be seen of a member; one on the second level shows no further members. */
export function memberViews(isBuyer: boolean, level: 1 | 2): [view: MemberView, name: string][] {
  return [
    ['orders', '购买列表'],
    ...(level === 1 ? [['team', '成员列表'] as [MemberView, string]] : []),
    ...(level === 2 || !isBuyer ? [['earnings', '账户情况'] as [MemberView, string]] : []),
  ]
}

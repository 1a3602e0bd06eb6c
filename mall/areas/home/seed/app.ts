/** What the client asks for when it starts. The order of the tabs decides which page each opens. */
export const tabs = [
  ['home', '首页'],
  ['service', '服务'],
  ['activity', '活动'],
  ['message', '消息'],
  ['mine', '我的'],
].map(([icon, name], index) => ({
  ID: index + 1,
  name,
  icon: `/pictures/tab/${icon}.svg`,
  an_icon: `/pictures/tab/${icon}-on.svg`,
  is_choice: true,
}))

/** The app turns grey while the first style with status 1 is in its window. */
export const styles = [
  { ID: 1, status: 0, type: 1, begin_time: Date.UTC(2024, 3, 3, 16), end_time: Date.UTC(2024, 3, 4, 15) },
]

export const editions = [
  {
    ID: 1,
    app_id: 'orbmart.app',
    edition_number: 100,
    edition_name: '1.0.0',
    edition_issue: 1,
    package_type: 0,
    edition_silence: 0,
    describe: '全新上线',
  },
]

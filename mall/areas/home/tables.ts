import type { Row, TableOf } from '../../store'

interface Tab extends Row {
  name: string
  icon: string
  an_icon: string
  is_choice: boolean
}

/** The app turns grey while the first one with status 1 is in its window. */
interface Style extends Row {
  status: number
  type: number
  begin_time: number
  end_time: number
}

interface Edition extends Row {
  app_id: string
  edition_number: number
  edition_name: string
  edition_issue: number
  package_type: number
  edition_silence: number
  describe: string
}

interface Banner extends Row {
  /** The home tab shows its own banners, the chain mall those of 2 and the points mall those of 3. */
  display_location: number
  bannerFile: string
  bgColor: string
  status: number
  openUrl: string
  show: boolean
}

interface HomeActivity extends Row {
  number_of_rows: 1 | 2
  corresponding_img: string
  recommended_activities: string
  jump_url: string
  jump_type: number
  goods_first_id: number
  gif: string
  background_color: string
  return_style: number
  navigation_style: number
  navigation_img: string
  goods_list: number
  top_list_img: string
  top_list_word: string
  central_list: number
}

interface RecommendedLink extends Row {
  top_img: string
  top_word: string
  top_url: string
}

interface LinkIcon extends Row {
  Icon: string
}

/** A page composed of pictures and videos, which stand in `component` as JSON text. */
interface UniversalPage extends Row {
  name: string
  component: string
}

export const homeTables = (tableOf: TableOf) => ({
  tabs: tableOf<Tab>(),
  styles: tableOf<Style>(),
  editions: tableOf<Edition>(),
  banners: tableOf<Banner>(),
  homeActivities: tableOf<HomeActivity>(),
  recommendedLinks: tableOf<RecommendedLink>(),
  linkIcons: tableOf<LinkIcon>(),
  universalPages: tableOf<UniversalPage>(),
})

/*
 * Builds the seed rows of the home page from short tables that hold only what differs between
 * rows. Except for the composed page, a row's ID is its position counted from 1, so a line
 * inserted in the middle renumbers those after it. Categories are looked up by name in the goods
 * seed while this module loads.
 */
import { categories } from '../../goods/seed/goods'

const landing = '/pages/tabBar/home/activitypage'
/**
 * The "!" holds only while each name used here exists in the goods seed: with an unknown name,
 * reading ID from undefined stops the module from loading.
 */
const categoryId = (name: string) => categories.find(category => category.name === name)!.ID

/** The home tab shows its own banners, the chain mall those of 2 and the points mall those of 3. */
const places: [display_location: number, name: string, bgColor: string, route?: string][] = [
  [1, 'fruit', '#d2460f'],
  [1, 'home', '#28806a'],
  [1, 'digital', '#5563cf'],
  [1, 'summer', '#d03a5c'],
  [2, 'share', '#1f7f70', '/pages/user/coupon/coupon'],
  [2, 'partner', '#d2460f', '/pages/search/search'],
  [3, 'collect', '#c8500a', '/pages/user/integration/mainbody/integration'],
  [3, 'spend', '#6a4fc0', '/pages/user/integration/compontent/aggregatedgoods'],
]

/**
 * A place without a route gets an empty openUrl. The fifth place, share, becomes ID 5 with
 * display_location 2 and leads to the coupon page.
 */
export const banners = places.map(([display_location, name, bgColor, route], index) => ({
  ID: index + 1,
  display_location,
  bannerFile: `/pictures/banner/${name}.svg`,
  bgColor,
  status: 1,
  openUrl: route ?? '',
  show: false,
}))

/**
 * An activity either has its own url or a type that goes with the shared landing page. Whatever it
 * leaves out gets its default in homeActivities.
 */
interface Activity {
  word: string
  icon: string
  row: 1 | 2
  url?: string
  /** 1 and 2 cap the price of what the landing page lists, the others show one category. */
  type?: number
  /**
   * Must equal a category name of the goods seed; left out, goods_first_id is 0.
   */
  category?: string
  /**
   * A file name, not a text to show: 'five' gives /pictures/title/five.svg.
   */
  title?: string
  colour?: string
  navigation?: number
  goodsList?: number
  central?: boolean
  hot?: boolean
}

const activities: Activity[] = [
  {
    word: '五元小铺',
    icon: 'candy',
    row: 1,
    type: 1,
    title: 'five',
    colour: '#d43d25',
    central: true,
    hot: true,
  },
  {
    word: '鲜果集市',
    icon: 'orange',
    row: 1,
    type: 3,
    category: '水果生鲜',
    title: 'fruit',
    colour: '#c8500a',
  },
  {
    word: '数码焕新',
    icon: 'headphones',
    row: 1,
    type: 3,
    category: '手机数码',
    title: 'digital',
    colour: '#5563cf',
    navigation: 3,
    goodsList: 2,
    central: true,
  },
  { word: '积分商城', icon: 'cup', row: 1, url: '/pages/tabBar/home/integralhome' },
  { word: '领券中心', icon: 'handbag', row: 1, url: '/pages/user/coupon/coupon', hot: true },
  { word: '到家服务', icon: 'broom', row: 1, url: '/pages/tabBar/category/category' },
  { word: '十元好物', icon: 'cookie', row: 2, type: 2, title: 'ten', colour: '#d8365f', navigation: 2 },
  {
    word: '零食铺子',
    icon: 'icecream',
    row: 2,
    type: 4,
    category: '美食零食',
    title: 'snack',
    colour: '#cc3a52',
  },
  {
    word: '变美计划',
    icon: 'lipstick',
    row: 2,
    type: 4,
    category: '美妆个护',
    title: 'beauty',
    colour: '#c2447c',
  },
  { word: '零元购', icon: 'pouch', row: 2, url: '/pages/tabBar/cosmetic/activity' },
  { word: '链动商城', icon: 'bear', row: 2, url: '/pages/tabBar/home/chainhome' },
  { word: '官方客服', icon: 'headphones', row: 2, url: '/pages/tabBar/msg/msg' },
]

/**
 * The third activity, for example, becomes ID 3 with the landing page as jump_url, jump_type 3,
 * navigation_style 3, goods_list 2 and central_list 1; it isn't hot, so gif is empty. The fourth
 * keeps its own url, with jump_type 0 and the default colour.
 */
export const homeActivities = activities.map((activity, index) => ({
  ID: index + 1,
  number_of_rows: activity.row,
  corresponding_img: `/pictures/icon/${activity.icon}.svg`,
  recommended_activities: activity.word,
  jump_url: activity.url ?? landing,
  jump_type: activity.type ?? 0,
  goods_first_id: activity.category ? categoryId(activity.category) : 0,
  gif: activity.hot ? '/pictures/badge/hot.svg' : '',
  background_color: activity.colour ?? '#d81e06',
  return_style: 1,
  navigation_style: activity.navigation ?? 1,
  navigation_img: activity.title ? `/pictures/title/${activity.title}.svg` : '',
  goods_list: activity.goodsList ?? 1,
  top_list_img: '/pictures/badge/hot.svg',
  top_list_word: '今日必抢',
  central_list: activity.central ? 1 : 0,
}))

export const recommendedLinks = [
  ['链动会员日，推荐好友一起省', '/pages/tabBar/home/chainhome'],
  ['积分换好物，签到天天领', '/pages/tabBar/home/integralhome'],
  ['新人红包待领取', '/pages/user/coupon/coupon'],
].map(([top_word, top_url], index) => ({
  ID: index + 1,
  top_img: '/pictures/badge/hot.svg',
  top_word,
  top_url,
}))

export const linkIcons = ['bear', 'handbag', 'cup'].map((icon, index) => ({
  ID: index + 1,
  Icon: `/pictures/icon/${icon}.svg`,
}))

/**
 * component holds text, so a reader parses it to get the three pictures, in the order of their
 * names.
 */
export const universalPages = [
  {
    ID: 1,
    name: '关于橙屿',
    component: JSON.stringify(
      ['intro1', 'intro2', 'intro3'].map(name => ({
        fileType: 1,
        address: `/pictures/banner/${name}.svg`,
        styles: { width: 750, height: 320 },
      })),
    ),
  },
]

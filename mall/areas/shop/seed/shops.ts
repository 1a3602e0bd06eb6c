/*
 * Sets up the shops and derives two more tables from them, so that a shop added to the list gets
 * its stars, and its `wxShops` row if approved, without further work.
 */
import type { ShopRecord } from '../../../../src/common/session'
import { daysAgo } from '../../../time'
import { approved, refused, underReview } from '../states'

/**
 * `more` is spread last and overrides the defaults. Higher ids are younger: shop 301 was created
 * 299 days ago.
 */
const shop = (ID: number, name: string, more: Partial<ShopRecord> = {}): ShopRecord => ({
  ID,
  name,
  head_img: `/pictures/shop/${ID}.svg`,
  mobile: `0571880${10000 + ID}`,
  audit_status: approved,
  reason: '',
  shop_type: 1,
  store_type: 1,
  CreatedAt: daysAgo(600 - ID),
  ...more,
})

export const shops = [
  shop(1, '官方客服'),
  shop(224, '橙屿自营', { shop_type: 2, store_type: 4 }),
  shop(301, '果然鲜生', { usernames: 'owner01', responsible_person_name: '林果' }),
  shop(302, '山野茶事', { usernames: 'owner02', audit_status: underReview }),
  shop(303, '旧时光杂货', {
    usernames: 'owner03',
    audit_status: refused,
    reason: '营业执照照片不清晰，请重新拍摄后提交',
  }),
  shop(304, '零食研究所', { shop_type: 2, store_type: 4 }),
  shop(305, '云栖茶舍', { usernames: 'owner05', responsible_person_name: '叶栖' }),
  shop(306, '极光数码', { shop_type: 2, store_type: 4 }),
  shop(307, '暖居电器'),
  shop(308, '木棉服饰'),
  shop(309, '轻氧美妆'),
  shop(310, '小鹿母婴'),
  shop(311, '素居生活'),
  shop(312, '野径户外'),
  shop(313, '墨香书局'),
  shop(314, '沪上到家'),
  shop(315, '杭城帮帮'),
  shop(316, '蓉城好帮手'),
]

/**
 * Shops 302 and 303 are not approved and get no row. Ids are counted after the filter, so shop 304
 * has row 4.
 */
export const wxShops = shops
  .filter(({ audit_status }) => audit_status === approved)
  .map(({ ID }, index) => ({ ID: index + 1, shop_id: ID, status: 1, merchant_id: `1600000${ID}` }))

/**
 * Stars run from 3.5 to 5 in steps of a half: 301 leaves 1 and gets 4.
 */
export const shopStars = shops.map(({ ID }, index) => ({
  ID: index + 1,
  shop_id: ID,
  star_level: 3.5 + (ID % 4) / 2,
}))

import { approved, type GoodsRecord } from '../../../../src/features/goods/records'
import { daysAgo } from '../../../time'
import { supplier } from '../../account/seed/people'
import { shops } from '../../shop/seed/shops'
import { cities } from '../cities'
import { services } from '../lists'
import type { MallCategory, MallGoods } from '../tables'
import { brandOf } from './brands'
import { catalogue } from './catalogue'
import { coloursOf, shadeIn } from './colours'

interface Product {
  name: string
  picture: string
  yuan: number
  path: number[]
  shop: number
  serves?: (typeof cities)[number]
}

const categories: MallCategory[] = []
const products: Product[] = []
let serviceCount = 0

/** Which shop serves which city, and how much of the list of services it offers there. */
const branches = [
  { shop: 314, city: cities[0], share: 1 },
  { shop: 315, city: cities[1], share: 2 },
  { shop: 316, city: cities[2], share: 4 },
]

function addCategory(name: string, picture: string, path: number[]) {
  const ID = name === '服务' ? services : 100 + categories.length
  categories.push({
    ID,
    name,
    parentId: path.at(-1) ?? 0,
    sort: categories.length + 1,
    // The services have a tab of their own.
    isIndexShow: ID !== services,
    icon: `/pictures/icon/${picture}-${ID}.svg`,
  })
  return ID
}

function addProducts(
  name: string,
  praise: string,
  picture: string,
  yuan: number,
  variants: string[],
  path: number[],
  shop: number,
) {
  variants.forEach((variant, index) => {
    // More of a thing costs more, another colour does not; a bigger model of a dear thing only a little.
    const growth = /\d|双|对|套|礼盒|大/.test(variant) ? (yuan > 250 ? 0.2 : 0.8) : 0
    const product = { name: `${name} ${variant} ${praise}`, picture, yuan: yuan * (1 + index * growth), path }
    if (path[0] !== services) return products.push({ ...product, shop })
    serviceCount += 1
    for (const branch of branches) {
      if (serviceCount % branch.share === 0)
        products.push({ ...product, shop: branch.shop, serves: branch.city })
    }
  })
}

let path: number[] = []
let shop = 0
for (const line of catalogue.trim().split('\n')) {
  const depth = line.search(/\S/) / 2
  const [name, ...words] = line.trim().split(' ')
  path = path.slice(0, depth)
  if (depth === 0) shop = Number(words[1])
  if (words.length > 2) {
    const [praise, picture, amount, ...variants] = words
    addProducts(name, praise, picture, Number(amount), variants, path, shop)
  } else path.push(addCategory(name, words[0], path))
}

const video = '/static/video/act.mp4'

/** Goods that are more than a thing with three pictures, by a word of their names. */
const special: Record<string, (pictures: string[]) => Partial<GoodsRecord>> = {
  创可贴: ([only]) => ({ GoodsBannerImgs: only }),
  极光X5手机: () => ({ goods_banner_videos: video }),
  降噪头戴耳机: () => ({ video }),
  电子版: () => ({ document_url: '/outside/document.pdf', freight: 0 }),
  感冒灵颗粒: () => ({
    is_medicine: 1,
    indicative_diseases: '感冒引起的头痛、发热、鼻塞、流涕、咽痛',
    usage_dosage: '开水冲服，一次1袋，一日3次',
    effective: '24个月',
  }),
}

/** Every n-th goods item is special in some way; the rest of a list stays plain. */
const every = (n: number, index: number) => index % n === 0

function toGoods({ name, picture, yuan, path, shop, serves }: Product, index: number): MallGoods {
  const marketPrice = Math.round(yuan) * 100 - 10
  const shade = shadeIn(coloursOf(shop, 1001 + index)[0] ?? name)
  const [banner, details] = [
    [0, 1, 2],
    [3, 4],
  ].map(views => views.map(view => `/pictures/goods/${picture}-${index}-${view}${shade}.svg`))
  const sold = (index * 7919) % 23_000
  return {
    ID: 1001 + index,
    name,
    goodsSn: `CY${1001 + index}`,
    cateGoryID: path.at(-1),
    first_id: path[0],
    second_id: path[1],
    third_id: path[2] ?? 0,
    cate_gory_name: categories.find(({ ID }) => ID === path.at(-1))!.name,
    brand: brandOf(shop, path[1]),
    keywords: name.replaceAll(' ', ','),
    goodsDesc: serves ? `${serves.city}上门，随约随到` : '产地直发，坏了包赔',
    GoodsBannerImgs: banner.join(','),
    goodsDetailsImgs: details.join(','),
    marketPrice,
    virtually_price: every(3, index) ? marketPrice + Math.round(marketPrice / 500) * 100 : 0,
    freight: every(4, index) && !serves ? 800 : 0,
    remainCount: every(61, index + 1) ? 0 : 20 + ((index * 13) % 400),
    monthSellCount: sold % 900,
    totalSellCount: sold,
    commentCount: sold % 700,
    status: every(67, index + 1) ? 1 : approved,
    isOnSale: !every(71, index + 1),
    ShopID: shop,
    ShopName: shops.find(({ ID }) => ID === shop)!.name,
    supplierID: shop === 301 && every(5, index) ? supplier : 0,
    service: every(6, index) ? '0' : '1',
    latest_time: every(3, index) ? 48 : 24,
    integral_res: every(5, index) ? Math.round(marketPrice / 500) * 10 : 0,
    rebate: 0,
    max_value: every(4, index + 1) ? Math.round(marketPrice / 400) * 100 : 0,
    shopping_guide: every(7, index) ? '新品,#b8480f' : '',
    // Starts with goods that points can pay a part of, since the first ones stand at the top of the promotion.
    IsOper: every(4, index + 1) || (index > 30 && every(5, index)),
    city_name: serves?.city ?? '',
    CreatedAt: daysAgo(index % 90),
    ...(serves && serviceFields(serves)),
    ...Object.entries(special).find(([word]) => name.includes(word))?.[1](banner),
  }
}

const serviceFields = ({ city, district, lat, lng }: (typeof cities)[number]): Partial<GoodsRecord> => ({
  is_serve: 1,
  serve_way: '2',
  serve_start_time: '09:00',
  serve_end_time: '21:00',
  phone: '4008001207',
  detailed_address: `${city}${district}橙屿路1号`,
  address: JSON.stringify({
    lat,
    lng,
    addres: `${city}${district}橙屿路1号`,
    title: '橙屿到家服务站',
    cityname: city,
  }),
})

/** Neighbours of the catalogue are kept apart, so that a list shows a bit of everything. */
const mixed = products
  .map((product, index) => ({ product, place: (index * 0.618_034) % 1 }))
  .sort((a, b) => a.place - b.place)
  .map(({ product }) => product)

const ordinaryGoods = mixed.map(toGoods)

/** The one service of a shop that has staff to send. */
export const visitingGoods: MallGoods = {
  ...toGoods(
    {
      name: '鲜果拼盘上门现切',
      picture: 'orange',
      yuan: 88,
      path: products.find(({ serves }) => serves)!.path,
      shop: 301,
      serves: cities[1],
    },
    ordinaryGoods.length,
  ),
  status: approved,
  isOnSale: true,
  remainCount: 60,
  supplierID: 0,
}

export const goods = [...ordinaryGoods, visitingGoods]
export { categories }

/** A picture of a shop's window: what it says, and the things that stand in it. */
type Scene = [title: string, line: string, things: string]

/**
 * One entry per shop number, read by the seeds as well as by the drawn pictures. `light` and
 * `strong` make the gradient of a picture, `strong` also colours the shop's sign, the ground of
 * its banners, its prices and buttons, and `pale` is the ground of a page. A shop without an entry
 * yields undefined, although the `Record` type doesn't say so: the pictures and the banner seed
 * allow for that, but `decorate` and `built` read the colours straight away, so a shop given to
 * them must stand here.
 */
interface Look {
  /** Light, strong and pale: the ground of its pictures, its buttons, the ground of its pages. */
  colours: [light: string, strong: string, pale: string]
  /**
   * The order counts, because a scene's index is its number in the picture's address: the second
   * scene of 305 is `305-1`. The first scene's title is also the text of the shop's sign, so the
   * list must not be empty. The things are keys of `motifs` parted by one space, three at most,
   * since there are three places to draw them in; an unknown word makes the drawing throw. Shops
   * that are decorated need three scenes, as `decorate` points at 0, 1 and 2.
   */
  scenes: Scene[]
}

/** How each shop presents itself. */
export const looks: Record<number, Look> = {
  1: {
    colours: ['#ff9a5c', '#d2460f', '#fff3ec'],
    scenes: [['有事找屿宝', '全天在线 有问必答', 'headphones phone']],
  },
  224: {
    colours: ['#ffa14d', '#cf4a12', '#fff4ea'],
    scenes: [
      ['橙屿自营', '自己挑 才放心', 'orange handbag'],
      ['家庭药箱', '常备好物 当天发出', 'medicine cup'],
      ['一站配齐', '从早餐到晚安', 'milk pillow'],
    ],
  },
  301: {
    colours: ['#9bcf6a', '#3f7d34', '#f3f9ec'],
    scenes: [
      ['果然鲜生', '今晨采摘 明日到家', 'strawberry orange'],
      ['枝头的甜', '每一颗都试吃过', 'grape mango'],
      ['厨房鲜食', '菜篮子一次装满', 'tomato carrot'],
    ],
  },
  304: {
    colours: ['#ff9db0', '#bf3a5c', '#fff1f4'],
    scenes: [
      ['零食研究所', '吃货的正经研究', 'cookie candy'],
      ['新口味上桌', '研究员盲测九十分', 'icecream chocolate'],
      ['追剧补给', '满三件 包邮到家', 'pouch noodles'],
    ],
  },
  305: {
    colours: ['#7fb894', '#2f6b52', '#eff6f1'],
    scenes: [
      ['云栖茶舍', '一盏清茶 半日闲', 'teapot tea'],
      ['明前新茶', '清明前 三日采', 'tea cup'],
      ['把茶山带回家', '满二百 赠茶样', 'jar teapot'],
    ],
  },
  306: {
    colours: ['#8a9af2', '#4453b8', '#f0f2fd'],
    scenes: [
      ['极光数码', '官方旗舰 全国联保', 'phone headphones'],
      ['开学换新季', '学生价 再减一百', 'laptop tablet'],
      ['声音的温度', '降噪耳机 七天试听', 'earbuds speaker'],
    ],
  },
  307: {
    colours: ['#7fbbe3', '#2d6a9c', '#eef6fb'],
    scenes: [
      ['暖居电器', '送装一体 十年保修', 'fridge washer'],
      ['一锅好饭', '柴火香 一键出', 'ricecooker kettle'],
      ['清凉一夏', '直流变频 整夜不吵', 'fan airfryer'],
    ],
  },
  308: {
    colours: ['#dcb096', '#93543a', '#faf4ef'],
    scenes: [
      ['木棉服饰', '贴着皮肤的好棉', 'hoodie dress'],
      ['走起来', '轻到忘了它在', 'shoe backpack'],
      ['一衣多穿', '上新九折', 'tshirt trousers'],
    ],
  },
  309: {
    colours: ['#f2abc0', '#b13f68', '#fdf2f6'],
    scenes: [
      ['轻氧美妆', '淡一点 刚刚好', 'lipstick perfume'],
      ['给脸喝口水', '玻尿酸 夜间修护', 'cream pump'],
      ['早安套装', '三分钟出门', 'toothbrush tube'],
    ],
  },
  310: {
    colours: ['#f7cd80', '#9a5b12', '#fef8ec'],
    scenes: [
      ['小鹿母婴', '慢慢长大 不着急', 'bear babybottle'],
      ['地板上的城堡', '八十块积木 八十种玩法', 'blocks ball'],
      ['睡前十分钟', '再讲一个 就一个', 'book bear'],
    ],
  },
  311: {
    colours: ['#a6c2a4', '#4a7355', '#f3f7f2'],
    scenes: [
      ['素居生活', '少一点 好一点', 'plant lamp'],
      ['手作陶器', '每只都不一样', 'cup pot'],
      ['睡个好觉', '枕头试睡三十晚', 'pillow flower'],
    ],
  },
  312: {
    colours: ['#b3bf78', '#5b6b28', '#f6f8ec'],
    scenes: [
      ['野径户外', '周末 去有风的地方', 'tent bike'],
      ['三分钟搭好', '一个人也行', 'tent lamp'],
      ['动起来', '器材终身换新', 'ball dumbbell'],
    ],
  },
  313: {
    colours: ['#c2a184', '#6f4c33', '#f9f5f0'],
    scenes: [
      ['墨香书局', '街角那家 开了二十年', 'book pen'],
      ['写下来', '好纸配好笔', 'notebook pen'],
      ['店主荐书', '这个月读短篇', 'book lamp'],
    ],
  },
  314: {
    colours: ['#78c0e2', '#23709c', '#eef7fb'],
    scenes: [
      ['沪上到家', '师傅持证 明码标价', 'broom bucket'],
      ['窗明几净', '四次卡 每次省三十', 'bucket plant'],
      ['修好再付钱', '空调 水管 门锁', 'wrench fan'],
    ],
  },
  315: {
    colours: ['#7fcdbc', '#1f7465', '#eef8f6'],
    scenes: [['杭城帮帮', '西湖边 随叫随到', 'wrench paw']],
  },
  316: {
    colours: ['#f3aa7c', '#a94a1a', '#fef4ee'],
    scenes: [['蓉城好帮手', '巴适得很 放心得很', 'truck camera']],
  },
}

/** The address of a shop's picture; they are counted from 0. */
export const scenePicture = (shop: number, scene = 0) => `/pictures/front/${shop}-${scene}.svg`

/*
 * Turns a list of page paths with their window marks into the routes that main.ts hands to the
 * stack, each with a function that loads its view. A call of load goes through keepView, which
 * holds the promise, to loadView, which looks the path up in the table of views and wraps a
 * restricted view in limitView. The audience stays inside that function and is not part of the
 * route. Views are fetched on demand, save the entry page's, whose load is replaced at the end by
 * one that hands out the imported component.
 */
import type { Audience } from './common/OnlyFor.vue'
import { role } from './common/roles'
import { buyer, guest, owner, staff } from './common/session'
import home from './pages/tabBar/home/home.vue'
import type { Route } from './runtime/stack'
import { settings } from './store/settings'

/**
 * This path has to be a key of the marks below: the last statement of the module sets load on its
 * route, and without such a route it would throw before the app starts. It also has to stay in
 * step with the import of home above, since that component is what the route shows, whatever the
 * path says.
 */
export const entryPage = '/pages/tabBar/home/home'

/**
 * What is noted by hand for a page. Route's load is left out because it is derived from the path,
 * so no entry can bring its own. An absent audience and an empty one differ: without "only" the
 * view is used as it is, while "only: {}" still sends it through limitView, with neither who nor
 * role set.
 */
interface Marks extends Omit<Route, 'load'> {
  /** Who may see the page; its view can count on such a user. */
  only?: Audience
}

/** Those of a shop who look after what it sells. */
const goodsKeepers: Audience = { who: [owner, staff], role: role.shop }
/**
 * Differs from goodsKeepers in the role alone: the same owner and staff, but role.members instead
 * of role.shop. Both pages under /pages/member/ share this one object, so a change here reaches
 * the two of them.
 */
const memberKeepers: Audience = { who: [owner, staff], role: role.members }

/** Guests too, though the page has something of its own for each user. */
const everybody: Audience = { who: [guest, buyer, owner, staff] }

/** Every screen with its title and window marks. Its view stands at the same path under src/. */
const marks: Record<string, Marks> = {
  '/pages/tabBar/category/category': { tab: 1, title: '服务', refresh: true, bare: true },
  '/pages/tabBar/cosmetic/activity': { tab: 2, title: '活动', bare: true },
  '/pages/tabBar/home/activitypage': { bare: true },
  '/pages/tabBar/home/chainhome': { title: '链动商城', refresh: true, bare: true },
  '/pages/tabBar/home/home': { tab: 0, title: '橙屿', refresh: true, bare: true },
  '/pages/tabBar/home/homes': { title: '橙屿', refresh: true, bare: true },
  '/pages/tabBar/home/integralhome': { title: '积分商城', refresh: true, bare: true },
  '/pages/tabBar/home/openordown': { bare: true, wide: true },
  '/pages/tabBar/introduce/index': { bare: true },
  '/pages/tabBar/msg/msg': { tab: 3, title: '消息列表', refresh: true, bare: true },
  '/pages/tabBar/user/changePwd': { title: '修改密码' },
  '/pages/tabBar/user/download': { title: '下载' },
  '/pages/tabBar/user/realname/index': { title: '实名认证' },
  '/pages/tabBar/user/user': { tab: 4, title: '我的', refresh: true, bare: true },
  '/pages/tabBar/user/userinfo': { title: '个人信息' },

  '/pages/goods/cart/cart': { title: '购物车' },
  '/pages/goods/goods': { bare: true, firm: true, bottomDistance: 50 },
  '/pages/goods/goods-list/chaingoods-list': { title: '链动商品' },
  '/pages/goods/goods-list/goods-list': { title: '商品列表', refresh: true, firm: true },
  '/pages/goods/goods-list/integralgoods-list': { title: '积分商品' },
  '/pages/goods/goods-list/searchgoods-list': { refresh: true, bare: true, firm: true },
  '/pages/goods/goods-list/shopgoods-list': { title: '商品列表' },
  '/pages/goods/goods_backup': { bare: true, firm: true, bottomDistance: 50 },
  '/pages/goods/ratings/ratings': { title: '商品评论', refresh: true, bottomDistance: 50 },
  '/pages/goods/ratings/ratingsmore': { title: '商品评论详情', refresh: true, bottomDistance: 50 },

  '/pages/grid/grid': { refresh: true },

  '/pages/shop/order/delivergoods': { title: '发货' },
  '/pages/shop/order/kdcompany': { title: '选择快递' },
  '/pages/shop/order/orderdetails': { title: '订单详情', only: {} },
  '/pages/shop/order/ordermanagement': { title: '订单管理', firm: true, only: {} },
  '/pages/shop/order/returnorexchange': { title: '申请售后' },
  '/pages/shop/order/usergoodsreturn': { title: '选择售后类型' },
  '/pages/shop/shop-list/search-shop-list': { refresh: true, bare: true, firm: true },
  '/pages/shop/shophome/apphome': { title: '店铺首页', bare: true },
  '/pages/shop/shophome/chathall': { title: '聊天大厅', firm: true },
  '/pages/shop/shophome/cuxiaoshangpin': { title: '促销商品', refresh: true },
  '/pages/shop/shophome/dianpuhuodong': { title: '限时活动' },
  '/pages/shop/shophome/jingdongs': { title: '店铺首页' },
  '/pages/shop/shophome/newgoods': { title: '新品上市' },
  '/pages/shop/shophome/partner': { title: '合伙人' },
  '/pages/shop/shophome/samehome': { bare: true },
  '/pages/shop/shophome/sharetransfer': {},
  '/pages/shop/shophome/shophome': { title: '店铺页面' },
  '/pages/shop/shophome/shopmsg': { title: '店铺消息' },
  '/pages/shop/shophome/shopservices': { title: '店铺服务' },
  '/pages/shop/shophome/shopuser': { title: '我的', refresh: true, bare: true },
  '/pages/shop/shophome/sphome': { title: '店铺首页' },
  '/pages/shop/shophome/super': { bare: true },
  '/pages/shop/shophome/youhuiquan': { title: '优惠券', refresh: true },
  '/pages/shop/staffmanagement/addstaff': { title: '添加店员', only: { who: [owner] } },
  '/pages/shop/staffmanagement/staffmanagement': { title: '店员管理', only: { who: [owner] } },

  '/pages/login/login': { title: '登录', firm: true },
  '/pages/login/merchant': { title: '商家入驻申请' },
  '/pages/login/register': { title: '注册账号', firm: true },
  '/pages/login/resetpasswd': { title: '重置密码', firm: true },
  '/pages/login/services/privacy': { title: '橙屿商城隐私政策' },
  '/pages/login/services/safeguard': { title: '消费者保障措施' },
  '/pages/login/services/services': { title: '先行赔付协议' },
  '/pages/login/services/servicesprotocol': { title: '橙屿商城平台服务协议' },
  '/pages/login/services/settled': { title: '用户协议' },
  '/pages/login/services/thirdsdk': { title: '第三方SDK说明协议' },
  '/pages/login/simpleLogin': { title: '登录', firm: true },

  '/pages/order/confirmation': { title: '确认订单', firm: true },
  '/pages/order/logistics-order': { title: '物流助手', firm: true, only: {} },

  '/pages/user/address/address': { title: '地址管理', only: { who: [buyer] } },
  '/pages/user/address/edit/edit': { title: '编辑收件人地址', only: { who: [buyer] } },
  '/pages/user/bankcard/bankcard': { title: '银行卡', only: {} },
  '/pages/user/comment/publish': { title: '商品评价', only: { who: [buyer] } },
  '/pages/user/coupon/coupon': { title: '红包卡券', firm: true, only: everybody },
  '/pages/user/coupon/coupondetails': { title: '详情', firm: true },
  '/pages/user/coupon/editcoupon': { title: '创建红包卡券', firm: true, only: { who: [owner, staff] } },
  '/pages/user/deposit/deposit': { title: '充值' },
  '/pages/user/follow/follow': { title: '店铺关注', only: {} },
  '/pages/user/integration/compontent/aggregatedgoods': { title: '积分商品', refresh: true },
  '/pages/user/integration/compontent/signin/signin': {
    title: '积分签到',
    bare: true,
    only: { who: [buyer] },
  },
  '/pages/user/integration/mainbody/applyillu': { title: '开通积分活动', refresh: true },
  '/pages/user/integration/mainbody/integration': { title: '积分', refresh: true, only: {} },
  '/pages/user/integration/mainbody/mylinklist': {
    title: '积分活动列表',
    refresh: true,
    only: { who: [owner, staff] },
  },
  '/pages/user/keep/keep': { title: '我的收藏', firm: true, only: { who: [buyer] } },
  '/pages/user/myQR/myQR': { title: '我的二维码', firm: true },
  '/pages/user/order_list/logisticsinfo': { title: '物流信息' },
  '/pages/user/order_list/order_list': { title: '我的订单', firm: true, only: {} },
  '/pages/user/setting/about': { title: '关于橙屿' },
  '/pages/user/setting/certificate': { title: '证件信息' },
  '/pages/user/setting/privacylist/privacy/privacy': { title: '推荐管理' },
  '/pages/user/setting/privacylist/privacylist': { title: '隐私管理' },
  '/pages/user/setting/setting': { title: '我的设置' },

  '/pages/pay/payment/payment': { title: '订单支付', only: {} },
  '/pages/pay/success/payCallback': { title: '支付结果', bare: true },
  '/pages/pay/success/success': { title: '支付成功' },

  '/pages/addressbook/add': { title: '新增', only: {} },
  '/pages/addressbook/detail': { title: '详情', only: {} },
  '/pages/addressbook/edit': { title: '编辑', only: {} },
  '/pages/addressbook/list': { title: '列表', only: {} },

  '/pages/goods-management/add': { title: '添加商品', only: goodsKeepers },
  '/pages/goods-management/detail': { title: '详情', only: goodsKeepers },
  '/pages/goods-management/edit': { title: '编辑', only: goodsKeepers },
  '/pages/goods-management/generateqr/generateqr': { title: '二维码', only: {} },
  '/pages/goods-management/list': { title: '商品管理', only: goodsKeepers },

  '/pages/member/detail': { title: '详情', only: memberKeepers },
  '/pages/member/list': {
    title: '会员管理',
    refresh: true,
    only: memberKeepers,
  },

  '/pages/find_activity/add': { title: '新增', only: goodsKeepers },
  '/pages/find_activity/detail': { title: '详情', only: goodsKeepers },
  '/pages/find_activity/edit': { title: '编辑', only: goodsKeepers },
  '/pages/find_activity/list': { title: '列表', only: goodsKeepers },

  '/pages/doctor/consultation': { title: '健康咨询' },
  '/pages/doctor/doctor': { title: settings.clinicName },
  '/pages/doctor/doctorlist': { title: '按疾病找医生' },
  '/pages/doctor/doctorlisttwo': { title: '按科室找医生' },

  '/pages/msg/chat/chat': { title: '聊天室', firm: true, only: {} },
  '/pages/msg/chat/group': { title: '群信息', refresh: true, only: {} },
  '/pages/msg/notice/notice': { title: '通知', firm: true, only: {} },

  '/pages/invoicelist/chooseinvoicelist': { title: '发票选择', firm: true, only: {} },
  '/pages/invoicelist/invoiceedit': { title: '编辑抬头', only: {} },
  '/pages/invoicelist/invoicelist': { title: '发票服务', firm: true, only: {} },

  '/pages/recognizance/recognizance': { title: '店铺保证金', only: { who: [owner] } },

  '/pages/account-management/datacenter': { title: '数据中心', only: { who: [owner] } },
  '/pages/account-management/statistics': { title: '账户管理', only: { who: [owner] } },

  '/pages/search/search': { title: '搜索', bare: true },

  '/pages/sendnoti/exclunoti': { title: '专享内容', only: everybody },
  '/pages/sendnoti/notiinfo': { title: '消息详情' },
  '/pages/sendnoti/notilist': { title: '店铺消息', only: {} },
  '/pages/sendnoti/notiuserinfo': { title: '用户详情', only: { who: [owner, staff] } },
  '/pages/sendnoti/sendnoti': { title: '消息编辑', only: { who: [owner, staff], role: role.shop } },
  '/pages/sendnoti/sysnoti': { title: '系统通知' },

  '/pages/shopdecoration/shopdecoration': { title: '店铺首页', only: { who: [owner, staff] } },

  '/pages/trade-rules/trade-rules': { title: '交易说明' },

  '/pages/official/application': { title: '邀请', refresh: true },
  '/pages/official/bless/bless': { title: '祝福分享', firm: true },
  '/pages/official/invite': { title: '邀请' },
  '/pages/official/official': { bare: true, wide: true },
  '/pages/official/officieapp': { bare: true, wide: true },
  '/pages/official/phone': { title: '邀请', refresh: true },

  '/pages/settled/settled': { title: '绑定商户', only: { who: [owner] } },

  '/pages/aggregatedlink/aggregatedgoods': { title: '网商商品', only: everybody },
  '/pages/aggregatedlink/applyexamine': { title: '申请加盟审核', only: { who: [owner, staff] } },
  '/pages/aggregatedlink/applyillu': { title: '开通申请', only: { who: [owner] } },
  '/pages/aggregatedlink/applylist': { title: '会员申请', only: { who: [owner, staff] } },
  '/pages/aggregatedlink/chainfuncinst': { title: '链功能说明' },
  '/pages/aggregatedlink/chainmemberinfo': { title: '成员信息', refresh: true, only: {} },
  '/pages/aggregatedlink/createaggregated': { title: '网商配置', only: { who: [owner] } },
  '/pages/aggregatedlink/linklist': { title: '链动营销', refresh: true, only: {} },
  '/pages/aggregatedlink/mygoods': { title: '我的链商城', refresh: true, only: everybody },
  '/pages/aggregatedlink/myinfo': { title: '网商信息', refresh: true, only: everybody },
  '/pages/aggregatedlink/mylinklist': { title: '营销中心', refresh: true, only: {} },
  '/pages/aggregatedlink/purchasedgoods/purchasedgoods': {
    title: '已购商品',
    refresh: true,
    only: { who: [buyer] },
    bottomDistance: 50,
  },

  '/pages/aggregatedlinkdeal/iframe': { title: '资产交易', only: everybody },

  '/pages/inviter/inviter': { title: '邀请人列表', refresh: true, bottomDistance: 50 },

  '/pages/weixininfo/h5return': {},
  '/pages/weixininfo/weixininfo': { title: '微信授权' },
  '/pages/weixininfo/wxuser': { title: '微信授权回调' },

  '/pages/points-conf/buyerconflist': { title: '我的积分', only: { who: [buyer] } },
  '/pages/points-conf/edit': { title: '编辑积分配置', firm: true, only: goodsKeepers },
  '/pages/points-conf/good': { title: '积分绑定商品', firm: true, only: goodsKeepers },
  '/pages/points-conf/list': { title: '积分配置列表', firm: true, only: goodsKeepers },

  '/pages/protocol/privacy/privacy': { title: '隐私协议' },
  '/pages/protocol/SDK/SDK': { title: '橙屿第三方SDK目录' },
  '/pages/protocol/servicesprotocol': { title: '橙屿商城服务协议' },

  '/pages/map/map': { title: '地图' },

  '/pages/servegoods/order/sendorder': { title: '派单', only: { who: [owner, staff] } },
  '/pages/servegoods/servegoods': { title: '区域服务', only: { who: [owner, staff] } },

  '/pages/taxation/iframe': { title: '税务中心', only: everybody },
  '/pages/taxation/index': { title: '税务中心', only: everybody },

  '/pages/moreshop/apply': { title: '创建申请', only: { who: [buyer] } },
  '/pages/moreshop/info': { title: '供应详情', only: { who: [buyer, owner] } },
  '/pages/moreshop/list': { title: '商品管理', only: { who: [buyer] } },
  '/pages/moreshop/moreshop': { title: '供应商管理', only: { who: [buyer, owner] } },
  '/pages/moreshop/orderdetails': { title: '订单详情', only: {} },
  '/pages/moreshop/orderlist': { title: '订单列表', only: {} },

  '/pages/update/update': { bare: true, firm: true, transparent: true },
}

/**
 * Being async, this reports every failure as a rejected promise, be it a failed import, a missing
 * view or an error in limitView. keepView depends on that, as its catch would not see an error
 * thrown directly.
 */
async function loadView(path: string, only?: Audience) {
  // Imported at the first load instead of at the top, so that the routes can be built and the
  // entry page shown without waiting for this module. Later calls get the same module again from
  // the module system.
  const { limitView, views } = await import('./views')
  // The keys of the table are file names relative to src/, so '/pages/map/map' is looked up as
  // './pages/map/map.vue'. The test of the routes undoes the same step by cutting off the first
  // dot and the ending.
  const file = `.${path}.vue`
  // A path in the marks without a file ends here with its name in the message. Without this check
  // the call below would fail too, but with a bare "not a function" that doesn't tell which page
  // is wrong.
  if (!views[file]) throw new Error(`src/views.ts finds no view ${file}`)
  // The table holds functions, not views: the view's own module is asked for by this call, so
  // opening one page doesn't fetch the others.
  const view = await views[file]()
  // The wrapped view goes into a new object under "default", the same shape as a view's module, so
  // whoever loads a route needn't know whether it is restricted. An empty audience counts as
  // given, because an object is truthy: '/pages/user/bankcard/bankcard' with "only: {}" is
  // wrapped, '/pages/map/map' without "only" is returned untouched.
  return only ? { default: limitView(view.default, only) } : view
}

/** A view that has arrived is there at once: the browser takes a while to hand it out a second time. */
function keepView(load: Route['load']): Route['load'] {
  // One such variable exists for each route, as keepView is called once per route. It holds the
  // promise and not the finished view, so calls that overlap share one request: if the user opens
  // a page while fetchAhead in main.ts is still loading it, both wait for the same promise.
  let view: ReturnType<Route['load']> | undefined
  return () => {
    // What is kept is the promise that catch returns, not the one from load, so callers get it
    // only after the handler below has had its turn. The next call starts a load only if nothing
    // is held, which is so before the first call and after a failure.
    view ??= load().catch(error => {
      // Forgets the failed attempt. Otherwise a single lost connection would leave a rejected
      // promise here, and the page could not be opened until the whole app is loaded again. The
      // handler runs later than the assignment above, so that can't overwrite the reset.
      view = undefined
      // Thrown again so that everyone who waits for this attempt learns of the failure. Without it
      // the promise would be fulfilled with undefined, and the caller would take that for a view.
      throw error
    })
    return view
  }
}

/**
 * Building the routes fetches nothing: each load keeps its path and audience until it is called.
 * The entry { title: '地图' } of '/pages/map/map' becomes { title: '地图', load }, and for a
 * restricted page "only" is split off first. The order of the marks is kept. A path that isn't
 * listed gives undefined, though the type doesn't show it.
 */
export const routes: Record<string, Route> = Object.fromEntries(
  Object.entries(marks).map(([path, { only, ...route }]) => [
    path,
    { ...route, load: keepView(() => loadView(path, only)) },
  ]),
)

// The entry page comes with the app itself: fetched by its own request it would show much later.
routes[entryPage].load = async () => ({ default: home })

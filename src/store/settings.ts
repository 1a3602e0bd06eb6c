/** The fixed settings of this build. Nothing changes them while the app runs. */
const build = import.meta.env ?? process.env

/** Where the app itself is served. */
const ownOrigin = globalThis.location?.origin || 'http://localhost:8080'
/** Where the servers are, and where shared links lead. */
const webOrigin: string = build.VITE_WEB_ORIGIN || ownOrigin
const pictureHost: string = build.VITE_PICTURE_HOST || `${ownOrigin}/pictures`
const market = `${webOrigin}/market`
const messages = `${webOrigin}/mq`

export const settings = {
  appName: '橙屿商城',
  webOrigin,
  /** Site id of this app on the messaging service. */
  website: 'orbmart',
  recordLatelyLimit: 20,

  baseUrl: `${webOrigin}/api`,
  baseAggregatedlinkdeal: `${webOrigin}/trade`,
  baseTaxation: `${webOrigin}/taxation`,
  wsHttpAddress: messages,
  wsAddress: messages.replace(/^http/, 'ws'),
  aggregatedlinkServiceAddress: market,
  bindshareaddress: market,
  couponAddress: market,
  integralAddress: market,
  shopShareReg: `${webOrigin}/#/pages/login/register`,

  /** The platform's own shop, known to users as "官方客服". */
  sysShop: 1,
  /** The shop that stands in where none is named. */
  fallbackShop: 224,
  /** The shop whose home shows what parts a home can have. */
  previewShop: Number(build.VITE_PREVIEW_SHOP || 301),

  sp_appid: build.VITE_WECHAT_APP_ID || 'wx-local',
  sp_mchid: build.VITE_WECHAT_MERCHANT_ID || '1900000001',

  /** The payment provider's page, which shows this app's own result page inside. */
  paymentOrigin: build.VITE_PAYMENT_ORIGIN || webOrigin,

  /** The pictures that the app shows by itself. The build brings those that mall/appPictures.ts lists. */
  pictureHost,
  defaultImgAvatarUrl: `${pictureHost}/avatar/buyer.svg`,
  defaultShopImgAvatarUrl: `${pictureHost}/avatar/shop.svg`,
  defaultStaffAvatarUrl: `${pictureHost}/avatar/staff.svg`,
  defaultAppLogo: `${pictureHost}/logo.svg`,
  /** Stands for what a shop recommends. */
  recommendedIcon: `${pictureHost}/icon/strawberry.svg`,
  /** Above a shop's newest goods. */
  newGoodsPicture: `${pictureHost}/banner/app.svg`,
  /** Pictures on the other home page: some take turns, two stay. */
  homePictures: {
    turning: ['flower-3-5', 'teapot-2-5', 'dress-4-5'].map(name => `${pictureHost}/goods/${name}.svg`),
    still: ['plant-6-5', 'cup-1-5'].map(name => `${pictureHost}/goods/${name}.svg`),
  },

  /** Password of the accounts that the server creates at a sign-in without one. */
  initialPassword: build.VITE_INITIAL_PASSWORD || '123456',

  /** Distribution channel: only an empty one or "common" updates itself. */
  channel: build.VITE_CHANNEL || '',
  appId: build.VITE_APP_ID || 'orbmart.app',
  ownAppId: build.VITE_OWN_APP_ID || 'orbmart.app',
  clinicName: build.VITE_CLINIC_NAME || '橙屿健康诊所',
  versionCode: Number(build.VITE_VERSION_CODE || 100),
  versionName: build.VITE_VERSION_NAME || '1.0.0',

  uploadAddress: build.VITE_UPLOAD_ADDRESS || `${webOrigin}/uploads`,
  uploadLinkBase: build.VITE_UPLOAD_LINK_BASE || `${webOrigin}/uploads/`,
  uploadBucket: build.VITE_UPLOAD_BUCKET || 'orbmart-local',
  imageHost: build.VITE_IMAGE_HOST || webOrigin,
  /** The letter by which a shop lets the operator act for it at the payment provider. */
  letterTemplate: build.VITE_LETTER_TEMPLATE || `${webOrigin}/outside/authorisation.doc`,

  /** Who else can say who a user is, and the page on which each asks the user. */
  oauthProviders: {
    weixin: build.VITE_WECHAT_AUTHORISE || `${webOrigin}/outside/wechat/authorize`,
  } as Record<string, string>,
  /** The carrier's service that confirms this phone's own number. */
  ownNumberService: build.VITE_OWN_NUMBER_SERVICE || `${webOrigin}/outside/phone`,

  ipService: build.VITE_IP_SERVICE || `${webOrigin}/outside/ip`,
  ipServiceToken: build.VITE_IP_SERVICE_TOKEN || '',
  /** Answers the address at a gcj02 position. */
  addressService: build.VITE_ADDRESS_SERVICE || `${webOrigin}/outside/regeo`,
  /** Tiles of the ground that maps show, in gcj02, such as "https://…/{z}/{x}/{y}.png"; none by default. */
  mapTiles: build.VITE_MAP_TILES || '',
  /** The web page that hands a place to the map application. */
  mapApplication: build.VITE_MAP_APPLICATION || 'https://uri.amap.com/marker',

  /** Main-server endpoints that differ by the kind of user; guests have none. */
  userTypeUrlMap: {
    1: {
      check: '/shopuser/checkIsRegistered',
      updPwd: '/shopuser/updateShopUserPassword',
      updMobile: '/shopuser/updateShopUserMobile',
    },
    2: {
      check: '/user/checkIsRegistered',
      updPwd: '/user/changePasswordByShop',
      updMobile: '/user/updateMobile',
    },
    3: {
      check: '/shop_assistant/checkIsRegistered',
      updPwd: '/shop_assistant/updateShop_assistantPassword',
      updMobile: '/shop_assistant/updateShop_assistantMobile',
    },
  },
} as const

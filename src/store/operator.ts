import { settings } from './settings'

const build = import.meta.env
const pictures = settings.pictureHost

/** What the mall says about the company behind it, and where its landing pages lead. */
export const operator = {
  company: build.VITE_COMPANY || '橙屿网络科技有限公司',
  slogan: build.VITE_SLOGAN || '好物成屿，随时上岸',
  hotline: build.VITE_HOTLINE || '400-000-0000',
  mobile: build.VITE_MOBILE || '130-0000-0000',
  email: build.VITE_EMAIL || 'service@chengyu.example',
  website: build.VITE_WEBSITE || settings.webOrigin,

  telecomLicence: build.VITE_TELECOM_LICENCE || '增值电信业务经营许可证：示例B2-00000000',
  telecomLicencePicture: build.VITE_TELECOM_LICENCE_PICTURE || `${pictures}/poster/telecom-licence.svg`,
  businessLicencePicture: build.VITE_BUSINESS_LICENCE_PICTURE || `${pictures}/poster/business-licence.svg`,
  icpNumber: build.VITE_ICP_NUMBER || '示例ICP备00000000号-1',
  icpWebsite: build.VITE_ICP_WEBSITE || 'https://beian.miit.gov.cn/',

  /** Where shops and the operator sign in to their web console. */
  console: `${build.VITE_CONSOLE_HOST || settings.webOrigin}/manage/#/login`,
  /** The install package when the server names no newer one. */
  packageAddress: build.VITE_PACKAGE_ADDRESS || `${settings.webOrigin}/outside/ChengYu_Mall.apk`,

  /** Of the service that tells a phone its public address. */
  ipWebsite: new URL(settings.ipService, settings.webOrigin).origin,
  /** The web site of the app store that has one. */
  storeWebsite: build.VITE_STORE_WEBSITE || 'https://a.app.qq.com',

  /** Above the words on personalised recommendations. */
  recommendationPicture: build.VITE_RECOMMENDATION_PICTURE || `${pictures}/poster/recommendation.svg`,
  /** The QR code for inviting friends, and the logo below it. */
  friendCodePicture: build.VITE_FRIEND_CODE_PICTURE || `${settings.webOrigin}/pictures/qr/home.svg`,
  friendLogoPicture: build.VITE_FRIEND_LOGO_PICTURE || `${pictures}/poster/friend-logo.svg`,

  activityPicture: build.VITE_ACTIVITY_PICTURE || `${pictures}/poster/newcomer.svg`,
  /** Shows how to leave WeChat for the phone's own browser. */
  browserHintPicture: build.VITE_BROWSER_HINT_PICTURE || `${pictures}/poster/browser-hint.svg`,
}

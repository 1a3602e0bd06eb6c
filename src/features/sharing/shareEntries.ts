import type { Parameters } from '@/runtime/address'
import { open } from '@/runtime/page'
import type { SharedPage } from '@/runtime/share'
import { shareToWeChat } from './weChat'

/** A way to share, as the share sheet offers it. */
export interface ShareEntry {
  name: string
  icon: string
  choose: () => void
}

export function weChatEntries(content: SharedPage | Blob): ShareEntry[] {
  return [
    { name: '微信', icon: 'wechat', choose: () => shareToWeChat('WXSceneSession', content) },
    { name: '微信朋友圈', icon: 'wechat-moments', choose: () => shareToWeChat('WXSceneTimeline', content) },
  ]
}

/** The greeting page; the parameters say what its QR code leads to. */
export function greetingEntry(parameters: Parameters): ShareEntry {
  return { name: '祝福分享', icon: 'qrcode', choose: () => open('/pages/official/bless/bless', parameters) }
}

export function posterEntry(choose: () => void): ShareEntry {
  return { name: '生成图片', icon: 'poster', choose }
}

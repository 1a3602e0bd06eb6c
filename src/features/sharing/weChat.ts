import { toast } from '@/runtime/feedback'
import { share, type SharedPage, type ShareFailure, type ShareScene } from '@/runtime/share'

const failures: Record<number, string> = {
  [-2]: '用户取消操作',
  [-6]: '网络错误',
  [-8]: '未安装微信客户端',
  [-10]: '授权打开微信应用失败',
}

export function failureText({ code, errMsg }: ShareFailure) {
  return failures[code] ?? `分享出错:${errMsg.split(',')[0]}`
}

export async function shareToWeChat(scene: ShareScene, content: SharedPage | Blob) {
  const failure = await share(scene, content)
  if (failure) toast(failureText(failure))
}

import { dialog } from '@/runtime/feedback'
import { getStorage, setStorage } from './session'

const notices = {
  camera: {
    title: '橙屿商城对存储空间/照片/相机/摄像头权限申请说明。',
    content:
      '便于您使用该功能上传您的照片/图片/视频及用于更换头像、评论、聊天等场景中读取和写入相册和文件内容。方便您保存照片或者保存文件',
  },
  position: {
    title: '橙屿商城对定位权限申请说明。',
    content: '便于您使用该功能查看您所在地区的服务产品等场景中的定位功能',
  },
  record: {
    title: '橙屿商城对录音权限申请说明。',
    content: '便于您使用该功能进行语音聊天等场景功能',
  },
  scan: {
    title: '橙屿商城对扫描权限申请说明',
    content: '便于您使用识别物流条形码,商品正品二维码等功能.',
  },
}
type NoticeKind = keyof typeof notices
const refusal = '如果您拒绝该请求,可能无法享受对应的服务,可以在手机设置里进行开启或者关闭'

declare module './session' {
  interface SessionRecord {
    /** The notices opened so far, joined by commas. */
    sdkshow: string
    /** Those to which the user has agreed. */
    agreedNotices: Partial<Record<NoticeKind, true>>
  }
}

/** Tells what a permission of the phone is for, before the browser asks for it. Answers whether the user goes on. */
export async function explain(kind: NoticeKind): Promise<boolean> {
  const opened = getStorage('sdkshow')
  setStorage({ sdkshow: opened ? `${opened},${kind}` : kind })
  const { title, content } = notices[kind]
  const isAgreed = await dialog({ title, message: `${content}\n\n${refusal}`, alert: true })
  if (isAgreed) setStorage({ agreedNotices: { ...getStorage('agreedNotices'), [kind]: true } })
  return isAgreed
}

/** The same, but not again to who has agreed. */
export async function explainOnce(kind: NoticeKind) {
  return getStorage('agreedNotices')?.[kind] || explain(kind)
}

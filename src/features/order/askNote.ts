import { prompt, toast } from '@/runtime/feedback'

const longest = 255

/** Lets a buyer change their note to a shop; nothing when they leave it as it is. */
export async function askNote(value = ''): Promise<string | undefined> {
  const text = await prompt({ title: '备注', placeholder: '请输入内容', value })
  if (text === undefined || text.trim().length <= longest) return text?.trim()
  toast(`文字长度不能超过${longest}`)
  return askNote(text)
}

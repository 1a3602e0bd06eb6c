const phones =
  /phone|pad|pod|ios|android|mobile|blackberry|mqqbrowser|juc|fennec|wosbrowser|browserng|webos|symbian/i

export function isMobile(): boolean {
  return phones.test(navigator.userAgent)
}

export function isWeiXin(): boolean {
  return /micromessenger/i.test(navigator.userAgent)
}

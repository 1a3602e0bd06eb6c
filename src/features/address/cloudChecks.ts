/** A plus, digits and hyphens: also numbers of other countries. */
export function cloudMobileFault(mobile: string) {
  if (!mobile.trim()) return '请填写手机号'
  if (!/^\+?[0-9-]{3,20}$/.test(mobile.trim())) return '手机号格式不正确'
}

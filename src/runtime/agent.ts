export function isWeiXin(): boolean {
  return /micromessenger/i.test(navigator.userAgent)
}

/** Whether the browser is built like all those on iPhones. */
export const isWebKit = () => navigator.vendor.startsWith('Apple')

/** Devices that call themselves both are iPhones and iPads. */
export function isAndroid(): boolean {
  const agent = navigator.userAgent
  return /Android|Adr/.test(agent) && !/\(i[^;]+;( U;)? CPU.+Mac OS X/.test(agent)
}

/** Name and version of the browser that runs the app, such as "120.0.6099.43,120". */
export function browserVersion(): string {
  const version = /(?:Chrome|Firefox|Version)\/([\d.]+)/.exec(navigator.userAgent)?.[1] ?? ''
  return `${version},${parseInt(version) || 0}`
}

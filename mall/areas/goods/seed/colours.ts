/** Each as it is drawn. */
const shades: Record<string, string> = {
  雾蓝: '8fabc6',
  燕麦色: 'dcc9a8',
  豆绿: '9dbb8f',
  烟灰: 'a3a7ae',
  焦糖: 'bd7a45',
  米白: 'eee6d6',
  藏青: '3f5378',
  砖红: 'b9604c',
  曜石黑: '4b4e57',
  云母白: 'd6d5d1',
  苔绿: '7f9366',
  砂岩: 'cfae85',
  豆沙色: 'b5625c',
  正红色: 'd0202e',
  蜜桃色: 'ef8f77',
}

/** What the goods of a shop can be had in; neighbours in its list differ. */
const ranges: Record<number, string[][]> = {
  306: [
    ['曜石黑', '云母白'],
    ['云母白', '曜石黑'],
  ],
  308: [
    ['雾蓝', '燕麦色'],
    ['焦糖', '米白'],
    ['豆绿', '烟灰'],
    ['砖红', '藏青'],
  ],
  312: [
    ['苔绿', '砂岩'],
    ['砂岩', '苔绿'],
  ],
}

export function coloursOf(shop: number, ID: number): string[] {
  const range = ranges[shop]
  return range ? range[ID % range.length] : []
}

/** "-9dbb8f" for a text that names a colour, to end the name of a picture. */
export function shadeIn(text: string) {
  const colour = Object.keys(shades).find(name => text.includes(name))
  return colour ? `-${shades[colour]}` : ''
}

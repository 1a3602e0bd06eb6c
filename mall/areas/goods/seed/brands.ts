/** The brands that a shop sells. */
const brands: Record<number, string[]> = {
  301: ['果然鲜', '山野田园', '东海渔歌'],
  304: ['小满零食', '老巷口', '禾禾谷'],
  305: ['云栖', '半日闲', '橙汽'],
  306: ['极光', '声息', '方寸'],
  307: ['暖居', '小炊'],
  308: ['木棉', '轻步', '行囊'],
  309: ['轻氧', '清颜集'],
  310: ['小鹿', '豆丁屋'],
  311: ['素居', '青瓷里'],
  312: ['野径', '动界'],
  313: ['墨香', '知页'],
  224: ['橙屿'],
}

/** All goods of a second-level category are of one brand; a service has none. */
export function brandOf(shop: number, category: number) {
  const names = brands[shop] ?? ['']
  return names[category % names.length]
}

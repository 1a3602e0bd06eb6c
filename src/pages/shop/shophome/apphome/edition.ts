import { pictures } from '@/common/text'
import type { HomePageEdition } from '@/features/shop/edition'

export type Block = 'search' | 'categories' | 'entries' | 'banners'

const blocks: Block[] = ['search', 'categories', 'entries', 'banners']

/** The blocks of a home in the order of their numbers; a number that names none shows nothing. */
export function blocksOf({ position }: HomePageEdition): Block[] {
  return position ? position.split(',').flatMap(number => blocks[Number(number) - 1] ?? []) : blocks
}

/** Links name pages of the app behind a "#", whatever host stands before it. */
export function bannersOf({ banner_imgs, banner_url }: HomePageEdition) {
  const links = (banner_url ?? '').split(',')
  return pictures(banner_imgs).map((picture, index) => ({
    picture,
    route: links[index]?.split('#')[1] || undefined,
  }))
}

export const idsOf = (text?: string) => pictures(text).map(Number)

/** How many entries share a row. */
export const entryColumns = (count: number) => (count <= 5 ? count : count === 6 ? 3 : 4)

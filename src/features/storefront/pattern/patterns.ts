import type { Palette } from './decoration'

/** How one block of a pattern shows its goods. */
export interface GoodsLook {
  /**
   * `wide` cards fill the row, their picture beside the text; `tall` ones too, with the picture above it; `half`
   * ones stand two to a row; `mixed` begins with a tall one and two halves.
   */
  cards: 'wide' | 'tall' | 'half' | 'mixed'
  picture?: 'left' | 'right' | 'alternating'
  shows: ('name' | 'description' | 'price' | 'label')[]
  button?: string
  /** The price stands on a ground of its own: a pale bar, or a tag in the colour of buttons. */
  priceOn?: 'bar' | 'tag'
  /** Stands there with its title alone, when the goods are missing. */
  standsAlone?: boolean
  /** Colours that the shop can't change. */
  keeps?: (keyof Palette)[]
}

export interface Pattern {
  /** Pictures for a shop that has none: things of the mall. */
  picture: string
  banner?: string[]
  middle: 'own' | 'filled' | 'none'
  titles: 'none' | 'label' | 'strip' | 'line'
  above: GoodsLook
  below: GoodsLook
  palette: Required<Palette>
}

const palette = (strong: string, pale: string): Required<Palette> => ({
  ground: pale,
  card: '#ffffff',
  name: '#222326',
  description: '#5a5d63',
  price: strong,
  button: strong,
  onButton: '#ffffff',
  bar: pale,
})

const everything: GoodsLook['shows'] = ['name', 'description', 'price']
const told: GoodsLook['shows'] = [...everything, 'label']

/** The eight ways in which a shop can decorate its home, by their numbers. */
export const patterns: Record<number, Pattern> = {
  1: {
    picture: 'fruit',
    banner: ['fruit', 'home'],
    middle: 'filled',
    titles: 'none',
    above: { cards: 'wide', picture: 'alternating', shows: everything, button: '立即购买' },
    below: { cards: 'half', shows: everything, button: '立即抢购' },
    palette: palette('#c8410b', '#fff4ec'),
  },
  2: {
    picture: 'home',
    middle: 'own',
    titles: 'label',
    above: { cards: 'mixed', shows: ['name', 'price', 'label'], button: '立即购买', standsAlone: true },
    below: { cards: 'wide', shows: told, priceOn: 'bar', standsAlone: true, keeps: ['bar'] },
    palette: palette('#2f6f9f', '#eef6fb'),
  },
  3: {
    picture: 'summer',
    middle: 'own',
    titles: 'label',
    above: {
      cards: 'tall',
      shows: ['name', 'price', 'label'],
      button: '点击抢购',
      standsAlone: true,
      keeps: ['card'],
    },
    below: {
      cards: 'half',
      shows: ['name', 'price', 'label'],
      button: '点击抢购',
      standsAlone: true,
      keeps: ['button'],
    },
    palette: palette('#8f5138', '#faf4ef'),
  },
  4: {
    picture: 'summer',
    middle: 'none',
    titles: 'strip',
    above: { cards: 'half', shows: ['price'], button: '立即购买 >', keeps: ['card'] },
    below: { cards: 'wide', shows: everything, button: '立即购买', priceOn: 'bar', keeps: ['card'] },
    palette: palette('#ad3d66', '#fdf2f6'),
  },
  5: {
    picture: 'home',
    middle: 'own',
    titles: 'strip',
    above: { cards: 'wide', picture: 'alternating', shows: told, priceOn: 'tag', standsAlone: true },
    below: { cards: 'half', shows: told, standsAlone: true },
    palette: palette('#945710', '#fef8ec'),
  },
  6: {
    picture: 'home',
    middle: 'filled',
    titles: 'none',
    above: { cards: 'half', shows: ['name', 'price', 'label'], button: '抢购>' },
    below: { cards: 'wide', picture: 'right', shows: told, button: '立即购买', keeps: ['card'] },
    palette: palette('#477052', '#f3f7f2'),
  },
  7: {
    picture: 'digital',
    middle: 'filled',
    titles: 'none',
    above: { cards: 'half', shows: everything, button: '立即购买' },
    below: { cards: 'half', shows: everything, button: '立即购买' },
    palette: palette('#576726', '#f6f8ec'),
  },
  8: {
    picture: 'app',
    middle: 'none',
    titles: 'line',
    above: { cards: 'wide', shows: everything, button: '立即购买 >>' },
    below: { cards: 'half', shows: ['name', 'description'], button: '立即购买 >>' },
    palette: palette('#6b4931', '#f9f5f0'),
  },
}

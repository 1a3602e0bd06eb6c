/*
 * Draws the mall's logo, the general shop mark, people's faces and shop signs, as SVG text. The
 * two fixed marks are built once on loading through `frame` and paint their own background from
 * `url(#ground)`, while faces and signs are built on each call through `photo`. A face is picked
 * from short lists by the remainder of its number. A sign goes from shop number to motif key to
 * drawing, and falls back to the general mark when that path breaks off.
 */
import { frame, photo } from './frame'
import { motifs, strokes } from './motifs'

/** The island and its orange: the mall's own mark. */
export const logo = frame(
  `<rect width="200" height="200" rx="44" fill="url(#ground)"/>
  <circle cx="100" cy="88" r="46" fill="#fff"/><circle cx="100" cy="88" r="38" fill="#ffb03a"/>
  <path d="M100 88V50M100 88l33-19M100 88l33 19M100 88v38M100 88l-33 19M100 88 67 69" stroke="#fff" stroke-width="5" stroke-linecap="round"/>
  <path d="M30 140q18-18 35 0t35 0 35 0 35 0v22q-18 14-35 4t-35 0-35 0-35-4z" fill="#fff"/>
  <path d="M104 42q4-22 30-22-2 22-30 22z" fill="#7ccf6b"/>`,
  ['#ff7a3d', '#d81e06'],
)

const skins = ['#ffd9bd', '#f7c9a5', '#ffe1cc']
const hairs = ['#3b2a25', '#5a3a2a', '#20242e', '#7a4a2c']
const shirts = ['#ff8a5c', '#5bb8a6', '#6f8dea', '#f2b632', '#d77fb0']
/**
 * Each entry is a pair that `face` passes on whole. This list is as long as `hairs`, so a given
 * hair colour always comes with the same ground.
 */
const grounds = [
  ['#ffe7d6', '#ffc9a8'],
  ['#dff3ee', '#b4e2d6'],
  ['#e6ebff', '#c3d0fb'],
  ['#fff2cf', '#ffdf94'],
]

/** A face by its number; no two neighbours look alike. */
export function face(seed: number) {
  // The same seed indexes each list by that list's own length. Seed 7 takes skin 1 (7 % 3), hair
  // and ground 3 (7 % 4) and shirt 2 (7 % 5). With lengths 3, 4 and 5 these choices repeat after
  // 60 seeds. The seed must be a whole number from 0 up, since a negative or broken remainder
  // finds no entry. Adding or removing a colour changes the faces of existing numbers.
  const of = <T>(choices: T[]) => choices[seed % choices.length]
  // Odd seeds get one cut, even seeds the other. As `hairs` has four entries, odd seeds reach just
  // its second and fourth colours and even seeds the first and third. The paths have no fill of
  // their own and take it from the group around them below.
  const hair =
    seed % 2
      ? '<path d="M58 128q-8-74 42-76 50 2 42 76l-14 6-6-50q-26 4-44-12l-6 62z"/>'
      : '<path d="M62 96q-6-44 38-44 44 0 38 44l-8-14q-30 2-44-14-10 16-18 14z"/>'
  // Later shapes cover earlier ones: the head hides the top of the neck, the hair lies over the
  // head, and eyes, mouth and cheeks come last so that no fringe hides them.
  return photo(
    seed,
    '',
    `<path d="M36 200q4-52 64-52t64 52v200H36z" fill="${of(shirts)}"/>
    <path d="M84 128h32v24q-16 14-32 0z" fill="${of(skins)}"/><path d="M84 138q16 12 32 0v6q-16 12-32 0z" opacity=".08"/>
    <ellipse cx="100" cy="100" rx="34" ry="38" fill="${of(skins)}"/><g fill="${of(hairs)}">${hair}</g>
    <path d="M86 102v4M114 102v4M91 119q9 8 18 0" stroke="#3b2a25" stroke-width="5" stroke-linecap="round" fill="none"/>
    <g fill="#ff8a7a" opacity=".45"><circle cx="78" cy="114" r="6"/><circle cx="122" cy="114" r="6"/></g>`,
    of(grounds),
  )
}

/**
 * Serves both as the avatar named "shop" and as the sign of a shop without a motif, so a change
 * here shows in both places.
 */
export const shopMark = frame(
  `<rect width="200" height="200" fill="url(#ground)"/>
  <path d="M52 96h96v56a6 6 0 0 1-6 6H58a6 6 0 0 1-6-6z" fill="#fff"/><path d="M86 158v-36h28v36z" fill="#ffb98f"/>
  <path d="M46 58h108l10 34a16 16 0 0 1-32 4 16 16 0 0 1-32 0 16 16 0 0 1-32 0 16 16 0 0 1-32-4z" fill="#ff7a3d"/>
  <path d="M68 58h21l-5 40q-16 8-16-2zM111 58h21l0 40q-16 8-16-2z" fill="#fff" opacity=".5"/>`,
  ['#fff1e2', '#ffd6b5'],
)

/**
 * Two ground colours in one string, parted by one space because `shopSign` splits on it.
 */
const signColours = [
  '#ff8a5c #e8553a',
  '#6fc0a8 #3f9c85',
  '#8fa0ee #5f74d4',
  '#f5bd4f #e8982a',
  '#e890ae #cf5f88',
]

/** A shop's sign shows what it sells. */
export function shopSign(name: string) {
  // `signs` stands further down and is read only when this runs, so `shopSign` must not be called
  // while the module is still loading. An unlisted name gives undefined, which is no key of
  // `motifs` either.
  const motif = motifs[signs[name]]
  if (!motif) return shopMark
  // Only a listed number gets this far, so `Number(name)` is a whole number; shop 224 takes colour
  // pair 4 (224 % 5), the last. The scale turns the 200 field into 140, placed from 30 to 170
  // across and 28 to 168 down, over the pale disc. Both `fill` and `color` are set because some
  // drawings paint lines with `currentColor`, and `strokes` must come along since the drawings use
  // its classes.
  return photo(
    Number(name),
    '',
    `<style>${strokes}</style><circle cx="100" cy="100" r="78" fill="#fff" opacity=".92"/><g transform="translate(30 28) scale(.7)" fill="currentColor" color="${motif.colours[0]}">${motif.drawing}</g>`,
    signColours[Number(name) % signColours.length].split(' '),
  )
}

/**
 * Each value has to be a key of `motifs`. The types do not check this; a misspelt one quietly
 * gives the shop the general mark.
 */
const signs: Record<string, string> = {
  1: 'headphones',
  224: 'orange',
  301: 'strawberry',
  302: 'tea',
  303: 'lamp',
  304: 'cookie',
  305: 'teapot',
  306: 'phone',
  307: 'fan',
  308: 'hoodie',
  309: 'lipstick',
  310: 'bear',
  311: 'plant',
  312: 'tent',
  313: 'book',
  314: 'broom',
  315: 'wrench',
  316: 'truck',
}

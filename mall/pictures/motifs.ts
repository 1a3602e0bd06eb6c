/**
 * Holds the mall's drawings of goods as SVG fragments, found by key, each with a list of colours
 * it can take. The fragments are no pictures by themselves: a caller wraps one in an SVG, adds the
 * `strokes` stylesheet and sets the main colour on a group around it, as `shopSign` does. `motif`
 * builds an entry from two strings, and a few pieces are shared by pasting them into template
 * strings. The table is filled while the module loads, so `motif` and the shared pieces have to be
 * declared above it.
 */
interface Motif {
  /** Colours that the thing comes in; the drawing's own fill is one of them. */
  colours: string[]
  /**
   * SVG markup without a root tag. Shapes with neither class nor fill inherit the caller's colour.
   * Some lines, such as the headphones' band, use `currentColor`, so the caller must set `color`
   * as well as `fill`, or they come out in another colour than the body. A class from `strokes`
   * beats a `fill` or `stroke` attribute on the same element, so a classed shape is recoloured
   * through `style`, as in the noodles. A class on a group is merely inherited, so a child's own
   * `fill` wins, as with the plant's middle leaf. Later shapes paint over earlier ones.
   */
  drawing: string
}

/**
 * Colours are split at single spaces, so "#5a6fc0 #4d62b5" becomes a list of two, while a doubled
 * space would add an empty entry between them. The order matters: `shopSign` takes the first
 * colour, so a new one put in front recolours the signs that use this motif, and one added at the
 * end does not. The drawing is stored as given, without any check of its markup, so an unclosed
 * tag would spoil the whole picture it is pasted into.
 */
const motif = (colours: string, drawing: string): Motif => ({ colours: colours.split(' '), drawing })

/** Shared marks of all drawings, so that light always falls from the upper left. */
export const strokes =
  '.h{fill:#fff;opacity:.34}.s{fill:#000;opacity:.1}.w{fill:#fff}.k{fill:#343946}.g{fill:#6ab35c}.y{fill:#ffc94d}.p{fill:#ffd9bd}' +
  '.b,.l,.d{fill:none;stroke:#8a5a35;stroke-width:5;stroke-linecap:round;stroke-linejoin:round}.l{stroke:#fff}.d{stroke:#343946}'

/**
 * The stem starts at 100,76, the very point where the apple's outline begins, in the dip at its
 * top, and bends up to 108,50. The leaf leaves it at 106,60, reaches out to 138,42 and comes back.
 * A fruit that borrows this piece needs its dip at the same point, or the stem floats or sinks in.
 * The stem is an open curve and shows as a line only because its class turns the fill off and sets
 * a stroke. It is pasted after the body so that the body does not cover it.
 */
const fruitStem =
  '<path class="b" d="M100 76q-2-16 8-26"/><path class="g" d="M106 60q6-20 32-18-6 22-32 18z"/>'
/**
 * A white label with two faint bars for text, shared by jar, bottle and pump. It reaches from 74
 * to 126 across, centred on 100, and from 98 to 132 down, so a body has to be wider than 52 around
 * the middle. The bottle is the tightest: its body runs from 70 to 130 and leaves 4 on either
 * side. Paste it after the body, which would otherwise hide it. In the bottle and the pump the
 * streak of light follows the label, so it runs across the label's left edge as well.
 */
const label =
  '<rect class="w" x="74" y="98" width="52" height="34" rx="4"/><path class="s" d="M82 108h36v5H82zM82 119h22v5H82z"/>'
/**
 * Two wheels for the truck, centred at 70 and 132 across and 142 down. With radius 13 they end at
 * 155, just above the standing line of 156, and begin at 129. The truck's box and cab end at 138,
 * so the wheels overlap them by 9 and must be pasted last to stay whole. The dark circles come
 * before the white hubs for the same reason: in the other order the hubs would vanish. The circles
 * take their colour from the class on the group around them. Moving a wheel means changing its
 * centre in both groups.
 */
const wheels =
  '<g class="k"><circle cx="70" cy="142" r="13"/><circle cx="132" cy="142" r="13"/></g><g class="w"><circle cx="70" cy="142" r="5"/><circle cx="132" cy="142" r="5"/></g>'

/** Everything that the mall can draw, on a field of 200 by 200, standing on the line 156. */
export const motifs: Record<string, Motif> = {
  apple: motif(
    '#ee4f45 #e2403a #a4cf52',
    `<path d="M100 76c-14-12-50-8-50 28 0 30 22 52 36 52 6 0 8-3 14-3s8 3 14 3c14 0 36-22 36-52 0-36-36-40-50-28z"/><path class="h" d="M62 88q-8 18 0 34 10-2 8-18t4-20z"/>${fruitStem}`,
  ),
  pear: motif(
    '#d9d35a #e7cf57',
    `<path d="M100 60c22 0 20 24 28 38 26 44 0 58-28 58s-54-14-28-58c8-14 6-38 28-38z"/><path class="h" d="M84 80q0 18-10 34-8 14 0 20 8-4 12-20t8-32z"/><path class="b" d="M100 60q0-12 8-18"/><path class="g" d="M106 52q8-16 30-12-8 18-30 12z"/>`,
  ),
  orange: motif(
    '#ff9a2e #ffa83a #f98a1c',
    '<circle cx="84" cy="106" r="50"/><path class="h" d="M48 92q6-20 24-26-2 10-12 18t-12 8z"/><path class="g" d="M84 58q8-22 36-18-8 24-36 18z"/><circle cx="136" cy="128" r="30" fill="#ffb95a"/><circle class="w" cx="136" cy="128" r="25"/><g fill="#ffa83a"><path d="M136 125v-19a22 22 0 0 1 17 9zM139 129l15-11a22 22 0 0 1 2 20zM138 133l17 8a22 22 0 0 1-15 9zM134 133v18a22 22 0 0 1-17-10zM132 130l-16 8a22 22 0 0 1 1-21zM133 125l-14-11a22 22 0 0 1 14-8z"/></g>',
  ),
  lemon: motif(
    '#ffd83d #fbe04a',
    '<path d="M44 112q8-50 58-50 26 0 38 14 14 2 12 14 6 60-50 64-24 2-38-12-22-4-20-30z"/><path class="h" d="M64 96q10-18 30-20-2 12-16 16t-14 4z"/><path class="g" d="M104 60q10-20 36-12-10 20-36 12z"/>',
  ),
  strawberry: motif(
    '#f0414c #e83a50',
    '<path d="M100 156c-20 0-50-42-46-66 4-20 30-20 46-12 16-8 42-8 46 12 4 24-26 66-46 66z"/><path class="g" d="M100 84 78 92l4-14-22-4 24-8 4-14 12 12 12-12 4 14 24 8-22 4 4 14z"/><g fill="#ffe08a"><circle cx="74" cy="104" r="3"/><circle cx="100" cy="102" r="3"/><circle cx="126" cy="104" r="3"/><circle cx="86" cy="120" r="3"/><circle cx="114" cy="120" r="3"/><circle cx="100" cy="136" r="3"/></g>',
  ),
  grape: motif(
    '#9ccf5a #8a5cb8 #a8d468',
    '<path class="b" d="M100 70V46q14-6 22 2"/><g><circle cx="68" cy="82" r="17"/><circle cx="100" cy="80" r="17"/><circle cx="132" cy="82" r="17"/><circle cx="84" cy="107" r="17"/><circle cx="116" cy="107" r="17"/><circle cx="100" cy="134" r="17"/></g><g class="h"><circle cx="62" cy="76" r="5"/><circle cx="94" cy="74" r="5"/><circle cx="126" cy="76" r="5"/><circle cx="78" cy="101" r="5"/><circle cx="110" cy="101" r="5"/><circle cx="94" cy="128" r="5"/></g><path class="g" d="M98 60q-10-24-36-16 6 24 36 16z"/>',
  ),
  blueberry: motif(
    '#5a6fc0 #4d62b5',
    '<circle cx="74" cy="118" r="32"/><circle cx="128" cy="122" r="30"/><circle cx="102" cy="82" r="30"/><g class="s"><path d="m102 70 4 8 9 1-7 6 2 9-8-5-8 5 2-9-7-6 9-1zM74 106l4 8 9 1-7 6 2 9-8-5-8 5 2-9-7-6 9-1zM128 110l4 8 9 1-7 6 2 9-8-5-8 5 2-9-7-6 9-1z"/></g><path class="g" d="M122 60q8-20 32-14-8 20-32 14z"/>',
  ),
  banana: motif(
    '#ffd34d #fbdc5c',
    '<path d="M58 52c-6 60 30 100 88 98 8 0 12-10 4-14-42-14-66-44-78-86-4-8-14-6-14 2z"/><path fill="#f3bd35" d="M58 52c-6 60 30 100 88 98 4 0 7-3 8-6-56 2-88-38-92-96-2 0-4 2-4 4z"/><path d="M74 46c16 46 46 72 86 78 8 0 10-10 2-14-34-12-56-34-74-68-6-8-16-4-14 4z"/><path class="b" d="M66 46 80 38"/>',
  ),
  mango: motif(
    '#ffb53a #ffc145',
    '<path d="M52 116c-4-34 34-62 66-54 34 8 40 46 18 74-24 28-80 26-84-20z"/><path fill="#ff8a4a" opacity=".55" d="M118 62c34 8 40 46 18 74 8-30 0-56-18-74z"/><path class="h" d="M68 104q8-22 30-26-4 12-14 18t-16 8z"/><path class="b" d="M118 62q4-12 14-14"/>',
  ),
  watermelon: motif(
    '#f2545b #ee4a58',
    '<path fill="#4f9d52" d="M34 84h132a66 66 0 0 1-132 0z"/><path fill="#e9f5d0" d="M43 84h114a57 57 0 0 1-114 0z"/><path d="M50 84h100a50 50 0 0 1-100 0z"/><g class="k"><path d="M72 94q4 0 4 8-7 2-4-8zM98 94q4 0 4 8-7 2-4-8zM124 94q4 0 4 8-7 2-4-8zM85 112q4 0 4 8-7 2-4-8zM111 112q4 0 4 8-7 2-4-8z"/></g>',
  ),
  carrot: motif(
    '#ff8b3d #fb7f32',
    '<path class="g" d="M118 84q-12-30 4-42 10 12 6 30 10-20 26-20 0 18-18 26 18-2 24 10-14 12-34 4z"/><path d="M50 152c-6-6 40-76 58-78 18 0 24 14 20 26-10 22-70 58-78 52z"/><path class="s" d="m94 92 14 12-4 2-14-11zM78 114l14 10-5 3-12-9z"/>',
  ),
  tomato: motif(
    '#ee4b3e #e8553f',
    '<ellipse cx="100" cy="110" rx="56" ry="46"/><path class="h" d="M56 100q4-20 24-26-2 12-12 18t-12 8z"/><path class="g" d="m100 72 10-18 2 16 22-4-14 14 16 10-22-2-8 14-8-14-24 4 16-14-18-8 20-2z"/>',
  ),
  fish: motif(
    '#7fa6c9 #8fb4cf',
    '<path d="M34 104q34-44 86-30 18 6 26 16l26-20q-6 34 0 64l-26-20q-12 18-38 20-46 4-74-30z"/><path class="h" d="M52 98q24-22 58-18-20 12-58 18z"/><path class="s" d="M74 84q14 20 0 42-6 0-10-4 8-18 0-34z"/><circle class="w" cx="56" cy="100" r="6"/><circle class="k" cx="56" cy="100" r="3"/>',
  ),
  shrimp: motif(
    '#ff8f6b #fa8260',
    '<path d="M60 66c50-20 100 4 96 50-4 34-44 46-66 34l-22 6 10-18-16-12 26 2c20 10 40 2 40-16 0-20-36-26-68-20-16 2-18-20 0-26z"/><g class="l"><path d="M96 62v28M122 70l-10 26M142 92l-24 14M144 124l-24-4"/></g><circle class="k" cx="66" cy="78" r="4"/><path class="b" style="stroke:#d9603f" d="M52 74Q40 60 44 44M54 84q-16-4-20-16"/>',
  ),
  egg: motif(
    '#f6d3ad #fbe3c6',
    '<ellipse cx="72" cy="112" rx="28" ry="36"/><ellipse cx="130" cy="112" rx="28" ry="36" fill="#eec196"/><ellipse cx="101" cy="118" rx="30" ry="38"/><path class="h" d="M84 104q4-14 14-16-2 10-6 16t-8 0z"/><path fill="#c99560" d="M36 128q64 16 128 0l-10 24q-54 8-108 0z"/>',
  ),
  steak: motif(
    '#d9544d #cf4a4a',
    '<path fill="#fff0e2" d="M46 96c0-40 46-44 70-34 34 12 48 40 36 66-10 22-34 30-52 18-14-8-54-4-54-50z"/><path d="M56 98c0-30 36-34 58-26 28 10 38 32 30 52-8 16-26 20-40 12-14-10-48-6-48-38z"/><g class="l"><path d="M74 92q14-14 30-6M84 112q16-12 32 0M112 88q14 6 16 20"/></g>',
  ),
  sausage: motif(
    '#c9433c #b93f38',
    '<path class="b" d="M70 62V48M104 62V48M138 62V48M58 46h92"/><rect x="56" y="60" width="28" height="96" rx="14"/><rect x="90" y="60" width="28" height="96" rx="14"/><rect x="124" y="60" width="28" height="96" rx="14"/><g class="h"><rect x="62" y="72" width="6" height="60" rx="3"/><rect x="96" y="72" width="6" height="60" rx="3"/><rect x="130" y="72" width="6" height="60" rx="3"/></g>',
  ),
  nut: motif(
    '#c08a54 #b57e49',
    '<ellipse cx="88" cy="106" rx="44" ry="48"/><path class="s" d="M86 58q10 48 0 96 10 0 4-48t-4-48z"/><g class="b" style="stroke:#9a6a3c"><path d="M58 88q10 6 16 0M56 116q12 6 20 0M102 84q8 8 20 2M102 118q10 8 22 0"/></g><ellipse cx="138" cy="132" rx="24" ry="22" fill="#e9c795"/><path class="b" d="M126 132q6-10 12 0t12 0"/>',
  ),
  pouch: motif(
    '#ff8d5c #f2b53d #63b59c #e56b6f #7b93db #b98bd0',
    '<path d="M58 50h84l4 10-2 92-8 6H64l-8-6-2-92z"/><path class="s" d="M55 60h90v6H55zM55 146h90v5H55z"/><circle class="w" cx="100" cy="104" r="28"/><path d="M88 104a12 12 0 1 1 24 0 12 12 0 0 1-24 0z"/><path class="g" d="M100 92q4-12 18-10-2 12-18 10z"/><path class="h" d="M62 70h8v68h-6z"/>',
  ),
  tofu: motif(
    '#e9b872 #dba55c',
    '<path d="m44 104 44-18 36 16-44 20z"/><path class="s" d="m44 104 36 18v30l-36-18z"/><path d="m44 104 36 18v30l-36-18z" opacity=".8"/><path d="m80 122 44-20v30l-44 20z" opacity=".9"/><path class="w" d="m96 62 32-14 28 12-32 15z"/><path fill="#f3e2c4" d="m96 62 28 13v24L96 87z"/><path fill="#fbf1dc" d="m124 75 32-15v24l-32 15z"/>',
  ),
  mushroom: motif(
    '#b9784a #a86a3f',
    '<path fill="#f5e6cf" d="M82 100h36q-4 26 6 46 2 10-24 10t-24-10q10-20 6-46z"/><path d="M42 104c0-36 26-56 58-56s58 20 58 56c0 10-116 10-116 0z"/><path class="h" d="M56 92q6-24 30-32-4 14-14 22t-16 10z"/><g fill="#f5e6cf" opacity=".7"><circle cx="104" cy="70" r="7"/><circle cx="130" cy="88" r="6"/><circle cx="92" cy="92" r="5"/></g>',
  ),
  wheat: motif(
    '#e8b04a #d99f38',
    '<path class="b" d="M100 156V60"/><ellipse cx="100" cy="54" rx="9" ry="16"/><g><ellipse cx="80" cy="76" rx="9" ry="17" transform="rotate(-32 80 76)"/><ellipse cx="120" cy="76" rx="9" ry="17" transform="rotate(32 120 76)"/><ellipse cx="78" cy="102" rx="9" ry="17" transform="rotate(-32 78 102)"/><ellipse cx="122" cy="102" rx="9" ry="17" transform="rotate(32 122 102)"/><ellipse cx="80" cy="128" rx="9" ry="17" transform="rotate(-32 80 128)"/><ellipse cx="120" cy="128" rx="9" ry="17" transform="rotate(32 120 128)"/></g>',
  ),
  cookie: motif(
    '#e3ae6c #d99f5b',
    '<circle cx="82" cy="100" r="44"/><circle cx="132" cy="124" r="32" fill="#eec189"/><g fill="#7a4a2c"><circle cx="66" cy="86" r="6"/><circle cx="92" cy="78" r="5"/><circle cx="80" cy="108" r="6"/><circle cx="58" cy="114" r="5"/><circle cx="124" cy="114" r="5"/><circle cx="144" cy="124" r="5"/><circle cx="128" cy="138" r="5"/></g><path class="h" d="M46 92q6-22 28-28-4 10-14 16t-14 12z"/>',
  ),
  candy: motif(
    '#f2779a #7fc4c0 #f2a63d',
    '<path class="s" d="M98 96h8v62h-8z"/><path class="w" d="M97 100h7v58h-7z"/><circle cx="100" cy="84" r="40"/><path class="l" style="stroke-width:8" d="M100 84c0-8 12-8 12 2 0 14-24 14-24-4 0-22 38-22 38 6"/><path class="h" d="M66 76q4-18 20-22-2 10-8 14t-12 8z"/>',
  ),
  chocolate: motif(
    '#7a4a2f #6b3f28',
    '<rect x="58" y="46" width="84" height="110" rx="6"/><path class="s" d="M98 46h4v60h-4zM58 72h84v4H58z"/><g class="h"><path d="M64 52h28v4H64zM108 52h28v4h-28zM64 80h28v4H64zM108 80h28v4h-28z"/></g><path fill="#e86a4a" d="M54 100l12 8 12-8 12 8 12-8 12 8 12-8 20 8v52H54z"/><path class="w" d="M70 124h60v8H70zM80 138h40v5H80z"/>',
  ),
  noodles: motif(
    '#e8564a #3f8f86',
    '<path class="d" style="stroke:#c98d54" d="M128 96 158 40M116 94l28-56"/><path fill="#ffe0a0" d="M44 96q56-30 112 0z"/><g class="b" style="stroke:#f0b95a"><path d="M66 92q6-12 16 0t16 0 16 0 16 0"/></g><circle class="w" cx="84" cy="86" r="10"/><circle class="y" cx="84" cy="86" r="5"/><path class="g" d="M108 88q6-10 14 0z"/><path d="M38 96h124q-4 44-40 58H78q-36-14-40-58z"/><path class="h" d="M48 104h10q4 24 22 40-26-10-32-40z"/>',
  ),
  rice: motif(
    '#e9664a #5aa67a',
    '<path fill="#fff6e6" d="M56 56q44 12 88 0 16 54 4 96-48 10-96 0-12-42 4-96z"/><path d="M52 92q48 10 96 0 4 22 2 40-50 10-100 0-2-18 2-40z"/><path class="b" d="M58 58q42 10 84 0"/><g class="l"><path d="M100 102v24M100 108l-10-6M100 108l10-6M100 118l-10-6M100 118l10-6"/></g><path fill="#fff6e6" d="M62 46l8 12M138 46l-8 12"/>',
  ),
  jar: motif(
    '#d9573d #e8a23d #a86a3f',
    `<rect class="h" x="58" y="64" width="84" height="92" rx="16" style="opacity:.7"/><path d="M62 84h76v58q0 10-10 10H72q-10 0-10-10z"/>${label}<rect x="62" y="48" width="76" height="20" rx="5" fill="#f6c453"/><path class="s" d="M62 60h76v6H62z"/>`,
  ),
  milk: motif(
    '#5aa6dc #6bbf9a',
    '<path class="w" d="M66 78h68v78H66z"/><path fill="#e8eef5" d="M66 78l12-26h44l12 26z"/><path class="w" d="M78 42h44v12H78z"/><path d="M66 104q17-14 34 0t34 0v52H66z"/><path class="s" d="M122 78h12v78h-12z"/><circle class="k" cx="90" cy="92" r="3"/><circle class="k" cx="110" cy="92" r="3"/>',
  ),
  icecream: motif(
    '#ffb3c1 #fff0c9 #b8e0d2',
    '<path fill="#e0a35c" d="M72 100h56l-28 58z"/><path class="s" d="m80 100 34 28-4 8-36-30zM120 100l-34 28 4 8 36-30z"/><circle cx="82" cy="86" r="24"/><circle cx="118" cy="86" r="24" fill="#ffd9a0"/><circle cx="100" cy="62" r="24"/><path class="h" d="M84 56q4-12 14-14-2 8-6 12t-8 2z"/><circle fill="#e8414c" cx="104" cy="38" r="8"/>',
  ),
  tea: motif(
    '#5f9e62 #7a9a4c #b5623e',
    '<path d="M62 58h76v90q0 8-8 8H70q-8 0-8-8z"/><rect x="58" y="46" width="84" height="18" rx="5" fill="#d9b36c"/><rect class="w" x="76" y="78" width="48" height="62" rx="3"/><path d="M100 90q20 10 0 38-20-28 0-38z"/><path class="l" d="M100 98v28"/><path class="h" d="M66 66h6v82h-6z"/>',
  ),
  teapot: motif(
    '#a9d0c4 #c98a66 #8fb6c9',
    '<path class="d" style="stroke-width:10;stroke:currentColor" d="M142 92q26-4 20 22-6 14-24 16"/><path d="M60 112 34 88q-6-8 6-8l26 14z"/><path d="M54 106q0-34 48-34t48 34q0 46-28 50H82q-28-4-28-50z"/><path class="s" d="M66 80q36-14 72 0-36 8-72 0z"/><circle cx="102" cy="64" r="8"/><path class="h" d="M64 104q4-16 18-20-4 14-6 30-8 4-12-10z"/>',
  ),
  coffee: motif(
    '#8a5a3c #3f4654 #c97b4a',
    '<path d="M64 54h72l6 100q0 4-6 4H64q-6 0-6-4z"/><path class="s" d="M62 66h76l1 8H61z"/><circle class="w" cx="100" cy="112" r="26"/><ellipse cx="100" cy="112" rx="12" ry="17" fill="#7a4a2c" transform="rotate(25 100 112)"/><path class="l" d="M94 98q10 8 4 14t4 14"/><path class="h" d="M68 80h7l-3 68h-7z"/>',
  ),
  juice: motif(
    '#ff9a2e #8cc152 #f0605a',
    '<path class="d" style="stroke:#ff7a6b" d="m112 62 10-28 14-4"/><path class="h" style="opacity:.75" d="M62 60h76l-8 90q0 6-8 6H78q-8 0-8-6z"/><path d="M65 84q18-8 35 0t35 0l-6 64q0 4-6 4H77q-6 0-6-4z"/><circle cx="138" cy="62" r="20" fill="#ffb95a"/><circle class="w" cx="138" cy="62" r="15"/><path fill="#ffb03a" d="M138 62V50a12 12 0 0 1 10 6zM138 62l11 5a12 12 0 0 1-11 7zM138 62l-11 5a12 12 0 0 1 0-11z"/><path class="h" d="M74 92h7l4 52h-7z"/>',
  ),
  bottle: motif(
    '#7fa36b #c46a5a #d9a13d',
    `<path d="M88 44h24v30q18 8 18 26v48q0 8-8 8H78q-8 0-8-8v-48q0-18 18-26z"/><rect x="86" y="34" width="28" height="16" rx="4" fill="#8a5a35"/>${label}<path class="h" d="M76 100q2-14 10-18v60h-8z"/>`,
  ),
  phone: motif(
    '#6f8dea #ff8d6b #5bb8a6 #9a86d8',
    '<rect x="100" y="48" width="56" height="108" rx="12"/><circle class="h" cx="128" cy="68" r="11"/><circle class="k" cx="128" cy="68" r="5"/><rect class="k" x="46" y="40" width="62" height="116" rx="12"/><rect x="51" y="45" width="52" height="106" rx="8"/><path class="h" d="M51 110q26-30 52-8V53q0-8-8-8H59q-8 0-8 8z"/><rect class="w" x="60" y="126" width="34" height="12" rx="6"/><circle class="k" cx="77" cy="53" r="2.5"/>',
  ),
  headphones: motif(
    '#ff9a7a #4a5060 #7fb8a4',
    '<path fill="none" stroke="currentColor" stroke-width="12" d="M56 112V98a44 44 0 0 1 88 0v14"/><rect x="42" y="102" width="28" height="46" rx="13"/><rect x="130" y="102" width="28" height="46" rx="13"/><g class="s"><rect x="62" y="102" width="12" height="46" rx="6"/><rect x="126" y="102" width="12" height="46" rx="6"/></g><path class="h" d="M60 86q8-26 34-30-16 10-24 32z"/>',
  ),
  earbuds: motif(
    '#ffffff #f7e9dc',
    '<path d="M58 44a18 18 0 0 1 18 18v44a7 7 0 0 1-14 0V78a18 18 0 0 1-4-34zM142 44a18 18 0 0 0-18 18v44a7 7 0 0 0 14 0V78a18 18 0 0 0 4-34z"/><g class="s"><circle cx="56" cy="62" r="7"/><circle cx="144" cy="62" r="7"/></g><rect x="58" y="116" width="84" height="42" rx="18"/><path class="s" d="M58 132h84v3H58z"/><circle fill="#6ad08a" cx="100" cy="144" r="3"/>',
  ),
  speaker: motif(
    '#ff9a6b #6d7f99 #7fb8a4',
    '<rect x="58" y="44" width="84" height="112" rx="18"/><circle class="k" cx="100" cy="116" r="28"/><circle class="h" cx="100" cy="116" r="14"/><circle class="k" cx="100" cy="68" r="13"/><circle class="h" cx="100" cy="68" r="6"/><path class="h" d="M64 62q0-12 12-12v88q-12 0-12-10z"/>',
  ),
  watch: motif(
    '#ff8a5c #4a5060 #7fb8a4',
    '<path d="M78 38h44l6 30H72zM78 162h44l6-30H72z"/><rect class="k" x="62" y="60" width="76" height="80" rx="20"/><rect fill="#1d2230" x="68" y="66" width="64" height="68" rx="15"/><rect class="k" x="138" y="88" width="7" height="20" rx="3"/><path fill="none" stroke="#ff6b5a" stroke-width="6" stroke-linecap="round" d="M100 78a22 22 0 1 1-21 28"/><path fill="none" stroke="#8ae06b" stroke-width="6" stroke-linecap="round" d="M100 89a11 11 0 1 1-10 15"/>',
  ),
  laptop: motif(
    '#6f8dea #ff9d7a #62b8b0',
    '<rect class="k" x="48" y="56" width="104" height="76" rx="8"/><rect x="54" y="62" width="92" height="64" rx="3"/><path class="h" d="M54 110q30-30 50-12t42-14V62H54z"/><path fill="#d5dae3" d="M34 132h132l-6 14q-2 4-8 4H48q-6 0-8-4z"/><path class="s" d="M84 132h32l-4 5H88z"/>',
  ),
  tablet: motif(
    '#8fc7a6 #f2b45a #8aa6ea',
    '<rect class="k" x="44" y="58" width="112" height="88" rx="10"/><rect x="51" y="65" width="98" height="74" rx="4"/><circle class="w" cx="122" cy="86" r="10"/><path class="h" d="m51 139 32-40 22 26 12-12 32 26z"/><path fill="#ffb03a" d="m138 158 20-54 7 3-20 54-8 6z"/>',
  ),
  camera: motif(
    '#4a5060 #c98a5c #7fa89a',
    '<path d="M74 66l8-14h36l8 14z"/><rect x="40" y="64" width="120" height="86" rx="12"/><path class="h" d="M40 78q0-14 12-14h96q12 0 12 14z"/><circle class="w" cx="100" cy="110" r="34"/><circle class="k" cx="100" cy="110" r="28"/><circle fill="#5b7bd0" cx="100" cy="110" r="17"/><circle class="h" cx="93" cy="103" r="6"/><circle class="y" cx="144" cy="78" r="5"/>',
  ),
  cable: motif(
    '#ffffff #f7eee4',
    '<rect x="54" y="58" width="62" height="66" rx="12"/><path fill="#c5cad4" d="M68 44h8v16h-8zM94 44h8v16h-8z"/><path class="s" d="M106 58h10v66h-10z"/><rect class="k" x="74" y="108" width="22" height="7" rx="3"/><path class="l" style="stroke-width:8" d="M85 124c0 40 50 30 50 0s20-30 20-6"/><rect fill="#ff8a5c" x="148" y="112" width="14" height="26" rx="4"/>',
  ),
  fridge: motif(
    '#bfe0dc #f3d9c4 #d5dbe8',
    '<rect x="60" y="36" width="80" height="118" rx="10"/><path class="s" d="M60 78h80v4H60zM130 36h0q10 0 10 10v98q0 10-10 10z"/><path class="k" d="M68 56h5v16h-5zM68 90h5v26h-5zM68 154h12v5H68zM120 154h12v5h-12z"/><path class="h" d="M80 42h18l-14 30h-8zM80 88h20l-20 44z"/>',
  ),
  washer: motif(
    '#f4f6fa #e2e9f0',
    '<rect x="50" y="42" width="100" height="114" rx="10"/><path class="s" d="M50 66h100v3H50z"/><circle fill="#ff8a5c" cx="66" cy="55" r="5"/><rect class="s" x="104" y="50" width="36" height="9" rx="4"/><circle fill="#b9c3d0" cx="100" cy="112" r="36"/><circle fill="#dff1fb" cx="100" cy="112" r="28"/><path fill="#79c0ea" d="M72 112q14-10 28 0t28 0a28 28 0 0 1-56 0z"/><circle class="w" cx="92" cy="100" r="5"/><circle class="w" cx="108" cy="96" r="3"/>',
  ),
  tv: motif(
    '#ff9a7a #6f8dea #58b3a0',
    '<rect class="k" x="32" y="52" width="136" height="86" rx="8"/><rect x="38" y="58" width="124" height="74" rx="3"/><circle class="y" cx="130" cy="80" r="11"/><path class="h" d="m38 132 40-46 26 28 18-16 40 34z"/><path class="k" d="M66 138h8l-6 18h-9zM126 138h8l7 18h-9z"/>',
  ),
  ricecooker: motif(
    '#f7f2ea #ffd0b5 #cfe3dc',
    '<path class="h" d="M84 52q-6-8 0-14M104 52q-6-8 0-14M122 52q-6-8 0-14" style="fill:none;stroke:#fff;stroke-width:5;opacity:.8"/><path d="M50 84q0-26 50-26t50 26v50q0 22-22 22H72q-22 0-22-22z"/><path class="s" d="M50 88h100v5H50z"/><rect class="k" x="76" y="104" width="48" height="28" rx="8"/><path class="l" style="stroke:#8ae0c8" d="M86 118h16"/><circle fill="#ff8a5c" cx="114" cy="118" r="4"/><rect class="k" x="88" y="66" width="24" height="7" rx="3"/>',
  ),
  kettle: motif(
    '#ff9a7a #7fb8a4 #f2efe9',
    '<path class="d" style="stroke-width:9" d="M138 76q26 0 24 30-2 22-20 28"/><path d="M66 62h64l14 84q0 8-8 8H62q-8 0-8-8z"/><path d="M68 76 44 66l2 12 18 22z"/><path class="s" d="M62 138h82l1 8H60z"/><path class="k" d="M70 54h56v10H70z"/><circle class="k" cx="98" cy="48" r="6"/><path class="h" d="M74 70h10l-10 62h-9z"/>',
  ),
  airfryer: motif(
    '#4a5060 #f7f2ea #7fb8a4',
    '<path d="M56 66q0-24 44-24t44 24v72q0 18-18 18H74q-18 0-18-18z"/><path class="s" d="M56 92h88v4H56z"/><circle class="h" cx="100" cy="68" r="14"/><circle fill="#ff8a5c" cx="100" cy="68" r="4"/><rect class="h" x="84" y="104" width="32" height="12" rx="6"/><rect fill="#c98a5c" x="90" y="108" width="20" height="32" rx="8"/>',
  ),
  fan: motif(
    '#8ccbd8 #ffb38f #a8c98f',
    '<path class="k" d="M96 116h8v34h-8z"/><rect class="k" x="70" y="148" width="60" height="9" rx="4"/><circle class="w" cx="100" cy="82" r="46"/><g><path d="M100 82q-30-10-22-34 24-2 22 34zM100 82q30-8 36 16-16 18-36-16zM100 82q4 32-20 36-20-14 20-36z"/></g><circle class="k" cx="100" cy="82" r="7"/><circle cx="100" cy="82" r="46" fill="none" stroke="currentColor" stroke-width="5"/>',
  ),
  hairdryer: motif(
    '#ff8fa0 #7b93db #f2efe9',
    '<path d="m92 106 24-4 8 50q0 6-7 6h-10q-6 0-7-6z"/><path d="M46 66h62q36 0 36 24t-36 24H60l-14-6z"/><path class="k" d="M36 68h12v38H36z"/><circle class="h" cx="112" cy="90" r="14"/><path class="h" d="M54 72h48v6H54z"/><circle class="w" cx="112" cy="124" r="4"/>',
  ),
  tshirt: motif(
    '#ffffff #ff9a4d #54698f #8fc2a9',
    '<path d="M76 48q24 18 48 0l36 20-14 28-14-6v66H68V90l-14 6-14-28z"/><path class="s" d="M76 48q24 18 48 0l6 3q-30 26-60 0zM122 92h10v64h-10z"/><circle fill="#ff7a3d" cx="100" cy="104" r="12"/><path class="g" d="M100 92q4-10 14-8-2 10-14 8z"/>',
  ),
  hoodie: motif(
    '#b9bdc7 #a9c686 #f2a58a',
    '<path d="M72 58 40 84l8 62 16 2 4-44v52h64v-52l4 44 16-2 8-62-32-26z"/><path d="M70 60q2-20 30-20t30 20q-10 22-30 22T70 60z"/><path class="s" d="M78 58q6-10 22-10t22 10q-8 16-22 16t-22-16zM78 120h44l8 24H70z"/><path class="l" d="M92 78v22M108 78v22"/>',
  ),
  dress: motif(
    '#f2899a #8fb3d9 #f0c25a',
    '<path d="M82 42v16q18 10 36 0V42l10 4-6 42 30 62q-52 16-104 0l30-62-6-42z"/><path class="s" d="M78 84h44l2 8H76z"/><g class="w"><circle cx="84" cy="112" r="4"/><circle cx="106" cy="106" r="4"/><circle cx="122" cy="126" r="4"/><circle cx="98" cy="132" r="4"/><circle cx="72" cy="140" r="4"/><circle cx="134" cy="144" r="4"/><circle cx="98" cy="72" r="3"/></g>',
  ),
  trousers: motif(
    '#6f95c4 #4d648c',
    '<path d="M68 42h64l12 112h-34l-10-66-10 66H56z"/><path class="s" d="M68 42h64l1 10H67zM96 52h8v36h-8z"/><g class="l" style="stroke-width:3;stroke-dasharray:5 5"><path d="M74 58q4 14-8 16M126 58q-4 14 8 16M62 148h26M112 148h26"/></g><circle class="y" cx="100" cy="47" r="3"/>',
  ),
  shoe: motif(
    '#ff7d5c #5b8def #4bb39a',
    '<path d="M42 78q14 10 28-10l20 14q20 30 56 34 18 4 16 26H40q-8-36 2-64z"/><path class="w" d="M38 138h126q2 16-10 16H48q-10 0-10-16z"/><path class="s" d="M42 78q14 10 28-10l6 4q-14 24-35 20z"/><g class="l"><path d="m92 98 14-8M102 108l14-8M114 116l12-9"/></g><path class="w" d="M46 118q30 10 62 6l-8 8q-30 2-54-4z"/>',
  ),
  handbag: motif(
    '#d9a066 #efe3d0 #c96a55',
    '<path class="d" style="stroke-width:7;stroke:#8a5a35" d="M74 84V70a26 26 0 0 1 52 0v14"/><path d="M50 80h100l8 70q0 6-8 6H50q-8 0-8-6z"/><path class="s" d="M50 80h100l3 24q-53 22-106 0z"/><rect class="y" x="92" y="104" width="16" height="14" rx="3"/><path class="h" d="M56 112h8l-4 36h-8z"/>',
  ),
  backpack: motif(
    '#5b7ba6 #6ba58a #f08a5c',
    '<path class="d" style="stroke-width:6" d="M86 50q0-14 14-14t14 14"/><path d="M58 84q0-36 42-36t42 36v62q0 10-10 10H68q-10 0-10-10z"/><rect class="h" x="70" y="104" width="60" height="40" rx="8"/><path class="k" d="M70 116h60v4H70zM96 116h8v12h-8z"/><path class="s" d="M70 78h60v5H70z"/>',
  ),
  hat: motif(
    '#f0e4cf #c9a877 #8fa8c0',
    '<path d="M64 104q2-50 36-50t36 50z"/><path d="M64 100q36 14 72 0 26 22 30 42-66 18-132 0 4-20 30-42z"/><path class="s" d="M64 100q36 14 72 0l3 8q-39 14-78 0zM38 134q62 16 124 0l4 8q-66 18-132 0z"/><path class="h" d="M74 92q2-24 18-30-6 14-8 32z"/>',
  ),
  nails: motif(
    '#e8516f #b98bd0 #ff9a8a',
    '<path fill="#ffd9bd" d="M44 156q-6-40 10-52l4-44q2-10 10-8t8 12l2 30 4-46q2-10 10-9t9 11l1 42 6-38q3-10 11-7t6 12l-4 42 10-24q5-8 12-4t3 13l-12 44q-6 20-22 26z"/><path d="M61 56q8-10 14 2l-1 14H60zM85 42q9-11 16 1v16H84zM112 46q10-8 15 3l-3 15-14-3zM137 74q10-5 13 5l-6 12-12-6z"/><g class="h"><path d="M63 58h4v10h-4zM88 45h4v11h-4zM115 50h4v10h-4z"/></g><rect x="150" y="112" width="26" height="42" rx="6"/><path class="k" d="M156 84h14l2 30h-18z"/><path class="h" d="M154 118h5v30h-5z"/>',
  ),
  aircon: motif(
    '#ffffff #eef3f7',
    '<rect x="26" y="54" width="148" height="52" rx="12"/><path class="s" d="M36 90h128v5H36zM36 98h128v3H36z"/><path class="h" d="M34 60h96v6H34z"/><circle fill="#4fc38a" cx="158" cy="70" r="4"/><path class="l" style="stroke:#69b7e6" d="M60 116q-8 14 0 24M92 116q-8 16 0 30M124 116q8 14 0 28M150 116q8 12 0 20"/>',
  ),
  lipstick: motif(
    '#d9434f #c25a63 #f2806b',
    '<path d="M88 82V52q14-18 24-8v38z"/><path class="h" d="M92 80V56q4-6 8-8v32z"/><path class="y" d="M84 80h32v26H84z"/><path class="k" d="M78 104h44v46q0 6-6 6H84q-6 0-6-6z"/><path class="h" d="M84 108h6v44h-6z"/><path d="M136 132q10-10 16-2 8-8 16 2-6 16-16 16t-16-16z"/>',
  ),
  cream: motif(
    '#bfe3e0 #ffd5c9 #e3d5f2',
    '<path d="M50 96h100v42q0 18-18 18H68q-18 0-18-18z"/><path class="w" d="M46 78h108v22H46z"/><path class="s" d="M46 94h108v6H46z"/><path class="w" d="M76 78q-6-14 10-16 2-18 18-22-4 12 8 20 14 6 10 18z"/><path class="w" d="M78 116h44v6H78zM88 128h24v4H88z"/><path class="h" d="M58 106h7v40h-3q-4-2-4-10z"/>',
  ),
  tube: motif(
    '#8fd0c0 #ffb3a0 #a8c4f0',
    '<path d="M66 42h68l-10 92H76z"/><path class="w" d="M78 134h44v18q0 5-5 5H83q-5 0-5-5z"/><path class="s" d="M66 42h68l-1 9H67z"/><path class="w" d="M86 70h28v6H86zM90 82h20v4H90z"/><path class="g" d="M100 98q16 8 0 26-16-18 0-26z"/><path class="h" d="M74 56h7l6 72h-7z"/>',
  ),
  perfume: motif(
    '#ffd3a8 #f5bccb #c9dcf2',
    '<rect class="h" style="opacity:.85" x="54" y="76" width="92" height="80" rx="12"/><rect x="62" y="96" width="76" height="52" rx="6"/><path class="y" d="M88 60h24v16H88z"/><rect class="k" x="82" y="38" width="36" height="24" rx="4"/><rect class="w" x="80" y="104" width="40" height="30" rx="2"/><path class="s" d="M88 112h24v4H88zM92 121h16v3H92z"/><path class="h" d="M66 82h8v66h-8z"/>',
  ),
  pump: motif(
    '#f2b45a #8fc7a6 #c9a0d8',
    `<path class="d" style="stroke-width:7;stroke:#fff" d="M100 66V48H76"/><path class="w" d="M86 60h28v16H86z"/><path d="M66 90q0-16 16-16h36q16 0 16 16v58q0 8-8 8H74q-8 0-8-8z"/>${label}<path class="h" d="M71 90q2-8 8-10v68h-7z"/>`,
  ),
  toothbrush: motif(
    '#7fc8c4 #ff9aa2 #8aa6ea',
    '<g transform="rotate(24 100 100)"><rect class="w" x="70" y="30" width="14" height="34" rx="3"/><path fill="#8fd0ff" d="M70 38h8v4h-8zM70 48h8v4h-8zM70 58h8v4h-8z"/><rect x="83" y="26" width="14" height="42" rx="7"/><path d="M86 66h8l4 26H82z"/><rect x="76" y="88" width="28" height="82" rx="14"/><rect class="w" x="84" y="102" width="12" height="20" rx="6"/><path class="s" d="M84 134h12v4H84zM84 142h12v4H84z"/><path class="h" d="M79 102q0-8 5-10v66q-5-4-5-10z"/></g><g transform="translate(116 72)"><rect class="w" width="38" height="84" rx="8" opacity=".9"/><rect width="38" height="26" rx="8" opacity=".55"/><path class="s" d="M8 38h22v4H8zM8 48h14v4H8z"/></g>',
  ),
  babybottle: motif(
    '#ffd68a #a8dcd0 #ffc2cc',
    '<path d="M90 40q10-12 20 0l4 20H86z"/><rect fill="#ff9a7a" x="72" y="58" width="56" height="18" rx="6"/><path class="w" d="M70 76h60v66q0 14-14 14H84q-14 0-14-14z"/><path fill="#fff3dc" d="M74 98h52v42q0 12-12 12H86q-12 0-12-12z"/><g class="s"><path d="M108 104h18v3h-18zM114 114h12v3h-12zM108 124h18v3h-18zM114 134h12v3h-12z"/></g>',
  ),
  bear: motif(
    '#c98f5c #e0b07d #b8805a',
    '<g><circle cx="68" cy="58" r="15"/><circle cx="132" cy="58" r="15"/><ellipse cx="100" cy="128" rx="40" ry="30"/><circle cx="100" cy="80" r="38"/><circle cx="60" cy="128" r="14"/><circle cx="140" cy="128" r="14"/></g><g class="p"><circle cx="68" cy="58" r="7"/><circle cx="132" cy="58" r="7"/><ellipse cx="100" cy="92" rx="17" ry="13"/><ellipse cx="100" cy="134" rx="22" ry="17"/></g><g class="k"><circle cx="84" cy="76" r="4"/><circle cx="116" cy="76" r="4"/><ellipse cx="100" cy="87" rx="6" ry="4"/></g><path class="d" style="stroke-width:3" d="M94 96q6 5 12 0"/>',
  ),
  blocks: motif(
    '#ef5f54 #5b8def',
    '<path fill="#5b8def" d="M44 108h52v48H44z"/><path fill="#ffc94d" d="M104 108h52v48h-52z"/><path d="M74 58h52v48H74z"/><g class="h"><path d="M44 108h52v8H44zM104 108h52v8h-52zM74 58h52v8H74z"/></g><path fill="#5b8def" d="M52 100h12v8H52zM76 100h12v8H76z"/><path fill="#ffc94d" d="M112 100h12v8h-12zM136 100h12v8h-12z"/><path d="M82 50h12v8H82zM106 50h12v8h-12z"/>',
  ),
  book: motif(
    '#e9694f #4f8f8a #e8ab3d #6d7fc0',
    '<path fill="#fff5e6" d="M66 48h78v104H66z"/><path d="M56 44h76q6 0 6 6v96H62q-8 0-8 6V46z"/><path class="w" d="M62 146h76v10H62q-8 0-8-5t8-5z"/><path class="s" d="M56 44h8v102h-4q-4 0-6 3V46z"/><circle class="h" cx="100" cy="82" r="18"/><path class="w" d="M82 112h36v6H82zM88 124h24v4H88z"/>',
  ),
  notebook: motif(
    '#7fa89a #e89a7a #c9b08a',
    '<rect x="54" y="44" width="92" height="112" rx="8"/><path class="s" d="M54 52q0-8 8-8h6v112h-6q-8 0-8-8z"/><rect class="w" x="84" y="66" width="44" height="26" rx="3"/><path class="s" d="M92 74h28v3H92zM92 82h18v3H92z"/><path fill="#ff8a5c" d="M132 44h6v112h-6z"/><path fill="#ffc94d" d="M112 156h10v12l-5-5-5 5z"/>',
  ),
  pillow: motif(
    '#ffffff #f5e3d5 #dbe6f2',
    '<path fill="#b9cfe4" d="M30 118q70-18 140 0l-6 36q-64 8-128 0z"/><path d="M40 70q-8-16 10-14 50 8 100 0 18-2 10 14-8 24 0 46 8 18-10 16-50-8-100 0-18 2-10-16 8-22 0-46z"/><path class="s" d="M40 116q60-12 120 0 8 18-10 16-50-8-100 0-18 2-10-16z"/><path class="l" style="stroke:#000;opacity:.12;stroke-width:3" d="M56 68q44 8 88 0M56 112q44-8 88 0"/><path class="h" d="M56 64q30 6 54 4-30 8-50 22z"/>',
  ),
  lamp: motif(
    '#ffb03a #ff9a7a #7fb8a4',
    '<path fill="#fff3c4" opacity=".7" d="m72 84 68 0 26 70H46z"/><path class="k" d="M98 84h6v62h-6z"/><rect class="k" x="72" y="146" width="58" height="10" rx="5"/><path d="M78 42h46l22 44H56z"/><path class="h" d="M82 48h10L74 80H64z"/>',
  ),
  pot: motif(
    '#e4574a #3f8f86 #f0a53d',
    '<path class="k" d="M92 52h16v10H92z"/><path d="M52 82q4-22 48-22t48 22z"/><rect x="32" y="94" width="136" height="12" rx="6"/><path d="M48 84h104v52q0 18-18 18H66q-18 0-18-18z"/><path class="s" d="M48 84h104v7H48z"/><path class="h" d="M56 98h9v44q-9-4-9-14z"/>',
  ),
  cup: motif(
    '#f0b59a #a9c9c0 #f2e3cc',
    '<path class="d" style="stroke-width:10;stroke:currentColor" d="M134 86q28-4 26 18t-32 24"/><path class="l" d="M82 54q-6-8 0-16M100 54q-6-8 0-16M118 54q-6-8 0-16"/><path d="M52 68h88v58q0 30-30 30H82q-30 0-30-30z"/><ellipse class="s" cx="96" cy="70" rx="44" ry="8"/><path class="s" d="M52 104h88v8H52z"/><path class="h" d="M60 80h9v50q-9-6-9-16z"/>',
  ),
  broom: motif(
    '#ffb84d #7fc4c0',
    '<path class="b" style="stroke-width:8" d="M136 36 98 104"/><path fill="#ff7d5c" d="m84 92 34 20-8 12-34-20z"/><path d="M76 102l36 22-10 34q-32 4-54-14z"/><path class="s" d="m86 110 4 2-16 38-4-1zM98 118l4 2-10 36h-4z"/><g class="w"><circle cx="146" cy="130" r="10"/><circle cx="160" cy="112" r="6"/><circle cx="136" cy="108" r="5"/></g>',
  ),
  bucket: motif(
    '#5b9be0 #6bbf9a',
    '<path class="b" style="stroke-width:7" d="M134 30 112 82"/><path class="d" style="stroke:#c5cad4" d="M52 88q4-46 48-46t48 46"/><path d="M46 84h108l-12 66q0 6-8 6H66q-8 0-8-6z"/><ellipse class="w" cx="100" cy="84" rx="54" ry="12"/><g fill="#cfeaf7"><circle cx="78" cy="80" r="10"/><circle cx="98" cy="76" r="13"/><circle cx="122" cy="81" r="10"/></g><path class="h" d="M60 102h9l7 46h-8z"/>',
  ),
  plant: motif(
    '#e08a5c #f0e3d0 #8fa8c0',
    '<g class="g"><path d="M100 110q-44-4-48-46 40 0 48 46zM100 110q44-8 46-52-40 4-46 52z"/><path fill="#4f9a58" d="M100 112q-22-40 0-76 22 36 0 76z"/></g><path class="l" style="stroke-width:3;opacity:.6" d="M100 108V56M98 106 68 76M102 106l30-34"/><path d="M66 108h68l-8 42q-1 6-7 6H81q-6 0-7-6z"/><path class="s" d="M66 108h68l-2 9H68z"/>',
  ),
  flower: motif(
    '#ff9aa8 #ffb95a #c9a0e0',
    '<path class="g" d="M74 100h52l-14 30H88z"/><g><circle cx="76" cy="74" r="20"/><circle cx="124" cy="74" r="20"/><circle cx="100" cy="56" r="20" fill="#fff"/><circle cx="100" cy="90" r="20"/></g><g class="y"><circle cx="76" cy="74" r="7"/><circle cx="124" cy="74" r="7"/><circle cx="100" cy="56" r="7"/><circle cx="100" cy="90" r="7"/></g><path fill="#f7e3cf" d="M58 98l42 20 42-20-28 58H86z"/><path fill="#ff7d5c" d="M86 128h28l-2 8H88z"/>',
  ),
  pen: motif(
    '#ff7d5c #5b8def #4bb39a',
    '<g transform="rotate(20 100 100)"><rect x="70" y="44" width="18" height="84" rx="4"/><path class="p" d="M70 128h18l-9 22z"/><path class="h" d="M74 48h5v76h-5z"/></g><g transform="rotate(-12 100 100)"><rect fill="#343946" x="104" y="40" width="18" height="90" rx="4"/><path class="y" d="M104 130h18l-9 22z"/><path fill="#ff9a7a" d="M104 56h18v8h-18z"/></g>',
  ),
  tent: motif(
    '#f29a3d #5fa886 #e8695a',
    '<path d="M100 52 30 154h140z"/><path class="s" d="M100 52l70 102h-36z"/><path class="k" d="M100 92 78 154h44z"/><path class="h" d="m100 92-22 62h12z"/><path class="b" d="M100 52v-10"/><path fill="#ff6b5a" d="M100 36h20l-6 6 6 6h-20z"/>',
  ),
  ball: motif(
    '#f08a3c #e87d35',
    '<circle cx="100" cy="100" r="54"/><g class="d" style="stroke-width:4"><path d="M46 100h108M100 46v108M62 62q30 38 0 76M138 62q-30 38 0 76"/></g><path class="h" d="M60 84q6-22 26-28-4 10-12 16t-14 12z"/>',
  ),
  bike: motif(
    '#ff7d5c #4bb39a #5b8def',
    '<g class="d" style="stroke-width:6"><circle cx="58" cy="122" r="30"/><circle cx="142" cy="122" r="30"/></g><path fill="none" stroke="currentColor" stroke-width="8" stroke-linejoin="round" d="m58 122 24-46h44l-28 46zM98 122 80 72M142 122l-20-58"/><path class="d" style="stroke-width:7" d="M70 70h20M122 62l16-6"/><circle class="k" cx="98" cy="122" r="7"/>',
  ),
  dumbbell: motif(
    '#ff7d5c #5b8def #4a5060',
    '<g transform="rotate(-18 100 104)"><path fill="#b9c0cc" d="M66 98h68v12H66z"/><rect x="46" y="72" width="22" height="64" rx="7"/><rect x="132" y="72" width="22" height="64" rx="7"/><rect x="32" y="84" width="16" height="40" rx="6"/><rect x="152" y="84" width="16" height="40" rx="6"/><path class="h" d="M50 78h6v50h-6zM136 78h6v50h-6z"/></g>',
  ),
  medicine: motif(
    '#e9594f #4fa893',
    '<rect class="w" x="42" y="72" width="116" height="84" rx="12"/><path class="d" style="stroke-width:8;stroke:#c5cad4" d="M80 72V60q0-8 8-8h24q8 0 8 8v12"/><path d="M92 90h16v16h16v16h-16v16H92v-16H76v-16h16z"/><path class="s" d="M42 144h116q0 12-12 12H54q-12 0-12-12z"/>',
  ),
  wrench: motif(
    '#8fa3ba #7f95ad',
    '<path d="M128 42q-18 4-16 26l-56 62q-8 10 2 20t20 2l54-58q22 4 30-14 2-8 0-14l-16 12-16-6-2-16 14-10q-6-4-14-4z"/><circle class="w" cx="68" cy="140" r="6"/><path class="h" d="m112 76 6 5-46 50-6-4z"/><path fill="#ff8a5c" d="m62 52 12-10 14 18-12 8zM76 66l10-7 36 46-10 8z"/>',
  ),
  scissors: motif(
    '#ff8a7a #5bb8a6',
    '<path fill="#c5cdd8" d="M66 40 118 116l-10 8L60 46zM134 40 82 116l10 8 48-78z"/><circle class="k" cx="100" cy="94" r="4"/><g fill="none" stroke="currentColor" stroke-width="10"><circle cx="78" cy="136" r="17"/><circle cx="122" cy="136" r="17"/></g>',
  ),
  paw: motif(
    '#e0a06a #f2b9a0 #a8a0c8',
    '<path d="M100 96q26 0 36 30 4 26-18 28-18-6-36 0-22-2-18-28 10-30 36-30z"/><ellipse cx="58" cy="92" rx="13" ry="17" transform="rotate(-20 58 92)"/><ellipse cx="142" cy="92" rx="13" ry="17" transform="rotate(20 142 92)"/><ellipse cx="82" cy="66" rx="13" ry="18"/><ellipse cx="118" cy="66" rx="13" ry="18"/><path class="h" d="M78 126q4-16 20-20-8 10-20 20z"/>',
  ),
  truck: motif(
    '#ff8a4d #5b8def',
    `<path d="M36 66h78v72H36z"/><path class="w" d="M114 84h28l22 28v26h-50z"/><path fill="#9fd0ec" d="M122 92h16l14 20h-30z"/><path class="h" d="M42 72h66v8H42z"/><circle class="w" cx="75" cy="102" r="13"/><path class="g" d="M75 102q2-14 14-12-2 12-14 12z"/>${wheels}`,
  ),
}

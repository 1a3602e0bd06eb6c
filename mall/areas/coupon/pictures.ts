/*
 * Draws greeting backgrounds as SVG text, 750 units wide and 1334 high. Small helpers return
 * fragments as strings, scenes joins them once when the module loads, and greetingPicture wraps
 * the chosen one in a sky. Later fragments cover earlier ones, so their order in a scene is its
 * depth. Nothing is random: sprinkle derives places from the index, the first of 46 stars over a
 * height of 820 landing at 75, 9. Its sizes run from 2 to 5, so the colour lists indexed by size -
 * 2 need four entries.
 */
import { motifs, strokes } from '../../pictures/motifs'

/** A thing of the mall's own drawings, at a place of its own. */
const thing = (name: string, x: number, y: number, size: number, turn = 0) =>
  `<g transform="translate(${x} ${y}) scale(${size}) rotate(${turn} 100 100)" fill="currentColor" color="${motifs[name].colours[0]}">${motifs[name].drawing}</g>`

/**
 * The suffix runs down to the bottom edge, back to the left and closes the shape. So d has to
 * start at x 0 and end at x 750: M0 1000H750 becomes a full-width block from 1000 down to 1334.
 */
const ridge = (colour: string, d: string, opacity = 1) =>
  `<path fill="${colour}" opacity="${opacity}" d="${d}V1334H0z"/>`

/** Small lights, flakes or petals, spread evenly without being in rows. */
const sprinkle = (count: number, draw: (x: number, y: number, size: number) => string, height = 1334) =>
  Array.from({ length: count }, (_, index) =>
    draw(
      Math.round(((index * 0.618_034 + 0.1) % 1) * 750),
      Math.round(((index + 0.5) / count) * height),
      2 + (index % 4),
    ),
  ).join('')

/**
 * Three circles on one centre, the faintest and widest first so that the solid core stays on top.
 * A radius of 96 gives halos of 192 and 139.2.
 */
const glow = (x: number, y: number, radius: number, colour: string) =>
  `<g fill="${colour}"><circle cx="${x}" cy="${y}" r="${radius * 2}" opacity=".14"/><circle cx="${x}" cy="${y}" r="${radius * 1.45}" opacity=".2"/><circle cx="${x}" cy="${y}" r="${radius}"/></g>`

/**
 * Coordinates are relative to the middle of the cake, so this is of use only inside its group. A
 * candle reaches from -150 to -66, four units below the top of the upper tier at -70, which is
 * painted later and hides its foot.
 */
const candles = [-70, 0, 70]
  .map(
    x =>
      `<rect x="${x - 7}" y="-150" width="14" height="84" rx="5" fill="#8fa6f0"/><path fill="#ffb13d" d="M${x}-202q20 26 0 44-20-18 0-44z"/>`,
  )
  .join('')

/**
 * The group is moved to 375, half the width, so everything in it is laid out around 0. The
 * scallops of the icing must add up to the width of their tier: six of 40 make 240, and six of 49
 * with two of 48 make 390. Stands before scenes, which reads it while loading.
 */
const cake = `<g transform="translate(375 850)"><ellipse cy="192" rx="260" ry="36" fill="#fff"/>${candles}<rect x="-120" y="-70" width="240" height="120" rx="18" fill="#ffc98b"/><rect x="-195" y="36" width="390" height="156" rx="22" fill="#f58ba0"/><path fill="#fff" d="M-195 58q0-22 22-22h346q22 0 22 22v26q-24 42-49 0-24 42-49 0-24 42-49 0-24 42-48 0-24 42-49 0-24 42-49 0-24 42-49 0-24 42-48 0zM-120-48q0-22 22-22h196q22 0 22 22v20q-20 34-40 0-20 34-40 0-20 34-40 0-20 34-40 0-20 34-40 0-20 34-40 0z"/></g>`

/** The colours of the sky from above, and what is in front of it. */
const scenes: Record<string, [string, string]> = {
  sunrise: [
    '#5b6fa8 #f2a27e #ffd9a0',
    glow(375, 760, 96, '#fff1c9') +
      ridge('#d98a72', 'M0 830Q170 740 330 820T750 770', 0.75) +
      ridge('#a4586a', 'M0 930Q210 820 420 930T750 880') +
      ridge('#5a3a5e', 'M0 1080Q190 990 390 1080T750 1040'),
  ],
  night: [
    '#10183a #26346b #5a5a94',
    sprinkle(
      46,
      (x, y, size) => `<circle cx="${x}" cy="${y}" r="${size * 0.7}" fill="#fff" opacity=".75"/>`,
      820,
    ) +
      '<path fill="#ffeebd" d="M560 170a100 100 0 1 0 62 176 84 84 0 1 1-62-176z"/>' +
      ridge('#1b2450', 'M0 960Q190 880 370 960T750 900') +
      ridge('#0e1533', 'M0 1110Q220 1020 430 1110T750 1060'),
  ],
  tea: [
    '#dfeee6 #f6f1e2 #f3dcc0',
    '<circle cx="375" cy="760" r="250" fill="#fff" opacity=".55"/>' +
      thing('teapot', 165, 560, 2.1) +
      ridge('#c9966a', 'M0 1000H750') +
      ridge('#b98258', 'M0 1040H750'),
  ],
  lantern: [
    '#8f1620 #c22a2a #e4572e',
    [
      [150, 210, 1.15],
      [520, 130, 1.45],
      [380, 430, 0.8],
    ]
      .map(
        ([x, y, size]) =>
          `<g transform="translate(${x} ${y}) scale(${size})"><path d="M0-${Math.round(y / size)}V0" stroke="#ffd684" stroke-width="3"/><ellipse cx="0" cy="56" rx="74" ry="60" fill="#f1402f"/><path d="M0-4v120M-38 4q-26 52 0 104M38 4q26 52 0 104" stroke="#ffb35c" stroke-width="4" fill="none"/><rect x="-30" y="-8" width="60" height="14" rx="5" fill="#ffd684"/><rect x="-30" y="108" width="60" height="14" rx="5" fill="#ffd684"/><path d="M-12 122v50M0 122v62M12 122v50" stroke="#ffd684" stroke-width="4"/></g>`,
      )
      .join('') +
      sprinkle(22, (x, y, size) => `<circle cx="${x}" cy="${y}" r="${size}" fill="#ffd684" opacity=".5"/>`) +
      ridge('#6d0f1a', 'M0 1130Q190 1060 375 1130T750 1110'),
  ],
  birthday: [
    '#ffd7e0 #ffe9d6 #fff6df',
    sprinkle(
      40,
      (x, y, size) =>
        `<rect x="${x}" y="${y}" width="${size * 4}" height="${size * 2}" rx="2" fill="${['#ff8fa3', '#ffc94d', '#7fc8b2', '#8fa6f0'][size - 2]}" transform="rotate(${(x * 7) % 180} ${x} ${y})"/>`,
    ) + cake,
  ],
  flowers: [
    '#cfe6f2 #f4eef5 #fbdbe3',
    [
      [10, 880, 1.5, -12],
      [220, 960, 1.45, 5],
      [450, 870, 1.6, 10],
      [-70, 1080, 1.5, 8],
      [330, 1110, 1.3, -6],
      [560, 1090, 1.3, -12],
    ]
      .map(([x, y, size, turn]) => thing('flower', x, y, size, turn))
      .join(''),
  ],
  mountains: [
    '#8fb8cf #cfe1e4 #f2efe2',
    glow(560, 290, 62, '#fffdf2') +
      ridge('#a9c3c7', 'M0 720 130 570 250 690 390 500 540 690 640 600 750 690') +
      ridge('#6f9aa0', 'M0 860 160 700 300 840 450 680 600 850 750 740') +
      ridge('#3f6f73', 'M0 1020Q150 900 330 1000T750 940') +
      ridge('#24494f', 'M0 1170Q230 1070 440 1160T750 1110'),
  ],
  sea: [
    '#4aa3d8 #a8dcec #fdf1d6',
    glow(200, 260, 70, '#fff6cf') +
      '<g fill="#fff" opacity=".85"><ellipse cx="520" cy="330" rx="110" ry="30"/><ellipse cx="570" cy="306" rx="66" ry="32"/></g>' +
      ridge('#2f8fc0', 'M0 760H750') +
      ridge('#4fb0d3', 'M0 880q94-36 188 0t187 0 188 0 187 0', 0.8) +
      ridge('#8fd6e2', 'M0 990q94-36 188 0t187 0 188 0 187 0', 0.8) +
      ridge('#f6dfae', 'M0 1110Q220 1040 420 1100T750 1070'),
  ],
  autumn: [
    '#f3d9a4 #f5b877 #d97b3f',
    glow(375, 380, 110, '#fff0cd') +
      sprinkle(
        26,
        (x, y, size) =>
          `<path fill="${['#c4472b', '#e08a2e', '#a83a2c', '#f0b243'][size - 2]}" transform="translate(${x} ${y}) rotate(${(y * 3) % 360}) scale(${size / 3})" d="M0-26q26 10 20 34-8 20-20 26-12-6-20-26-6-24 20-34z"/>`,
      ) +
      ridge('#9a4a2a', 'M0 1060Q190 970 390 1050T750 1010') +
      ridge('#6b2f22', 'M0 1180Q230 1100 440 1180T750 1140'),
  ],
  snow: [
    '#7f95b8 #b9c9dd #eef3f8',
    ridge('#a3b6cd', 'M0 780 160 590 300 760 470 540 620 760 750 660') +
      [90, 250, 520, 660]
        .map(
          (x, index) =>
            `<path fill="#4c6a7c" transform="translate(${x} ${1030 - (index % 2) * 40}) scale(${1 + (index % 3) * 0.25})" d="M0-190 46-110H24L64-40H36L80 40H-80L-36-40H-64L-24-110H-46z"/>`,
        )
        .join('') +
      ridge('#fff', 'M0 1060Q190 980 390 1060T750 1010') +
      sprinkle(
        60,
        (x, y, size) => `<circle cx="${x}" cy="${y}" r="${size * 1.3}" fill="#fff" opacity=".8"/>`,
      ),
  ],
}

/** A background as high as a phone, on which a greeting is written. */
export function greetingPicture(name: string) {
  // Looks at own keys only; a name such as constructor would otherwise find an inherited member,
  // and taking it apart as a pair would throw. An unknown name yields undefined, which the caller
  // has to handle.
  if (!Object.hasOwn(scenes, name)) return
  const [sky, drawing] = scenes[name]
  // Needs exactly three colours with single spaces between them: sunrise gives #5b6fa8, #f2a27e
  // and #ffd9a0.
  const [top, middle, bottom] = sky.split(' ')
  // With x2 at 0 and y2 at 1 the gradient runs straight down. The last colour is reached at 0.8,
  // about 1067 units, and fills the rest. The rectangle comes before the drawing, or it would
  // cover it, and its fill must name the gradient's id.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1334" viewBox="0 0 750 1334"><style>${strokes}</style><defs><linearGradient id="ground" x2="0" y2="1"><stop stop-color="${top}"/><stop offset=".5" stop-color="${middle}"/><stop offset=".8" stop-color="${bottom}"/></linearGradient></defs><rect width="750" height="1334" fill="url(#ground)"/>${drawing}</svg>`
}

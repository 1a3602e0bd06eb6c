const linear = (channel: number) =>
  channel <= 10 ? channel / 3295 : ((channel / 255 + 0.055) / 1.055) ** 2.4

/** How bright a colour of these channels looks. */
const brightness = ([red, green, blue]: number[]) =>
  0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue)

const channelsOf = (colour: string) => [1, 3, 5].map(start => parseInt(colour.slice(start, start + 2), 16))

/** From 1 to 21: how well one colour stands out on another, each as "#rrggbb". */
export function contrast(...colours: [string, string]) {
  const [dark, light] = colours.map(colour => brightness(channelsOf(colour))).sort((a, b) => a - b)
  return (light + 0.05) / (dark + 0.05)
}

/** The colour that an operator chose for a ground, darkened as far as white text on it needs to be read. */
export function groundForWhite(colour: string) {
  if (!/^#[\da-f]{6}$/i.test(colour)) return colour
  let channels = channelsOf(colour)
  while (1.05 / (brightness(channels) + 0.05) < 4.5)
    channels = channels.map(channel => Math.floor(channel * 0.98))
  return `#${channels.map(channel => channel.toString(16).padStart(2, '0')).join('')}`
}

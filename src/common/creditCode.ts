/**
 * Checks a code's shape first and then its two check characters, both of them by one weighted sum:
 * index 16 answers for the eight characters before it, modulo 11, and index 17 for the first 17,
 * modulo 31.
 */
const organisation = { alphabet: '0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ', weights: [3, 7, 9, 10, 5, 8, 4, 2] }
const whole = {
  alphabet: '0123456789ABCDEFGHJKLMNPQRTUWXY',
  weights: [1, 3, 9, 27, 19, 26, 16, 17, 20, 29, 25, 13, 8, 24, 10, 30, 28],
}

function checkNumber(text: string, { alphabet, weights }: typeof whole, modulus: number) {
  // Runs over the weights and not the text, so the last character of a whole code is left out.
  // M000100Y gives 22·3 + 1·5 + 34·2 = 139; modulo 11 that leaves 7, and 11 - 7 = 4.
  const sum = weights.reduce((total, weight, index) => total + alphabet.indexOf(text[index]) * weight, 0)
  const rest = sum % modulus
  // Without this case a rest of 0 would give the modulus itself, an index past the end of the
  // alphabet.
  return rest ? modulus - rest : 0
}

/** Whether the text is a valid unified social credit code (GB 32100-2015), in either case. */
export function checkSocialCardNumber(text: string): boolean {
  const code = text.toUpperCase()
  if (!/^(1[1239]|5[1-59]|9[1-3]|Y1)\d{6}\w{10}$/.test(code)) return false
  return (
    code[16] === '0123456789X'[checkNumber(code.slice(8, 16), organisation, 11)] &&
    code[17] === whole.alphabet[checkNumber(code, whole, 31)]
  )
}

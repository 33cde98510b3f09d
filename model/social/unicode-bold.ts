/** No network has bold letters, but all show these mathematical ones. */
const RANGES = [
  { plain: 'A', bold: 0x1d5d4, length: 26 },
  { plain: 'a', bold: 0x1d5ee, length: 26 },
  { plain: '0', bold: 0x1d7ec, length: 10 },
].map(({ plain, ...range }) => ({ ...range, plain: plain.charCodeAt(0) }))

export const toUnicodeBold = (text: string) => moved(text, 'plain', 'bold')
export const fromUnicodeBold = (text: string) => moved(text, 'bold', 'plain')
/**
 * True as soon as one letter would change on the way back.
 */
export const hasUnicodeBold = (text: string) => fromUnicodeBold(text) !== text

/**
 * Keeps a letter's offset within its range: "C" is 2 after "A", so it becomes 0x1d5d4 + 2.
 * Whatever lies in no range, such as Bangla, "é" or a space, stays as it is.
 */
function moved(text: string, from: 'plain' | 'bold', to: 'plain' | 'bold') {
  // Array.from walks code points; by index, a bold letter would fall into two surrogate halves and
  // match no range.
  return Array.from(text, letter => {
    const code = letter.codePointAt(0) ?? 0
    const range = RANGES.find(one => code >= one[from] && code < one[from] + one.length)
    return range ? String.fromCodePoint(code - range[from] + range[to]) : letter
  }).join('')
}

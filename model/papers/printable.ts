import { normalForm } from '../normal-form'
import { isHeld } from './look'
import type { Paper } from './paper'

/** A text in the signs that our fonts hold, as far as there are some that say the same. */
export const inPrintedSigns = (text: string) =>
  normalForm(text).replaceAll(REPLACED, sign => PRINTED[sign] ?? sign.normalize('NFKC'))

/** What other programs write, and how it is printed. */
const PRINTED: Record<string, string> = {
  ...Object.fromEntries([...'\u00ad\u200b\u2060\ufe0e\ufe0f\ufeff'].map(sign => [sign, ''])),
  '\u2010': '-',
  '\u2011': '-',
  '\u2012': '–',
  '\u2015': '—',
  '→': '->',
  '←': '<-',
  '≥': '>=',
  '≤': '<=',
  '≈': '~',
  '№': 'No.',
  // the last ones are how a word processor writes them in lists
  ...Object.fromEntries([...'✓✔☑✅☐■□▪●○★➢➤►▶◆❖◦‣\uf0b7\uf0a7\uf0d8\uf0fc'].map(sign => [sign, '•'])),
}
/** Those, letters that were joined into one, and small figures below the line. */
const REPLACED = new RegExp(`[${Object.keys(PRINTED).join('')}\ufb00-\ufb06\u2080-\u2089]`, 'gu')

/** The signs in a text that nothing prints, such as emoji; each once. */
export const unprintableIn = (text: string) =>
  [...new Set(inPrintedSigns(text))].filter(sign => !isHeld(sign))

/** The same for what stands on a paper, whatever is around it. */
export function unprintableOn({ blocks }: Paper): string[] {
  const texts: string[] = []
  JSON.stringify(blocks, (name, value) => {
    if (name === 'text') texts.push(value)
    // pictures are long
    return name === 'source' ? undefined : value
  })
  return unprintableIn(texts.join(''))
}

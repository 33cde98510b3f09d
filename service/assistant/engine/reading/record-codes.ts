import { isWithin, type Span, spanOf } from './spans'

/** The "PRO" of "PRO-9" says nothing by itself, also where no record has that code. */
export function isInCode(text: string, part: Pick<Span, 'at' | 'end'>) {
  // asked of each word, so only what may be a code with it is read
  const from = Math.max(0, part.at - LONGEST)
  return Array.from(text.slice(from, part.end + LONGEST).matchAll(EACH_CODE), ({ 0: code, index }) =>
    spanOf(code, from + index),
  ).some(code => isWithin(part, code))
}

const LONGEST = 20

/** "PRO-9" of “is PRO-9 done?” */
export const codesIn = (text: string): string[] => text.match(CODES) ?? []

export const CODE = '[a-z][a-z\\d]*-\\d{1,9}'
const CODES = new RegExp(`(?<![\\p{L}\\p{N}-])${CODE}(?![\\p{L}\\p{N}-])`, 'giu')
const EACH_CODE = new RegExp(`(?<![\\p{L}\\p{M}\\p{N}-])${CODE}(?![\\p{N}-])`, 'giu')

import { isWithin, type Span, spanOf } from './spans'

/** The "PRO" of "PRO-9" says nothing by itself, also where no record has that code. */
export const isInCode = (text: string, part: Pick<Span, 'at' | 'end'>) =>
  Array.from(text.matchAll(EACH_CODE), ({ 0: code, index }) => spanOf(code, index)).some(code =>
    isWithin(part, code),
  )

export const CODE = '[a-z][a-z\\d]*-\\d{1,9}'
const EACH_CODE = new RegExp(`(?<![\\p{L}\\p{M}\\p{N}-])${CODE}(?![\\p{N}-])`, 'giu')

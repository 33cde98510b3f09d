import type { Slot } from '../../kernel/skill'
import type { Request } from './read-request'
import { MOST_NAMED } from './read-words'

/** A part of a request that stands for one thing: somebody, days, a number. */
export interface Span {
  text: string
  at: number
  end: number
}

type Part = Pick<Span, 'at' | 'end'>

export const isWithin = (part: Part, span: Part) => span.at <= part.at && part.end <= span.end

export const isAmong = (spans: readonly Part[], part: Part) => spans.some(span => isWithin(part, span))

export const inSpan = ({ people, days, numbers, things }: Request, part: Part) =>
  [people, days, numbers, things].some(spans => isAmong(spans, part))

export const spanOf = (text: string, at: number): Span => ({ text, at, end: at + text.length })

/** Amounts and counts, each with the word that it is told in; not those of days. */
export const numbersIn = (text: string, days: Part[]): Span[] =>
  Array.from(text.matchAll(NUMBERS), ({ 0: found, index: at }) => spanOf(found, at))
    .filter(number => !days.some(day => isWithin(number, day)))
    .slice(0, MOST_NAMED)

const NUMBERS =
  /(?<![\p{L}\p{N}][-–]?|[.,/:])\d[\d,]*(?:\.\d+)?(?:\s*(?:lakhs?|lacs?|crores?|koti|thousand|hazar|hajar|k|লাখ|লক্ষ|হাজার|কোটি)(?![\p{L}\p{M}]))?/giu

/** Whether a slot takes days. */
export const isTime = (kind: Slot['kind']) => kind === 'days' || kind === 'day' || kind === 'month'

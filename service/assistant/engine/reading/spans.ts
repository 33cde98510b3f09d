import { numbersSaid } from '../../../../model/numbers-said'
import type { Slot } from '../../../kernel/skill'
import type { Request } from './read-request'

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

/** Whether it is about somebody, some time or some record that it names itself. */
export const namesSomething = ({ people, groups, days, things }: Request) =>
  [people, groups, days, things].some(({ length }) => length)

export const spanOf = (text: string, at: number): Span => ({ text, at, end: at + text.length })

/** Amounts and counts, each with the words that it is told in; not those of days. */
export const numbersIn = (text: string, days: Part[]): (Span & { isAmount: boolean })[] =>
  numbersSaid(text, days).map(({ at, end, isAmount }) => ({ text: text.slice(at, end), at, end, isAmount }))

/** Whether a slot takes days. */
export const isTime = (kind: Slot['kind']) => kind === 'days' || kind === 'day' || kind === 'month'

/** What somebody reads or does, in whatever words. */
export const isFreeText = ({ kind, names, form, such }: Slot) => kind === 'text' && !names && !form && !such

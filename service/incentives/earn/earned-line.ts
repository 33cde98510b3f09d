import { RULE_KINDS, type RulePart } from '../../../model/incentives/rules'
import type { LineType } from '../../../model/incentives/statement'
import type { Pay } from './pay-rule'

/** One amount that a rule paid somebody for a month, with all that is needed to explain it, and to take it back. */
export interface EarnedLine {
  type: LineType
  /** ids of the scheme and its rule; empty for corrections and what is carried over */
  scheme: string
  part: string
  schemeName: string
  partLabel: string
  /** ids of the sale and its lead, where it comes from one: names are looked up, so that erased ones are gone here too */
  sale: string
  lead: string
  /** the payment that it is for; else empty */
  day: string
  /** of the sale */
  paidOn: string
  cancelledOn: string
  /** how the amount came about, in words without names */
  text: string
  /** whole taka */
  amount: number
  /** leaving up to this day takes the amount along; empty for never */
  backUntil: string
}

/** Written out: of tens of thousands, those that are put together take ten times as long. */
export const lineOf = (
  { part, scheme, schemeName }: { part: RulePart; scheme: string; schemeName: string },
  { sale, day = '', text, amount, backUntil = '' }: Pay,
): EarnedLine => ({
  type: 'earned',
  scheme,
  part: part.id,
  schemeName,
  partLabel: part.label || RULE_KINDS[part.kind].label,
  sale: sale?.id ?? '',
  lead: sale?.lead ?? '',
  day,
  paidOn: sale?.paidOn ?? '',
  cancelledOn: sale?.cancelledOn ?? '',
  text,
  amount,
  backUntil,
})

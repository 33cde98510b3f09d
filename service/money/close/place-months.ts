import { daysOf, monthEnd } from '../../../model/dates'
import {
  type EvidenceSquare,
  type EvidenceState,
  type LineEvidence,
  lacksEvidence,
} from '../../../model/money/evidence'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { Payments } from '../ledger/payments'

/** What proves everything that moved through a place in a month: its statement, or why there is none. */
export interface PlaceMonth {
  place: string
  month: string
  /** the days of it that each statement covers, the last one stored at the end */
  covered: { statement: string; from: string; to: string }[]
  explained: string
  /** how many payments had no evidence as that was said: later ones aren't explained by it */
  covers: number
  by: string
  at: string
}

export const PlaceMonths = kind<PlaceMonth>('acc_place_month', {
  area: 'money',
  history: true,
  personal: ['explained'],
  columns: ['month'],
  indexes: [['month']],
  upgrades: [
    // only the last day was kept: the statement counted from the first one on
    ({ statement, until, ...month }) => ({
      ...month,
      covered: statement ? [{ statement, from: `${month.month}-01`, to: until }] : [],
    }),
  ],
})

export const placeMonthId = (place: string, month: string) => `${place}:${month}`

/** The last day of a place that a statement covers. */
export const coveredTo = (call: ReadCall, place: string) =>
  call
    .records(PlaceMonths)
    .find({ id: { from: placeMonthId(place, ''), to: placeMonthId(place, '~') } })
    .flatMap(({ covered }) => covered.map(({ to }) => to))
    .sort()
    .at(-1) ?? ''

/** How well these months are proven, by place and month. */
export function evidenceIn(call: ReadCall, months: string[]) {
  const known = new Map(
    call
      .records(PlaceMonths)
      .find({ month: { in: months } })
      .map(one => [one.id, one]),
  )
  const counts = new Map<string, Record<string, number>>()
  const totals = call
    .records(Payments)
    .totals(['month', 'place', 'proven'], { where: { month: { in: months } } })
  for (const { month, place, proven, count } of totals) {
    const id = placeMonthId(String(place), String(month))
    counts.set(id, { ...counts.get(id), [String(proven)]: count })
  }
  return (place: string, month: string): EvidenceSquare => {
    const id = placeMonthId(place, month)
    const { none = 0, partly = 0, fully = 0 } = counts.get(id) ?? {}
    const n = none + partly + fully
    const own = known.get(id)
    const missing = own?.covered.length
      ? call.records(Payments).count(unproven(place, month, own))
      : none + partly
    const s = stateOf(own, { n, none, missing })
    return { s, n, missing: lacksEvidence(s) ? missing : 0 }
  }
}

/** Payments that need papers, as they moved on days that no statement covers. */
export const unproven = (place: string, month: string, known?: PlaceMonth) => ({
  ...{ place, month, proven: { in: ['none', 'partly'] } },
  date: { in: daysOf(`${month}-01`, monthEnd(`${month}-01`)).filter(day => !isCovered(known, day)) },
})

const isCovered = (month: PlaceMonth | undefined, day: string) =>
  Boolean(month?.covered.some(({ from, to }) => from <= day && day <= to))

function stateOf(
  month: PlaceMonth | undefined,
  { n, none, missing }: { n: number; none: number; missing: number },
): EvidenceState {
  if (!n) return 'quiet'
  if (!missing) return month?.covered.length ? 'statement' : 'documents'
  if (month?.explained && missing <= month.covers) return 'explained'
  return none === n && !month?.covered.length ? 'missing' : 'partial'
}

const PROVEN = { none: 'missing', partly: 'partial', fully: 'complete' } as const

/** How payments are proven, each by itself or with its month. */
export function lineEvidence(call: ReadCall, journals: string[]) {
  const payments = new Map(
    call
      .records(Payments)
      .find({ id: { in: journals } })
      .map(payment => [payment.id, payment]),
  )
  const squareOf = evidenceIn(call, [...new Set([...payments.values()].map(({ month }) => month))])
  const months = remembered((id: string) => call.records(PlaceMonths).get(id))
  return (journal: string, place: string): LineEvidence | '' => {
    const payment = payments.get(journal)
    if (payment?.place !== place) return ''
    const { month, date, proven } = payment
    if (isCovered(months(placeMonthId(place, month)), date)) return 'statement'
    const isExplained = proven !== 'fully' && squareOf(place, month).s === 'explained'
    return isExplained ? 'acknowledged' : PROVEN[proven]
  }
}

import type { EvidenceSquare, EvidenceState, LineEvidence } from '../../../model/money/evidence'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { Payments } from '../ledger/payments'

/** What proves everything that moved through a place in a month: its statement, or why there is none. */
interface PlaceMonth {
  place: string
  month: string
  statement: string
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
})

export const placeMonthId = (place: string, month: string) => `${place}:${month}`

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
    const s = stateOf(known.get(id), { n, none, missing: none + partly })
    return { s, n, missing: s === 'partial' || s === 'missing' ? none + partly : 0 }
  }
}

function stateOf(
  month: PlaceMonth | undefined,
  { n, none, missing }: { n: number; none: number; missing: number },
): EvidenceState {
  if (!n) return 'quiet'
  if (month?.statement) return 'statement'
  if (!missing) return 'documents'
  if (month?.explained && missing <= month.covers) return 'explained'
  return none === n ? 'missing' : 'partial'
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
  return (journal: string, place: string): LineEvidence | '' => {
    const payment = payments.get(journal)
    if (payment?.place !== place) return ''
    const { s } = squareOf(place, payment.month)
    if (s === 'statement') return 'statement'
    return s === 'explained' && payment.proven !== 'fully' ? 'acknowledged' : PROVEN[payment.proven]
  }
}

import { isCashBox } from '../../../model/money/place'
import type { ProofKind } from '../../../model/money/proof'
import type { ChangeCall } from '../../kernel/call'
import { kind, type Rec } from '../../kernel/store/kind'
import { Places } from '../places/place-records'
import type { Journal } from './ledger-records'

/** A payment by its entry's id, and how far papers prove it: so that a year's gaps are counted without reading a year. */
export const Payments = kind<{
  place: string
  month: string
  date: string
  proven: 'none' | 'partly' | 'fully'
}>('acc_payment', {
  area: null,
  columns: ['place', 'month', 'date', 'proven'],
  indexes: [
    ['month', 'place', 'proven'],
    ['place', 'month', 'proven', 'date'],
  ],
})

/** What moved money through a place needs papers; what was there before, and what undoes a payment, moved none. */
export const needsProof = ({ place, shape }: Pick<Journal, 'place' | 'shape'>) =>
  Boolean(place) && shape !== 'opening' && shape !== 'reversal'

export function notePayment(call: ChangeCall, journal: Rec<Journal>, papers: ProofKind[]) {
  const { id, place, date, intent } = journal
  // a move between own accounts has no bill, and cash no slip
  const needsOne = intent === 'move' || isCashBox(call.records(Places).need(place).kind)
  const isProven = papers.length > 0 && (needsOne || (papers.some(isSlip) && papers.some(isBill)))
  call.records(Payments).put({
    ...{ id, place, date, month: date.slice(0, 7) },
    proven: isProven ? 'fully' : papers.length ? 'partly' : 'none',
  })
}

/** Says that it was paid; a challan says what for as well. */
const isSlip = (kind: ProofKind) => ['advice', 'statement', 'challan'].includes(kind)
export const isBill = (kind: ProofKind) => !['advice', 'statement'].includes(kind)

export function forgetPayment(call: ChangeCall, id: string) {
  if (call.records(Payments).get(id)) call.records(Payments).remove(id)
}

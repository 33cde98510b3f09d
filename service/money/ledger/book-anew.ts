import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { carryProofs } from '../entries/proofs'
import { Places } from '../places/place-records'
import type { Journal, Line } from './ledger-records'
import { type LineDraft, post, reverse } from './post'
import { undoingOf } from './requests'

/** Puts a payment on other accounts: both entries stay, and its papers go on with the new one. */
export function bookAnew(call: ChangeCall, journal: Rec<Journal>, lines: LineDraft[], why: string) {
  const { id, date, shape, dir, intent, card, place, what, text, ref, party, amount, source } = journal
  const after = reverse(call, journal, why)
  const { id: corrected } = post(
    call,
    {
      ...{ date, shape, dir, intent, card, place, what, text, ref, party, amount, source },
      ...{ corrects: id, why },
    },
    lines,
    { after },
  )
  carryProofs(call, id, corrected)
}

/** Whether nothing can take its place, or something is about to. */
export const isFixed = (call: ReadCall, { id, place, reversedBy }: Rec<Journal>, lines: Line[]) =>
  !place ||
  Boolean(reversedBy) ||
  Boolean(undoingOf(call, id)) ||
  lines.some(line => line.place && call.records(Places).need(line.place).closedOn)

export const draftOf = ({
  account,
  net,
  place,
  party,
  dept,
  cur,
  fc,
  rate,
  text,
  cash,
}: Line): LineDraft => ({
  ...{ account, net, place, party, dept, cur, fc, rate, text, cash },
})

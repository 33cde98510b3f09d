import { monthYear } from '../../../model/dates'
import { isPay, PAY } from '../../../model/money/chart'
import type { ChangeCall } from '../../kernel/call'
import { isClosed } from '../close/month-records'
import { carryProofs } from '../entries/proofs'
import { Places } from '../places/place-records'
import { balances, netOf } from './balances'
import { Journals, type Line, Lines } from './ledger-records'
import { post, reverse } from './post'
import { undoingOf } from './requests'
import { paidWithin, TO_PAY } from './settle-salaries'

/**
 * What was paid before its month had a sheet was a cost until then: beside the approved one it is none, as far as that
 * owes so much.
 */
export function settlePaidBefore(call: ChangeCall, month: string) {
  const costs = call.records(Lines).find({ account: { in: PAY }, net: { from: 1 }, date: paidWithin(month) })
  let owed = -netOf(balances(call, { accounts: [TO_PAY] }))
  for (const id of new Set(costs.map(({ journal }) => journal))) {
    const journal = call.records(Journals).need(id)
    const lines = call.records(Lines).find({ journal: id })
    const isFixed = journal.reversedBy || isClosed(call, journal.date) || undoingOf(call, id)
    const paid = netOf(lines.filter(isCostOfPay))
    if (!journal.place || isFixed || paid > owed || lines.some(({ place }) => isPlaceClosed(call, place)))
      continue
    owed -= paid
    const { date, shape, dir, intent, card, place, what, text, ref, party, amount, source } = journal
    const why = `Salaries of ${monthYear(month)} are approved`
    reverse(call, journal, why)
    const settled = post(
      call,
      {
        ...{ date, shape, dir, intent, card, place, what, text, ref, party, amount, source },
        ...{ corrects: id, why },
      },
      lines.map(asSettled),
    )
    carryProofs(call, id, settled.id)
  }
}

const isPlaceClosed = (call: ChangeCall, place: string) =>
  Boolean(place && call.records(Places).need(place).closedOn)

const isCostOfPay = ({ account, net }: Line) => isPay(account) && net > 0

function asSettled(line: Line) {
  const { account, net, place, party, dept, cur, fc, rate, text, cash } = line
  return {
    ...{ net, place, party, dept, cur, fc, rate, text, cash },
    account: isCostOfPay(line) ? TO_PAY : account,
  }
}

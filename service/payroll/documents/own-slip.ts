import type { OwnBonus, OwnSlip } from '../../../model/payroll/pay-documents'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { SentSlips } from './sent-slips'

/** The newest pay slip that the caller was sent and still has. */
export function ownSlip(call: ReadCall): OwnSlip | null {
  const document = call.seen(Documents).first(ownSlips(call), { by: 'at', down: true })
  const sent = document && call.records(SentSlips).first({ document: document.id })
  return sent ? { id: document.id, month: sent.month } : null
}

/** By month: the newest slip counts, and older ones may not tell. */
export function ownBonuses(call: ReadCall): OwnBonus[] {
  const found = call
    .seen(Documents)
    .find(ownSlips(call), { by: 'at' })
    .flatMap(({ id }) => {
      const { month = '', says } = call.records(SentSlips).first({ document: id }) ?? {}
      return says ? { id, month, taka: Number(JSON.parse(says).amounts.bonus) } : []
    })
  return [...new Map(found.map(slip => [slip.month, slip])).values()]
}

const ownSlips = (call: ReadCall) =>
  ({ personId: call.me.id, status: 'filed', module: 'payroll', type: 'payslip' }) as const

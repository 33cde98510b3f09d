import type { OwnSlip } from '../../../model/payroll/pay-documents'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { SentSlips } from './sent-slips'

/** The newest pay slip that the caller was sent and still has. */
export function ownSlip(call: ReadCall): OwnSlip | null {
  const slips = { personId: call.me.id, status: 'filed', module: 'payroll', type: 'payslip' } as const
  const document = call.seen(Documents).first(slips, { by: 'at', down: true })
  const sent = document && call.records(SentSlips).first({ document: document.id })
  return sent ? { id: document.id, month: sent.month } : null
}

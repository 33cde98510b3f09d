import type { OwnSlip, SlipFigures } from '../../../model/payroll/pay-documents'
import { cashPay, netPay } from '../../../model/payroll/salary-line'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { countedLines } from '../months/runs'
import { SentSlips } from './sent-slips'

/** The newest pay slip that the caller was sent and still has. */
export function ownSlip(call: ReadCall): OwnSlip | null {
  const document = call.seen(Documents).first(ownSlips(call), { by: 'at', down: true })
  const sent = document && call.records(SentSlips).first({ document: document.id })
  return sent ? { id: document.id, month: sent.month } : null
}

/** By month: the newest slip counts, and older ones may not tell. */
export function ownSlipFigures(call: ReadCall): SlipFigures[] {
  const found = call
    .seen(Documents)
    .find(ownSlips(call), { by: 'at' })
    .flatMap(({ id }) => {
      const { month = '', profile = '', says } = call.records(SentSlips).first({ document: id }) ?? {}
      if (!says) return []
      const line = JSON.parse(says)
      const { tax, employeePf, loan, amounts } = line
      const [{ attendance } = {}] = countedLines(call).find({ profile, month })
      return {
        ...{ id, month, net: netPay(line), gross: cashPay(line), bonus: Number(amounts.bonus) },
        ...{ tax, employeePf, loan },
        ...(attendance && { attendance }),
      }
    })
  return [...new Map(found.map(slip => [slip.month, slip])).values()]
}

const ownSlips = (call: ReadCall) =>
  ({ personId: call.me.id, status: 'filed', module: 'payroll', type: 'payslip' }) as const

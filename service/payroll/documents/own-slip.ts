import type { OwnSlip, SlipFigures } from '../../../model/payroll/pay-documents'
import { cashPay, netPay } from '../../../model/payroll/salary-line'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { countedLines } from '../months/runs'
import { SentSlips } from './sent-slips'

/** That of the newest month of which the caller has one: an older month's may have been sent, or put right, later. */
export function ownSlip(call: ReadCall): OwnSlip | null {
  const [newest] = call
    .seen(Documents)
    .find(ownSlips(call), { by: 'at', down: true, limit: A_YEAR })
    .flatMap(({ id }) => {
      const { month } = call.records(SentSlips).first({ document: id }) ?? {}
      return month ? [{ id, month }] : []
    })
    .sort((one, other) => other.month.localeCompare(one.month))
  return newest ?? null
}

const A_YEAR = 12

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

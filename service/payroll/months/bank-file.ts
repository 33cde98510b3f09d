import { monthYear } from '../../../model/dates'
import type { BankFile } from '../../../model/payroll/payroll-run'
import { netPay } from '../../../model/payroll/salary-line'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { workbook, XLSX } from '../../kernel/workbook'
import { logDisclosure } from '../../people'
import { shownNumbers, wholeNumbers } from '../profiles/numbers'
import { shownPaidAs } from '../profiles/paid-as'
import { Profiles } from '../profiles/profile-records'
import type { StoredLine } from './month-records'
import { linesOf, needRun } from './runs'

/** What the bank is asked to pay to whom, as approved; who has no account stands on a sheet of their own. */
export function bankFile(call: ReadCall, month: string): BankFile {
  const { paid, unpaid } = payees(call, month)
  const about = `Salary ${monthYear(month)}`
  const bytes = workbook([
    {
      name: 'To pay',
      widths: [30, 30, 24, 14, 24],
      rows: [
        ['Name', 'Bank and branch', 'Account number', 'Amount', 'Reference'],
        ...paid.map(({ name, bank, account, net }) => [name, bank, account, net, about]),
      ],
    },
    ...(unpaid.length
      ? [
          {
            name: 'Without an account',
            widths: [30, 14],
            rows: [['Name', 'Amount'], ...unpaid.map(({ name, net }) => [name, net])],
          },
        ]
      : []),
  ])
  return {
    ...{ name: `Bank file ${month}.xlsx`, mime: XLSX, b64: Buffer.from(bytes).toString('base64') },
    unpaid: unpaid.length,
  }
}

/** Whose account numbers somebody saw with it stays known. */
export function noteBankFile(call: ChangeCall, month: string) {
  for (const { person } of payees(call, month).paid)
    logDisclosure(call, person, 'Account number', `Bank file, ${monthYear(month)}`)
}

function payees(call: ReadCall, month: string) {
  const run = needRun(call, month)
  if (run.status !== 'approved') refuse('Approve this month first: until then its pay can change.')
  const all = linesOf(call, run.id)
    .map(line => ({ name: line.name, net: line.net ?? netPay(line), ...accountOf(call, line) }))
    .filter(({ net }) => net > 0)
  return { paid: all.filter(({ account }) => account), unpaid: all.filter(({ account }) => !account) }
}

function accountOf(call: ReadCall, { profile: id, paidAs }: StoredLine) {
  const profile = call.records(Profiles).need(id)
  const { bank, account } = paidAs
    ? shownPaidAs(call, paidAs, 'whole')
    : { ...shownNumbers(call)(profile), account: wholeNumbers(call, profile).account }
  return { bank, account, person: profile.person || id }
}

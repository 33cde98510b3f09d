import { monthYear } from '../../../model/dates'
import type { BankFile } from '../../../model/payroll/payroll-run'
import { netPay } from '../../../model/payroll/salary-line'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { workbook, XLSX } from '../../kernel/workbook'
import { logFileDisclosure } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { shownNumbers, wholeNumbers } from '../profiles/numbers'
import { shownPaidAs } from '../profiles/paid-as'
import type { StoredLine } from './month-records'
import { linesOf, needRun } from './runs'

/**
 * What the bank is asked to pay to whom, as approved; who has no account stands on a sheet of their own. Nobody knows
 * whether the file was sent before its month was put right: then it begins with what differs.
 */
export function bankFile(call: ReadCall, month: string): BankFile {
  const { paid, unpaid, before } = payees(call, month, 'whole')
  const changed = before.filter(({ was, ...now }) => was.net !== now.net || was.account !== now.account)
  const about = `Salary ${monthYear(month)}`
  const bytes = workbook([
    ...(changed.length
      ? [
          {
            name: 'What changed',
            widths: [30, 30, 24, 14, 14, 14, 40],
            rows: [
              [
                'Name',
                'Bank and branch',
                'Account number',
                'Amount',
                'Before',
                'Difference',
                'Account before',
              ],
              ...changed.map(({ name, bank, account, net, was }) => [
                ...[name, bank, account, net, was.net, net - was.net],
                account === was.account ? '' : [was.bank, was.account].filter(Boolean).join(', '),
              ]),
            ],
          },
        ]
      : []),
    {
      name: changed.length ? 'Everybody' : 'To pay',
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
  const { paid, before } = payees(call, month, 'hidden')
  const shown = [...paid, ...before.filter(({ account, was }) => account || was.account)]
  const people = [...new Set(shown.map(({ person }) => person))]
  logFileDisclosure(call, people, 'Account number', `Bank file, ${monthYear(month)}`)
}

function payees(call: ReadCall, month: string, numbers: 'hidden' | 'whole') {
  const run = needRun(call, month)
  if (run.status !== 'approved') refuse('Approve this month first: until then its pay can change.')
  const payeeOf = payeeWith(call, numbers)
  const takenOff = new Map(run.takenOff?.map(one => [one.profile, one]))
  const all = linesOf(call, run.id).map(line => {
    const before = takenOff.get(line.profile)?.fixed ?? line.before?.fixed
    takenOff.delete(line.profile)
    return {
      ...payeeOf({ ...line, net: line.net ?? netPay(line) }),
      was: before && payeeOf({ ...line, ...before }),
    }
  })
  const gone = [...takenOff.values()].map(({ fixed, ...whose }) => {
    const was = payeeOf({ ...whose, ...fixed })
    return { ...was, net: 0, was }
  })
  const toPay = all.filter(({ net }) => net > 0)
  return {
    paid: toPay.filter(({ account }) => account),
    unpaid: toPay.filter(({ account }) => !account),
    /** those whom an earlier approval paid, with what it paid them */
    before: [...all, ...gone].flatMap(({ was, ...now }) => (was ? { ...now, was } : [])),
  }
}

function payeeWith(call: ReadCall, numbers: 'hidden' | 'whole') {
  const profiles = allProfiles(call)
  const shownOf = shownNumbers(call)
  return ({
    profile: id,
    name,
    net = 0,
    paidAs,
  }: Pick<StoredLine, 'profile' | 'name' | 'net' | 'paidAs'>) => {
    const profile = profiles.get(id) ?? refuseUnseen()
    const { bank, account } = paidAs
      ? shownPaidAs(call, paidAs, numbers)
      : { ...shownOf(profile), ...(numbers === 'whole' && { account: wholeNumbers(call, profile).account }) }
    return { name, bank, account, net: Math.max(0, net), person: profile.person || id }
  }
}

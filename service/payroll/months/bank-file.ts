import { monthYear } from '../../../model/dates'
import type { BankFile } from '../../../model/payroll/payroll-run'
import { netPay } from '../../../model/payroll/salary-line'
import { isWallet } from '../../../model/people/payout'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { workbook, XLSX } from '../../kernel/workbook'
import { logFileDisclosure, openPayNumbers } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { shownNumbers, wholeNumbers } from '../profiles/numbers'
import { shownPaidAs } from '../profiles/paid-as'
import { heldOf } from './held-before'
import type { StoredLine } from './month-records'
import { linesOf, needRun } from './runs'

/**
 * What banks and wallets are asked to pay to whom, as approved; who has no account stands on a sheet of their own. Once
 * a month was put right, it tells what differs from what had been paid, or from the last file, and everybody's pay.
 */
export function bankFile(call: ReadCall, month: string): { file: BankFile; shown: string[] } {
  const { paid, unpaid, before, hasGoneOut } = payees(call, month)
  const changed = before.filter(({ was, ...now }) => was.net !== now.net || was.account !== now.account)
  if (!paid.length && !unpaid.length && !changed.length)
    refuse(`Nobody takes anything home for ${monthYear(month)}, so there is nothing to pay.`)
  const about = `Salary ${monthYear(month)}`
  // whoever sends that to the bank once more pays everything twice
  const [whole, was] = hasGoneOut ? ['Whole pay', 'Already paid'] : ['Amount', 'Before']
  const corrected = [
    {
      name: 'What changed',
      widths: [30, 30, 16, 24, 14, 14, 14, 40],
      head: ['Name', 'Bank or wallet', ROUTING, 'Number', whole, was, 'Difference', 'Account before'],
      rows: changed.length
        ? changed.map(({ name, bank, routing, account, net, was }) => [
            ...[name, bank, routing, account, net, was.net, net - was.net],
            account === was.account ? '' : [was.bank, was.account].filter(Boolean).join(', '),
          ])
        : [['Nothing: everybody is paid as they were before']],
    },
    {
      name: 'Everybody',
      widths: [30, 30, 16, 24, 14, 24],
      head: ['Name', 'Bank or wallet', ROUTING, 'Number', whole, 'Reference'],
      rows: [...paid, ...unpaid].map(({ name, bank, routing, account, net }) =>
        account
          ? [name, bank, routing, account, net, about]
          : [name, 'Without an account', '', '', net, about],
      ),
    },
  ]
  const first = [
    {
      name: 'Bank accounts',
      widths: [30, 30, 16, 24, 14, 24],
      head: ['Name', 'Bank and branch', ROUTING, 'Account number', 'Amount', 'Reference'],
      rows: paid
        .filter(({ bank }) => !isWallet(bank))
        .map(({ name, bank, routing, account, net }) => [name, bank, routing, account, net, about]),
    },
    {
      name: 'Wallets',
      widths: [30, 14, 24, 14, 24],
      head: ['Name', 'Wallet', 'Wallet number', 'Amount', 'Reference'],
      rows: paid
        .filter(({ bank }) => isWallet(bank))
        .map(({ name, bank, account, net }) => [name, bank, account, net, about]),
    },
    {
      name: 'Without an account',
      widths: [30, 14],
      head: ['Name', 'Amount'],
      rows: unpaid.map(({ name, net }) => [name, net]),
    },
  ]
  const sheets = (before.length ? corrected : first).filter(({ rows }) => rows.length)
  const bytes = workbook(sheets.map(({ head, rows, ...sheet }) => ({ ...sheet, rows: [head, ...rows] })))
  const withNumber = [...paid, ...before.filter(({ account, was }) => account || was.account)]
  return {
    file: {
      ...{ name: `Bank file ${month}.xlsx`, mime: XLSX, b64: Buffer.from(bytes).toString('base64') },
      unpaid: unpaid.length,
    },
    /** whose account numbers stand in it */
    shown: [...new Set(withNumber.map(({ person }) => person))],
  }
}

const ROUTING = 'Routing number'

/** Whose account numbers somebody saw with it stays known. */
export const noteBankFile = (call: ChangeCall, month: string, shown: string[]) =>
  logFileDisclosure(call, shown, 'Account number', `Bank file, ${monthYear(month)}`)

function payees(call: ReadCall, month: string) {
  const run = needRun(call, month)
  if (run.status !== 'approved') refuse('Approve this month first: until then its pay can change.')
  const payeeOf = payeeWith(call)
  const takenOff = new Map(run.takenOff?.map(one => [one.profile, one]))
  const lines = linesOf(call, run.id)
  const wasBefore = [...takenOff.values(), ...lines.flatMap(line => line.before ?? [])]
  // what the last approval added never went out, and what people have is of an earlier one
  const hasOlder = run.wasPaid?.yes === false && wasBefore.some(({ fixed }) => fixed.paid)
  const all = lines.map(line => {
    const held = takenOff.get(line.profile) ?? line.before
    const before = held?.fixed
    takenOff.delete(line.profile)
    const { paid = 0, net = netPay(line) } = line
    // a correction between may have paid them less, of money that they have all the same
    const had = heldOf(run, held) ?? 0
    const has = had - Math.max(0, paid - net)
    const was = hasOlder ? (paid > had ? has : had) : Math.max(before?.net ?? 0, has)
    return {
      ...payeeOf({ ...line, net }),
      was: before && payeeOf({ ...line, ...before, net: was }),
    }
  })
  const gone = [...takenOff.values()].flatMap(({ fixed, ...whose }) => {
    const was = payeeOf({ ...whose, ...fixed, net: hasOlder ? fixed.paid : fixed.net })
    return was.net ? { ...was, net: 0, was } : []
  })
  const toPay = all.filter(({ net }) => net > 0)
  return {
    paid: toPay.filter(({ account }) => account),
    unpaid: toPay.filter(({ account }) => !account),
    /** those whom an earlier approval paid, with what they have of it */
    before: [...all, ...gone].flatMap(({ was, ...now }) => (was ? { ...now, was } : [])),
    hasGoneOut: Boolean(run.wasPaid?.yes),
  }
}

function payeeWith(call: ReadCall) {
  const profiles = allProfiles(call)
  const shownOf = shownNumbers(call)
  type Payee = Pick<StoredLine, 'profile' | 'name' | 'net' | 'paidAs'>
  return ({ profile: id, name, net = 0, paidAs }: Payee) => {
    const profile = profiles.get(id) ?? refuseUnseen()
    const { bank, account, routing } = paidAs
      ? shownPaidAs(call, paidAs, 'whole')
      : { ...shownOf(profile), account: wholeNumbers(call, profile).account, routing: '' }
    const now = openPayNumbers(call, profile.person)
    return {
      ...{ name, bank, account, net: Math.max(0, net), person: profile.person || id },
      // of an account that is still theirs, as it was put right since; months approved earlier keep none
      routing: (now.account === account ? now.routing : routing) ?? '',
    }
  }
}

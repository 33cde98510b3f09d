import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { cashPay, netPay } from '../../../model/payroll/salary-line'
import { fromTaka, poisha, splitByWeight, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Profiles } from '../profiles/profile-records'
import { gratuityOf } from './approved-line'
import { Lines, Runs, type StoredLine, type StoredRun } from './month-records'
import { overpaidIn } from './overpaid'
import { currentRun, linesOf } from './runs'

/** Somebody has prepared this month here by now, or an earlier one since `first`, approved or not; what was voided counts nowhere. */
export const keepsSalaries = (call: ReadCall, month: string, first = '') =>
  Boolean(call.records(Runs).first({ month: { from: first, to: month }, status: { not: 'void' } }))

/** The version of each approved month: another one after each approval. */
export const approvedVersions = (call: ReadCall): ReadonlyMap<string, string> =>
  new Map(
    call
      .records(Runs)
      .find({ status: 'approved' })
      .map(run => [run.month, versionOf(run)]),
  )

export const approvedMonths = (call: ReadCall) => [...approvedVersions(call).keys()]

/** Nothing while the month isn't approved. */
export function approvedVersion(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  return run?.status === 'approved' ? versionOf(run) : undefined
}

const versionOf = ({ run, version, wasPaid }: StoredRun) =>
  `${run}.${version}${wasPaid?.isCorrected ? '.paid' : ''}`

/** What each person takes home of a month, in taka; nobody unless it is approved. */
export function approvedNets(call: ReadCall, month: string) {
  const months = keptNets(call)
  const nets = months.get(month) ?? netsOf(call, month)
  months.set(month, nets)
  return nets
}

/** Of the months that somebody asked for. */
const keptNets = keptWhile([Runs, Lines], () => new Map<string, ReturnType<typeof netsOf>>())

function netsOf(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  if (run?.status !== 'approved') return []
  return linesOf(call, run.id).map(line => ({ name: line.name, net: line.net ?? netPay(line) }))
}

/** What is owed of a month's salaries in taka, to people and of their tax; nothing unless they are approved. */
export function approvedDues(call: ReadCall, month: string) {
  const months = keptDues(call)
  const dues = months.get(month) ?? duesOf(call, month)
  months.set(month, dues)
  return dues
}

const keptDues = keptWhile([Runs, Lines], () => new Map<string, ReturnType<typeof duesOf>>())

function duesOf(call: ReadCall, month: string) {
  const { net = 0, tax = 0 } = approvedSalaries(call, month) ?? {}
  return { net, tax }
}

/** What a month's salaries come to in taka; nothing unless they are approved. */
export function approvedSalaries(call: ReadCall, month: string) {
  const run = currentRun(call, month)
  if (run?.status !== 'approved') return undefined
  const lines = linesOf(call, run.id)
  const overpaid = overpaidIn(run, lines).map(({ profile, amount }) => ({
    person: personOf(call, profile),
    amount,
  }))
  /** nobody's name where a line is tied to none */
  const ofEach = (amountOf: (line: StoredLine) => number) =>
    lines.flatMap(line => {
      const amount = amountOf(line)
      return amount ? { person: personOf(call, line.profile), amount } : []
    })
  return {
    version: versionOf(run),
    pay: sumOf(lines, cashPay),
    costs: costsOf(lines),
    tax: sumOf(lines, ({ tax }) => tax),
    /** kept back from people, and what the company adds to it */
    fund: sumOf(lines, ({ employeePf }) => employeePf),
    companyFund: sumOf(lines, ({ amounts }) => amounts.pf),
    /** what of that goes to the gratuity fund */
    gratuity: sumOf(lines, line => gratuityOf(call, line)),
    /** within the pay, and owed since their approval */
    incentives: sumOf(lines, ({ incentive = 0 }) => incentive),
    /** to be given back: what is within the pay, and what was paid before the month was put right */
    advances: [...ofEach(({ bonusSplit }) => bonusSplit.adv ?? 0), ...overpaid],
    loans: ofEach(({ loan }) => loan),
    /** what people take home, or already have */
    net: sumOf(lines, line => line.net ?? netPay(line)) + sumOf(overpaid, ({ amount }) => amount),
  }
}

const personOf = (call: ReadCall, profile: string) => call.records(Profiles).get(profile)?.person ?? ''

export type SalaryCost = 'salary' | 'fest' | 'perf' | 'comm' | 'fund'

/** What the company bears of each kind, by the departments with which it was approved; advances are no cost, nor is what Incentives booked. */
function costsOf(lines: StoredLine[]) {
  const costs = lines.flatMap(line => {
    const { fest = 0, perf = 0, comm = 0, adv = 0 } = line.bonusSplit
    const salary = cashPay(line) - fest - perf - comm - adv
    const ofKind = {
      salary,
      fest,
      perf,
      comm: comm - (line.incentive ?? 0),
      fund: line.amounts.pf,
    } satisfies Record<SalaryCost, number>
    const shares = line.alloc?.length ? line.alloc : [{ id: '', bp: 10_000 }]
    return (Object.keys(ofKind) as SalaryCost[]).flatMap(kind => {
      const parts = splitByWeight(
        fromTaka(ofKind[kind]),
        shares.map(({ bp }) => bp),
      )
      return shares.map(({ id: dept }, at) => ({ kind, dept, amount: parts[at] ?? poisha(0) }))
    })
  })
  return [...groupBy(costs, ({ kind, dept }) => `${kind} ${dept}`).values()].flatMap(([first, ...others]) =>
    first ? { ...first, amount: totalOf([first, ...others], ({ amount }) => amount) } : [],
  )
}

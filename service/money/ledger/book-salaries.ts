import { monthEnd, monthLater, monthYear, todayBd } from '../../../model/dates'
import { monthsOf } from '../../../model/periods'
import { fromTaka } from '../../../model/poisha'
import { answeredSalaries } from '../../compliance'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import {
  approvedMonths,
  approvedSalaries,
  approvedVersion,
  keepsSalaries,
  paysAnybody,
  type SalaryCost,
} from '../../payroll'
import { isClosed } from '../close/month-records'
import { partyOfPerson } from '../contacts/parties'
import { balances, netOf } from './balances'
import { bookedSalaries, isBooked, sourceOf, unbookedSalaries } from './booked-salaries'
import { Lines } from './ledger-records'
import { post, reverse } from './post'
import { countPaidAsCost, settlePaidBefore } from './settle-paid-before'
import { paidWithin, SALARY } from './settle-salaries'
import { tickPaidTasks } from './tick-paid-tasks'

/**
 * Keeps the books in step with approved salaries: each approval is booked once, and undone with it. What belongs to a
 * closed month is booked once that one is open again.
 */
export const bookSalaries = job<{ month: string }, Salaries>('money.salaries', {
  // thousands of lines are added up where nobody saves
  prepare: async (call, { month }) => approvedSalaries(call, month),
  run(call, { month }) {
    bookMonth(call, month, call.prepared)
    countPaidAsCost(call, month)
    // what a closed month owes isn't posted, and reopens its tasks all the same
    call.later(tickPaidTasks, null, { key: 'now' })
  },
})

/** The first day of the books says which months they hold. */
export function bookApprovedSalaries(call: ChangeCall) {
  for (const month of approvedMonths(call)) call.later(bookSalaries, { month }, { key: month })
}

type Salaries = ReturnType<typeof approvedSalaries>

export function bookMonth(call: ChangeCall, month: string, known?: Salaries) {
  const last = monthEnd(`${month}-01`)
  if (isBooked(call, month) || isClosed(call, last)) return
  const booked = bookedSalaries(call, month)
  if (booked) reverse(call, booked, 'The month’s salaries changed')
  const isOfNow = known?.version === approvedVersion(call, month)
  const salaries = isOfNow ? known : approvedSalaries(call, month)
  if (!salaries) return
  const { version, pay, costs, tax, fund, companyFund, gratuity, incentives, advances, loans, net } = salaries
  const owedBack = [...advances, ...loans.map(({ person, amount }) => ({ person, amount: -amount }))]
  const today = todayBd(call.now)
  post(
    call,
    {
      ...{ date: last < today ? last : today, shape: 'salary', dir: 'out', source: sourceOf(month) },
      ...{ what: `Salaries of ${monthYear(month)}`, amount: fromTaka(pay + companyFund), ref: version },
    },
    [
      ...costs.map(({ kind, dept, amount }) => ({ account: COSTS[kind], dept, net: amount })),
      // a cost since their approval
      { account: '2027', net: fromTaka(incentives) },
      { account: '2140', net: fromTaka(-tax) },
      { account: '2025', net: fromTaka(gratuity - fund - companyFund) },
      { account: '2026', net: fromTaka(-gratuity) },
      ...owedBack.map(({ person, amount }) => ({
        ...{ account: '1230', net: fromTaka(amount) },
        party: person && partyOfPerson(call, person, 'staff').id,
      })),
      { account: '2020', net: fromTaka(-net) },
    ],
  )
  settlePaidBefore(call, month)
}

const COSTS: Record<SalaryCost, string> = {
  ...{ salary: '6010', fest: '6011', perf: '6012', comm: '6013' },
  fund: '6015',
}

const ANY = '9999-12'

/**
 * A month goes without salaries that are paid here: somebody prepared them, or those of the month before. Until there is
 * a first sheet, whatever people are paid tells it, unless the books have it already: a sheet would make it a cost twice.
 * What came before that one was paid elsewhere.
 */
export function lacksSalaries(call: ReadCall, month: string) {
  if (approvedVersion(call, month)) return false
  if (keepsSalaries(call, month, monthLater(month, -1))) return true
  const runsNone = keepsSalaries(call, ANY) || answeredSalaries(call) === false
  return !runsNone && paysAnybody(call, month) && !isAccrued(call, month) && !isPaidAsCost(call, month)
}

/** Whose costs lack their salaries: nobody approved them yet, or their month was closed by then. */
export function monthsWithoutSalaries(call: ReadCall, from: string, to: string) {
  const unbooked = unbookedSalaries(call)
  return monthsOf(from, to).filter(month => unbooked.includes(month) || lacksSalaries(call, month))
}

/** By a journal: what is paid before its month has a sheet belongs to that one once it is approved. */
const isAccrued = (call: ReadCall, month: string) =>
  netOf(balances(call, { accounts: [SALARY], from: month, to: month }).filter(({ cash }) => !cash)) > 0

const isPaidAsCost = (call: ReadCall, month: string) =>
  call.records(Lines).sum('net', {
    account: SALARY,
    date: { from: `${month}-01`, to: paidWithin(month).to },
  }) > 0

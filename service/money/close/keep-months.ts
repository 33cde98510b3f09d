import { addDays, monthYear, todayBd } from '../../../model/dates'
import type { WeeklyChores } from '../../../model/money/close'
import { isCashBox } from '../../../model/money/place'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { nextMorning } from '../../kernel/next-morning'
import { notify } from '../../notify'
import { whoMay } from '../../people'
import { booksOf } from '../books'
import { Balances } from '../ledger/ledger-records'
import { tickPaidTasks } from '../ledger/tick-paid-tasks'
import { Places } from '../places/place-records'
import { heldOn, lastChecks } from '../places/seen-places'
import { closeFully, runClose } from './close-month'
import { spanOf } from './close-todo'
import { MonthEvents, Months } from './month-records'
import { closeMonths } from './seen-months'
import { choresOfToday, remindOfChores } from './weekly-chores'

const DAYS_TO_SETTLE = 15

/** Each morning: reminds of the week's chores, locks months that are settled, and closes reopened ones again. */
export const keepMonths = job<null, WeeklyChores | undefined>('money.months', {
  // ten years of books are read for it: nobody who saves waits meanwhile
  prepare: async call => call.company.db.snapshot(() => choresOfToday(call)),
  run(call) {
    call.later(keepMonths, null, { at: nextMorning(call.now), key: 'daily' })
    const { state } = booksOf.get(call)
    if (state === 'off') return
    // also for tasks that came later than their payment
    call.later(tickPaidTasks, null, { key: 'now' })
    if (call.prepared) remindOfChores(call, call.prepared)
    if (state !== 'final') return
    closeAgain(call)
    lockSettled(call)
  },
})

function closeAgain(call: ChangeCall) {
  const reopened = call
    .records(Months)
    .find({ status: { in: ['open', 'soft_closed'] } })
    .filter(({ closesAgain }) => closesAgain && closesAgain <= call.now.toISOString())
  for (const { id } of reopened) {
    const wasRefused = call.records(MonthEvents).find({ month: id }).at(-1)?.kind === 'close_refused'
    if (closeFully(call, id, 'reclosed').ok || wasRefused) continue
    notify(call, {
      ...{ to: whoMay(call, 'acc.close.run'), kind: 'review', event: 'money.open' },
      ...{ link: 'money.close', params: { id } },
      text: `${monthYear(id)} was to close again today, and something is left to do first`,
    })
  }
}

/** Only the next one to close, and none that somebody opened again. */
function lockSettled(call: ChangeCall) {
  const { next, months } = closeMonths(call)
  const month = months.find(({ id }) => id === next)
  if (month?.status !== 'open') return
  const history = call.records(MonthEvents).find({ month: next })
  if (history.some(({ kind }) => kind === 'unlocked' || kind === 'reopened')) return
  const isPast = addDays(spanOf(next).to, DAYS_TO_SETTLE) <= todayBd(call.now)
  if (isPast && everyBalanceMatches(call, next)) runClose(call, next, 'soft')
}

/** Whether each account through which money moved has a later balance, and the books agree with it. */
function everyBalanceMatches(call: ReadCall, month: string) {
  const checks = lastChecks(call)
  return call
    .records(Places)
    .find()
    .filter(({ id, kind }) => !isCashBox(kind) && call.records(Balances).count({ place: id, month }))
    .every(({ id, currency }) => {
      const check = checks.get(id)
      if (!check || check.asOf < spanOf(month).to) return false
      return check.balance === heldOn(call, { id, currency }, check.asOf)
    })
}

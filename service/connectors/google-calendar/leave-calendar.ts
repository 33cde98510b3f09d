import { type ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { job } from '../../kernel/job'
import { Declined } from '../../kernel/outside/ask-service'
import type { Sealed } from '../../kernel/store/seal'
import { type EventPlace, googleCalendar, renew, withdraw } from './google'
import { googleAccount, InterviewEvents } from './google-records'
import { isFinal } from './in-calendar'

/** Nobody holds the interviews of a deleted company: those to come go from all calendars, and then its way in there. */
export function leaveCalendar(call: ReadCall) {
  const refresh = connectionTo(call, 'gcal')?.secrets?.refresh
  const opens = refresh && call.unseal(refresh)
  const { account, notifyGuests } = googleAccount.get(call)
  const events = call
    .records(InterviewEvents)
    .find({ account })
    .filter(({ until }) => until > call.now.toISOString())
    .map(({ calendar, event }) => ({ calendar, event }))
  return (instead: ChangeCall) => {
    if (!opens) return
    const left = { account, events, tell: notifyGuests, token: instead.seal(opens) }
    instead.later(removeEvents, left, { key: String(call.company.number) })
  }
}

interface Left {
  account: string
  token: Sealed
  events: EventPlace[]
  tell: boolean
}

export const removeEvents = job<Left>('gcal.leave', {
  always: true,
  async prepare(call, { token, events, tell }) {
    try {
      const calendar = googleCalendar(call, (await renew(call, call.unseal(token))).token)
      for (const event of events) await calendar.remove(event, tell).catch(unlessFinal)
    } catch (error) {
      unlessFinal(error)
    }
  },
  run: (call, { account, token }) => call.later(withdrawAccess, { account, token }, { key: account }),
})

/** Also where somebody deleted the event at Google, or ended the access. */
function unlessFinal(error: unknown) {
  if (!isFinal(error)) throw error
}

export const withdrawAccess = job<{ account: string; token: Sealed }>('gcal.withdraw', {
  always: true,
  async prepare(call, { account, token }) {
    if (isStillUsed(call, account)) return
    await withdraw(call, call.unseal(token)).catch(error => {
      // what Google no longer knows is withdrawn already
      if (!(error instanceof Declined) || error.status !== 400) throw error
    })
  },
  run() {},
})

/** Google ends the access for all who connected the same account at once. */
function isStillUsed({ company, office, now }: ReadCall, account: string) {
  const { accounts, companies, settings } = office
  const inside = (number: number) => {
    const found = companies.get(number)
    return found && new ReadCall(found, office, now)
  }
  const isConnected = (number: number) => {
    const call = inside(number)
    // of one whose folder is missing, what was known counts
    return !call || Boolean(connectionTo(call, 'gcal') && googleAccount.get(call).account === account)
  }
  const known = accounts.outlines().filter(({ calendarAccount }) => calendarAccount === account)
  if ([company.number, ...known.map(({ number }) => number)].some(isConnected)) return true
  // the last to take interviews of a deleted company out of it ends the access then
  const operators = settings.operators.flatMap(email => accounts.companiesOf(email))
  return operators.some(number =>
    inside(number)
      ?.waiting(removeEvents)
      .some(left => left.account === account),
  )
}

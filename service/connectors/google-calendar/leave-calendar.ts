import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { job } from '../../kernel/job'
import type { Sealed } from '../../kernel/store/seal'
import { withdrawAccess } from './account'
import { type EventPlace, googleCalendar, renew } from './google'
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

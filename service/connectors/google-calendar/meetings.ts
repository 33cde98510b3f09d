import { randomUUID } from 'node:crypto'
import { setTimeout as wait } from 'node:timers/promises'
import type { GcalTest } from '../../../model/connectors/google-calendar'
import type { ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { refuse } from '../../kernel/refusal'
import type { EventPlace, GoogleCalendar, GoogleEvent } from './google'
import { googleAccount } from './google-records'
import { asked, inCalendar } from './in-calendar'

/** Google takes letters and digits of its own choice; these are among them. */
export const newEventId = () => randomUUID().replaceAll('-', '')

/** Asks Google for a meeting link; each wants a number of its own. */
export const newMeeting = () => ({
  conferenceData: {
    createRequest: { requestId: randomUUID(), conferenceSolutionKey: { type: 'hangoutsMeet' } },
  },
})

export const timesOf = (from: number, to: number) => ({
  start: { dateTime: new Date(from).toISOString(), timeZone: 'Asia/Dhaka' },
  end: { dateTime: new Date(to).toISOString(), timeZone: 'Asia/Dhaka' },
})

const LOOKS = 4
const A_SECOND = 1_000

/** The event once its meeting link is there, which can take a moment; as it is where that takes longer. */
export async function withMeeting(calendar: GoogleCalendar, place: EventPlace, event: GoogleEvent) {
  let found = event
  for (let look = 1; found.isPending && look <= LOOKS; look++) {
    await wait(A_SECOND)
    found = await calendar.read(place)
  }
  return found
}

const MINUTE = 60_000

/** Whether calls can open a meeting of their own. */
export const opensMeetings = (call: ReadCall) => Boolean(connectionTo(call, 'gcal'))

/** A meeting that begins now, for whoever gets its link. */
export async function openMeeting(call: ReadCall) {
  const place = { calendar: googleAccount.get(call).calendarId, event: newEventId() }
  const from = call.now.getTime()
  const fields = { summary: 'Call from VexoKX', ...timesOf(from, from + 60 * MINUTE), ...newMeeting() }
  const meetLink = await asked(
    inCalendar(call, async calendar => {
      const { meetLink } = await withMeeting(calendar, place, await calendar.add(place, fields, false))
      if (!meetLink) await calendar.remove(place, false)
      return meetLink
    }),
  )
  return meetLink || refuse('Google made no meeting link. Try again in a minute.')
}

/** Makes an event that nobody is invited to, and deletes it again. */
export async function tryCalendar(call: ReadCall): Promise<Omit<GcalTest, 'status'>> {
  const { calendarId, meet } = googleAccount.get(call)
  const place = { calendar: calendarId, event: newEventId() }
  const from = call.now.getTime() + 15 * MINUTE
  const fields = {
    summary: 'Test from VexoKX',
    ...timesOf(from, from + 15 * MINUTE),
    ...(meet && newMeeting()),
  }
  const began = performance.now()
  return asked(
    inCalendar(call, async calendar => {
      const made = await withMeeting(calendar, place, await calendar.add(place, fields, false))
      const deleted = await calendar.remove(place, false).then(
        () => true,
        () => false,
      )
      const ms = Math.round(performance.now() - began)
      return { ms, deleted, meet, meetLink: made.meetLink, htmlLink: made.page }
    }),
  )
}

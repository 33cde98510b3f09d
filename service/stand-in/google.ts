/*
 * Plays Google's sign-in and calendar from memory. A request comes in as method, path and body,
 * and answer picks the reply: tokens first, then the calendars, then single events. Events live in
 * one map that is also handed out, so a test can look into it, and isWithdrawn turns the account
 * off midway. Tokens are given out but never checked.
 */
import { randomUUID } from 'node:crypto'
import { part, textAt } from '../kernel/outside/loose'
import type { FakeAnswer } from './social-networks'

const ACCOUNT = 'hr@padma.example'
const CALENDARS = [
  { id: ACCOUNT, summary: ACCOUNT, primary: true, accessRole: 'owner' },
  { id: 'hiring@group.calendar.example', summary: 'Hiring', accessRole: 'writer' },
]

const SCOPE = 'openid https://www.googleapis.com/auth/calendar.events'
/**
 * The status stands both on the answer and inside its body, and the reason both as message and in
 * the list of errors.
 */
const gone = (status: number, reason: string): FakeAnswer => ({
  status,
  body: { error: { code: status, message: reason, errors: [{ reason }] } },
})

/** Google's sign-in and calendar, as far as we use them. It keeps the events, as the real one does. */
export function fakeGoogle() {
  const events = new Map<string, Record<string, unknown>>()
  // answer reads person and isWithdrawn from this object at each request, so a change made by a
  // test counts from the next one.
  const google = {
    events,
    /** who signs in there */
    person: { email: ACCOUNT, email_verified: true, name: 'Sadia Afrin' },
    /** as after a new password: it gives no more tokens */
    isWithdrawn: false,

    answer(method: string, path: string, body: unknown): FakeAnswer {
      if (path.startsWith('/token')) {
        if (google.isWithdrawn) return { status: 400, body: { error: 'invalid_grant' } }
        // Only the exchange of a code brings the refresh token and the id token; a renewal gets
        // just a new access token, as spreading false adds nothing.
        const isFirst = String(body).includes('authorization_code')
        const claims = Buffer.from(JSON.stringify(google.person)).toString('base64url')
        const first = { refresh_token: 'google-refresh', id_token: `head.${claims}.signature`, scope: SCOPE }
        return { body: { access_token: 'google-token', expires_in: 3599, ...(isFirst && first) } }
      }
      if (path.startsWith('/revoke')) return {}
      if (google.isWithdrawn) return gone(401, 'authError')
      if (path.includes('/calendarList')) return { body: { items: CALENDARS } }
      // “/calendars/a%40b/events/e1?x=1” gives a%40b and e1. A new event has no id in its path, so
      // it is taken from the body.
      const [, calendar = '', id = textAt(body, 'id')] =
        /\/calendars\/([^/]+)\/events\/?([^?]+)?/.exec(path) ?? []
      const place = `${decodeURIComponent(calendar)}/${id}`
      const known = events.get(place)
      // A cancelled event stays in the map, so its id can't be used again: 409.
      if (method === 'POST') return known ? gone(409, 'duplicate') : keep(place, id, body)
      if (!known) return gone(404, 'notFound')
      if (method === 'GET') return { body: known }
      if (method === 'PATCH') return keep(place, id, body)
      // What is left is a delete. The first marks the event cancelled and answers 204, a second
      // gets 410.
      if (known.status === 'cancelled') return gone(410, 'deleted')
      events.set(place, { ...known, status: 'cancelled' })
      return { status: 204 }
    },
  }
  return google

  function keep(place: string, id: string, body: unknown): FakeAnswer {
    const before = events.get(place)
    // Asking for a link makes a new one, null drops it, and leaving conferenceData out keeps the
    // one from before.
    const asksForLink = Boolean(part(body, 'conferenceData.createRequest'))
    const dropsLink = part(body, 'conferenceData') === null
    const hangoutLink = asksForLink
      ? `https://meet.google.com/${randomUUID().slice(0, 3)}-fake-xyz`
      : dropsLink
        ? undefined
        : before?.hangoutLink
    const page = `https://www.google.com/calendar/event?eid=${id}`
    // Later parts win: the body changes what was kept, but never the two links. The merge is
    // shallow, so a nested object is replaced whole.
    const event = { status: 'confirmed', ...before, ...(body as object), htmlLink: page, hangoutLink }
    events.set(place, event)
    return { body: event }
  }
}

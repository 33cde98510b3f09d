/*
 * Asks Google on behalf of one account: for its sign-in, its tokens, and its calendars with their
 * events. The code that comes back from `signInPage` goes through `openAccount`, and the token
 * from there or from `renew` into `googleCalendar`, whose methods send it along through one `ask`.
 * No token is kept or renewed here on its own: a refusal reaches the caller, who gets a new token
 * and builds the calendar anew.
 */
import { askOutside, type Sent } from '../../kernel/outside/ask-service'
import {
  type AtOffice,
  askForGoogleTokens,
  GOOGLE,
  googleAddresses,
  googlePersonIn,
  googleSignIn,
  openGoogleCode,
} from '../../kernel/outside/google'
import { listAt, part, textAt } from '../../kernel/outside/loose'
import { type Opened, openedIn } from '../../kernel/outside/tokens'

/** Events are all that we write; the calendars are read to choose one. */
const EVENTS = 'https://www.googleapis.com/auth/calendar.events'
const SCOPES = ['openid', 'email', EVENTS, 'https://www.googleapis.com/auth/calendar.calendarlist.readonly']

export const signInPage = (at: AtOffice, asked: { state: string; challenge: string }) =>
  googleSignIn(at, {
    ...{ ...asked, scope: SCOPES.join(' ') },
    // without both, Google gives no token that lasts
    ...{ access_type: 'offline', prompt: 'consent' },
  })

/**
 * The `verifier` has to belong to the `challenge` that `signInPage` sent, or Google refuses the
 * code.
 */
export async function openAccount(at: AtOffice, signedIn: { code: string; verifier: string }) {
  const answer = await openGoogleCode(at, signedIn)
  return {
    opened: openedIn(answer),
    account: googlePersonIn(answer).email,
    // people can untick single permissions
    mayWrite: textAt(answer, 'scope').split(' ').includes(EVENTS),
  }
}

export const renew = async (at: AtOffice, refresh_token: string): Promise<Opened> =>
  openedIn(await askForGoogleTokens(at, { grant_type: 'refresh_token', refresh_token }))

/** Google forgets that the account ever let us in. */
export const withdraw = (at: AtOffice, token: string) =>
  askOutside(GOOGLE, `${googleAddresses(at).tokens}/revoke`, { form: { token } })

export interface EventPlace {
  calendar: string
  event: string
}

/** An event as Google keeps it; a deleted one is `cancelled`. */
export interface GoogleEvent {
  status: string
  meetLink: string
  /** its meeting link is still being made */
  isPending: boolean
  page: string
}

export type GoogleCalendar = ReturnType<typeof googleCalendar>

/** The calendars of an account, for whoever has its token. */
export function googleCalendar(at: AtOffice, token: string) {
  // The headers come after `sent`, so nothing passed in can replace the token.
  const ask = async (path: string, sent: Sent = {}) =>
    (
      await askOutside(GOOGLE, googleAddresses(at).calendar + path, {
        ...sent,
        headers: { authorization: `Bearer ${token}` },
      })
    ).answer
  // Calendar ids are often e-mail addresses, so they're encoded before they go into a path.
  const events = (calendar: string) => `/calendars/${encodeURIComponent(calendar)}/events`
  // Without `conferenceDataVersion=1` Google ignores what an event says of its meeting, and makes
  // no link.
  const telling = (tell: boolean) => `?sendUpdates=${tell ? 'all' : 'none'}&conferenceDataVersion=1`

  return {
    async calendars() {
      const found: unknown[] = []
      let pageToken = ''
      // The first page is asked for with an empty token, and a page that names no next one ends
      // the loop. The limit is checked between pages: four full ones of 250 reach 1000, and a
      // fifth isn't asked for.
      do {
        const asked = new URLSearchParams({ minAccessRole: 'writer', maxResults: '250', pageToken })
        const page = await ask(`/users/me/calendarList?${asked}`)
        found.push(...listAt(page, 'items'))
        pageToken = textAt(page, 'nextPageToken')
      } while (pageToken && found.length < MOST_CALENDARS)
      return found.map(one => ({
        ...{ id: textAt(one, 'id'), name: textAt(one, 'summary') },
        primary: part(one, 'primary') === true,
      }))
    },
    read: async ({ calendar, event }: EventPlace) =>
      eventIn(await ask(`${events(calendar)}/${encodeURIComponent(event)}`)),
    // The id is ours, not Google's: a second try with it is refused as a duplicate instead of
    // making another event.
    add: async ({ calendar, event: id }: EventPlace, fields: object, tell: boolean) =>
      eventIn(await ask(events(calendar) + telling(tell), { json: { id, ...fields } })),
    // A PATCH leaves fields that aren't in `json` as they are.
    change: async ({ calendar, event }: EventPlace, json: object, tell: boolean) =>
      eventIn(await ask(`${events(calendar)}/${event}${telling(tell)}`, { method: 'PATCH', json })),
    // An event that is already gone is refused by Google, and that refusal is the caller's to
    // judge.
    async remove({ calendar, event }: EventPlace, tell: boolean) {
      await ask(`${events(calendar)}/${event}${telling(tell)}`, { method: 'DELETE' })
    },
  }
}

const MOST_CALENDARS = 1000

const eventIn = (answer: unknown): GoogleEvent => ({
  ...{ status: textAt(answer, 'status'), meetLink: textAt(answer, 'hangoutLink') },
  isPending: textAt(answer, 'conferenceData.createRequest.status.statusCode') === 'pending',
  page: textAt(answer, 'htmlLink'),
})

import type { ReadCall } from '../../kernel/call'
import { askOutside, type Sent } from '../../kernel/outside/ask-service'
import { listAt, part, textAt } from '../../kernel/outside/loose'
import { type Opened, openedIn } from '../../kernel/outside/tokens'
import { refuse } from '../../kernel/refusal'

const SERVICE = {
  name: 'Google',
  faultIn: (answer: unknown) =>
    textAt(answer, 'error.message') || textAt(answer, 'error_description') || textAt(answer, 'error'),
}

/** Events are all that we write; the calendars are read to choose one. */
const EVENTS = 'https://www.googleapis.com/auth/calendar.events'
const SCOPES = ['openid', 'email', EVENTS, 'https://www.googleapis.com/auth/calendar.calendarlist.readonly']

type Office = Pick<ReadCall, 'office'>

export const googleKeys = ({ office }: Office) => office.settings.networkApps.get('google')

/** Google's own addresses, or where the operator says. */
function addresses({ office }: Office) {
  const own = office.settings.outside('google')
  return {
    signIn: own ?? 'https://accounts.google.com',
    tokens: own ?? 'https://oauth2.googleapis.com',
    calendar: `${own ?? 'https://www.googleapis.com'}/calendar/v3`,
  }
}

export function signInPage(at: Office, asked: { back: string; state: string; challenge: string }) {
  const { id } = googleKeys(at) ?? refuseWithoutKeys()
  return `${addresses(at).signIn}/o/oauth2/v2/auth?${new URLSearchParams({
    ...{ client_id: id, redirect_uri: asked.back, state: asked.state, response_type: 'code' },
    ...{ scope: SCOPES.join(' '), code_challenge: asked.challenge, code_challenge_method: 'S256' },
    // without both, Google gives no token that lasts
    ...{ access_type: 'offline', prompt: 'consent' },
  })}`
}

export async function openAccount(at: Office, signedIn: { code: string; back: string; verifier: string }) {
  const answer = await askForTokens(at, {
    ...{ grant_type: 'authorization_code', code: signedIn.code },
    ...{ redirect_uri: signedIn.back, code_verifier: signedIn.verifier },
  })
  return {
    opened: openedIn(answer),
    account: accountIn(textAt(answer, 'id_token')),
    // people can untick single permissions
    mayWrite: textAt(answer, 'scope').split(' ').includes(EVENTS),
  }
}

export const renew = async (at: Office, refresh_token: string): Promise<Opened> =>
  openedIn(await askForTokens(at, { grant_type: 'refresh_token', refresh_token }))

async function askForTokens(at: Office, form: Record<string, string>) {
  const { id, secret } = googleKeys(at) ?? refuseWithoutKeys()
  const signed = { ...form, client_id: id, client_secret: secret }
  return (await askOutside(SERVICE, `${addresses(at).tokens}/token`, { form: signed })).answer
}

const refuseWithoutKeys = () => refuse("Google sign-in isn't set up on this server yet.")

/** It came from Google itself, so nobody else can have written it. */
function accountIn(idToken: string) {
  const [, claims = ''] = idToken.split('.')
  return textAt(JSON.parse(Buffer.from(claims, 'base64url').toString() || '{}'), 'email')
}

/** Google forgets that the account ever let us in. */
export const withdraw = (at: Office, token: string) =>
  askOutside(SERVICE, `${addresses(at).tokens}/revoke`, { form: { token } })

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
export function googleCalendar(at: Office, token: string) {
  const ask = async (path: string, sent: Sent = {}) =>
    (
      await askOutside(SERVICE, addresses(at).calendar + path, {
        ...sent,
        headers: { authorization: `Bearer ${token}` },
      })
    ).answer
  const events = (calendar: string) => `/calendars/${encodeURIComponent(calendar)}/events`
  const telling = (tell: boolean) => `?sendUpdates=${tell ? 'all' : 'none'}&conferenceDataVersion=1`

  return {
    async calendars() {
      const found: unknown[] = []
      let pageToken = ''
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
    add: async ({ calendar, event: id }: EventPlace, fields: object, tell: boolean) =>
      eventIn(await ask(events(calendar) + telling(tell), { json: { id, ...fields } })),
    change: async ({ calendar, event }: EventPlace, json: object, tell: boolean) =>
      eventIn(await ask(`${events(calendar)}/${event}${telling(tell)}`, { method: 'PATCH', json })),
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

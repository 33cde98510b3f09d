import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo, disconnect } from '../../kernel/connections'
import { Declined, OutsideFault } from '../../kernel/outside/ask-service'
import { listAt, textAt } from '../../kernel/outside/loose'
import { isStale, keepTokens } from '../../kernel/outside/tokens'
import { noteDown } from '../../kernel/perform'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { withRole } from '../../people'
import { type GoogleCalendar, googleCalendar, renew } from './google'
import { googleAccount } from './google-records'

/**
 * Works in the connected account, for as long as that takes, and notes how it went. A new token is kept before anything is
 * asked with it; once Google gives none, the connection is over.
 */
export async function inCalendar<Found>(
  call: ReadCall,
  work: (calendar: GoogleCalendar) => Promise<Found>,
): Promise<Found> {
  try {
    let token = isStale(call, 'gcal') ? await freshToken(call) : presentToken(call)
    const found = await work(googleCalendar(call, token)).catch(async error => {
      if (!(error instanceof Declined) || error.status !== 401) throw error
      token = await freshToken(call)
      return work(googleCalendar(call, token))
    })
    note(call, change => {
      googleAccount.save(change, { lastUsedAt: call.now.toISOString(), lastError: '', lastErrorAt: '' })
    })
    return found
  } catch (error) {
    const lastError = saidBy(error)
    note(call, change => {
      if (isWithdrawn(error)) breakOff(change)
      googleAccount.save(change, { lastError, lastErrorAt: call.now.toISOString() })
    })
    throw error
  }
}

const connection = (call: ReadCall) =>
  connectionTo(call, 'gcal') ?? refuse('Google Calendar isn’t connected. Connect it under Connectors.')

const presentToken = (call: ReadCall) => call.unseal(connection(call).token)

async function freshToken(call: ReadCall) {
  const { secrets } = connection(call)
  const opened = await renew(call, secrets?.refresh ? call.unseal(secrets.refresh) : '')
  note(call, change => void keepTokens(change, 'gcal', opened))
  return opened.token
}

/** Nothing is noted of a connection that somebody ended meanwhile. */
const note = (call: ReadCall, work: (change: ChangeCall) => void) =>
  noteDown(call, 'connectors.gcal', change => {
    if (connectionTo(change, 'gcal')) work(change)
  })

/** Somebody took the access back at Google, or their password is another one. */
const isWithdrawn = (fault: unknown) =>
  fault instanceof Declined && textAt(fault.answer, 'error') === 'invalid_grant'

function breakOff(call: ChangeCall) {
  disconnect(call, 'gcal')
  googleAccount.save(call, { brokenAt: call.now.toISOString() })
  notify(call, {
    ...{ to: withRole(call, 'admin'), by: '', kind: 'due', event: 'connectors.calendar' },
    text: 'Interviews no longer go into Google Calendar, as Google ended the connection: connect it again',
    link: 'settings.connectors',
  })
}

/** It will be the same the next time: Google understood, and says no. */
export const isFinal = (fault: unknown) =>
  fault instanceof Declined && fault.status >= 400 && fault.status !== 429 && !isTooMuch(fault)

const TOO_MUCH = ['rateLimitExceeded', 'userRateLimitExceeded', 'quotaExceeded']
const isTooMuch = ({ answer }: Declined) =>
  TOO_MUCH.includes(textAt(listAt(answer, 'error.errors')[0], 'reason'))

/** For whoever waits for it on a page. */
export const asked = <Found>(work: Promise<Found>): Promise<Found> =>
  work.catch(error => {
    if (error instanceof OutsideFault || isTimeout(error)) return refuse(saidBy(error))
    throw error
  })

const isTimeout = (error: unknown) => error instanceof Error && error.name === 'TimeoutError'

const saidBy = (error: unknown) =>
  isWithdrawn(error)
    ? 'Google ended the connection. Connect Google Calendar again.'
    : error instanceof OutsideFault
      ? error.message
      : 'Google didn’t answer. Try again in a while.'

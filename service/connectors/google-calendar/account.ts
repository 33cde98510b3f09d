import { outranks } from '../../../model/access'
import {
  GCAL_ERRORS,
  type GcalError,
  type GcalOptions,
  type GcalState,
} from '../../../model/connectors/google-calendar'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo, disconnect } from '../../kernel/connections'
import { OutsideFault } from '../../kernel/outside/ask-service'
import { CANDIDATE_BACK, CANDIDATE_STATE, googleKeys } from '../../kernel/outside/google'
import { claimIn, endSignIn, leaveToSignIn, signInOf } from '../../kernel/outside/sign-in'
import { keepTokens } from '../../kernel/outside/tokens'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { everyone, withRole } from '../../people'
import { catchUp } from './follow-interviews'
import { openAccount, signInPage } from './google'
import { FIRST_OPTIONS, googleAccount, InterviewEvents } from './google-records'
import { withdrawAccess } from './leave-calendar'

export function gcalState(call: ReadCall): GcalState {
  const { rev: _rev, connectedBy, ...known } = googleAccount.get(call)
  const connected = Boolean(connectionTo(call, 'gcal'))
  const broken = !connected && known.brokenAt !== ''
  return {
    ...{ ...known, ready: Boolean(googleKeys(call)), connected, broken },
    account: connected || broken ? known.account : '',
    connectedBy: connectedBy && everyone(call).nameOf(connectedBy),
  }
}

export const startConnecting = (call: ChangeCall) => {
  if (!googleKeys(call)) refuse(GCAL_ERRORS.setup)
  return { url: signInPage(call, leaveToSignIn(call, 'google')) }
}

/** Back from Google, nobody is known yet: the page in the app finishes it with what came along. */
export function comeBack(origin: string, query: URLSearchParams) {
  if (query.get('state')?.startsWith(CANDIDATE_STATE)) return `${origin}${CANDIDATE_BACK}?${query}`
  const claim = claimIn(query)
  const said = query.get('error')
  const why: GcalError = said ? (said === 'access_denied' ? 'cancelled' : 'google') : 'state'
  const params: Record<string, string> = claim && !said ? { gcal: 'ok', claim } : { gcal: 'failed', why }
  return `${origin}/?${new URLSearchParams({ go: 'settings.connectors', ...params })}`
}

type Account = Awaited<ReturnType<typeof openAccount>>

export async function openWithClaim(call: ReadCall, claim: string): Promise<Account> {
  const { code, verifier } = signInOf(call, claim, ['google'])
  const account = await openAccount(call, { code, verifier }).catch(error => {
    if (error instanceof OutsideFault) return refuse(GCAL_ERRORS.google)
    throw error
  })
  if (!account.mayWrite) refuse(GCAL_ERRORS.scope)
  if (!account.opened.refresh || !account.account) refuse(GCAL_ERRORS.google)
  return account
}

/** Whatever interviews are to come then stand in its calendar as well. */
export function keepAccount(call: ChangeCall, claim: string, { opened, account }: Account) {
  endSignIn(call, signInOf(call, claim, ['google']).id)
  const before = googleAccount.get(call)
  if (before.account !== account) withdrawLater(call)
  // nothing of the account before opens this one
  if (connectionTo(call, 'gcal')) disconnect(call, 'gcal')
  keepTokens(call, 'gcal', opened)
  googleAccount.save(call, {
    ...{ account, connectedBy: call.me.id, connectedAt: call.now.toISOString() },
    ...{ brokenAt: '', lastUsedAt: '', lastError: '', lastErrorAt: '' },
    // another account has other calendars
    ...(before.account !== account && { calendarId: FIRST_OPTIONS.calendarId }),
  })
  catchUp(call)
  return gcalState(call)
}

export function saveOptions(call: ChangeCall, options: Partial<GcalOptions>) {
  if (!connectionTo(call, 'gcal')) refuse('Google Calendar isn’t connected any more. Connect it again.')
  googleAccount.save(call, options)
  // what the calendar before didn't take goes into this one
  if (options.calendarId) catchUp(call)
  return gcalState(call)
}

export function endConnection(call: ChangeCall) {
  withdrawLater(call)
  if (connectionTo(call, 'gcal')) disconnect(call, 'gcal')
  googleAccount.save(call, { connectedBy: '', connectedAt: '', brokenAt: '', lastError: '', lastErrorAt: '' })
  return gcalState(call)
}

/** Interviews name candidates: they don't go on into the own account of somebody who no longer works with them. */
export function followWhoConnected(call: ChangeCall, person: string) {
  const { account, connectedBy } = googleAccount.get(call)
  const connector = connectedBy === person && connectionTo(call, 'gcal') && call.member(person)
  if (!connector || (connector.signIn && outranks(connector.role, 'admin'))) return
  // of somebody who was erased, nobody knows any more whether it was theirs
  if (connector.email && account.toLowerCase() !== connector.email) return
  endConnection(call)
  notify(call, {
    ...{ to: withRole(call, 'admin'), by: '', kind: 'due', event: 'connectors.calendar', about: person },
    text: `Interviews no longer go into Google Calendar, as ${everyone(call).nameOf(person)}, who connected it, no longer looks after it: connect an account of the company`,
    link: 'settings.connectors',
  })
}

/** Its address is that of somebody who is erased; what stands in it is out of reach by now. */
export function forgetOwnAccount(call: ChangeCall, person: string) {
  const { email = '' } = call.member(person) ?? {}
  const { account, connectedBy } = googleAccount.get(call)
  if (account.toLowerCase() === email) {
    // a colleague connected it since, as one of the company
    if (connectedBy && connectedBy !== person) return
    googleAccount.save(call, { account: '' })
  }
  const events = call.records(InterviewEvents)
  for (const { id } of events.find({ account: email })) events.erase(id)
}

/** The access is gone here at once; Google hears of it as soon as it can be reached. */
function withdrawLater(call: ChangeCall) {
  const { token, secrets } = connectionTo(call, 'gcal') ?? {}
  const { account } = googleAccount.get(call)
  if (token) call.later(withdrawAccess, { account, token: secrets?.refresh ?? token }, { key: account })
}

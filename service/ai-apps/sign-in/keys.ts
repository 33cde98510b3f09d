import { createHash, timingSafeEqual } from 'node:crypto'
import type { ServiceAnswer, ServiceMessage } from '../../../model/kernel/service-message'
import { APP_KEY } from '../../kernel/app-keys'
import type { ChangeCall } from '../../kernel/call'
import { isPaused, PAUSED } from '../../kernel/company-state'
import { hashOf } from '../../kernel/ids'
import type { OuterCall } from '../../kernel/outer-call'
import { changePrivateKey, findPrivateKey, makePrivateKey, takePrivateKey } from '../../kernel/private-keys'
import type { Rec } from '../../kernel/store/kind'
import { endConnection, endUnused, RENEWAL } from '../connections'
import { mayConnect } from '../limits'
import { Clients, type Connection, Connections } from '../records'
import { type Allowed, CODE } from './consent'
import { answer, fault, isOurs } from './standard'

/** Seconds that a key opens the service for, before the app asks for the next. */
const KEY_SECONDS = 3600
/** An app that nobody used for so long has to sign in again. */
const UNUSED_HOURS = 90 * 24
/** An app may not have heard the answer: for so many seconds its old key brings new ones once more. */
const LOST_ANSWER = 60

interface Renewal {
  /** when it brought new keys */
  spent?: string
}

/** Gives an app the keys of a connection, for a code or for an older key. */
export function exchange(call: OuterCall, message: ServiceMessage): ServiceAnswer {
  const form = new URLSearchParams(message.body)
  const isRenewal = form.get('grant_type') === 'refresh_token'
  if (!isRenewal && form.get('grant_type') !== 'authorization_code')
    return fault(400, 'unsupported_grant_type', 'Ask with a code, or with a refresh token.')
  if (form.get('resource') && !isOurs(call, form.get('resource') ?? ''))
    return fault(400, 'invalid_target', 'VexoKX gives no access to this address.')
  const key = form.get(isRenewal ? 'refresh_token' : 'code') ?? ''
  if (isPaused(call, { purposes: [isRenewal ? RENEWAL : CODE], key })) return WAIT
  const company = call.office.companies.ofLink(key)
  // whoever guesses writes nothing
  if (!company || !findPrivateKey({ company, now: call.now }, isRenewal ? RENEWAL : CODE, key)) return ENDED
  const app = appAsking(message, form)
  return call.enter(company.number, inside => {
    if (!isKnown(inside, app)) return fault(401, 'invalid_client', 'This isn’t the secret of that client.')
    return isRenewal ? renew(inside, key, app) : connect(inside, key, app, form)
  })
}

const WAIT = fault(503, 'temporarily_unavailable', PAUSED)
const ENDED = fault(400, 'invalid_grant', 'This was used already, or is too old. Sign in again.')

interface Asking {
  /** the hash of its id */
  client: string
  secret: string
}

function appAsking({ headers: { authorization = '' } }: ServiceMessage, form: URLSearchParams): Asking {
  const [, basic] = /^Basic ([\w+/=]+)$/i.exec(authorization) ?? []
  const [id = '', secret = ''] = basic
    ? Buffer.from(basic, 'base64').toString().split(':').map(formDecoded)
    : [form.get('client_id') ?? '', form.get('client_secret') ?? '']
  return { client: hashOf(id), secret }
}

const formDecoded = (text: string) => new URLSearchParams(`value=${text}`).get('value') ?? ''

/** Only credentials that an owner made have a secret; an app that registered by itself proves itself with its code. */
function isKnown(call: ChangeCall, { client, secret }: Asking) {
  const made = call.records(Clients).get(client)
  return !made || isSame(hashOf(secret), made.secret)
}

const isSame = (one: string, other: string) =>
  one.length === other.length && timingSafeEqual(Buffer.from(one), Buffer.from(other))

function connect(call: ChangeCall, code: string, { client }: Asking, form: URLSearchParams) {
  // whatever is wrong with the rest, it is used up
  const { data } = takePrivateKey<Allowed>(call, CODE, code) ?? {}
  const verified = createHash('sha256')
    .update(form.get('code_verifier') ?? '')
    .digest('base64url')
  const person = data && call.member(data.personId)
  if (
    !(data && person && mayConnect(call, person)) ||
    data.client !== client ||
    !isSame(verified, data.challenge) ||
    (form.get('redirect_uri') ?? data.redirect) !== data.redirect
  )
    return ENDED
  const { personId, app, under, access } = data
  // signed in anew, it needs the earlier connection no more
  for (const { id } of call.records(Connections).find({ personId, client })) endConnection(call, id)
  const connected = call.now.toISOString()
  const record = { personId, app, under, client, access, connected, lastUsed: '', calls: 0 }
  return giveKeys(call, call.records(Connections).add(record))
}

/** Each key brings new ones once. One that comes back later was copied, and nobody can tell who has the newer: both are out. */
function renew(call: ChangeCall, key: string, { client }: Asking) {
  const { subject, data: { spent = '' } = {} } = findPrivateKey<Renewal>(call, RENEWAL, key) ?? {}
  const connection = call.records(Connections).get(subject ?? '')
  const person = connection && call.member(connection.personId)
  if (!person || connection.client !== client) return ENDED
  const isCopied = spent && call.now.getTime() - Date.parse(spent) > LOST_ANSWER * 1000
  if (isCopied || !mayConnect(call, person)) {
    endConnection(call, connection.id)
    return ENDED
  }
  // whoever has a secret proves with it who they are: some keep the first key for good
  if (call.records(Clients).get(client)) {
    changePrivateKey(call, key, { data: {}, hours: UNUSED_HOURS })
    return giveKeys(call, connection, key)
  }
  if (!spent) changePrivateKey(call, key, { data: { spent: call.now.toISOString() }, hours: 24 })
  return giveKeys(call, connection)
}

function giveKeys(
  call: ChangeCall,
  { id, personId, access }: Rec<Connection>,
  renewal = makePrivateKey<Renewal>(call, RENEWAL, id, { data: {}, hours: UNUSED_HOURS }),
) {
  const at = new Date(call.now.getTime() + UNUSED_HOURS * 3_600_000)
  call.later(endUnused, { connection: id }, { at, key: id })
  const data = { person: personId }
  return answer(200, {
    access_token: makePrivateKey(call, APP_KEY, id, { data, hours: KEY_SECONDS / 3600 }),
    token_type: 'Bearer',
    expires_in: KEY_SECONDS,
    refresh_token: renewal,
    scope: access === 'write' ? 'read write' : 'read',
  })
}

/** Somebody took VexoKX out of their app. For keys that nobody knows the answer is the same. */
export function giveUp(call: OuterCall, { body }: ServiceMessage): ServiceAnswer {
  const key = new URLSearchParams(body).get('token') ?? ''
  const purposes = [RENEWAL, APP_KEY]
  if (isPaused(call, { purposes, key })) return WAIT
  const company = call.office.companies.ofLink(key)
  const found =
    company && purposes.map(purpose => findPrivateKey({ company, now: call.now }, purpose, key)).find(Boolean)
  if (found) call.enter(company.number, inside => endConnection(inside, found.subject))
  return answer(200, {})
}

/*
 * Sends push messages to phones through Firebase's HTTP interface. A send first gets an access
 * token, from memory or by a signed JWT, then posts the message and sorts the answer. The outcome
 * has three forms that callers rely on: a result that is ok, a refusal that may mark the device as
 * gone, or a thrown error, upon which the delivery job keeps the message and tries again later.
 */
import { createSign } from 'node:crypto'
import { jsonIn } from '../../kernel/json-in'
import { listAt, part, textAt } from '../../kernel/outside/loose'
import { postOut } from '../../kernel/outside/post-out'
import type { PushMessage, PushResult, PushSenders } from '../../kernel/push-sender'
import type { FirebaseAccount, Settings } from '../../kernel/settings'

const FIREBASE = 'https://fcm.googleapis.com'
const SCOPE = 'https://www.googleapis.com/auth/firebase.messaging'
/** Seconds for which a sign-in holds. */
const HOUR = 3_600

/** Firebase reaches Android phones by itself, and iPhones through Apple. */
export function phoneSender({ firebase, outside }: Settings): PushSenders['phones'] {
  // Without a Firebase account there is no sender, and `senderFor` then finds none for phones.
  if (!firebase) return undefined
  const url = `${outside('firebase') ?? FIREBASE}/v1/projects/${firebase.project_id}/messages:send`
  return {
    async send(device, message) {
      if (device.platform === 'web') return NO_PHONE
      const body = JSON.stringify({ message: { token: device.token, ...written(message) } })
      const headers = {
        'content-type': 'application/json',
        authorization: `Bearer ${await signIn(firebase)}`,
      }
      const { status, text } = await postOut(url, { headers, body })
      // The remembered token is no longer accepted, so the next send must sign in afresh. This
      // send isn't repeated here.
      if (status === 401) signedIn.delete(firebase.client_email)
      return resultOf(status, text)
    },
  }
}

/**
 * Shared by all senders in this process and keyed by the account's address, so building a new
 * sender doesn't cost another sign-in.
 */
const signedIn = new Map<string, { token: string; until: number }>()

async function signIn({ client_email, private_key, private_key_id, token_uri }: FirebaseAccount) {
  const now = Math.floor(Date.now() / 1000)
  const known = signedIn.get(client_email)
  if (known && known.until > now) return known.token
  // Times are in whole seconds, as JWT wants them, not in the milliseconds of `Date.now()`.
  const claims = { iss: client_email, scope: SCOPE, aud: token_uri, iat: now, exp: now + HOUR }
  const unsigned = [{ alg: 'RS256', typ: 'JWT', kid: private_key_id }, claims]
    .map(each => Buffer.from(JSON.stringify(each)).toString('base64url'))
    .join('.')
  // The signature covers exactly the text `head.claims` in base64url; encoding either part again
  // in another way would break it.
  const signature = createSign('RSA-SHA256').update(unsigned).sign(private_key, 'base64url')
  const { status, text } = await postOut(token_uri, {
    headers: { 'content-type': 'application/x-www-form-urlencoded' },
    body: `${new URLSearchParams({
      grant_type: 'urn:ietf:params:oauth:grant-type:jwt-bearer',
      assertion: `${unsigned}.${signature}`,
    })}`,
  })
  const token = textAt(jsonIn(text), 'access_token')
  if (!token) throw new Error(`Firebase doesn’t let the service sign in (${status})`)
  // Forgotten five minutes early, so that no token runs out on its way: one fetched at second
  // 1,000 is used until 4,300, though it was asked for until 4,600.
  signedIn.set(client_email, { token, until: now + HOUR - 300 })
  return token
}

/** The phone draws it by itself; what it carries for a tap and for buttons are texts. */
function written({ title, subtitle, body, channel, tag, loud, sound, link, act, actions, ack }: PushMessage) {
  // Firebase takes only texts as data values, hence the joined buttons and the `'1'`. Empty and
  // undefined ones are filtered out below.
  const data = { link, tag, act, actions: actions?.join(','), ack, loud: loud ? '1' : undefined }
  const words = subtitle ? `${subtitle}: ${body}` : body
  return {
    notification: { title, body: words.length > 1_000 ? `${words.slice(0, 1_000)}…` : words },
    data: Object.fromEntries(Object.entries(data).filter(([, text]) => text)),
    android: {
      priority: channel === 'messages' || channel === 'approvals' ? 'HIGH' : 'NORMAL',
      ttl: '86400s',
      notification: { channel_id: channel, ...(tag && { tag }) },
    },
    apns: { payload: { aps: { ...(sound && { sound: 'default' }), ...(tag && { 'thread-id': tag }) } } },
  }
}

function resultOf(status: number, text: string): PushResult {
  if (status === 200) return { ok: true }
  const error = part(jsonIn(text), 'error')
  const ofFirebase = listAt(error, 'details').find(detail => textAt(detail, '@type').endsWith('.FcmError'))
  // The most precise code wins: Firebase's own detail, then the general status, then the bare HTTP
  // number. A 404 with status `NOT_FOUND` and detail `UNREGISTERED` gives `UNREGISTERED`.
  const code = textAt(ofFirebase, 'errorCode') || textAt(error, 'status') || `${status}`
  // `INVALID_ARGUMENT` means a useless token only if it comes in Firebase's own detail. Without
  // that, the device is kept and the refusal is reported below.
  if (code === 'UNREGISTERED' || code === 'SENDER_ID_MISMATCH' || (code === 'INVALID_ARGUMENT' && ofFirebase))
    return NO_PHONE
  // Thrown rather than returned, because a returned refusal takes the message out of the outbox,
  // while these cases may pass with time.
  if (status === 429 || status >= 500 || code === 'UNAUTHENTICATED')
    throw new Error(`Firebase answered ${code}`)
  return {
    ok: false,
    code,
    why: `Firebase refused the message (${code}).`,
    fix: 'Nothing to change on the phone: whoever runs VexoKX looks after its Firebase account.',
    isOurs: true,
  }
}

const NO_PHONE: PushResult = {
  ok: false,
  code: 'gone',
  why: 'The app was removed from this phone, or moved to another one.',
  fix: 'Open VexoKX on the phone and allow notifications.',
  gone: true,
}

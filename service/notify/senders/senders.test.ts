/*
 * Tests both senders against a local receiver that plays the browser's push service, Firebase and
 * its sign-in. The tests steer it through `status` and `answers`, then look at the requests it
 * recorded. For browsers the message is truly decrypted, and for Firebase the signature is truly
 * verified, so the tests prove what a real recipient could do with the bytes.
 */
import {
  createDecipheriv,
  createECDH,
  createHmac,
  createVerify,
  generateKeyPairSync,
  randomBytes,
} from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PushRegistration } from '../../../model/notify/methods'
import { startReceiver } from '../../kernel/outside/testing'
import type { PushMessage } from '../../kernel/push-sender'
import { readSettings } from '../../kernel/settings'
import { openTestCompany, type TestCompany } from '../../testing'
import { sendersOf } from '../outbox'
import { phoneSender } from './phones'

// Vitest lifts this above the imports, so whatever loads `public-address` gets the testing module
// instead.
vi.mock('../../kernel/outside/public-address', () => import('../../kernel/outside/testing'))

let company: TestCompany
let receiver: Awaited<ReturnType<typeof startReceiver>>
let status: number
let answers: Record<string, unknown>
beforeEach(async () => {
  company = openTestCompany()
  status = 201
  answers = {}
  // Both variables are read at each request, so a test can change them between two sends. A path
  // without an answer gets `{}`.
  receiver = await startReceiver(({ path }) => ({ status, text: JSON.stringify(answers[path] ?? {}) }))
})
afterEach(() => {
  receiver.close()
  company.close()
})

const message: PushMessage = {
  title: 'Rahim Uddin',
  body: 'আমি আজ আসব না',
  channel: 'messages',
  tag: 'chat?with=rahim',
  link: '/?go=chat',
}

// The steps build on each other: the direct sends come first, then the same device is registered
// and reached through the self-test, which also writes the outcome to its record.
test('a browser, and nobody on the way, reads what was sent to it; one that is gone is forgotten', async () => {
  const browser = createECDH('prime256v1')
  const publicKey = browser.generateKeys()
  const auth = randomBytes(16)
  const device: PushRegistration = {
    platform: 'web',
    endpoint: `${receiver.url}/send/1`,
    keys: { p256dh: publicKey.toString('base64url'), auth: auth.toString('base64url') },
    actions: true,
    app: 'Chrome on Windows',
  }
  const browsers = company.inside(call => sendersOf(call).browsers)
  expect(await browsers?.send(device, message)).toEqual({ ok: true })
  const [sent] = receiver.received
  expect(sent?.headers).toMatchObject({ ttl: '86400', urgency: 'high', 'content-encoding': 'aes128gcm' })
  expect(sent?.headers.authorization).toContain(`k=${browsers?.key}`)
  // The sender takes `channel` out and uses it only for the urgency, so the browser must get all
  // the rest and nothing more.
  const { channel, ...shown } = message
  expect(JSON.parse(opened(sent?.body ?? Buffer.alloc(0), browser, publicKey, auth))).toEqual(shown)
  // A second sender must offer the same key, as browsers accept messages only from the key pair
  // they signed up with.
  expect(company.inside(call => sendersOf(call).browsers?.key)).toBe(browsers?.key)

  // The word takes 9 bytes and its space one, so the body has 50,000. Shortening leaves at most
  // 3,893 bytes of JSON, and encryption adds 103: 86 of header, 16 of tag and one delimiter.
  expect(await browsers?.send(device, { ...message, body: 'কাজ '.repeat(5_000) })).toEqual({ ok: true })
  expect(receiver.received[1]?.body.length).toBeLessThanOrEqual(4_096)
  // A busy service makes the sender throw, so the message can be tried again; the 403 after it is
  // a final refusal and comes back as a result.
  status = 503
  await expect(browsers?.send(device, message)).rejects.toThrow('503')
  status = 403
  expect(await browsers?.send(device, message)).toMatchObject({ ok: false, code: 'web-403' })
  const me = company.as('ayesha')
  const browsersOf = async () => (await me.rpc('notify.prefs.get')).webs
  await me.rpc('push.register', device)
  expect(await browsersOf()).toBe(1)
  // its address is whatever the browser named: no fault of ours, so the log has no trace of it
  const traces = vi.spyOn(console, 'error')
  status = 503
  await me.rpc('push.selftest', { mine: '' })
  expect(traces).not.toHaveBeenCalled()
  // 410 marks the browser as gone, and `noteResult` then forgets the device, which brings the
  // count to 0.
  status = 410
  await me.rpc('push.selftest', { mine: '' })
  expect(await browsersOf()).toBe(0)
})

test('Firebase gets a message with a sign-in that holds for an hour, and its refusals are told apart', async () => {
  // A real key pair, so that the public half can check below what the sender signs with the
  // private one.
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 })
  const account = {
    project_id: 'vexokx-1',
    client_email: 'push@vexokx-1.test',
    private_key: privateKey.export({ type: 'pkcs8', format: 'pem' }),
    private_key_id: 'k1',
    token_uri: `${receiver.url}/token`,
  }
  const phones = phoneSender(
    readSettings({
      FCM_SERVICE_ACCOUNT_B64: Buffer.from(JSON.stringify(account)).toString('base64'),
      VKX_OUTSIDE: `firebase=${receiver.url}`,
    }),
  )
  const phone: PushRegistration = { platform: 'android', token: 'phone-1', app: '1.4.0', rich: true }
  const path = '/v1/projects/vexokx-1/messages:send'
  // For Firebase only 200 is a success; the 201 set before each test would come back as a refusal.
  status = 200
  answers = { '/token': { access_token: 'ya29' } }
  // Two sends but a single request to `/token`: the second one uses the remembered sign-in.
  for (const _ of [1, 2]) expect(await phones?.send(phone, message)).toEqual({ ok: true })
  expect(receiver.received.map(({ path }) => path)).toEqual(['/token', path, path])
  const assertion = new URLSearchParams(`${receiver.received[0]?.body}`).get('assertion') ?? ''
  const [head, claims, signature = ''] = assertion.split('.')
  expect(
    createVerify('RSA-SHA256').update(`${head}.${claims}`).verify(publicKey, signature, 'base64url'),
  ).toBe(true)
  expect(receiver.received[1]?.headers.authorization).toBe('Bearer ya29')
  expect(JSON.parse(`${receiver.received[1]?.body}`)).toMatchObject({
    message: {
      token: 'phone-1',
      notification: { title: 'Rahim Uddin', body: 'আমি আজ আসব না' },
      data: { link: '/?go=chat' },
      android: { notification: { channel_id: 'messages' } },
    },
  })

  // The general status stays `NOT_FOUND` throughout, so the different outcomes show that the code
  // in the details goes first.
  const refuse = (code: number, errorCode: string) => {
    status = code
    const details = [{ '@type': 'type.googleapis.com/google.firebase.fcm.v1.FcmError', errorCode }]
    answers[path] = { error: { code, status: 'NOT_FOUND', details } }
    return phones?.send(phone, message)
  }
  expect(await refuse(404, 'UNREGISTERED')).toMatchObject({ ok: false, gone: true })
  expect(await refuse(403, 'PERMISSION_DENIED')).toMatchObject({ ok: false, isOurs: true })
  // This one is thrown because of its status 429; the code only appears in the error's text.
  await expect(refuse(429, 'QUOTA_EXCEEDED')).rejects.toThrow('QUOTA_EXCEEDED')
})

/** What a browser does with a message (RFC 8291). */
function opened(body: Buffer, browser: ReturnType<typeof createECDH>, publicKey: Buffer, auth: Buffer) {
  // The parts are joined without separators, so their order and the closing zero bytes in the
  // labels matter.
  const hmac = (key: Buffer, ...parts: (Buffer | string)[]) =>
    createHmac('sha256', key)
      .update(Buffer.concat(parts.map(part => Buffer.from(part))))
      .digest()
  // The header has 16 bytes of salt, 4 of record size, 1 of key length and 65 of the sender's
  // public key: 16 + 4 + 1 = 21 and 21 + 65 = 86, where the encrypted text starts.
  const [salt, sender, text] = [body.subarray(0, 16), body.subarray(21, 86), body.subarray(86)]
  const one = Buffer.from([1])
  const shared = hmac(auth, browser.computeSecret(sender))
  // The inner step binds the secret to both public keys, the browser's before the sender's; the
  // outer one mixes in the salt. Swapped keys would give another secret, and decrypting would
  // fail.
  const secret = hmac(salt, hmac(shared, 'WebPush: info\0', publicKey, sender, one))
  // The byte 1 is HKDF's block counter. One block of 32 bytes is enough, cut to 16 for the key and
  // to 12 for the nonce.
  const key = hmac(secret, 'Content-Encoding: aes128gcm\0', one).subarray(0, 16)
  // Used as it is because the message fits in one record; later records would need the nonce
  // combined with their number.
  const nonce = hmac(secret, 'Content-Encoding: nonce\0', one).subarray(0, 12)
  // The last 16 bytes are the tag, and `final()` throws if a single byte was changed or the key is
  // wrong.
  const decipher = createDecipheriv('aes-128-gcm', key, nonce).setAuthTag(text.subarray(-16))
  const plain = Buffer.concat([decipher.update(text.subarray(0, -16)), decipher.final()])
  // A byte 2 closes the last record, and only zeros may follow as padding, so the last 2 marks the
  // end of the text.
  return plain.subarray(0, plain.lastIndexOf(2)).toString('utf8')
}

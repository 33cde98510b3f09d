/*
 * Registers a phone with the service for messages, and takes it off again. Starting and asking
 * both set up channels and listeners first, then fetch a token and send it through
 * registerPushToken, which also serves tokens that the phone renews by itself. The stored token is
 * the shared state: it tells whether this phone counts as registered and which token to end on
 * sign-out. Most failures of the phone or the service are swallowed, so that messages never hold
 * up the app.
 */
import type { PushChannel } from '../../../model/push'
import { deviceStorage } from '../device-storage'
import { rpc } from '../rpc'
import { openUrl } from './open-url'
import { type PhoneChannel, type PhonePush, phoneShell } from './phone-shell'

const TOKEN = 'vkx.pushToken'

/**
 * Shared by the channels that make themselves heard; the quieter ones state their own importance
 * and have no sound.
 */
const RINGS = {
  importance: 4,
  sound: 'default',
  vibration: true,
  lights: true,
  lightColor: '#7238DA',
} as const

/** What the phone's own settings call the kinds of messages. */
export const PUSH_CHANNELS: (PhoneChannel & { id: PushChannel })[] = [
  {
    id: 'messages',
    name: 'Messages',
    description: 'Direct messages, mentions and replies to you',
    visibility: 0,
    ...RINGS,
  },
  {
    id: 'approvals',
    name: 'Approvals',
    description: 'Leave, attendance and reviews waiting for you',
    visibility: 0,
    ...RINGS,
  },
  {
    id: 'work',
    name: 'Work',
    description: 'Tasks assigned to you, due soon or overdue',
    visibility: 0,
    importance: 3,
    vibration: false,
  },
  {
    id: 'updates',
    name: 'Updates',
    description: 'Decisions, documents and team news',
    visibility: 0,
    importance: 2,
    vibration: false,
  },
]

/**
 * What phonePushState answers: `unknown` stands for a phone that failed to say.
 */
interface PhonePushState {
  on: true
  permission: 'granted' | 'denied' | 'prompt' | 'unknown'
  /** empty while this phone isn't registered */
  token: string
}

/**
 * Holds until the page is loaded again.
 */
let isSetUp = false

/** Registers the phone anew at every start, as tokens change. */
export async function startPush() {
  await setUpPush()
  if ((await permission()) === 'granted') await refreshPushToken()
}

/** Whether the phone would still ask; it does so once. */
export const canAsk = async () => /^prompt/.test((await permission()) ?? '')

export async function askPush() {
  await setUpPush()
  const answer = await shellPush()
    .requestPermission()
    .catch(() => undefined)
  // A failed request counts as a refusal, and nothing is registered.
  if (answer !== 'granted') return false
  await refreshPushToken()
  return true
}

/** Rejects outside the phone apps. */
export async function phonePushState(): Promise<PhonePushState> {
  const answer = await shellPush()
    .checkPermission()
    .catch(() => undefined)
  // Mends a phone that has permission but no token. It is awaited, so the token read below is the
  // new one, or still empty if fetching failed.
  if (answer === 'granted' && !deviceStorage.get(TOKEN)) await refreshPushToken()
  const shown = answer === 'prompt-with-rationale' ? 'prompt' : (answer ?? 'unknown')
  return { on: true, permission: shown, token: deviceStorage.get(TOKEN) }
}

/** Nobody who signed out hears of anything on this phone. */
export async function stopPush() {
  // Read before it is cleared, as the service needs it. Clearing comes before the call, so the
  // phone forgets the token even if the service can't be reached.
  const token = deviceStorage.get(TOKEN)
  deviceStorage.set(TOKEN, '')
  if (token) await rpc('push.unregister', token).catch(() => {})
  await phoneShell()
    ?.push.deleteToken()
    .catch(() => {})
}

async function setUpPush() {
  if (isSetUp) return
  // Set before the first await, so a second call meanwhile doesn't register the listeners twice.
  // That call returns at once, without waiting for the channels.
  isSetUp = true
  const push = shellPush()
  if (phoneShell()?.platform === 'android')
    for (const channel of PUSH_CHANNELS) await push.createChannel(channel).catch(() => {})
  // Tokens may change while the app runs; each new one is stored and sent like the first.
  push.onToken(registerPushToken)
  push.onTap(({ link }) => link && openUrl(link))
}

async function refreshPushToken() {
  // A failure becomes an empty token, which registerPushToken ignores, so a token stored earlier
  // stays.
  const token = await shellPush()
    .getToken()
    .catch(() => '')
  await registerPushToken(token)
}

async function registerPushToken(token: string) {
  const shell = phoneShell()
  if (!token || !shell) return
  // Stored before the service is told, so signing out can unregister it even when the answer to
  // this call got lost.
  deviceStorage.set(TOKEN, token)
  // `||` lets an empty version fall back as well as a failed one.
  const app = (await shell.appVersion().catch(() => '')) || '1.0.0'
  // a failure mends itself: the next start registers again
  await rpc('push.register', { token, platform: shell.platform, app, rich: true }).catch(() => {})
}

/**
 * Undefined when the phone fails to answer, which callers treat as neither granted nor still to be
 * asked.
 */
const permission = () =>
  shellPush()
    .checkPermission()
    .catch(() => undefined)

/**
 * Throws before there is a promise, so the catch chained behind it doesn't apply; the async
 * functions that use it reject instead.
 */
function shellPush(): PhonePush {
  const shell = phoneShell()
  if (!shell) throw new Error('Only the phone apps have messages of their own')
  return shell.push
}

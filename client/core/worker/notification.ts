/*
 * Turns the text of a push message into the title and options of a notification, and later the
 * answer to a pressed button into the notification that takes its place. The text is parsed into a
 * partial payload, then drawn with the current time and the browser's abilities passed in as
 * arguments. Link, key and title travel in the notification's data, where the outcome finds tag,
 * link and title again.
 */
import type { PushButton, PushPayload } from '../../../model/push'
import type { RpcAnswer } from '../../../model/rpc'

export const APP_ICON = '/icons/icon-192.png'

const BUTTONS: Record<PushButton, string> = { approve: 'Approve', done: 'Mark done' }

/** What a notification keeps for the moment it is tapped. */
export interface NotificationMemory {
  link?: string
  act?: string
  title?: string
}

/** The options browsers know but the standard types leave out. */
export interface Drawn extends NotificationOptions {
  renotify?: boolean
  timestamp?: number
  actions?: { action: PushButton; title: string }[]
  data: NotificationMemory
}

export function readPush(text: string | undefined): Partial<PushPayload> {
  if (!text) return {}
  try {
    const payload = JSON.parse(text)
    // Only objects pass. Valid JSON such as 42 or null falls through to the last return and is
    // shown as plain words.
    if (payload && typeof payload === 'object') return payload
  } catch {}
  return { title: 'VexoKX', body: text }
}

export function drawPush(
  push: Partial<PushPayload>,
  { now, drawsButtons }: { now: number; drawsButtons: boolean },
) {
  const { title = 'VexoKX', subtitle, body = '', tag, avatar, act } = push
  // Buttons need a key, a browser that draws them and a real array. Unknown names are dropped:
  // ['approve', 'snooze'] leaves only approve.
  const offered = act && drawsButtons && Array.isArray(push.actions) ? push.actions.filter(isButton) : []
  // Renotify is set only together with a tag, because browsers throw a TypeError when it is true
  // without one.
  const options: Drawn = {
    body: subtitle ? `${subtitle}: ${body}` : body,
    ...(tag && { tag, renotify: Boolean(push.loud) }),
    silent: !push.sound,
    icon: avatar || APP_ICON,
    badge: APP_ICON,
    timestamp: push.ts ?? now,
    ...(offered.length && { actions: offered.map(action => ({ action, title: BUTTONS[action] })) }),
    data: { link: push.link || '/', act: act ?? '', title },
  }
  return { title, options }
}

/** What became of a pressed button, in place of the notification it was on. It holds no key, so nothing runs twice. */
export function drawOutcome(body: string, { tag, data }: { tag?: string; data?: NotificationMemory }) {
  const options: Drawn = {
    body,
    ...(tag && { tag }),
    silent: true,
    icon: APP_ICON,
    badge: APP_ICON,
    data: { link: data?.link },
  }
  return { title: data?.title || 'VexoKX', options }
}

export function outcomeText(answer: RpcAnswer<{ text?: string } | undefined>) {
  if (answer.ok) return answer.data?.text || 'Done.'
  return answer.error || "That didn't work. Open VexoKX to finish."
}

export function isButton(name: string): name is PushButton {
  // Looks at own keys only, so an inherited name such as toString is no button.
  return Object.hasOwn(BUTTONS, name)
}

export function isDeliveryKey(ack: unknown): ack is string {
  return typeof ack === 'string' && /^[0-9a-f]{64}$/.test(ack)
}

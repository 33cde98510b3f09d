import type { Channels, NotifyKind } from '../../model/notify/kinds'
import type { NotifyChoices, Quiet, QuietChange } from '../../model/notify/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { NotifyEvent } from '../kernel/module'
import { kind } from '../kernel/store/kind'
import { KINDS } from './kinds'

interface NotifySettings {
  choices: NotifyChoices
  quiet: Quiet
}

/** What somebody wants to hear of, and how; the record has the person's id. */
export const Settings = kind<NotifySettings>('notify_settings', {
  area: null,
  about: 'id',
  upgrades: [keepCourseChoices],
})

const COURSE_EVENTS = {
  'training.given': 'assigned',
  'training.result': 'decision',
  'training.usedUp': 'review',
} as const

/** News of courses stood among that of people one watches: what somebody chose for it goes along to where it is now. */
function keepCourseChoices(old: NotifySettings): NotifySettings {
  const choices = { ...old.choices }
  for (const [event, kind] of Object.entries(COURSE_EVENTS)) {
    const chosen = choices.progress?.events?.[event]
    // a save wrote down all events, also those that nobody had touched
    if (!chosen || (chosen.app && !chosen.email && chosen.push)) continue
    const { events, ...channels } = choices[kind] ?? { app: true, email: true, push: true }
    choices[kind] = { ...channels, events: { ...events, [event]: chosen } }
  }
  return { ...old, choices }
}

const UNTOUCHED: NotifySettings = { choices: {}, quiet: { off: false, until: '', leave: true } }

export function settingsOf(call: ReadCall, person: string): NotifySettings {
  const { choices, quiet } = call.records(Settings).get(person) ?? UNTOUCHED
  const isPaused = quiet.until > call.now.toISOString()
  return { choices, quiet: { ...quiet, until: isPaused ? quiet.until : '' } }
}

/** An event that nobody chose for follows its kind. */
export function channelsOf(
  choices: NotifyChoices,
  kind: NotifyKind,
  event = '',
  { email: mailed = KINDS[kind].email }: Pick<NotifyEvent, 'email'> = {},
): Channels {
  const { locked } = KINDS[kind]
  if (locked) return { app: true, email: true, push: true }
  const chosen = choices[kind]
  const { app, email, push } = chosen?.events?.[event] ?? chosen ?? { app: true, email: mailed, push: true }
  return { app, email, push }
}

export function saveChoices(call: ChangeCall, choices: NotifyChoices) {
  const settings = settingsOf(call, call.me.id)
  const merged = { ...settings.choices, ...choices }
  call.records(Settings).put({ ...settings, id: call.me.id, choices: merged })
}

export function saveQuiet(call: ChangeCall, { minutes, ...change }: QuietChange) {
  const settings = settingsOf(call, call.me.id)
  const quiet = { ...settings.quiet, ...change }
  if (minutes !== undefined) quiet.until = new Date(call.now.getTime() + minutes * 60_000).toISOString()
  call.records(Settings).put({ ...settings, id: call.me.id, quiet })
}

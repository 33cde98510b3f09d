/*
 * Gathers the notification events a person may hear of and the channels chosen for them. The
 * modules' events are merged for a kind, cut down to those that the caller has the right to and
 * that concern them, and joined with the caller's choices. `notify` uses the same `eventsOf` and
 * `mayHear`, so one rule of rights holds for choosing and for sending.
 */
import type { NotifyKind } from '../../model/notify/kinds'
import type { KindPref, NotifyChoices, NotifyPrefs } from '../../model/notify/methods'
import type { ReadCall } from '../kernel/call'
import type { NotifyEvent } from '../kernel/module'
import { hasRight } from '../kernel/rights'
import { quietOf } from './devices'
import { KINDS } from './kinds'
import { channelsOf, settingsOf } from './settings'
import { watchingOf } from './watching'

/** What somebody can choose: only kinds of which something here would tell them. */
export function preferencesOf(call: ReadCall): NotifyPrefs {
  const { choices } = settingsOf(call, call.me.id)
  const { canWatch, people, watch } = watchingOf(call)
  const prefs = Object.keys(KINDS).flatMap(name => {
    const pref = preferenceOf(call, choices, name as NotifyKind)
    return pref ? [[name, pref]] : []
  })
  return { prefs: Object.fromEntries(prefs), watch, canWatch, people, ...quietOf(call) }
}

function preferenceOf(call: ReadCall, choices: NotifyChoices, kind: NotifyKind): KindPref | undefined {
  const events = Object.entries(eventsOf(call, kind)).filter(
    ([, event]) => mayHear(call, event) && (event.concerns?.(call) ?? true),
  )
  // A kind without a single event left is dropped from the list in `preferencesOf`.
  if (!events.length) return undefined
  const { label, locked } = KINDS[kind]
  return {
    label,
    ...(locked && { locked }),
    ...channelsOf(choices, kind),
    events: Object.fromEntries(
      events.map(([name, event]) => [
        name,
        { label: event.label, ...channelsOf(choices, kind, name, event) },
      ]),
    ),
  }
}

/**
 * `notify` passes the person to be told; without one, the caller's own right counts.
 */
export const mayHear = (call: ReadCall, { may = 'member' }: NotifyEvent, member = call.me) =>
  hasRight(call, may, member)

/**
 * Where two modules name the same event, the later one in the list wins.
 */
export const eventsOf = (call: ReadCall, kind: NotifyKind): Record<string, NotifyEvent> =>
  Object.assign({}, ...call.modules.list.map(module => module.notifies?.[kind]))

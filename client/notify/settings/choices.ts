/*
 * Works out the next set of choices from the present one, and what of it is sent to be saved.
 * Nothing given is changed in place: changed parts are copied, so React can tell old from new.
 */
import { CHANNELS, type Channel, type Channels } from '../../../model/notify/kinds'
import type { KindPref, NotifyChoices, NotifyPrefs } from '../../../model/notify/methods'

/** A kind's own switch also turns every event in it. */
export function switchKind(pref: KindPref, channel: Channel, on: boolean): KindPref {
  const events = Object.entries(pref.events).map(([key, event]) => [key, { ...event, [channel]: on }])
  return { ...pref, [channel]: on, events: Object.fromEntries(events) }
}

export function switchEvent(pref: KindPref, event: string, channel: Channel, on: boolean): KindPref {
  const chosen = pref.events[event]
  // An event that the kind doesn't have gives back the same object, so nothing is added.
  return chosen ? { ...pref, events: { ...pref.events, [event]: { ...chosen, [channel]: on } } } : pref
}

/** Whether some event goes other ways than its kind. */
export const isCustom = (pref: KindPref) =>
  Object.values(pref.events).some(event => CHANNELS.some(channel => event[channel] !== pref[channel]))

export function switchWatch(watch: string[], person: string, on: boolean) {
  // Taking the person out first keeps an id from standing twice: switching on a in [a, b] gives
  // [b, a].
  const others = watch.filter(id => id !== person)
  return on ? [...others, person] : others
}

/** What is saved: only what somebody can choose. */
export function choicesOf({ prefs }: NotifyPrefs): NotifyChoices {
  const open = Object.entries(prefs).filter(([, { locked }]) => !locked)
  return Object.fromEntries(
    open.map(([kind, pref]) => {
      const events = Object.entries(pref.events).map(([key, event]) => [key, channelsOf(event)])
      return [kind, { ...channelsOf(pref), events: Object.fromEntries(events) }]
    }),
  )
}

/**
 * Picks the three switches by name, which leaves label and locked out of what is saved.
 */
const channelsOf = ({ app, email, push }: Channels): Channels => ({ app, email, push })

import { timesOnClock } from '../../model/clock'
import type { ChangeCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { randomText } from '../kernel/ids'
import { job } from '../kernel/job'
import type { NotifyEvent } from '../kernel/module'
import { ownTimes } from '../kernel/own-times'
import { mailNotice } from './mail-notice'
import type { Notice } from './notice'
import { Notifications, takeBackTold } from './notifications'
import { eventsOf, mayHear } from './preferences'
import { pushNotice } from './push-notice'
import { channelsOf, settingsOf } from './settings'

/** More than these are told in steps, so that whoever saves needn't wait for a thousand bells and mails. */
const AT_ONCE = 100

/** Tells people that something happened, each in the ways they chose. */
export function notify(call: ChangeCall, notice: Notice) {
  const event = eventsOf(call, notice.kind)[notice.event]
  if (!event) throw new Error(`No module lists the event ${notice.event} of the kind ${notice.kind}`)
  const by = notice.by ?? callerOf(call)
  const people = [...new Set([notice.to].flat())]
  if (people.length > AT_ONCE) {
    const steps = people.flatMap((_id, place) =>
      place % AT_ONCE ? [] : { ...notice, by, to: people.slice(place, place + AT_ONCE) },
    )
    return call.inSteps(heldNotice, steps, { key: randomText() })
  }
  for (const id of people) {
    const person = call.member(id)
    if (person?.signIn && id !== by && mayHear(call, event, person))
      tell(call, person, event, { ...notice, by })
  }
}

/** Tells people once the time to undo has passed, unless `takeBackNotice` with the same key comes first. */
export function notifyAfter(
  call: ChangeCall,
  { seconds, key }: { seconds: number; key: string },
  notice: Notice,
) {
  const at = new Date(call.now.getTime() + seconds * 1000)
  call.later(heldNotice, { by: callerOf(call), ...notice }, { at, key })
}

/** Whether nobody has heard of it yet. */
export const takeBackNotice = (call: ChangeCall, key: string) => call.forget(heldNotice, key)

export const heldNotice = job<Notice>('notify', { run: notify })

/** For what is gone: whoever was told finds it neither in their bell nor in a mail that is yet to leave. */
export const forgetTold = (call: ChangeCall, link: string) =>
  call.later(takeBackTold, { link }, { key: link })

function tell(call: ChangeCall, person: Member, event: NotifyEvent, notice: Notice & { by: string }) {
  const { choices } = settingsOf(call, person.id)
  const { app, email, push } = channelsOf(choices, notice.kind, notice.event, event)
  // a mail would leave only once a paused company opens again, tell what is long over, and name who was erased since
  const isMailed = email && !notice.mailed
  const isBellEnough = isMailed && call.company.state !== 'active'
  if (app || isBellEnough) ringBell(call, person.id, notice)
  // in the app they are told on the clock that is chosen when it's read
  const sent = { ...notice, text: timesOnClock(notice.text, ownTimes(call, person.id).clock) }
  if (isMailed && !isBellEnough) mailNotice(call, person, sent)
  if (push) pushNotice(call, person.id, sent)
}

function ringBell(
  call: ChangeCall,
  person: string,
  { kind, text, link = '', about, by, isPrivate }: Notice & { by: string },
) {
  const at = call.now.toISOString()
  call.records(Notifications).add({ person, kind, text, link, about, by, at, read: false, isPrivate })
  call.send(person, { t: 'bell' })
}

const callerOf = ({ caller }: ChangeCall) => (caller.way === 'member' ? caller.person.id : '')

import type { NotifyKind } from '../../model/notify/kinds'
import type { NotifyItem, NotifyList } from '../../model/notify/methods'
import { rightOf } from '../../model/right'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { job } from '../kernel/job'
import { hasRight } from '../kernel/rights'
import { kind, type Rec } from '../kernel/store/kind'
import { KINDS } from './kinds'
import { correctHeld, forgetHeld, type WordsFor } from './mail-notice'
import { eventsOf } from './preferences'

interface Notification extends Omit<NotifyItem, 'id'> {
  person: string
  /** who is spoken of, if they could still be deleted */
  about?: string
  /** nobody who looks at the app as them reads it */
  isPrivate?: true | undefined
}

export const Notifications = kind<Notification>('notification', {
  area: null,
  download: false,
  personal: ['text'],
  columns: ['person', 'at', 'read', 'about', 'link', 'kind', 'isPrivate', 'by'],
  indexes: [['person', 'at'], ['person', 'read'], ['about'], ['link'], ['by', 'at']],
  about: 'person',
})

/** What took long to save has the time at which it began, so a little before the newest item is looked at again. */
const SLOWEST_SAVE = 5 * 60_000

export function listNotifications(call: ReadCall, limit: number, since?: string): NotifyList {
  const person = call.me.id
  const from = since && new Date(Date.parse(since) - SLOWEST_SAVE).toISOString()
  const notifications = call.records(Notifications)
  const closed = closedKinds(call)
  const open = {
    kind: closed.length ? { not: closed } : undefined,
    isPrivate: call.actor?.id === person ? undefined : null,
  }
  return {
    items: notifications
      .find({ person, at: { from }, ...open }, { by: 'at', down: true, limit })
      .map(notification => itemOf(call, notification)),
    unread: notifications.count({ person, read: false, ...open }),
    delta: Boolean(since),
  }
}

/** Those that quote what is personal, for an owner who looks at the app as somebody. */
const closedKinds = (call: ReadCall) =>
  (Object.keys(KINDS) as NotifyKind[]).filter(kind =>
    Object.values(eventsOf(call, kind)).some(({ may = 'guest' }) => {
      const { personal } = rightOf(may)
      return personal && !hasRight(call, { personal })
    }),
  )

export function markRead(call: ChangeCall, which: string[] | 'all') {
  const notifications = call.records(Notifications)
  const opened = notifications
    .find({ person: call.me.id, read: false })
    .filter(({ id }) => which === 'all' || which.includes(id))
  for (const { id } of opened) notifications.change(id, { read: true })
  // the bells of their other devices count anew
  if (opened.length) call.send(call.me.id, { t: 'bell' })
}

/** Nobody can act any more on what was told of somebody who was deleted. */
export function eraseNoticesAbout(call: ChangeCall, about: string) {
  for (const notification of call.records(Notifications).find({ about })) erase(call, notification)
}

/** Erases what was told of somebody whose account is deleted, and their name where they were the one who did something. */
export function forgetName(call: ChangeCall, person: string, called: string) {
  eraseNoticesAbout(call, person)
  const name = call.member(person)?.name
  if (name) call.later(renameInTold, { by: person, name, called }, { key: person })
}

/** Some bells at a time. */
export const renameInTold = job<{ by: string; name: string; called: string; after?: string }>(
  'notify.rename',
  {
    always: true,
    run(call, { after, ...renamed }) {
      const { by, name, called } = renamed
      const notifications = call.records(Notifications)
      const { items, next } = notifications.page({ where: { by }, by: 'at', after })
      for (const { id, text } of items)
        if (text.includes(name)) notifications.change(id, { text: text.replaceAll(name, () => called) })
      if (next) call.later(renameInTold, { ...renamed, after: next }, { key: by })
    },
  },
)

const AT_ONCE = 100

/** Takes what was told of something that is gone out of the bells, and out of mails that haven't left yet. */
export const takeBackTold = job('notify.takeBack', {
  always: true,
  run(call: ChangeCall, { link }: { link: string }) {
    if (correctTold(call, { link }, () => undefined)) call.later(takeBackTold, { link }, { key: link })
  },
})

/**
 * Corrects what people were told, up to the change `seq`, of what a link leads to: some bells at a time, and mails that
 * haven't left yet with the last. Answers whether there is more to do.
 */
export function correctTold(
  call: ChangeCall,
  { link, seq }: { link: string; seq?: number },
  wordsFor: WordsFor,
) {
  const told = call.records(Notifications).find({ link, seq: { to: seq } }, { limit: AT_ONCE })
  for (const notification of told) {
    const text = wordsFor(notification.person)
    if (text) reword(call, notification, text)
    else erase(call, notification)
  }
  const isMore = told.length === AT_ONCE
  if (!isMore) correctHeld(call, link, wordsFor)
  return isMore
}

/** Takes back from one person what they were told of one kind: an item that went to somebody else is no work of theirs. */
export function forgetToldTo(
  call: ChangeCall,
  { person, kind, link }: { person: string; kind: NotifyKind; link: string },
) {
  for (const notification of call.records(Notifications).find({ person, kind, link })) {
    erase(call, notification)
    forgetHeld(call, person, link, notification.text)
  }
}

function reword(call: ChangeCall, { id, person }: Rec<Notification>, text: string) {
  call.records(Notifications).change(id, { text })
  call.send(person, { t: 'bell', isCorrected: true })
}

function erase(call: ChangeCall, { id, person }: Rec<Notification>) {
  call.records(Notifications).erase(id)
  call.send(person, { t: 'bell', isCorrected: true })
}

const itemOf = (call: ReadCall, { id, kind, text, by, at, read, link }: Rec<Notification>): NotifyItem => ({
  id,
  kind,
  text,
  by: call.member(by)?.name ?? '',
  at,
  read,
  link,
})

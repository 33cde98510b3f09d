import { dayOfMoment, todayBd } from '../../model/dates'
import { renameInList } from '../../model/names'
import { isDone, type ReadNotice, readingOf } from '../../model/notices/notice'
import type { Page, PageAsked } from '../../model/page'
import type { MyWorkTask } from '../../model/projects/my-work'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { everyone, People } from '../people'
import { opensNotices } from './audience'
import { Notices, type Recipient, Recipients, type StoredNotice } from './notice-records'
import { noticeView } from './notice-view'

/** Nobody has read it yet. */
export const UNREAD = {
  ...{ openedAt: '', ackedAt: '', signedAt: '', declinedAt: '', hiddenOn: '' },
  state: 'unopened',
} as const

/** Those who still have to do what a notice asks, and can; whoever declined to sign has answered. */
export const unanswered = (call: ReadCall): Where<Recipient> => ({
  state: { in: ['unopened', 'opened', 'acked'] },
  personId: { not: withoutAccess(call) },
})

/** Whoever left, or was locked out, does nothing any more with the notices they got. */
export const withoutAccess = (call: ReadCall) =>
  everyone(call)
    .ever.filter(person => !opensNotices(person))
    .map(({ id }) => id)

const RANKS: Record<Recipient['state'], number> = { unopened: 0, declined: 1, opened: 2, acked: 2, done: 3 }
export const placeOf = (state: Recipient['state'], name: string) => `${RANKS[state]} ${name}`

/** What somebody did with a notice; whoever acknowledged or signed it has also seen it. */
function markReading(
  call: ChangeCall,
  recipient: Rec<Recipient>,
  marks: Partial<Pick<Recipient, 'openedAt' | 'ackedAt' | 'signedAt' | 'declinedAt' | 'signId'>>,
) {
  const now = call.now.toISOString()
  const openedAt = recipient.openedAt || ('signId' in marks ? '' : now)
  const next = { ...recipient, ...marks, openedAt }
  const state = stateOf(next)
  return call.records(Recipients).save({ ...next, state, place: placeOf(state, next.name) })
}

/** What they read and posted, and when, stays on record. */
export function forgetReader(call: ChangeCall, personId: string, called: string) {
  const recipients = call.records(Recipients)
  const got = recipients.find({ personId })
  for (const { id, state } of got) recipients.change(id, { name: called, place: placeOf(state, called) })

  const notices = call.records(Notices)
  const { name } = call.records(People).need(personId)
  const naming = [
    ...notices.find({ by: personId }),
    ...notices.find({ id: { in: got.map(one => one.notice) } }),
    // whoever wrote one that hasn't gone out may name them in it
    ...notices.find({ sentAt: '' }),
  ]
  for (const { id, audienceText: before } of naming) {
    const audienceText = renameInList(before, name, called)
    if (audienceText === before) continue
    notices.change(id, { audienceText })
    notices.forgetPast(id, ['audienceText'])
  }
}

function stateOf(recipient: Recipient): Recipient['state'] {
  if (isDone(recipient)) return 'done'
  if (recipient.declinedAt) return 'declined'
  if (recipient.ackedAt) return 'acked'
  return recipient.openedAt ? 'opened' : 'unopened'
}

/** The notices that show just now, as the caller got them: pinned ones first, then what presses, then the newest. */
function liveOnes(call: ReadCall) {
  const now = call.now.toISOString()
  const live = call.records(Notices).find({ state: 'posted', endsAt: { from: now } })
  const notices = new Map(live.map(notice => [notice.id, notice]))
  return call
    .records(Recipients)
    .find({ personId: call.me.id, notice: { in: [...notices.keys()] } })
    .map(recipient => ({ recipient, read: readNotice(call, notices.get(recipient.notice), recipient) }))
    .sort(
      ({ read: one }, { read: other }) =>
        weightOf(other) - weightOf(one) || other.startsAt.localeCompare(one.startsAt),
    )
}

/** Home shows the first two: news mustn't stand before what somebody is to answer. */
const weightOf = ({ pinned, open, level }: ReadNotice) =>
  (pinned ? 4 : 0) + (open && level === 'urgent' ? 2 : 0) + (open ? 1 : 0)

export function ownNotices(call: ReadCall, view: 'home' | 'open') {
  const today = todayBd(call.now)
  return liveOnes(call)
    .filter(({ read, recipient }) =>
      view === 'open' ? read.open : read.status !== 'done' && recipient.hiddenOn !== today,
    )
    .map(({ read }) => read)
}

/** What doesn't wait for the caller; pinned ones stand before the first page while they are live. */
export function earlierNotices(
  call: ReadCall,
  { kind, ...asked }: PageAsked & { kind?: Recipient['kind'] | undefined },
) {
  const live = liveOnes(call)
  const pinned = live.filter(({ read }) => read.pinned && !read.open && (!kind || read.kind === kind))
  const withdrawn = call.records(Notices).find({ state: 'withdrawn' })
  const elsewhere = [
    ...withdrawn.filter(({ sentAt }) => sentAt).map(({ id }) => id),
    ...live.filter(({ read }) => read.open || read.pinned).map(({ read }) => read.id),
  ]
  const own = { personId: call.me.id, notice: { not: elsewhere } }
  const { items, next } = call
    .records(Recipients)
    .page({ where: { ...own, kind }, by: 'sentAt', down: true, ...asked })
  const page: Page<ReadNotice> = {
    items: items.map(recipient => readNotice(call, call.records(Notices).get(recipient.notice), recipient)),
    next,
  }
  if (!asked.after) page.items.unshift(...pinned.map(({ read }) => read))
  return page
}

export function ownKinds(call: ReadCall) {
  const withdrawn = call.records(Notices).find({ state: 'withdrawn' })
  const where = { personId: call.me.id, notice: { not: withdrawn.map(({ id }) => id) } }
  const kinds = call.records(Recipients).totals(['kind'], { where })
  return Object.fromEntries(kinds.map(({ kind, count }) => [kind, count]))
}

const readNotice = (
  call: ReadCall,
  notice: Rec<StoredNotice> | undefined,
  recipient: Recipient,
): ReadNotice => {
  if (!notice) return refuseUnseen()
  return { ...noticeView(call, askedOf(notice, recipient)), ...readingFor(call, notice, recipient) }
}

/** A notice as it asks one of those who got it: after the day by which others were to answer there is none. */
export const askedOf = <Asked extends StoredNotice>(notice: Asked, { sentAt }: Recipient): Asked =>
  notice.ackBy < dayOfMoment(sentAt) ? { ...notice, ackBy: '' } : notice

export const readingFor = (call: ReadCall, notice: StoredNotice, recipient: Recipient) =>
  readingOf(askedOf(notice, recipient), recipient, { now: call.now.toISOString(), today: todayBd(call.now) })

/** The caller's own copy; none of a notice that was withdrawn. */
export function ownCopy(call: ReadCall, { id, state }: Rec<StoredNotice>) {
  return state === 'posted' ? call.records(Recipients).first({ personId: call.me.id, notice: id }) : undefined
}

export function noteOpened(call: ChangeCall, id: string) {
  const copy = ownCopy(call, call.records(Notices).need(id))
  if (copy && !copy.openedAt) markReading(call, copy, {})
}

export function acknowledge(call: ChangeCall, id: string) {
  const notice = call.records(Notices).need(id)
  const copy = ownCopy(call, notice) ?? refuseUnseen()
  if (copy.ackedAt || copy.signedAt) return readingFor(call, notice, copy)
  if (!readingFor(call, notice, copy).open) refuse('This notice no longer waits for you.', 'stale')
  return readingFor(call, notice, markReading(call, copy, { ackedAt: call.now.toISOString() }))
}

export function hideUntilTomorrow(call: ChangeCall, id: string) {
  const copy = ownCopy(call, call.records(Notices).need(id)) ?? refuseUnseen()
  call.records(Recipients).change(copy.id, { hiddenOn: todayBd(call.now) })
}

/** How somebody's request to sign a notice ended. */
export function noteSigning(
  call: ChangeCall,
  request: { id: string; status: 'done' | 'declined' | 'cancelled' },
) {
  const copy = call.records(Recipients).first({ signId: request.id })
  // how far people got with a notice that was withdrawn stays as it was
  if (!copy || call.records(Notices).need(copy.notice).state === 'withdrawn') return
  const at = call.now.toISOString()
  if (request.status === 'cancelled') markReading(call, copy, { signId: '' })
  else if (request.status === 'declined') markReading(call, copy, { declinedAt: at })
  else markReading(call, copy, { signedAt: at, ackedAt: copy.ackedAt || at })
}

/** What notices still want of the caller, for their list of everything; requests to sign stand there already. */
export const noticeTasks = (call: ReadCall): MyWorkTask[] =>
  ownNotices(call, 'open').flatMap(({ id, title, ackBy, status }) =>
    status === 'to_sign'
      ? []
      : {
          ...{ source: 'notices', id, title, due: ackBy, when: '', status: 'To acknowledge' },
          ...{ page: 'notices', params: { id } },
        },
  )

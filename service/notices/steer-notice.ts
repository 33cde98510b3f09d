/*
 * Carries a written notice through what can still happen to it: a reminder, an early or later end,
 * a withdrawal, and an owner's yes or no. Two fields on the record link these steps. A filled
 * `waitsSince` puts the notice into the list that owners decide from, and a filled `pendingEnd`
 * says that the question is a later end and not the posting itself. `approveNotice` and
 * `declineNotice` branch on `pendingEnd`, and `sentAt` tells whether a change only moves the end
 * or still has to go through `post`.
 */
import { todayBd, weekdayDate } from '../../model/dates'
import type { SavedState, Withdrawal } from '../../model/notices/methods'
import { asksBack, firstLine, senderStatus } from '../../model/notices/notice'
import { plural } from '../../model/words'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { job } from '../kernel/job'
import { refuse, refuseUnseen } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { waitsIn } from '../kernel/waits'
import { forgetTold, notify } from '../notify'
import { checkDecision, everyone, withRole } from '../people'
import { stopSigning } from '../signing'
import { dayOffOf, handOnDayOff, settleDayOff } from './day-off'
import { forgetStart, linkOf, post, reachedNow, remindRest } from './go-live'
import { Notices, Recipients, type StoredNotice } from './notice-records'
import { sentViews } from './notice-view'
import { noticeReport } from './sent-notices'

/** The steps that a notice's sender and owners take with it once it is written. */
export function remind(call: ChangeCall, id: string) {
  const notice = call.seen(Notices).need(id)
  const { canRemind, remindedAt } = noticeReport(call, notice)
  if (!asksBack(notice)) refuse('This notice asks nothing of anybody.')
  // One false `canRemind` covers two cases, and a filled `remindedAt` tells them apart.
  if (!canRemind)
    refuse(remindedAt ? 'They were reminded already. Once a day is enough.' : 'There is nobody to remind.')
  remindRest(call, notice)
}

export function endNotice(call: ChangeCall, id: string) {
  const notice = call.seen(Notices).need(id)
  if (!['live', 'ending', 'scheduled'].includes(senderStatus(notice, call.now)))
    refuse('This notice has ended already.', 'stale')
  forgetStart(call, id)
  // The state stays as it is and only the end moves to now. Emptying the other two also drops an
  // open request for a later end, so no owner can approve it afterwards and show the notice again.
  call.records(Notices).change(id, { endsAt: call.now.toISOString(), pendingEnd: '', waitsSince: '' })
  if (!notice.sentAt) settleDayOff(call, id)
}

/** Shows it longer, or again; unless an owner says so, once one has approved it. */
export function extendNotice(call: ChangeCall, id: string, end: string): { state: SavedState } {
  const notice = call.seen(Notices).need(id)
  if (notice.state !== 'posted')
    refuse('This notice was never posted, so there is nothing to extend.', 'stale')
  const now = call.now.toISOString()
  // ISO times in UTC sort as text in the order of time, so `end` must come in that form too. For
  // an unsent notice that starts on the 10th, an end on the 9th is refused even if today is the
  // 3rd.
  if (end <= now || (!notice.sentAt && end <= notice.startsAt)) refuse('Pick when it ends, after it starts.')
  if (call.me.role === 'owner') return showUntil(call, notice, end)
  // `endsAt` keeps its value while the request waits, so the notice runs no longer than before.
  // Asking again replaces the end asked for and restarts the wait.
  call.records(Notices).change(id, { pendingEnd: end, waitsSince: now })
  notify(call, {
    to: withRole(call, 'owner'),
    kind: 'review',
    event: 'notice.asked',
    text: `${call.me.name} wants to show a notice until ${weekdayDate(todayBd(new Date(end)))}: ${notice.title}`,
    link: linkOf(id),
  })
  return { state: 'pending' }
}

function showUntil(call: ChangeCall, { id }: Rec<StoredNotice>, end: string): { state: SavedState } {
  const notice = call.records(Notices).change(id, { endsAt: end, pendingEnd: '', waitsSince: '' })
  // A notice that went out needs only its new end; one that didn't is posted now, and `post` says
  // which state results.
  return { state: notice.sentAt ? 'live' : post(call, id) }
}

/** Takes it off everybody's lists; also a draft that isn't wanted, and a request to an owner. */
export function withdrawNotice(call: ChangeCall, id: string, { keepsDayOff, correctedBy }: Withdrawal = {}) {
  const notice = call.seen(Notices).need(id)
  const { state, needsSign, endsAt } = notice
  const now = call.now.toISOString()
  if (state === 'withdrawn' || state === 'declined') refuse('Nobody has this notice any more.', 'stale')
  forgetStart(call, id)
  const copy = correctedBy && call.records(Notices).need(correctedBy)
  // Only a copy by the person who withdraws may take the notice's place.
  if (copy && copy.by !== call.me.id) refuseUnseen()
  if (copy && copy.state !== 'posted') handOnDayOff(call, notice, copy.id)
  // An end that has passed is kept: withdrawn on 5 May, a notice that ended on 1 May still ends on
  // 1 May, while one due to end on 9 May ends on the 5th.
  const end = endsAt < now ? endsAt : now
  call.records(Notices).change(id, { state: 'withdrawn', endsAt: end, pendingEnd: '', waitsSince: '' })
  if (!keepsDayOff) settleDayOff(call, id)
  forgetTold(call, linkOf(id))
  if (needsSign) call.later(stopAsking, { notice: id }, { key: id })
}

/** Nobody signs what was withdrawn. */
export const stopAsking = job<{ notice: string }>('notices.unsign', {
  run(call, { notice }) {
    // Whoever is done keeps the signature; of the others, only those with a `signId` have anything
    // to stop.
    const asked = call.records(Recipients).find({ notice, state: { not: 'done' } })
    for (const { signId } of asked) if (signId) stopSigning(call, signId)
  },
})

export function approveNotice(call: ChangeCall, id: string, seen: number) {
  const { notice, by, at: now } = waitingNotice(call, id, seen)
  const { pendingEnd, endsAt, startsAt, ackBy, title } = notice
  // The end that would apply is tested: the one asked for if there is one, otherwise the notice's
  // own.
  if ((pendingEnd || endsAt) <= now)
    refuse('It would have ended by now. Decline it, so that they can choose another end.', 'stale')
  // This matters only for a first posting. Days are compared, so a notice to acknowledge by today
  // still passes.
  if (!pendingEnd && ackBy && ackBy < todayBd(call.now))
    refuse('The day to acknowledge it by has passed. Decline it, so that they can choose another.', 'stale')
  if (!notice.sentAt && !reachedNow(call, notice).length)
    refuse(`${everyone(call).nameOf(notice.by)} no longer reaches anyone this is for. Decline it.`, 'stale')
  if (pendingEnd) showUntil(call, notice, pendingEnd)
  else {
    // it is new from the moment in which people get it
    const answer = { answeredBy: by, answeredAt: now, startsAt: startsAt < now ? now : startsAt }
    // `post` gets just the id, so the answer and the start must be in the record before it runs.
    call.records(Notices).change(id, answer)
    post(call, id)
  }
  // `pendingEnd` was read before the record changed, so it still tells which of the two questions
  // was answered. When empty, it adds nothing to the text.
  tellSender(call, notice, `${call.me.name} approved your notice${pendingEnd && "'s new end"}: ${title}`)
}

/** Where a later end was asked for, the notice stays live until the one it has. */
export function declineNotice(call: ChangeCall, id: string, reason: string, seen: number) {
  const { notice, by, at } = waitingNotice(call, id, seen)
  // Kept only when the posting is declined. Refusing a later end leaves the state and the earlier
  // answer alone, and the reason then reaches the sender in the message only.
  const answer = { answeredBy: by, answeredAt: at, declineReason: reason }
  const { pendingEnd, title } = notice
  call
    .records(Notices)
    .change(id, { waitsSince: '', pendingEnd: '', ...(!pendingEnd && { ...answer, state: 'declined' }) })
  const what = `your notice${pendingEnd && "'s new end"}`
  const dayOff = !pendingEnd && dayOffOf(call, notice)
  const stays = dayOff ? ` (${weekdayDate(dayOff)} stays a day off)` : ''
  tellSender(call, notice, `${call.me.name} didn't approve ${what}, ${title}${stays}: ${reason}`)
}

/**
 * Both answers start here, so both pass `checkDecision` with whether the notice still waits and
 * the revision that the owner had seen.
 */
function waitingNotice(call: ChangeCall, id: string, seen: number) {
  const notice = call.records(Notices).need(id)
  return { notice, ...checkDecision(call, notice, { waits: Boolean(notice.waitsSince), seen }) }
}

const tellSender = (call: ChangeCall, { id, by }: Rec<StoredNotice>, text: string) =>
  notify(call, { to: by, kind: 'decision', event: 'notice.answered', text, link: `notices?sent=${id}` })

/** What others want to post, for owners. */
export const waitingNotices = waitsIn<StoredNotice, 'notices.approval'>(Notices, {
  badge: 'notices',
  answeredBy: 'notices.approve',
  // A time such as 2025-01-01 sorts after '0' and an empty text before it, so this finds just
  // those that wait.
  where: () => ({ waitsSince: { from: '0' } }),
  by: 'waitsSince',
  item: (call: ReadCall) => notice => {
    const { id, rev, by, title, body, level, audienceText, total, startsAt, ackBy, waitsSince, pendingEnd } =
      notice
    // A start still ahead comes first, then the day to acknowledge by, unless only a later end is
    // asked for. Seen on 8 June, a start on 10 June gives 10 June.
    const due = startsAt > call.now.toISOString() ? todayBd(new Date(startsAt)) : !pendingEnd && ackBy
    const [record] = sentViews(call, [notice])
    const name = everyone(call).nameOf(by)
    const people = plural(total, 'person', 'people')
    return {
      title: pendingEnd
        ? `${name} wants to show a notice longer: ${title}`
        : `${name} wants to post a notice to ${audienceText} (${people}): ${title}`,
      sub: firstLine(body),
      since: waitsSince,
      ...(due && { due }),
      ...(level === 'urgent' && { urgent: true }),
      from: { id: by, name },
      page: 'notices',
      params: { id },
      act: {
        fn: 'notices.approve',
        args: [id, { seen: rev }],
        label: 'Approve',
        done: "Approved. They're told.",
      },
      record: record as NonNullable<typeof record>,
    }
  },
})

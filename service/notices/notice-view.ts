/*
 * Turns stored notices into what readers and senders are shown. The sender's view builds on the
 * reader's and adds progress, which is counted from the recipient records for the whole list at
 * once and then looked up by notice id.
 */
import { asksBack, type Notice, type SentNotice, senderStatus } from '../../model/notices/notice'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { dayOffOf } from './day-off'
import { Recipients, type StoredNotice } from './notice-records'

/** What everybody sees of a notice that they may open. */
export function noticeView(call: ReadCall, notice: Rec<StoredNotice>): Notice {
  const { id, title, body, kind, level, startsAt, endsAt, ackBy, needsSign, sendEmail, pinned } = notice
  const { eventAt, eventPlace, holidayDay, audienceText, fileName, by, at } = notice
  return {
    ...{ id, title, body, kind, level, startsAt, endsAt, ackBy, needsSign, sendEmail, pinned },
    ...{ eventAt, eventPlace, holidayDay, audienceText, file: fileName },
    needsAck: asksBack(notice),
    by: everyone(call).nameOf(by),
    byId: by,
    createdAt: at,
  }
}

/** The same with how far each got, for those who sent them or answer for them. */
export function sentViews(call: ReadCall, notices: Rec<StoredNotice>[]): SentNotice[] {
  // What never went out has no recipients to count, so it stays out of the query and gets zeros
  // below.
  const counts = countsOf(
    call,
    notices.filter(({ sentAt }) => sentAt).map(({ id }) => id),
  )
  const { nameOf } = everyone(call)
  return notices.map(notice => {
    const { id, rev, audience, total, by, answeredBy, answeredAt, declineReason, pendingEnd } = notice
    return {
      ...noticeView(call, notice),
      ...{ rev, audience, total, answeredAt, declineReason, pendingEnd },
      status: senderStatus(notice, call.now),
      mine: by === call.me.id,
      dayOff: dayOffOf(call, notice),
      answeredBy: nameOf(answeredBy),
      ...reachOfStates(counts.get(id) ?? {}, notice.needsSign),
    }
  })
}

type States = Partial<Record<string, number>>

/** How many people are in each state, by notice. */
function countsOf(call: ReadCall, notices: string[]) {
  const counts = new Map<string, States>()
  // An empty list skips the query altogether.
  const rows = notices.length
    ? call.records(Recipients).totals(['notice', 'state'], { where: { notice: { in: notices } } })
    : []
  for (const { notice, state, count } of rows)
    counts.set(String(notice), { ...counts.get(String(notice)), [String(state)]: count })
  return counts
}

/**
 * Each recipient is in one state, so the steps are added up: whoever is done has also opened and
 * acknowledged it. With 1 opened, 1 acked, 2 done and 1 declined, 5 opened it and 3 acknowledged
 * it; 2 signed, if it needs signing. Declining counts as opening, not as acknowledging.
 */
function reachOfStates({ opened = 0, acked = 0, done = 0, declined = 0 }: States, needsSign: boolean) {
  return { opened: opened + acked + done + declined, acked: acked + done, signed: needsSign ? done : 0 }
}

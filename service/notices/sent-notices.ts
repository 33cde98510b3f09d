/*
 * Answers what senders ask about their notices: lists, totals, a report on one notice and the
 * people it reached. Nothing is written here. The list and the totals share one set of conditions
 * per filter, so a count matches the list behind it. In the report each copy is given a state in
 * memory, while the list of people picks the same states by a query; the two must follow the same
 * rules, or the numbers in the report and the names under them drift apart.
 */
import type { SentFilter, SentSummary } from '../../model/notices/methods'
import { asksBack, type SentNotice, senderStatus } from '../../model/notices/notice'
import {
  type NoticeRecipient,
  type NoticeReport,
  paceOf,
  type RecipientState,
  type TeamProgress,
} from '../../model/notices/report'
import { percentOf, sumOf } from '../../model/numbers'
import type { Page, PageAsked } from '../../model/page'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { Notices, type Recipient, Recipients, type StoredNotice } from './notice-records'
import { sentViews } from './notice-view'
import { unanswered, withoutAccess } from './reading'

/** The notices that the caller posted; owners also see what others did, but for their drafts. */
export function sentNotices(
  call: ReadCall,
  { show, ...asked }: PageAsked & { show: SentFilter },
): Page<SentNotice> {
  const { items, next } = call
    .seen(Notices)
    .page({ where: { any: waysOf(call)[show] }, by: 'at', down: true, ...asked })
  return { items: sentViews(call, items), next }
}

/** How many of the latest the average is of. */
const AVERAGED = 50

export function sentSummary(call: ReadCall): SentSummary {
  const ways = waysOf(call)
  const { live, closed } = ways
  const notices = call.seen(Notices)
  const countOf = (show: SentFilter) => notices.count({ any: ways[show] })
  const liveOnes = notices.find({ any: live })
  // Only notices that want an answer can leave somebody with something to do.
  const asking = liveOnes.filter(asksBack).map(({ id }) => id)
  // Closed ones include declined notices that never went out. The filter below drops them, along
  // with those that reached nobody, which would divide by zero. So the average may be of fewer
  // than the limit, and the result says of how many.
  const latest = notices.find({ any: [...live, ...closed] }, { by: 'at', down: true, limit: AVERAGED })
  const reached = sentViews(
    call,
    latest.filter(({ sentAt, total }) => sentAt && total),
  )
  // Every notice weighs the same, whatever its size: 1 of 2 and 90 of 100 add up to 1.4 over two
  // notices, so 70 percent, not 91 of 102.
  const shares = sumOf(reached, ({ opened, total }) => opened / total)
  // What is still to do is counted in copies, not people: whoever owes an answer to two notices
  // counts twice.
  return {
    counts: {
      ...{ all: countOf('all'), live: liveOnes.length },
      ...{ planned: countOf('planned'), closed: countOf('closed') },
    },
    reached: peopleReached(call, liveOnes),
    toAct: call.records(Recipients).count({ notice: { in: asking }, ...unanswered(call) }),
    opened: { average: percentOf(shares, reached.length), of: reached.length },
  }
}

/** Whoever got several of them is one person. */
function peopleReached(call: ReadCall, notices: Rec<StoredNotice>[]) {
  // Grouping by person gives one row each, so its length is the number of different people. A
  // single notice needs no grouping, as its total says it. With totals of 30 and 20 and 12 people
  // in both, the answer is 38; while only 25 of them have their copies, it is 30. The zero covers
  // having no notices at all.
  const notice = { in: notices.map(({ id }) => id) }
  const got =
    notices.length > 1 ? call.records(Recipients).totals(['personId'], { where: { notice } }).length : 0
  // the latest may still be on its way to some
  return Math.max(0, got, ...notices.map(({ total }) => total))
}

/**
 * Conditions for each filter, of which a notice has to meet one. They are lists so that they can
 * be joined, as for 'all'.
 */
function waysOf(call: ReadCall): Record<SentFilter, Where<StoredNotice>[]> {
  const now = call.now.toISOString()
  const posted = { state: 'posted' } as const
  // Sent means that the time of sending isn't empty: a timestamp sorts after '0', an empty text
  // before it.
  const live: Where<StoredNotice>[] = [{ ...posted, sentAt: { from: '0' }, endsAt: { from: now } }]
  // Besides drafts and those awaiting approval, this takes in posted notices that haven't gone out
  // yet, as long as they haven't ended.
  const planned: Where<StoredNotice>[] = [
    { state: { in: ['draft', 'pending'] } },
    { ...posted, sentAt: '', endsAt: { from: now } },
  ]
  const closed: Where<StoredNotice>[] = [
    { state: 'declined' },
    // a draft that was thrown away is nobody else's concern
    { state: 'withdrawn', by: call.me.id },
    { state: 'withdrawn', sentAt: { from: '0' } },
    { ...posted, endsAt: { to: now } },
  ]
  return { all: [...live, ...planned, ...closed], live, planned, closed }
}

const DAY = 86_400_000

export function noticeReport(call: ReadCall, notice: Rec<StoredNotice>): NoticeReport {
  const { id, sentAt, remindedAt } = notice
  // One notice in, one view out, which the cast tells the compiler.
  const [view] = sentViews(call, [notice]) as [SentNotice]
  const asks = asksBack(notice)
  const recipients = call.records(Recipients)
  // Just the copies that the caller may see. The rest turn up only as the number hidden, though
  // they do count when deciding whether a reminder makes sense.
  const reached = call.seen(Recipients).find({ notice: id })
  const teams = new Map<string, Recipient[]>()
  for (const recipient of reached)
    teams.set(recipient.team, [...(teams.get(recipient.team) ?? []), recipient])
  const stateOf = stateIn(call, notice)
  // Where an answer is wanted the pace follows acknowledgements, otherwise openings. Signing fills
  // in the acknowledgement as well, so signers are included. Empty times are dropped.
  const moments = reached.map(({ ackedAt, openedAt }) => (asks ? ackedAt : openedAt)).filter(Boolean)
  // A full 24 hours, not a calendar day: after a reminder at 17:00 the next can go out from 17:00
  // the day after.
  const isRested = !remindedAt || call.now.getTime() - Date.parse(remindedAt) >= DAY
  // Teams come with the lowest share first, so the one furthest behind leads. A reminder needs a
  // live notice that asks for something and somebody able to answer.
  return {
    ...view,
    ...{ sentAt, remindedAt, hidden: recipients.count({ notice: id }) - reached.length },
    states: statesOf(reached, stateOf),
    teams: [...teams]
      .map(([team, people]): TeamProgress => ({ team, total: people.length, ...statesOf(people, stateOf) }))
      .sort((one, other) => shareDone(one, asks) - shareDone(other, asks)),
    pace: paceOf(moments, { sentAt, now: call.now, reached: reached.length }),
    canRemind:
      asks && isLive(call, notice) && isRested && recipients.count({ notice: id, ...unanswered(call) }) > 0,
  }
}

/** Of those who could do it; where nobody is left, nobody is behind. */
const shareDone = ({ done, opened, total, gone }: TeamProgress, asks: boolean) =>
  total === gone ? 1 : (asks ? done : done + opened) / (total - gone)

/**
 * There is no counter for 'acked', so the function passed in must already have turned it into
 * 'opened'.
 */
function statesOf(people: Recipient[], stateOf: (recipient: Recipient) => RecipientState) {
  const counts = { unopened: 0, declined: 0, opened: 0, done: 0, gone: 0 }
  for (const recipient of people) counts[stateOf(recipient)]++
  return counts
}

const isLive = (call: ReadCall, notice: StoredNotice) =>
  ['live', 'ending'].includes(senderStatus(notice, call.now))

/** Who can't do it any more matters only while it shows: afterwards it stays as they left it. */
const goneFrom = (call: ReadCall, notice: StoredNotice) => (isLive(call, notice) ? withoutAccess(call) : [])

/** What somebody may have left undone. */
const undoneStates = (notice: StoredNotice): Recipient['state'][] =>
  asksBack(notice) ? ['unopened', 'opened', 'acked'] : ['unopened']

/**
 * The set is built once and used for each recipient. Somebody who opened a notice and then left is
 * 'gone' if it wants an answer, but stays 'opened' if it was only to be read. Whoever acknowledged
 * but hasn't signed shows as 'opened'.
 */
function stateIn(call: ReadCall, notice: StoredNotice) {
  const gone = new Set(goneFrom(call, notice))
  const undone = undoneStates(notice)
  return ({ state, personId }: Recipient): RecipientState => {
    if (undone.includes(state) && gone.has(personId)) return 'gone'
    return state === 'acked' ? 'opened' : state
  }
}

/**
 * The same rules as in stateIn, as a query; change both together. 'opened' has to ask for 'acked'
 * too, and states that may be left undone exclude those who are gone, or they would be listed
 * twice. Once the notice no longer shows, nobody is 'gone'.
 */
function whereState(call: ReadCall, notice: StoredNotice, state: RecipientState): Where<Recipient> {
  const gone = goneFrom(call, notice)
  const undone = undoneStates(notice)
  if (state === 'gone') return { state: { in: undone }, personId: { in: gone } }
  return {
    state: { in: state === 'opened' ? ['opened', 'acked'] : [state] },
    ...(undone.includes(state) && { personId: { not: gone } }),
  }
}

/** Each person it reached, whoever is furthest behind first. */
export function noticeRecipients(
  call: ReadCall,
  id: string,
  { state, ...asked }: PageAsked & { state?: RecipientState | undefined },
): Page<NoticeRecipient> {
  const notice = call.seen(Notices).need(id)
  const stateOf = stateIn(call, notice)
  // The place is a rank and a name, so '0 Imran', unopened, comes before '3 Ayesha', done. It is
  // made from the stored state, so those who are gone stand among the others.
  const { items, next } = call.seen(Recipients).page({
    where: { notice: id, ...(state && whereState(call, notice, state)) },
    by: 'place',
    ...asked,
  })
  return {
    items: items.map(recipient => {
      // The id handed out is the person's, not that of their copy.
      const { personId, name, team, openedAt, ackedAt, signedAt } = recipient
      return { id: personId, name, team, openedAt, ackedAt, signedAt, state: stateOf(recipient) }
    }),
    next,
  }
}

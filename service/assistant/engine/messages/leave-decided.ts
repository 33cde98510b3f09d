/*
 * Fills in which leave a message is about when it goes along with a decision on that leave. The
 * decision is taken from the other uses of the same request, or failing those from the use just
 * before, and the leave is then looked up with time.leave.list. The person whose leave it is gets
 * the outcome as `what`; anybody else gets the leave as `topic`. Without exactly one decision and
 * one leave that fits, the use comes back as it came.
 */
import { dayRangeText } from '../../../../model/dates'
import { whereOpen } from '../../../kernel/where-open'
import { isJustBefore } from '../after-answer/how-it-stands'
import { clockOf } from '../days/company-clock'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import type { Thinking } from '../thinking'
import { leaveNamed } from './leave-told'
import { isBare } from './of-what-unsaid'

/**
 * "Approve Rubel's leave and tell Shahin he's in charge": on the days that Rubel asked for, also once it is approved. "And tell him" is
 * what became of it.
 */
export async function withLeaveDecided({ call, turn, last }: Thinking, use: Use, all: Use[]): Promise<Use> {
  const { who, what, topic } = use.values
  const skillOf = (one?: Use) => turn.skills.find(({ name }) => name === one?.skill)
  const decides = (one?: Use) => skillOf(one)?.by === 'time.leave.decide'
  if (!skillOf(use)?.takes.topic || topic || (what && !isBare(String(what)))) return use
  const others = all.filter(one => one !== use && one.skill !== use.skill)
  const before = others.length ? others : last && isJustBefore(turn, last) ? [last] : []
  const [decided, ...more] = before
  const [person] = decided?.values.who ? peopleNamed(call, String(decided.values.who)).people : []
  const [reader] = peopleNamed(call, String(who)).people
  // An empty `what` is filled only for the one on leave, and a bare `what` gets its topic only for
  // somebody else; the other two pairings are left alone.
  if (!decides(decided) || more.length || !person || !reader || (person.id === reader.id) === Boolean(what))
    return use
  const { today } = clockOf(call)
  const asked = { scope: 'team', personId: person.id, status: '', typeId: '', from: today } as const
  const { items = [] } = (await whereOpen(call.ask('time.leave.list', asked))) ?? {}
  const isDeclined = !what && decided?.skill === 'leave_decline'
  // A decision in the same request is looked for among leave still pending, while one from the
  // turn before already shows as approved or rejected.
  const status = others.length ? 'pending' : isDeclined ? 'rejected' : 'approved'
  const found = items.filter(one => one.status === status && one.end >= today)
  // of several, the one on the card that they just said yes to
  const done = turn.messages.findLast(said => said.who === 'skill')
  const card = (done?.who === 'skill' && done.details) || ''
  // Where no leave matches the card, all that were found stay in play, and two of them are enough
  // to give up.
  const just = found.filter(one => card.startsWith(dayRangeText(one.start, one.end)))
  const [leave, ...otherLeave] = just.length ? just : found
  if (!leave || otherLeave.length) return use
  const days = dayRangeText(leave.start, leave.end)
  const became = `your leave of ${days} is ${isDeclined ? 'declined' : 'approved'}`
  if (!what) return { ...use, values: { ...use.values, what: became } }
  return { ...use, values: { ...use.values, topic: leaveNamed(person.name, days, { beside: String(what) }) } }
}

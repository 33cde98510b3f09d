import { addDays, rangeWithYear, sameDayIn, shortDate } from '../../../model/dates'
import { plainName } from '../../../model/names'
import type { LeaveSpan } from '../../../model/time/leave'
import type { LeaveRequest } from '../../../model/time/leave-request'
import type { Standing } from '../../kernel/settled'
import { type someDays, Unclear, type Work } from '../../kernel/skill'

/** Whether some of it is on these days. */
export const isOn =
  (when: { from: string; to: string }) =>
  ({ start, end }: Pick<LeaveSpan, 'start' | 'end'>) =>
    start <= when.to && when.from <= end

/** "Cancel my leave of 15 November", in February: without its year it may be the next one, where only that has any. */
export function whenOfThose(leaves: Pick<LeaveSpan, 'start' | 'end'>[], when: Days | undefined) {
  if (when?.again !== 'year' || leaves.some(isOn(when))) return when
  const next = { ...when, from: yearLater(when.from), to: yearLater(when.to) }
  return leaves.some(isOn(next)) ? next : when
}

/** Whether it is approved, of “my dentist day” only that: what was declined says so, and why. */
export function leaveStands(
  leaves: Pick<LeaveRequest, 'status' | 'reason' | 'wasApproved'>[],
  asked = '',
): Standing {
  const said = new Set(plainName(asked).split(' '))
  const named = leaves.filter(({ reason }) =>
    plainName(reason)
      .split(' ')
      .some(word => word.length > 4 && said.has(word)),
  )
  const meant = new Set(
    (named.length ? named : leaves).flatMap(({ status, wasApproved }) =>
      // only the change of it waits
      status === 'pending' && wasApproved ? [status, 'approved'] : status,
    ),
  )
  if (meant.has('rejected')) return { is: {}, why: '' }
  return {
    is: { approved: meant.has('approved') && meant.has('pending') ? 'in part' : meant.has('approved') },
    why: 'Nobody has answered yet, and no reason for that is written down.',
  }
}

type Days = NonNullable<ReturnType<typeof someDays>['value']>

export const yearLater = (day: string) => sameDayIn(String(Number(day.slice(0, 4)) + 1), day)

/** The one that is meant, by the days that were named; where several fit, people say which. */
export function oneLeave<Leave extends Pick<LeaveSpan, 'start' | 'end'> & { typeName: string }>(
  { today }: Work,
  leaves: Leave[],
  when: { from: string; to: string } | undefined,
  question: string,
  /** what takes the days, by its name in the skill */
  slot = 'when',
): Leave | undefined {
  const meant = when ? leaves.filter(isOn(when)) : leaves
  if (meant.length < 2) return meant[0]
  throw new Unclear(slot, {
    question,
    options: meant.map(({ start, end, typeName }) => ({
      label: rangeWithYear(start, end, today),
      description: typeName,
    })),
  })
}

/** What is left of a leave without these days, as far as it takes any leave. */
export async function daysKept(
  work: Work,
  { id, personId, start, end, typeId }: LeaveRequest,
  { from, to, isOpen }: { from: string; to: string; isOpen?: true },
) {
  const around = [
    { from: start, to: addDays(from, -1) },
    { from: addDays(isOpen ? end : to, 1), to: end },
  ].filter(rest => rest.from <= rest.to)
  const costs = await Promise.all(
    around.map(rest =>
      work.ask('time.leave.preview', {
        ...{ personId, typeId, start: rest.from, end: rest.to },
        ...{ half: 'none', instead: id },
      }),
    ),
  )
  return around.filter((_, place) => costs[place]?.days)
}

/**
 * Those that take more than the days that were named: "from 8 to 9 January" of leave until the 10th. All of it is decided at once, so
 * that isn't what they want. A single day only tells which leave is meant.
 */
export async function longerThan(
  work: Work,
  leaves: LeaveRequest[],
  when: { from: string; to: string } | undefined,
) {
  if (!when || when.from === when.to) return []
  const then = leaves.filter(isOn(when))
  const kept = await Promise.all(then.map(leave => daysKept(work, leave, when)))
  return then.filter((_, place) => kept[place]?.length)
}

export const onlyAsWhole = (work: Work, { id, name, start, end }: LeaveRequest, decide: string) =>
  `${work.link(`${name}'s leave`, 'time.leave', { id })} is for ${rangeWithYear(start, end, work.today)}, and I can only ${decide} all of it. If you want that, name just its first day: “on ${shortDate(start)}”.`

import { addDays, rangeWithYear } from '../../../model/dates'
import type { LeaveSpan } from '../../../model/time/leave'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { Unclear, type Work } from '../../kernel/skill'

/** Whether some of it is on these days. */
export const isOn =
  (when: { from: string; to: string }) =>
  ({ start, end }: Pick<LeaveSpan, 'start' | 'end'>) =>
    start <= when.to && when.from <= end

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
  { id, start, end, typeId }: LeaveRequest,
  { from, to, isOpen }: { from: string; to: string; isOpen?: true },
) {
  const around = [
    { from: start, to: addDays(from, -1) },
    { from: addDays(isOpen ? end : to, 1), to: end },
  ].filter(rest => rest.from <= rest.to)
  const costs = await Promise.all(
    around.map(rest =>
      work.ask('time.leave.preview', { typeId, start: rest.from, end: rest.to, half: 'none', instead: id }),
    ),
  )
  return around.filter((_, place) => costs[place]?.days)
}

import { rangeWithYear } from '../../../model/dates'
import type { LeaveSpan } from '../../../model/time/leave'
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

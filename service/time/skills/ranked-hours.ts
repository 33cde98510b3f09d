import { monthEnd, monthStart } from '../../../model/dates'
import { LONGEST_PAGE } from '../../../model/page'
import type { HoursQuery } from '../../../model/time/hours'
import type { HoursOrder } from '../../../model/time/hours-order'
import type { Group, Work } from '../../kernel/skill'

/** Those with the most or least of something, first of all; of a group as many as one answer holds. */
export const rankedHours = (
  work: Work,
  { from, to, personId = '' }: Days & { personId?: string | undefined },
  {
    by,
    down = true,
    group,
    limit,
  }: { by: HoursOrder['by']; down?: boolean; group: Group | undefined; limit?: number },
) =>
  work.ask(
    'time.hours.people',
    { ...periodOf(work, { from, to }), dept: '', team: '', personId, among: group?.people() },
    { by, down },
    { limit: group ? LONGEST_PAGE : limit },
  )

/** Everybody's hours in the running month are known before anybody asks; they have none on the days to come. */
const periodOf = ({ today }: Work, { from, to }: Days): Pick<HoursQuery, 'period' | 'at' | 'from' | 'to'> =>
  from === monthStart(today) && today <= to && to <= monthEnd(today)
    ? { period: 'month', at: today, from: '', to: '' }
    : { period: 'custom', at: '', from, to }

type Days = Pick<HoursQuery, 'from' | 'to'>

/*
 * Describes the columns of the applications board and decides what a drop on one means. Each
 * column carries the filter that lists its people and a function that counts them, and the two
 * have to be kept in step. STATE_COLUMNS goes by decision state and takes drops, while stepColumns
 * goes by how far people got and takes none. For a drop, dropped compares the column's id with
 * columnOf, so those ids have to match.
 */
import type { Application } from '../../../model/hiring/application'
import type {
  ApplicationCounts,
  ApplicationFilter,
  Decision,
} from '../../../model/hiring/application-methods'
import { sumOf } from '../../../model/numbers'
import { statusColor } from '../../ui/charts/colors'
import { APPLICATION_LOOKS } from '../kit/looks'

export interface Column {
  id: string
  label: string
  color: string
  /** what stands in it */
  which: Pick<ApplicationFilter, 'status' | 'held' | 'stage'>
  count(counts: ApplicationCounts): number
  /** what dropping somebody here decides; nothing can be dropped on the others */
  drop?: Decision | 'back'
}

/**
 * The status doubles as the id, which columnOf relies on. Held people are left out of both filter
 * and count, or they would stand here and under On hold.
 */
const inState = (label: string, status: Application['status'], drop?: Column['drop']): Column => ({
  ...{ id: status, label, color: APPLICATION_LOOKS[status].color, which: { status, held: false } },
  count: ({ states }) =>
    sumOf(
      states.filter(one => one.status === status && !one.held),
      ({ count }) => count,
    ),
  ...(drop && { drop }),
})

/** Whoever withdrew stands in none: the table shows them. */
export const STATE_COLUMNS: Column[] = [
  inState('Applying', 'started'),
  inState('New', 'submitted', 'back'),
  inState('In review', 'in_review', 'next'),
  {
    ...{ id: 'held', label: 'On hold', color: statusColor('warn'), which: { status: 'open', held: true } },
    count: ({ states }) =>
      sumOf(
        states.filter(({ held }) => held),
        ({ count }) => count,
      ),
    drop: 'hold',
  },
  inState('Approved', 'approved', 'approve'),
  inState('Not selected', 'rejected', 'reject'),
]

/** Where those stand who still apply, then everybody who sent it. */
export const stepColumns = ({ stages }: ApplicationCounts): Column[] => [
  ...[{ stage: 'Form', count: 0 }, ...stages]
    .filter(({ stage }, place) => !place || stage !== 'Form')
    .map(
      ({ stage }): Column => ({
        ...{ id: `at ${stage}`, label: stage, color: APPLICATION_LOOKS.started.color },
        which: { status: 'started', stage },
        // Read from the counts given now, so the 0 of Form above only holds the first place; a
        // stage that isn't in them counts 0.
        count: counts => counts.stages.find(one => one.stage === stage)?.count ?? 0,
      }),
    ),
  {
    ...{ id: 'sent', label: 'Sent', color: APPLICATION_LOOKS.submitted.color, which: { status: 'sent' } },
    count: ({ states }) =>
      sumOf(
        states.filter(({ status }) => status !== 'started'),
        ({ count }) => count,
      ),
  },
]

/**
 * Looks at the status alone: somebody without the right to decide may still drag, and dropped then
 * tells them why not.
 */
export const canDrag = ({ status }: Application) =>
  status === 'started' || status === 'submitted' || status === 'in_review'

export const columnOf = ({ status, held }: Application) => (held && status !== 'started' ? 'held' : status)

/** What dropping somebody on a column asks, or why it can't be; nothing where it would change nothing. */
export function dropped(
  application: Application,
  { id, drop }: Column,
): { decision: Decision } | { refusal: string } | undefined {
  const { canDecide, status, held } = application
  // Comes first, so that letting a card go where it stood gives no refusal, even to those who
  // can't decide.
  if (!drop || columnOf(application) === id) return undefined
  if (!canDecide)
    return { refusal: "Only this job's hiring manager decides. Add your score on their page instead." }
  if (status === 'started' && drop !== 'reject')
    return { refusal: "They're still applying. Wait until they send it." }
  if (drop !== 'back') return { decision: drop }
  // Only a held application that is still submitted can return to New, and it asks the same
  // decision as On hold does; one in review is refused, held or not.
  return held && status === 'submitted'
    ? { decision: 'hold' }
    : { refusal: "Applications can't move back to New." }
}

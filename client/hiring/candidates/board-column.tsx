/*
 * Shows one column of the board: it loads its own applications, shows them as cards and acts as a
 * drop target. The request joins the filters chosen above with the column's own condition, and is
 * skipped when the two exclude each other. The number in the heading comes from the list's shared
 * counts, not from the loaded cards, so it can be higher than what is shown. While a card is
 * dragged, the outline and the empty text tell whether this column is a place for it.
 */
import { useDroppable } from '@dnd-kit/core'
import type { Application } from '../../../model/hiring/application'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { mergeClasses } from '../../ui/merge-classes'
import { Skeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { CandidateCard } from './candidate-card'
import { type Column, canDrag as canBeDragged, columnOf, dropped } from './columns'
import type { CandidateList } from './use-candidates'
import type { Ticks } from './use-ticks'

interface BoardColumnProps {
  column: Column
  list: CandidateList
  ticks: Ticks
  dragged: Application | undefined
  canDrag: boolean
  tour: string | undefined
}

/**
 * The most cards a column loads. With 75 counted and 60 loaded, its foot says 15 more and points
 * to the table.
 */
const SHOWN = 60

export function BoardColumn({ column, list, ticks, dragged, canDrag, tour }: BoardColumnProps) {
  const { id, label, color, which } = column
  const { filter, sort, counts } = list
  const isAmong = !filter.status || isWithin(filter.status, which.status)
  // The column's own condition is spread after the filters, so its status replaces the one chosen
  // above.
  const asked = { ...filter, ...which, sort: sort.by, up: sort.up, limit: SHOWN }
  // The object is new on each render, so its JSON text stands in as the dependency; the object
  // itself would differ every time. A column that is ruled out gets an empty list without a
  // request.
  const { data, error, reload } = useLoaded(
    async () => (isAmong ? (await rpc('hiring.apps', asked)).items : []),
    [JSON.stringify(asked), isAmong],
  )
  const { setNodeRef, isOver } = useDroppable({ id, disabled: !column.drop })
  const count = counts && column.count(counts)
  // The column that the card already belongs to is not marked as a target.
  const isTarget = dragged && column.drop && columnOf(dragged) !== id
  // The outcome may be missing, and the in operator throws on undefined, hence the empty object. A
  // refusal has no decision, so an empty column then says Nobody.
  const takes = dragged && 'decision' in (dropped(dragged, column) ?? {})
  return (
    <section
      ref={setNodeRef}
      data-tour={tour}
      aria-label={count === undefined ? label : `${label}: ${count}`}
      className={mergeClasses(
        'w-[280px] max-w-[85vw] shrink-0 rounded-lg bg-surface p-2 outline-2 outline-transparent transition-[outline-color,background-color]',
        isTarget && 'outline-line-strong outline-dashed',
        isTarget && isOver && 'bg-violet-soft outline-violet',
      )}
    >
      <h2 className="flex items-center gap-2 px-2 py-1.5 font-medium text-sm">
        <span aria-hidden="true" className="size-2 rounded-full" style={{ background: color }} />
        {label}
        <span className="num ml-auto text-muted">{count}</span>
      </h2>
      <div className="mt-1 grid grid-cols-1 gap-2">
        {!data && !error && <Skeleton className="h-28 rounded-md" />}
        {!data && error && <ErrorState compact error={error} retry={reload} />}
        {data?.map(application => (
          <CandidateCard
            key={application.id}
            application={application}
            ticks={ticks}
            canDrag={canDrag && canBeDragged(application)}
          />
        ))}
        {data?.length === 0 && (
          <p className="py-6 text-center text-compact text-muted">{takes ? 'Drop here' : 'Nobody'}</p>
        )}
        {data && count !== undefined && count > data.length && data.length === SHOWN && (
          <p className="py-2 text-center text-compact text-muted">+{count - SHOWN} more. Use the table.</p>
        )}
      </div>
    </section>
  )
}

/** Whether the status chosen above leaves anybody in a column. */
function isWithin(chosen: string, status: Column['which']['status']) {
  // A column for open applications stays filled for the wider choices and for the two statuses it
  // covers.
  if (status === 'open') return ['open', 'sent', 'submitted', 'in_review'].includes(chosen)
  // Choosing open leaves the submitted and in_review columns filled; one for started gets nothing.
  if (chosen === 'open') return status === 'submitted' || status === 'in_review'
  // Choosing sent rules out started alone. Any other choice has to equal the column's status, so
  // started fills just the started column.
  return chosen === 'sent' ? status !== 'started' : chosen === status
}

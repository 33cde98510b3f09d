/*
 * Lists the applications page by page, as a table on wide screens and as stacked rows on narrow
 * ones. Filter and order come from the shared list and go to the server, so sorting is never done
 * on the rows at hand. A click on a heading changes the shared order, which leads to a new
 * request. Both layouts use the same tick box and the same clickable name, so ticking and opening
 * work alike in them.
 */
import { ArrowDown, ArrowUp } from 'lucide-react'
import type { Application } from '../../../model/hiring/application'
import type { ApplicationOrder } from '../../../model/hiring/application-methods'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Checkbox } from '../../ui/checkbox'
import { Card } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { useMedia } from '../../ui/use-media'
import { CandidateAvatar } from '../kit/candidate-avatar'
import { FlagCount } from '../kit/flag-count'
import { relativeDay } from '../kit/relative-day'
import { ScoreBar } from '../kit/score-bar'
import { SourceLabel } from '../kit/source-badge'
import { ApplicationStatusBadge } from '../kit/status-badges'
import { HeldMark, OpenButton, TickBox } from './candidate-card'
import type { CandidateList } from './use-candidates'
import type { Ticks } from './use-ticks'

/** The applications one below the other, in the order that was chosen. */
export function CandidateTable({ list, ticks }: { list: CandidateList; ticks: Ticks }) {
  const { filter, sort } = list
  // Goes into the request and, as the second argument, to usePages. It holds everything that
  // decides which rows come and in what order, so a new filter belongs in here.
  const asked = { ...filter, sort: sort.by, up: sort.up }
  // The paging fields are spread last, over the rest.
  const { items, next, more, error, reload } = usePages(
    page => rpc('hiring.apps', { ...asked, ...page }),
    asked,
  )
  // Has to stay above the early return below, since React needs the same hooks to run on every
  // render.
  const isWide = useMedia('(min-width: 768px)')
  // Stands in both while the first page is loading and when it failed. Once there are rows, they
  // stay in view and this is skipped.
  if (!items) return <NotLoaded rows={8} label="Loading candidates" error={error} retry={reload} />
  return (
    <div data-tour="hc-table">
      {isWide ? (
        <WideTable items={items} list={list} ticks={ticks} />
      ) : (
        <NarrowList items={items} ticks={ticks} />
      )}
      <MoreRows next={next} more={more} />
    </div>
  )
}

interface RowsProps {
  items: Application[]
  ticks: Ticks
}

/**
 * Has no headings, so neither the order nor ticking all can be changed here; the rows keep the
 * order that the list already has. The left padding of the second line sets the badges in below
 * the name, past the tick box.
 */
const NarrowList = ({ items, ticks }: RowsProps) => (
  <Card>
    <ul>
      {items.map(application => (
        <li key={application.id} className="grid gap-2 border-line border-t px-4 py-3 first:border-t-0">
          <div className="flex items-center gap-3">
            <TickBox application={application} ticks={ticks} />
            <Who
              application={application}
              sub={`${application.jobTitle} · ${relativeDay(application.submittedAt || application.startedAt)}`}
            />
          </div>
          <div className="flex items-center gap-2 pl-7">
            <ApplicationStatusBadge status={application.status} />
            <HeldMark held={application.held} />
            <span className="grow">
              <ScoreBar value={application.autoScore} label="Auto score" />
            </span>
          </div>
        </li>
      ))}
    </ul>
  </Card>
)

/**
 * A column without an order gets plain text for a heading instead of a button. The labels double
 * as React keys and so must differ, and their sequence has to match the cells in TableRow, which
 * are written out by hand.
 */
const COLUMNS: [label: string, order?: ApplicationOrder][] = [
  ['Candidate', 'name'],
  ['Source'],
  ['Status'],
  ['Auto score', 'auto'],
  ['Review', 'review'],
  ['Applied', 'submitted'],
]

/**
 * Ticking all covers the rows loaded so far, not everything the filter matches. When more rows are
 * loaded, the box in the heading unticks itself until those are ticked too.
 */
function WideTable({ items, list: { sort, setSort }, ticks }: RowsProps & { list: CandidateList }) {
  // This is true for an empty list as well, which is why the checkbox also asks for at least one
  // item.
  const areAllTicked = items.every(({ id }) => ticks.ticked.has(id))
  // A second click on the same heading turns the order round. A new heading starts downwards,
  // except the name, which starts from A. From auto score downwards, a click on Auto score gives
  // upwards, one on Review gives downwards and one on Candidate gives upwards.
  const order = (by: ApplicationOrder) => setSort({ by, up: by === sort.by ? !sort.up : by === 'name' })
  return (
    <Card className="overflow-visible">
      <table className="w-full text-left text-sm">
        <thead className="sticky top-0 z-1 bg-card text-compact text-muted">
          <tr>
            <th className="w-10 py-3 pl-4">
              <Checkbox
                aria-label="Tick all"
                checked={items.length > 0 && areAllTicked}
                onCheckedChange={() => ticks.toggle(...items)}
              />
            </th>
            {COLUMNS.map(([label, by]) => (
              <th
                key={label}
                aria-sort={by === sort.by ? (sort.up ? 'ascending' : 'descending') : undefined}
                className="px-3 py-3 font-medium"
              >
                {by ? (
                  <button
                    type="button"
                    className="hit inline-flex items-center gap-1 hover:text-foreground"
                    onClick={() => order(by)}
                  >
                    {label}
                    {by === sort.by && <SortMark up={sort.up} />}
                  </button>
                ) : (
                  label
                )}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {items.map(application => (
            <TableRow key={application.id} application={application} ticks={ticks} />
          ))}
        </tbody>
      </table>
    </Card>
  )
}

/**
 * Hidden from screen readers, because aria-sort on the heading already tells them the direction.
 */
const SortMark = ({ up }: { up: boolean }) =>
  up ? (
    <ArrowUp className="size-3.5" aria-hidden="true" />
  ) : (
    <ArrowDown className="size-3.5" aria-hidden="true" />
  )

/**
 * The first cell is for ticking, and the six after it follow COLUMNS. The stage is added for
 * applications still being filled in, where the status alone does not tell how far they got. The
 * last cell falls back to the starting day when nothing was sent, and the /5 is left out without a
 * review score.
 */
function TableRow({ application, ticks }: { application: Application; ticks: Ticks }) {
  const { id, jobTitle, source, status, held, flags, stage, autoScore, reviewScore } = application
  return (
    <tr className={`border-line border-t ${ticks.ticked.has(id) ? 'bg-violet-soft' : 'hover:bg-hover'}`}>
      <td className="pl-4">
        <TickBox application={application} ticks={ticks} />
      </td>
      <td className="max-w-64 px-3 py-2.5">
        <Who application={application} sub={jobTitle} />
      </td>
      <td className="whitespace-nowrap px-3" title={application.linkLabel}>
        <SourceLabel source={source} />
      </td>
      <td className="px-3">
        <span className="flex flex-wrap items-center gap-1.5">
          <ApplicationStatusBadge status={status} />
          <HeldMark held={held} />
          <FlagCount n={flags} />
          {status === 'started' && <span className="text-compact text-muted">{stage}</span>}
        </span>
      </td>
      <td className="w-36 px-3">
        <ScoreBar value={autoScore} label="Auto score" />
      </td>
      <td className="num px-3">
        {scoreOutOfFive(reviewScore)}
        {reviewScore !== null && <span className="text-muted">/5</span>}
      </td>
      <td className="whitespace-nowrap px-3 text-muted">
        {relativeDay(application.submittedAt || application.startedAt)}
      </td>
    </tr>
  )
}

/**
 * The relative wrapper confines the open button to this block. Without it the button would stretch
 * over a larger ancestor and could cover the tick box. The sub line is given after the spread, so
 * it wins over a field of that name in the application.
 */
const Who = ({ application, sub }: { application: Application; sub: string }) => (
  <div className="relative min-w-0 grow">
    <CandidateAvatar {...application} sub={sub} />
    <OpenButton application={application} />
  </div>
)

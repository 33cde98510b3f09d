/*
 * Lists the sellers as buttons in a grid, with a bar for each one's calls measured against the
 * busiest. TeamPeople works out that shared maximum and what a click does, and PersonRow draws one
 * line. An empty id marks the leads without an owner: that row opens the assign tab of the list
 * instead of a person's page.
 */
import { ChevronRight } from 'lucide-react'
import { parseBdDateTime } from '../../../model/dates'
import { useApp } from '../../core/app-context'
import { whenTextInline } from '../../core/bd-clock'
import { Avatar } from '../../ui/avatar'
import { MiniBar } from '../../ui/charts/mini-bar'
import { Card, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useLeads } from '../data/leads-data'
import { PhaseBar } from '../phases/phase-bar'
import type { TeamRow } from './use-team-rows'

/**
 * Shared by the heading and the rows, which keeps their columns aligned. Wide screens have five
 * tracks, the last for the arrow. Narrow ones have two, so a row then hides its journey, calls,
 * overdue and arrow cells and shows one compact cell in their place. A new cell needs a track here
 * and a rule for both widths.
 */
const COLUMNS =
  'grid items-center gap-x-4 px-4 grid-cols-[minmax(0,1fr)_auto] lg:grid-cols-[minmax(0,1fr)_minmax(0,1.2fr)_7rem_4rem_1rem]'

interface TeamPeopleProps {
  rows: TeamRow[]
  onOpen(person: string): void
}

/** Everybody who sells, line by line. */
export function TeamPeople({ rows, onOpen }: TeamPeopleProps) {
  const { go } = useApp()
  // The 1 keeps the scale above zero when nobody has called, and gives a finite number for an
  // empty list, where Math.max() alone is -Infinity. With 40, 10 and 0 calls the bars are measured
  // against 40.
  const most = Math.max(1, ...rows.map(({ calls }) => calls))
  return (
    <Section title="People">
      <Card>
        <div className={mergeClasses(COLUMNS, 'py-2.5 text-compact text-muted max-lg:hidden')}>
          <span>Person</span>
          <span>Journey</span>
          <span>Calls</span>
          <span>Overdue</span>
        </div>
        {rows.map((row, place) => (
          <PersonRow
            key={row.id}
            row={row}
            most={most}
            tour={place === 0 ? 'team-people' : undefined}
            onClick={() => (row.id ? onOpen(row.id) : go('leads.list', { tab: 'assign' }))}
          />
        ))}
      </Card>
    </Section>
  )
}

interface PersonRowProps {
  row: TeamRow
  /** calls of the busiest */
  most: number
  /**
   * Set on the first row only, so the tour finds a single element to point at.
   */
  tour: string | undefined
  onClick(): void
}

function PersonRow({ row, most, tour, onClick }: PersonRowProps) {
  const { journey } = useLeads()
  const { id, name, open, calls, late, counts } = row
  // Is `false` when nothing is late, which adds no class. The compact and the wide cell share it,
  // so they turn red together.
  const lateLook = late > 0 && 'font-medium text-bad'
  return (
    <button
      type="button"
      data-tour={tour}
      onClick={onClick}
      className={mergeClasses(
        COLUMNS,
        'no-hit w-full border-line border-t py-3 text-left transition-colors first:border-t-0 hover:bg-hover',
      )}
    >
      <span className="flex min-w-0 items-center gap-3">
        <Avatar id={id} name={name} size={32} dashed={!id} />
        <span className="min-w-0">
          <span className="block truncate font-medium">{name}</span>
          <span className="num block truncate text-compact text-muted">
            {id ? `${open} open · ${lastCallText(row)}` : `${open} waiting to be assigned`}
          </span>
        </span>
      </span>
      <span className="num text-right text-compact lg:hidden">
        <span className="block">{calls} calls</span>
        {late > 0 && <span className={mergeClasses('block', lateLook)}>{late} overdue</span>}
      </span>
      <span className="min-w-0 max-lg:hidden">
        <PhaseBar journey={journey} counts={counts} />
      </span>
      <span className="flex items-center gap-2 max-lg:hidden">
        <span className="num w-8 text-right">{calls}</span>
        <MiniBar value={calls} max={most} className="grow" />
      </span>
      <span className={mergeClasses('num max-lg:hidden', lateLook)}>{late}</span>
      <ChevronRight aria-hidden="true" className="size-4 text-faint max-lg:hidden" />
    </button>
  )
}

/**
 * An empty or unreadable time gives no date and reads as "no calls yet".
 */
export function lastCallText({ last }: { last: string }) {
  const time = parseBdDateTime(last)
  return time ? `last call ${whenTextInline(time)}` : 'no calls yet'
}

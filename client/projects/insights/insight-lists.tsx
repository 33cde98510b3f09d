/*
 * Shows two cards of the work dashboard, late items and stuck ones, as lists whose rows open the
 * item. Both turn their items into the same row shape and hand it to one shared list, which knows
 * nothing of lateness or days. What differs between them travels in the aside, the hint and the
 * text for an empty list.
 */
import { Hourglass } from 'lucide-react'
import type { ReactNode } from 'react'
import type { WorkDashboard } from '../../../model/projects/dashboard'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { InfoTip } from '../../ui/info-tip'
import { OutsideText } from '../../ui/outside-text'
import { TitledCard } from '../../ui/titled-card'
import { formatDay } from '../lib/day-words'

/**
 * The due date is taken out of each item and comes back as the red aside; the rest of the item
 * passes through as the row.
 */
export const LateItems = ({ items }: { items: WorkDashboard['overdue'] }) => (
  <InsightList
    title="Late"
    empty="Nothing late."
    rows={items.map(({ due, ...item }) => ({
      ...item,
      aside: <span className="text-bad">{formatDay(due)}</span>,
    }))}
  />
)

/**
 * Works as LateItems does, but with the days since the last change in the aside and a hint that
 * explains what counts as stuck.
 */
export const StuckItems = ({ items }: { items: WorkDashboard['stale'] }) => (
  <InsightList
    title={
      <>
        <Hourglass className="size-4 shrink-0 text-muted" aria-hidden="true" />
        Stuck
      </>
    }
    hint="In progress, nothing changed for 10+ days"
    empty="Nothing stuck."
    rows={items.map(({ days, ...item }) => ({
      ...item,
      aside: <span className="text-warn">No change for {plural(days, 'day')}</span>,
    }))}
  />
)

interface InsightListProps {
  title: ReactNode
  hint?: string
  empty: string
  rows: { id: string; key: string; title: string; assignee: string; aside: ReactNode }[]
}

function InsightList({ title, hint, empty, rows }: InsightListProps) {
  const { go } = useApp()
  return (
    <TitledCard
      title={title}
      info={hint && <InfoTip className="@sm:hidden">{hint}</InfoTip>}
      action={hint && <span className="@max-sm:hidden text-muted">{hint}</span>}
      className="@container"
    >
      {!rows.length && <p className="text-muted text-sm">{empty}</p>}
      <ul className="-mx-2">
        {rows.map(({ id, key, title: name, assignee, aside }) => (
          <li key={id}>
            <button
              type="button"
              {...peekLink('projects.issue', { id })}
              onClick={() => go('projects.issue', { id })}
              className="no-hit flex min-h-11 w-full items-center gap-3 rounded-md px-2 text-left text-sm transition-colors hover:bg-hover"
            >
              <span className="num shrink-0 text-muted text-xs">{key}</span>
              <OutsideText className="min-w-0 grow truncate">{name}</OutsideText>
              <span className="max-w-32 shrink-0 truncate text-muted text-xs max-sm:hidden @max-sm:hidden">
                {assignee}
              </span>
              <span className="num shrink-0 text-xs">{aside}</span>
            </button>
          </li>
        ))}
      </ul>
    </TitledCard>
  )
}

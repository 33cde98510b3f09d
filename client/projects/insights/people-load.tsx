/*
 * Lists people with their open, late and recently finished work, each with a bar that compares
 * them to the busiest one. The card holds the same people as a table. A click on a person, or on
 * the line about items nobody has, goes through onOpen to the matching list of items.
 */
import { Palmtree } from 'lucide-react'
import type { WorkDashboard } from '../../../model/projects/dashboard'
import { ChartCard } from '../../ui/charts/chart-card'
import { MoreLinkButton } from '../../ui/more-link-button'
import { PersonAvatar } from '../glyphs/person-avatar'
import { formatDay } from '../lib/day-words'
import { isCond, type OpenItems } from './scopes'

/**
 * The limit applies after people without work are left out, so they don't use up places.
 */
const MOST_PEOPLE = 30

interface PeopleLoadProps {
  data: WorkDashboard
  /**
   * Its condition on the assignee replaces the scope's own in listBehind, so a click shows that
   * one person's items and not the whole team's.
   */
  onOpen: OpenItems
}

export function PeopleLoad({ data: { people, unassigned }, onOpen }: PeopleLoadProps) {
  // Somebody with nothing open still shows if they finished something in the last two weeks. The
  // order is the one the data came in.
  const busy = people.filter(({ open, done14 }) => open || done14).slice(0, MOST_PEOPLE)
  // The longest bar belongs to whoever has the most open items. The 1 keeps the division in
  // PersonLoadRow from being by zero when nobody has any.
  const most = Math.max(1, ...people.map(({ open }) => open))
  return (
    <ChartCard
      title="Who has what"
      desc="Open items per person, late in red. Leave in the next three weeks is marked, so work can move before it stalls."
      table={{
        cols: ['Person', 'Open', 'Late', 'Done in 2 weeks'],
        rows: busy.map(({ name, open, overdue, done14 }) => [name, open, overdue, done14]),
      }}
    >
      <ul className="-mx-2 grid gap-x-8 lg:grid-cols-2">
        {busy.map(person => (
          <li key={person.id}>
            <PersonLoadRow
              person={person}
              most={most}
              onClick={() => onOpen([isCond('assignee', person.id)])}
            />
          </li>
        ))}
      </ul>
      {!busy.length && <p className="text-muted text-sm">Nobody has anything open.</p>}
      {unassigned > 0 && (
        <p className="mt-3">
          <MoreLinkButton onClick={() => onOpen([isCond('assignee', 'none')])}>
            {unassigned} open with nobody on them
          </MoreLinkButton>
        </p>
      )}
    </ChartCard>
  )
}

interface PersonLoadRowProps {
  person: WorkDashboard['people'][number]
  /** of anybody */
  most: number
  onClick(): void
}

/**
 * The bar is hidden from screen readers, as the line above it says the same in words.
 */
function PersonLoadRow({ person, most, onClick }: PersonLoadRowProps) {
  const { name, open, overdue, done14, leave } = person
  // With most at 8, somebody with 6 open of which 2 are late gets 25% in red and (6 - 2) / 8 = 50%
  // in the other colour, so the whole bar is 75%. Late items count among the open ones and are
  // taken off so they aren't drawn twice.
  const share = (n: number) => `${(n / most) * 100}%`
  return (
    <button
      type="button"
      onClick={onClick}
      className="no-hit flex w-full items-center gap-3 rounded-md px-2 py-2 text-left transition-colors hover:bg-hover"
    >
      <PersonAvatar person={person} size={28} />
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-baseline justify-between gap-x-3">
          <span className="truncate text-sm">{name}</span>
          <span className="num text-muted text-xs">
            {open} open
            {overdue > 0 && <span className="text-bad">, {overdue} late</span>} · {done14} done in 2 weeks
          </span>
        </span>
        <span aria-hidden="true" className="viz-track mt-1.5 flex h-1.5 overflow-clip rounded-full">
          <span style={{ width: share(overdue), background: 'var(--st-critical)' }} />
          <span style={{ width: share(open - overdue), background: 'var(--c1)' }} />
        </span>
        {leave.length > 0 && (
          <span className="mt-1 flex items-center gap-1.5 text-warn text-xs">
            <Palmtree className="size-3.5 shrink-0" aria-hidden="true" />
            On leave {leave.map(({ from, to }) => `${formatDay(from)} – ${formatDay(to)}`).join(', ')}
          </span>
        )}
      </span>
    </button>
  )
}

/*
 * Lists the book's events under a row of filters and hosts the dialogs that their rows start. Each
 * row gets the same `begin`, and the dialogs are rendered once, after the list. A filter is known
 * by its place in `FILTERS`, and that number is what the kept state holds.
 */
import type { EventKind } from '../../../model/secretarial/book'
import { Button } from '../../ui/button'
import { FilterChip } from '../../ui/form/filter-chip'
import { HScroll } from '../../ui/hscroll'
import { Card } from '../../ui/layout'
import { EmptyState } from '../../ui/states'
import { useKeptState } from '../../ui/use-kept-state'
import { VirtualList } from '../../ui/virtual-list'
import { useBook } from '../use-book'
import { EventRow } from './event-row'
import { useEventSteps } from './use-event-steps'

/**
 * The order matters, because the kept number points into this list: moving an entry changes what a
 * kept 3 selects. The first entry leaves letters out, so they appear only under the last one.
 */
const FILTERS: { label: string; kinds: EventKind[] }[] = [
  { label: 'All meetings', kinds: ['board', 'circular', 'agm', 'egm'] },
  { label: 'Board', kinds: ['board'] },
  { label: 'By circulation', kinds: ['circular'] },
  { label: 'General meetings', kinds: ['agm', 'egm'] },
  { label: 'Letters and notices', kinds: ['letter'] },
]

/** Everything the company decided and wrote, with what each still needs. */
export function MinuteBook() {
  const { view, decide } = useBook()
  const [filter, setFilter] = useKeptState('secretarial.events', 0)
  const { begin, dialogs } = useEventSteps()
  // An index outside the list gives undefined, which filters every event out and ends in the empty
  // state instead of an error.
  const events = view.b.events.filter(({ kind }) => FILTERS[filter]?.kinds.includes(kind))
  return (
    <>
      <HScroll className="-mx-1 mb-4 flex gap-2 px-1 py-1">
        {FILTERS.map(({ label }, place) => (
          <FilterChip key={label} on={place === filter} onClick={() => setFilter(place)}>
            {label}
          </FilterChip>
        ))}
      </HScroll>
      {events.length > 0 ? (
        <Card>
          <VirtualList
            divided
            animate={false}
            role="list"
            items={events}
            keyOf={({ id }) => id}
            estimate={112}
            render={event => <EventRow event={event} begin={begin} />}
          />
        </Card>
      ) : (
        <EmptyState
          title="Nothing in the book yet"
          body="Meetings, resolutions and letters appear here as soon as they're issued."
          action={<Button onClick={() => decide({ kind: 'board' })}>New decision</Button>}
        />
      )}
      {dialogs}
    </>
  )
}

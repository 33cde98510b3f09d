/*
 * Decides what stands under the toolbar: a loading or error state, one person's view, an empty
 * state, or the phone or wide layout. All of it comes from the shared shown object, and pressed
 * cells leave through onOpenCell as a person id and a date. The order of the checks matters, since
 * each later branch relies on what the earlier ones ruled out.
 */
import type { ReactNode } from 'react'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { useTime } from '../use-time-boot'
import { PersonView } from './person/person-view'
import type { PersonOnDay } from './person-day/person-day-sheet'
import { PhoneSchedule } from './phone-schedule'
import type { ShownSchedule } from './use-shown-schedule'
import type { ViewProps } from './view-props'
import { WideSchedule } from './wide-schedule'

interface ScheduleBodyProps {
  shown: ShownSchedule
  onOpenCell(cell: PersonOnDay): void
}

export function ScheduleBody({ shown, onOpenCell }: ScheduleBodyProps) {
  const { index, isStale, error, retry, view, filter, setFilter, quarter, setQuarter, openPerson } = shown
  if (!index)
    return (
      <NotLoaded label="Loading the schedule" rows={view === 'person' ? 4 : 6} error={error} retry={retry} />
    )
  // The views report a row number, which is only valid within one index, so it is turned into a
  // person id right away. A view that draws from another index passes that one as the third
  // argument; otherwise the current index is used.
  const openCell: ViewProps['onOpenCell'] = (row, date, of = index) =>
    onOpenCell({ person: of.data.rows[row]?.id ?? '', date })
  // Tested before the check for empty rows, because PersonView has its own empty state with a
  // switcher.
  if (view === 'person')
    return (
      <Fading stale={isStale}>
        <PersonView
          index={index}
          quarter={quarter}
          onQuarter={setQuarter}
          onOpenCell={openCell}
          onPick={openPerson}
        />
      </Fading>
    )

  // Row positions rather than the rows themselves: three people give [0, 1, 2].
  const rows = [...index.data.rows.keys()]
  if (!rows.length) return <NobodyShown filter={filter} setFilter={setFilter} />
  return (
    <Fading stale={isStale}>
      {shown.isPhone ? (
        <PhoneSchedule index={index} rows={rows} shown={shown} onOpenCell={openCell} />
      ) : (
        <WideSchedule index={index} rows={rows} shown={shown} onOpenCell={openCell} />
      )}
    </Fading>
  )
}

function NobodyShown({ filter, setFilter }: Pick<ShownSchedule, 'filter' | 'setFilter'>) {
  const { isAdmin } = useTime().boot
  const { go } = useApp()
  // No filter narrows the list here, so there are no people to show at all and the way forward is
  // adding some. Only admins get the button.
  if (!filter.awayOnly && filter.show === 'all')
    return (
      <EmptyState
        title="Add people to see who works when."
        action={isAdmin && <Button onClick={() => go('people')}>Open People</Button>}
      />
    )
  return (
    <EmptyState
      title={
        filter.awayOnly ? 'Nobody is away in this period.' : 'Nobody to show for this filter in this period.'
      }
      action={
        <Button
          variant="outline"
          onClick={() =>
            setFilter({ ...filter, ...(filter.awayOnly ? { awayOnly: false } : { show: 'all' }) })
          }
        >
          Show everyone
        </Button>
      }
    />
  )
}

/**
 * Keeps the previous content readable but dimmed while stale, and tells assistive technology that
 * it is being updated.
 */
const Fading = ({ stale, children }: { stale: boolean; children: ReactNode }) => (
  <div aria-busy={stale} className={mergeClasses('transition-opacity', stale && 'opacity-60')}>
    {children}
  </div>
)

/*
 * Lays out the schedule for wide screens: hours for a day, a grid of people for a week, and either
 * a calendar or that grid for a month. The view and the moves between views come from `shown`,
 * while folded groups, the month layout and the open day sheet are state of this component.
 * Picking a day in the calendar opens the sheet, from which the day view can be opened. The
 * footnotes stand below each of the layouts.
 */
import { useState } from 'react'
import type { ScheduleIndex } from '../../../model/time/schedule-index'
import { deviceStorage } from '../../core/device-storage'
import { ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { DaySheet } from './day/day-sheet'
import { DayTimeline } from './day/day-timeline'
import { gridItems } from './grid/grid-items'
import { MonthGridLegend } from './grid/month-grid-legend'
import { PeopleGrid } from './grid/people-grid'
import { MonthCalendar } from './month-calendar'
import { useCoverage } from './use-coverage'
import type { ViewProps } from './view-props'

/** A day by its hours, a week as a grid, a month as a calendar or a grid. */
export function WideSchedule({ index, rows, shown, onOpenCell }: ViewProps) {
  const { view, openDay, openPerson } = shown
  const { fullOthers } = index.data.me
  // Numbers of the groups that are folded; `gridItems` gets them to work out what the grid lists.
  const [folded, setFolded] = useState<ReadonlySet<number>>(new Set())
  const [layout, setLayout] = useMonthLayout(shown.monthLayout)
  // Undefined means that no day was picked; closing the sheet sets it back.
  const [sheetDay, setSheetDay] = useState<string>()
  const { coverage, error, retry } = useCoverage(index, rows, shown.request)
  // At a window height of 900 this gives 632, at 600 the floor of 440. The height is read while
  // rendering, so resizing alone doesn't change it.
  const maxHeight = Math.max(440, innerHeight - 268)
  // This return must stay below the hooks, since React needs them called in the same order when
  // the view changes.
  if (view === 'day')
    return (
      <>
        <DayTimeline
          index={index}
          rows={rows}
          maxHeight={maxHeight}
          onOpenCell={onOpenCell}
          onOpenPerson={openPerson}
        />
        <Footnotes index={index} />
      </>
    )
  // Without `fullOthers` a month is a calendar even if 'people' was stored or asked for, and the
  // tabs that switch layouts are hidden too.
  const isCalendar = view === 'month' && (layout === 'cal' || !fullOthers)
  return (
    <>
      {view === 'month' && fullOthers && (
        <Tabs
          role="radiogroup"
          label="Month layout"
          size="sm"
          className="mb-4"
          tabs={[
            { id: 'cal', label: 'Calendar' },
            { id: 'people', label: 'People × days' },
          ]}
          value={layout}
          onChange={setLayout}
        />
      )}
      {error && retry && <ErrorState compact error={error} retry={retry} />}
      {isCalendar ? (
        <>
          <MonthCalendar index={index} coverage={coverage} onPick={setSheetDay} />
          <DaySheet
            index={index}
            rows={rows}
            request={shown.request}
            coverage={coverage}
            date={sheetDay}
            onClose={() => setSheetDay(undefined)}
            onOpenDay={openDay}
            onOpenCell={onOpenCell}
          />
        </>
      ) : (
        <>
          {view === 'month' && <MonthGridLegend index={index} />}
          <PeopleGrid
            index={index}
            items={gridItems(index, rows, folded)}
            coverage={coverage}
            view={view === 'month' ? 'month' : 'week'}
            maxHeight={maxHeight}
            onShowRows={shown.showRows}
            onOpenCell={onOpenCell}
            onOpenDay={openDay}
            onOpenPerson={openPerson}
            onToggleGroup={group => {
              // A copy, because React skips the render when it is given the same set again.
              // `delete` returns true if the group was folded, so one call both unfolds it and
              // tells whether it has to be added.
              const next = new Set(folded)
              if (!next.delete(group)) next.add(group)
              setFolded(next)
            }}
          />
        </>
      )}
      <Footnotes index={index} />
    </>
  )
}

function Footnotes({ index: { data } }: { index: ScheduleIndex }) {
  const own = Intl.DateTimeFormat().resolvedOptions().timeZone
  // A condition that doesn't hold leaves `false`, which the filter drops. A zone such as
  // "Asia/Ho_Chi_Minh" is written as "Ho Chi Minh": the last part, with spaces for underscores.
  const notes = [
    !data.attendanceOn && "Attendance isn't recorded, so past days show the plan.",
    own !== data.tz && `Times in ${data.tz.split('/').at(-1)?.replaceAll('_', ' ')} time`,
  ].filter(Boolean)
  return notes.length ? <p className="mt-3 text-compact text-muted">{notes.join(' · ')}</p> : null
}

/**
 * The key in the device's storage; under another key, layouts chosen earlier would no longer be
 * found.
 */
const LAYOUT = 'vkx.schedule.month'

/** What the address asks for, else what was chosen last on this device. */
function useMonthLayout(asked = '') {
  // Runs once, at mount. An address value other than the two layouts is ignored in favour of the
  // stored one, and whatever isn't 'people' in the end becomes 'cal'. A layout from the address
  // isn't stored.
  const [layout, setLayout] = useState(() => {
    const wanted = ['cal', 'people'].includes(asked) ? asked : deviceStorage.get(LAYOUT)
    return wanted === 'people' ? 'people' : 'cal'
  })
  // `as const` makes this a pair, so that the caller can take it apart with the right type for
  // each place.
  return [
    layout,
    (chosen: string) => {
      deviceStorage.set(LAYOUT, chosen)
      setLayout(chosen === 'people' ? 'people' : 'cal')
    },
  ] as const
}

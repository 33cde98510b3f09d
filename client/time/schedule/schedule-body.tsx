import { type ReactNode, useState } from 'react'
import { addDays } from '../../../model/dates'
import { deviceStorage } from '../../core/device-storage'
import { useApp } from '../../shell'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useTime } from '../use-time-boot'
import { DayList } from './day/day-list'
import { DaySheet } from './day/day-sheet'
import { DayTimeline } from './day/day-timeline'
import { dayCoverage } from './day-coverage'
import { gridItems } from './grid/grid-items'
import { MonthGridLegend } from './grid/month-grid-legend'
import { PeopleGrid } from './grid/people-grid'
import { MonthCalendar } from './month-calendar'
import { PersonView } from './person/person-view'
import type { PersonOnDay } from './person-day/person-day-sheet'
import { PhoneMonth, PhoneWeekList, PhoneWeekStrip } from './phone-views'
import type { ScheduleIndex } from './schedule-index'
import type { SchedulePlace } from './use-place'

interface ScheduleBodyProps {
  place: SchedulePlace
  onOpenCell(cell: PersonOnDay): void
}

export function ScheduleBody({ place, onOpenCell }: ScheduleBodyProps) {
  const { index, isStale, error, retry, view, filter, setFilter, quarter, setQuarter, openPerson } = place
  if (!index) return <NotLoaded rows={6} error={error} retry={retry} />
  const openCell = (row: number, date: string) => onOpenCell({ person: index.data.rows[row]?.id ?? '', date })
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

  const rows = shownRows(index, filter.awayOnly)
  if (!rows.length)
    return <NobodyShown hasRows={index.data.rows.length > 0} filter={filter} setFilter={setFilter} />
  return (
    <Fading stale={isStale}>
      {place.isPhone ? (
        <PhoneBody index={index} rows={rows} place={place} onOpenCell={openCell} />
      ) : (
        <WideBody index={index} rows={rows} place={place} onOpenCell={openCell} />
      )}
    </Fading>
  )
}

interface BodyProps {
  index: ScheduleIndex
  rows: number[]
  place: SchedulePlace
  onOpenCell(row: number, date: string): void
}

function PhoneBody({ index, rows, place, onOpenCell }: BodyProps) {
  const { view, date, pick, step } = place
  const { today, from, to } = index.data
  if (view === 'week')
    return <PhoneWeekList index={index} rows={rows} onOpenCell={onOpenCell} onStep={step} />
  const chosen = [date, today].find(day => from <= day && day <= to) ?? from
  if (view === 'month')
    return <PhoneMonth index={index} rows={rows} date={chosen} onPick={pick} onOpenCell={onOpenCell} />
  return (
    <>
      <PhoneWeekStrip
        index={index}
        date={chosen}
        onPick={pick}
        onStep={steps => pick(addDays(date, 7 * steps))}
      />
      <DayList
        key={chosen}
        index={index}
        rows={rows}
        day={index.dayOf.get(chosen) ?? 0}
        onOpenCell={onOpenCell}
      />
    </>
  )
}

function WideBody({ index, rows, place, onOpenCell }: BodyProps) {
  const { view, openDay, openPerson } = place
  const { fullOthers } = index.data.me
  const [folded, setFolded] = useState<ReadonlySet<number>>(new Set())
  const [layout, setLayout] = useMonthLayout()
  const [sheetDay, setSheetDay] = useState<string>()
  const coverage = dayCoverage(index, rows)
  const maxHeight = Math.max(440, innerHeight - 268)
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
      {isCalendar ? (
        <>
          <MonthCalendar index={index} rows={rows} coverage={coverage} onPick={setSheetDay} />
          <DaySheet
            index={index}
            rows={rows}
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
            onOpenCell={onOpenCell}
            onOpenDay={openDay}
            onOpenPerson={openPerson}
            onToggleGroup={group => {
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

function NobodyShown({
  hasRows,
  filter,
  setFilter,
}: { hasRows: boolean } & Pick<SchedulePlace, 'filter' | 'setFilter'>) {
  const { isAdmin } = useTime().boot
  const { go } = useApp()
  if (!hasRows && filter.show === 'all')
    return (
      <EmptyState
        title="Add people to see who works when."
        action={isAdmin && <Button onClick={() => go('people')}>Open People</Button>}
      />
    )
  return (
    <EmptyState
      title={hasRows ? 'Nobody is away in this period.' : 'Nobody to show for this filter in this period.'}
      action={
        <Button
          variant="outline"
          onClick={() => setFilter({ ...filter, ...(hasRows ? { awayOnly: false } : { show: 'all' }) })}
        >
          Show everyone
        </Button>
      }
    />
  )
}

function Footnotes({ index: { data } }: { index: ScheduleIndex }) {
  const own = Intl.DateTimeFormat().resolvedOptions().timeZone
  const notes = [
    !data.attendanceOn && "Attendance isn't recorded, so past days show the plan.",
    own !== data.tz && `Times in ${data.tz.split('/').at(-1)?.replaceAll('_', ' ')} time`,
  ].filter(Boolean)
  return notes.length ? <p className="mt-3 text-compact text-muted">{notes.join(' · ')}</p> : null
}

const Fading = ({ stale, children }: { stale: boolean; children: ReactNode }) => (
  <div aria-busy={stale} className={mergeClasses('transition-opacity', stale && 'opacity-60')}>
    {children}
  </div>
)

/** All people, or those with leave, an absence or a flag in the period. */
function shownRows(index: ScheduleIndex, awayOnly: boolean) {
  const { rows, cells, flags } = index.data
  const isAway = (row: number) =>
    index.spansOf(row).length > 0 ||
    rows[row]?.c.some(cell => cells[cell]?.att === 'absent') ||
    flags.some(({ r }) => r === row)
  return [...rows.keys()].filter(row => !awayOnly || isAway(row))
}

const LAYOUT = 'vkx.schedule.month'

function useMonthLayout() {
  const [layout, setLayout] = useState(() => (deviceStorage.get(LAYOUT) === 'people' ? 'people' : 'cal'))
  return [
    layout,
    (chosen: string) => {
      deviceStorage.set(LAYOUT, chosen)
      setLayout(chosen === 'people' ? 'people' : 'cal')
    },
  ] as const
}

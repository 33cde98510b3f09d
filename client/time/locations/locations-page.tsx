import { Locate, MapPin } from 'lucide-react'
import { lazy, Suspense, useMemo, useRef, useState } from 'react'
import { addDays, shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { daysOf } from '../../../model/time/leave'
import type { LocationRow, LocationsAnswer } from '../../../model/time/locations'
import { firstWord, plural } from '../../../model/words'
import { errorString } from '../../core/error-texts'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useApp } from '../../shell'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { ChartCard } from '../../ui/charts/chart-card'
import { StackedBars } from '../../ui/charts/stacked-bars'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Card } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SectionSkeleton, Skeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { ReviewDialog } from '../reviews/review-dialog'
import { useTime } from '../use-time-boot'
import { AccuracyBands } from './accuracy-bands'
import { DayLogRow } from './day-log-row'
import {
  approvedShare,
  DAY_KINDS,
  dayKindOf,
  dayKinds,
  isOpenFlag,
  mapPointsOf,
  pointLabel,
  shareTone,
} from './location-figures'
import { PeopleTable } from './people-table'
import { PersonHistory } from './person-history'

const PinMap = lazy(() => import('../map/pin-map').then(module => ({ default: module.PinMap })))

const PERIODS = [
  { id: '1', label: 'Today' },
  { id: '7', label: 'Last 7 days' },
  { id: '30', label: 'Last 30 days' },
  { id: '90', label: 'Last 3 months' },
]

/** Where a manager's people worked from, over a period. */
export function LocationsPage() {
  const { today } = useTime().boot
  const [period, setPeriod] = useState('7')
  const [person, setPerson] = useState('')
  const from = addDays(today, 1 - Number(period))
  const { data, error, reload } = useLoaded(
    () => rpc('time.locations', from, today, person),
    [from, today, person],
  )
  useAreaRefresh(reload)
  return (
    <Page width="dash">
      <PageHeader
        title="Check-in locations"
        desc="Where your people work from."
        actions={
          <>
            <span data-tour="loc-period">
              <FilterPicker label="Period" value={period} options={PERIODS} onChange={setPeriod} />
            </span>
            {data && data.people.length > 1 && (
              <FilterPicker
                label="Person"
                value={person}
                onChange={setPerson}
                options={[
                  { id: '', label: 'Everyone', n: data.people.length },
                  ...data.people.map(({ personId, name }) => ({ id: personId, label: name })),
                ]}
              />
            )}
          </>
        }
      />
      {!data && Boolean(error) && (
        <ErrorState title="Couldn't load the locations" error={errorString(error)} retry={reload} />
      )}
      {!data && !error && <SectionSkeleton rows={8} />}
      {data && !data.locationOn && !data.rows.length && <SwitchedOff />}
      {data && (data.locationOn || data.rows.length > 0) && (
        <Locations answer={data} days={daysOf(from, today)} period={period} person={person} />
      )}
    </Page>
  )
}

function SwitchedOff() {
  const { isAdmin } = useTime().boot
  const { go } = useApp()
  return (
    <EmptyState
      title="Attendance isn't on yet"
      body={
        isAdmin
          ? 'Switch on attendance in Time setup. From then, everyone checks in and out with their exact location.'
          : 'An owner or People admin can switch it on in Time setup.'
      }
      action={
        isAdmin && <Button onClick={() => go('time.setup', { s: 'attendance' })}>Open Time setup</Button>
      }
    />
  )
}

interface LocationsProps {
  answer: LocationsAnswer
  days: string[]
  period: string
  /** only theirs; empty is everyone */
  person: string
}

function Locations({ answer, days, period, person }: LocationsProps) {
  const { rows, people, offices, requirePlaces } = answer
  const [picked, setPicked] = useState<string | null>(null)
  const [history, setHistory] = useState<{ id: string; name: string }>()
  const [reviewed, setReviewed] = useState('')
  const points = useMemo(() => mapPointsOf(rows, pointLabel), [rows])
  const map = useRef<HTMLElement>(null)
  const showOnMap = (rowKey: string) => {
    setPicked(rowKey)
    map.current?.scrollIntoView({ behavior: 'smooth', block: 'center' })
  }
  const homeless = requirePlaces.includes('home')
    ? people.filter(({ personId, home }) => !home && (!person || personId === person)).length
    : 0
  return (
    <div className="grid grid-cols-[minmax(0,1fr)] gap-5">
      <Figures rows={rows} period={period} />
      {homeless > 0 && (
        <p className="flex items-center gap-2 text-muted text-sm">
          <MapPin aria-hidden="true" className="size-4 shrink-0" />
          {homeless === 1 ? "1 person hasn't" : `${homeless} people haven't`} set their home yet. They're
          asked before their next check-in.
        </p>
      )}
      <div className="grid items-start gap-5 lg:grid-cols-[minmax(0,2fr)_minmax(0,1fr)]">
        <WhereWorked rows={rows} days={days} />
        <ChartCard
          tour="loc-accuracy"
          title="How exact the locations are"
          desc="The accuracy phones and computers reported."
        >
          <AccuracyBands rows={rows} />
        </ChartCard>
      </div>
      <section ref={map} data-tour="loc-map">
        <Suspense fallback={<Skeleton className={MAP} />}>
          <PinMap points={points} offices={offices} picked={picked} onPick={setPicked} className={MAP} />
        </Suspense>
        <div className="mt-3 flex flex-wrap items-center gap-x-4 gap-y-2 text-compact text-muted">
          {(['home', 'office', 'away'] as const).map(kind => (
            <span key={kind} className="flex items-center gap-1.5">
              <span className="size-3 rounded-full border-2" style={{ borderColor: DAY_KINDS[kind].color }} />
              {DAY_KINDS[kind].label}
            </span>
          ))}
          <span>Faces at one spot share a pin; tap it to see who.</span>
          {picked && (
            <Button variant="ghost" size="sm" onClick={() => setPicked(null)}>
              <Locate />
              Show all
            </Button>
          )}
        </div>
      </section>
      <Log rows={rows} onPerson={setHistory} onReview={setReviewed} onPick={showOnMap} />
      <PeopleTable rows={rows} onOpen={setHistory} />
      {history && <PersonHistory person={history} onClose={() => setHistory(undefined)} />}
      {reviewed && <ReviewDialog id={reviewed} onClose={() => setReviewed('')} />}
    </div>
  )
}

const MAP = 'h-[380px] w-full rounded-lg md:h-[520px] lg:h-[600px]'

function Figures({ rows, period }: { rows: LocationRow[]; period: string }) {
  const { approved, measured, percent } = approvedShare(rows)
  const count = (kind: string) => rows.filter(row => dayKindOf(row) === kind).length
  const shareOf = (part: number) => `${Math.round((part / rows.length) * 100)}%`
  const when = PERIODS.find(({ id }) => id === period)?.label.toLowerCase() ?? ''
  const open = rows.filter(isOpenFlag).length
  const recorded = rows.filter(({ review }) => review?.status === 'recorded').length
  return (
    <div data-tour="loc-figures">
      <StatTiles
        items={[
          {
            label: 'From an approved place',
            value: percent === undefined ? '–' : `${percent}%`,
            tone: shareTone(percent),
            sub: measured
              ? `${approved} of ${measured} check-ins and outs were at home or an office`
              : 'Set homes or offices to measure this',
          },
          {
            label: 'Office days',
            value: count('office'),
            sub: rows.length
              ? `${shareOf(count('office'))} of ${plural(rows.length, 'working day')} ${when}`
              : 'No working days yet',
          },
          {
            label: 'Home days',
            value: count('home'),
            sub: rows.length ? `${shareOf(count('home'))} of working days · ${count('away')} elsewhere` : '–',
          },
          {
            label: 'Flagged',
            value: open,
            sub: open || recorded ? `${open} open · ${recorded} recorded ${when}` : 'Nothing flagged',
          },
        ]}
      />
    </div>
  )
}

function WhereWorked({ rows, days }: { rows: LocationRow[]; days: string[] }) {
  const counts = dayKinds
    .map(kind => ({
      name: DAY_KINDS[kind].label,
      color: DAY_KINDS[kind].color,
      values: days.map(day => rows.filter(row => row.day === day && dayKindOf(row) === kind).length),
    }))
    .filter(({ values }) => values.some(Boolean))
  return (
    <ChartCard
      tour="loc-days"
      title="Where people worked"
      desc="People per day, by where they checked in."
      table={{
        cols: ['Day', ...counts.map(({ name }) => name)],
        rows: days.map((day, index) => [
          shortDay(day, true),
          ...counts.map(({ values }) => values[index] ?? 0),
        ]),
      }}
    >
      <StackedBars
        height={300}
        labels={days.map(day => shortDay(day, days.length <= 5))}
        series={counts}
        ticksEvery={days.length > 14 ? 7 : 1}
        emptyText="No check-ins in this period."
      />
    </ChartCard>
  )
}

interface LogProps {
  rows: LocationRow[]
  onPerson(person: { id: string; name: string }): void
  onReview(id: string): void
  onPick(rowKey: string): void
}

function Log({ rows, onPerson, onReview, onPick }: LogProps) {
  const people = [...new Map(rows.map(({ personId, name }) => [personId, name]))].sort(([, one], [, other]) =>
    one.localeCompare(other),
  )
  if (!rows.length)
    return (
      <EmptyState
        compact
        title="No check-ins in this period"
        body="Pick a longer period, or another person."
      />
    )
  return (
    <section data-tour="loc-log" className="grid grid-cols-[minmax(0,1fr)] gap-5">
      {people.length > 1 && (
        <ul data-tour="loc-people-strip" className="quiet-scroll flex gap-3 overflow-x-auto pb-1">
          {people.map(([id, name]) => (
            <li key={id}>
              <button
                type="button"
                aria-label={`${name}: history`}
                onClick={() => onPerson({ id, name })}
                className="no-hit grid w-16 justify-items-center gap-1 rounded-md p-1 text-xs transition-colors hover:bg-hover"
              >
                <Avatar id={id} name={name} size={40} />
                <span className="max-w-full truncate">{firstWord(name)}</span>
              </button>
            </li>
          ))}
        </ul>
      )}
      {[...groupBy(rows, ({ day }) => day)].map(([day, ofDay]) => (
        <div key={day}>
          <h2 className="num mb-2 flex justify-between font-semibold text-sm">
            {shortDay(day, true)} <span className="font-normal text-muted">{ofDay.length}</span>
          </h2>
          <Card>
            <ul>
              {ofDay.map(row => (
                <DayLogRow key={row.personId} row={row} onReview={onReview} onPick={onPick} />
              ))}
            </ul>
          </Card>
        </div>
      ))}
    </section>
  )
}

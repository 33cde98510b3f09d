/*
 * Opens a dialog with one person's check-in log over a chosen span and draws everything in it from
 * a single list of rows. The span sets the first day, the first day triggers the load, and the
 * rows feed the figures, the map and a list split by month. Opening a row leads to the day dialog,
 * and a change there loads the rows again.
 */
import { useMemo, useState } from 'react'
import { addDays, monthYear, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { groupBy } from '../../../model/group-by'
import { LONGEST_PAGE } from '../../../model/page'
import { approvedPercent, countDays, median } from '../../../model/time/location-figures'
import type { LocationRow } from '../../../model/time/locations'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { FormModal } from '../../ui/form/form-modal'
import { Card } from '../../ui/layout'
import { LazyPinMap } from '../../ui/map/lazy-pin-map'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { DayDialog } from '../reviews/day-dialog'
import { useTime } from '../use-time-boot'
import { DayLogRow } from './day-log-row'
import { mapPointsOf } from './location-figures'

/**
 * Ids are numbers of months as text. They are multiplied into days and compared with how long the
 * log is kept, so that spans longer than the log are not offered.
 */
const SPANS = [
  { id: '1', label: 'Last month' },
  { id: '3', label: 'Last 3 months' },
  { id: '6', label: 'Last 6 months' },
  { id: '12', label: 'Last year' },
]
/**
 * Days in a month on average, near enough to turn a span into days.
 */
const MONTH = 30.5

interface PersonHistoryProps {
  person: { id: string; name: string }
  onClose(): void
}

/** Where one person checked in and out, up to a year back. */
export function PersonHistory({ person, onClose }: PersonHistoryProps) {
  const { today, settings } = useTime().boot
  const months = settings.locationLogMonths
  const [span, setSpan] = useState('1')
  // Both ends count. One month is 30.5 days, rounded to 31, so the list starts 30 days before
  // today; twelve months make 366 days and start 365 days before.
  const from = addDays(today, 1 - Math.round(Number(span) * MONTH))
  // One request with the longest page as its limit. No further page is asked for, so the figures,
  // map and list all describe this one answer.
  const query = { from, to: today, person: person.id, limit: LONGEST_PAGE }
  // Loads again when the first day moves, which is what choosing another span does. The error text
  // below appears only while there is no data.
  const { data, error, reload } = useLoaded(() => rpc('time.locations.log', query), [from])
  return (
    <FormModal
      open
      onClose={onClose}
      size="xl"
      title={person.name}
      desc={`Check-ins, check-outs and breaks, with where each was. The log keeps ${months} months.`}
    >
      <Tabs
        label="Period"
        size="sm"
        className="justify-self-start"
        tabs={SPANS.filter(({ id }) => Number(id) <= months)}
        value={span}
        onChange={setSpan}
      />
      {!data && error && (
        <p role="alert" className="text-bad text-sm">
          {error}
        </p>
      )}
      {!data && !error && <SectionSkeleton rows={6} />}
      {data && <History rows={data.items} onReviewed={reload} />}
    </FormModal>
  )
}

function History({ rows, onReviewed }: { rows: LocationRow[]; onReviewed(): Promise<void> }) {
  const { offices } = useTime().boot.settings
  const [picked, setPicked] = useState<string | null>(null)
  const [opened, setOpened] = useState<LocationRow>()
  // Kept until the rows change, so that picking a pin or opening a day doesn't build the points
  // anew. The list can be empty although there are rows, and then the map is left out.
  const points = useMemo(
    () =>
      mapPointsOf(
        rows,
        ({ day }, side, time) => `${side === 'in' ? 'In' : 'Out'} ${time} · ${shortDay(day, true)}`,
      ),
    [rows],
  )
  // Months come from the first seven characters of the day: '2025-03-14' falls under '2025-03'.
  // Within a month the rows are keyed by day alone, which relies on one row per day for this
  // person.
  return (
    <>
      <Figures rows={rows} />
      {points.length > 0 && (
        <LazyPinMap points={points} offices={offices} picked={picked} onPick={setPicked} className="h-60" />
      )}
      {!rows.length && (
        <EmptyState compact title="No check-ins in this period" body="Pick a longer period." />
      )}
      {[...groupBy(rows, ({ day }) => day.slice(0, 7))].map(([month, ofMonth]) => (
        <section key={month}>
          <h2 className="num mb-2 font-semibold text-sm">
            {monthYear(month)} · {plural(ofMonth.length, 'day')}
          </h2>
          <Card>
            <ul>
              {ofMonth.map(row => (
                <DayLogRow key={row.day} byDay row={row} onOpen={setOpened} />
              ))}
            </ul>
          </Card>
        </section>
      ))}
      {opened && (
        <DayDialog row={opened} onClose={() => setOpened(undefined)} onChanged={() => void onReviewed()} />
      )}
    </>
  )
}

/**
 * Counts the loaded rows here in the client, with the same approvedPercent that the people table
 * uses.
 */
function Figures({ rows }: { rows: LocationRow[] }) {
  const counts = countDays(rows)
  const percent = approvedPercent(counts)
  // Days with no break minutes are left out, or they would pull the typical value down: 0, 30, 45
  // and 60 give 45, the middle of the three real breaks. If nobody took a break, a dash is shown.
  const typicalBreak = median(rows.map(({ breakMin }) => breakMin).filter(Boolean))
  const figures = [
    ['Days worked', rows.length],
    ['Office · home · elsewhere', [counts.office, counts.home, counts.away].join(' · ')],
    ['From an approved place', percent === undefined ? '–' : `${percent}%`],
    ['Typical break', typicalBreak ? durationText(typicalBreak) : '–'],
  ]
  return (
    <dl className="num grid grid-cols-2 gap-4 sm:grid-cols-4">
      {figures.map(([label, value]) => (
        <div key={label}>
          <dt className="text-compact text-muted">{label}</dt>
          <dd className="font-semibold text-lg">{value}</dd>
        </div>
      ))}
    </dl>
  )
}

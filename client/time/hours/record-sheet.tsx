/*
 * Loads one person's attendance record and shows it in a sheet: who they are, the days of the
 * asked period, then twelve months of figures, limits, flags and charts. RecordSheet decides
 * whether anything is mounted, OpenRecord requests the record, and the sections below it receive
 * the result as props. Control comes back up after a deduction: PeriodSection opens DeductSheet
 * for one day, and its onDone runs the reload of OpenRecord, so the period and the year are both
 * drawn from the new answer. Rates that are null read as a dash throughout, while bars and lines
 * draw them as 0.
 */
import { ClockArrowDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { shortDay } from '../../../model/dates'
import type { HoursFlag, PersonRecord } from '../../../model/time/hours'
import { LABOUR_ACT_LIMITS, type TimePolicy } from '../../../model/time/policy'
import { plural } from '../../../model/words'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { ChartCard } from '../../ui/charts/chart-card'
import { spreadColor } from '../../ui/charts/colors'
import { LineChart } from '../../ui/charts/line-chart'
import { StatCard } from '../../ui/charts/stat-card'
import { LinkButton } from '../../ui/form/link-button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { mergeClasses } from '../../ui/merge-classes'
import { SectionSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { ICON_BUTTON } from '../../ui/toolbar'
import { DayCodeChip } from '../attendance/day-code-chip'
import { dayStatusOf } from '../attendance/day-status'
import { FigureTile } from '../attendance/figure-tile'
import { DeductSheet } from '../deductions/deduct-sheet'
import { Deducted } from '../deductions/deducted'
import { WarnAboutFlag } from '../warnings/warn-about-flag'
import { levelWords } from './flagged-people'
import { HoursChart } from './hours-chart'
import { HOW_COUNTED, hoursText, measureLines, percentText, shareBand } from './hours-words'
import { RecordDownloads, type Span } from './record-downloads'
import { trendText } from './trend-text'

interface RecordSheetProps {
  /** empty while closed */
  personId: string
  period: Span
  onClose(): void
}

/** One person's attendance: this period day by day, then the last twelve months. */
export function RecordSheet({ personId, period, onClose }: RecordSheetProps) {
  return personId ? (
    <OpenRecord
      key={`${personId}|${period.from}|${period.to}`}
      personId={personId}
      period={period}
      onClose={onClose}
    />
  ) : null
}

function OpenRecord({ personId, period, onClose }: RecordSheetProps) {
  // The same reload serves as the retry of a failed load and as the refresh after a deduction.
  const { data: record, error, reload } = useLoaded(() => rpc('time.person.record', personId, period))
  // The error and the skeleton both require that there is no record, so a record once held stays
  // on screen even when an error is set beside it. A warning is offered if the record allows it
  // and the first flag doesn't refuse. Without flags the comparison is undefined !== false, so the
  // button still shows and gets an undefined flag.
  return (
    <PanelSheet
      open
      onClose={onClose}
      wide
      title={
        record ? (
          <span className="flex items-center gap-3">
            <Avatar id={record.person.id} name={record.person.name} size={44} />
            {record.person.name}
          </span>
        ) : (
          'Attendance record'
        )
      }
      desc={record && <WhoTheyAre record={record} />}
    >
      {!record && Boolean(error) && <ErrorState error={errorString(error)} retry={reload} />}
      {!record && !error && <SectionSkeleton rows={8} />}
      {record && (
        <div className="grid grid-cols-[minmax(0,1fr)] gap-8 pt-5">
          <div className="num flex flex-wrap items-center gap-2">
            <RecordDownloads personId={personId} period={period} record={record} />
            {record.canWarn && record.flags[0]?.canWarn !== false && (
              <WarnAboutFlag person={record.person} flag={record.flags[0]} />
            )}
            <span className="ml-auto text-compact text-muted">{spanText(period)}</span>
          </div>
          <PeriodSection record={record} onChanged={reload} />
          <YearSection record={record} />
        </div>
      )}
    </PanelSheet>
  )
}

/**
 * A period of one day shows a single date rather than the same date twice.
 */
const spanText = ({ from, to }: Span) =>
  from === to ? shortDay(from) : `${shortDay(from)} to ${shortDay(to)}`

/**
 * Two lines under the name: job, place and team first, then the shift and the date of joining.
 * Parts without a value are filtered out, so no stray separators remain.
 */
function WhoTheyAre({ record: { person } }: { record: PersonRecord }) {
  // `start` is the day the person joined, a date; shift.start below is a time of day. The year is
  // cut from the date and added, as shortDay leaves it out: 2024-03-05 reads "joined 5 Mar 2024".
  const { title, depts, dept, team, shift, start } = person
  // The list of departments wins over the single one. A `dept` that starts with "No " stands for
  // having none and becomes empty, which the filter below drops.
  const place = depts.join(', ') || (dept.startsWith('No ') ? '' : dept)
  // A shift without a start time shows neither times nor "undefined to undefined", just its name
  // and perhaps its break.
  const hours = [
    shift.name,
    shift.start && `${shift.start} to ${shift.end}`,
    shift.breakMin > 0 && `${shift.breakMin} min break`,
  ]
  return (
    <span className="num grid gap-0.5">
      <span>{[title, place, team !== 'No team' && team].filter(Boolean).join(' · ')}</span>
      <span>
        {hours.filter(Boolean).join(', ')}
        {start && ` · joined ${shortDay(start)} ${start.slice(0, 4)}`}
      </span>
    </span>
  )
}

/**
 * The same limit as in isOftenLate, written a second time; the two must change together to keep
 * the warnings alike. Exactly 80 doesn't warn.
 */
const LEAST_ON_TIME = 80

/**
 * Shows the figures and the days of the asked period, and lets a viewer with canDeduct take time
 * off a day. After a deduction nothing is recalculated here: onChanged loads the record again.
 */
function PeriodSection({ record, onChanged }: { record: PersonRecord; onChanged(): Promise<void> }) {
  const { period, person, canDeduct } = record
  // Holds the day whose deduction is open, or an empty string for none, so one value both opens
  // the sheet and tells it the day.
  const [deducted, setDeducted] = useState('')
  // Some records come without a period, and then the section is left out. The check stands after
  // useState because hooks have to run on every render.
  if (!period) return null
  // The table lists the days in reverse. toReversed makes a copy, so the loaded record keeps its
  // own order.
  const { totals, days } = period
  // Just the attendance and on-time lines are used; the hours tile writes a shorter one, as it
  // already shows the worked hours as its value.
  const lines = measureLines(totals)
  // A rate of null shows a dash with an empty bar, and the on-time tile checks for null before it
  // compares, so someone without a rate gets no warning. The colSpan of 7 covers the six named
  // columns and the one for deductions.
  return (
    <Part title="This period">
      <div className="grid gap-3 sm:grid-cols-3">
        <FigureTile
          label="On time"
          line={totals.came || totals.weeklyPeople ? lines.onTime : 'No set start time'}
          value={percentText(totals.punctuality)}
          pct={totals.punctuality ?? 0}
          warn={totals.punctuality !== null && totals.punctuality < LEAST_ON_TIME}
          info={HOW_COUNTED.onTime}
        />
        <FigureTile
          label="Attendance"
          line={totals.sched || totals.weeklyPeople ? lines.attendance : 'No set working days'}
          value={percentText(totals.attendanceRate)}
          pct={totals.attendanceRate ?? 0}
          info={HOW_COUNTED.attendance}
        />
        <FigureTile
          label="Hours worked"
          line={
            totals.expectedMin
              ? `of ${hoursText(totals.expectedMin)} expected so far`
              : 'nothing expected yet'
          }
          value={hoursText(totals.workedMin)}
          pct={totals.hoursPct ?? 0}
        />
      </div>
      <div className="quiet-scroll mt-3 max-h-[420px] overflow-auto rounded-lg border border-line">
        <table className="num w-full text-sm">
          <thead className="sticky top-0 z-10 bg-card text-compact text-muted">
            <tr>
              {['Day', 'Status', 'In', 'Out', 'Break', 'Worked'].map(head => (
                <th key={head} scope="col" className="px-3 py-2 text-left font-medium">
                  {head}
                </th>
              ))}
              {canDeduct && (
                <th scope="col">
                  <span className="sr-only">Deduct time</span>
                </th>
              )}
            </tr>
          </thead>
          <tbody>
            {!days.length && (
              <tr>
                <td colSpan={7} className="px-3 py-4 text-muted">
                  No days in this period yet.
                </td>
              </tr>
            )}
            {days.toReversed().map(day => {
              // An outlined status gets a ring in the text colour instead of a filled dot. The
              // label beside it carries the meaning, so the dot is hidden from screen readers.
              const { label, color, ink, outlined } = dayStatusOf(day.status, day.basis)
              // Rows with these statuses are muted, so the other days stand out.
              const isQuiet = ['off', 'holiday', 'none', 'upcoming'].includes(day.status)
              // "Worked" shows 0h when no minutes are left but some were deducted, and a dash when
              // there are neither. The deduct button needs a check-out and worked time above zero,
              // so a day still open, or one with nothing left to take, has none.
              return (
                <tr key={day.d} className={mergeClasses('border-line border-t', isQuiet && 'text-muted')}>
                  <td className="whitespace-nowrap px-3 py-2">
                    {shortDay(day.d, true)}
                    {day.leave && <span className="block text-compact text-muted">{day.leave}</span>}
                  </td>
                  <td className={mergeClasses('whitespace-nowrap px-3', ink)}>
                    <span
                      aria-hidden="true"
                      className="mr-2 inline-block size-2 rounded-full"
                      style={
                        outlined ? { boxShadow: 'inset 0 0 0 1.5px currentColor' } : { background: color }
                      }
                    />
                    {label}
                    {day.lateMin > 0 && <span className="text-muted"> +{hoursText(day.lateMin)}</span>}
                  </td>
                  <td className="px-3">{day.in || '—'}</td>
                  <td className="px-3">{day.out || '—'}</td>
                  <td className="px-3">{day.breakMin ? hoursText(day.breakMin) : '—'}</td>
                  <td className="px-3">
                    {day.workedMin ? hoursText(day.workedMin) : day.deductedMin ? '0h' : '–'}{' '}
                    <Deducted min={day.deductedMin} why={day.deductWhy} />
                  </td>
                  {canDeduct && (
                    <td className="pr-1">
                      {day.out && day.workedMin > 0 && (
                        <button
                          type="button"
                          title="Deduct time"
                          aria-label={`Deduct time on ${shortDay(day.d, true)}`}
                          onClick={() => setDeducted(day.d)}
                          className={ICON_BUTTON}
                        >
                          <ClockArrowDown aria-hidden="true" />
                        </button>
                      )}
                    </td>
                  )}
                </tr>
              )
            })}
          </tbody>
        </table>
      </div>
      <DeductSheet
        open={Boolean(deducted)}
        personId={person.id}
        day={deducted}
        onClose={() => setDeducted('')}
        onDone={() => void onChanged()}
      />
    </Part>
  )
}

/**
 * Shows the twelve months as cards, limits, flags and charts. Each ChartCard also gets a table of
 * its numbers, built from the same months or weeks as the drawing, so a change to one usually
 * needs the other changed too.
 */
function YearSection({ record }: { record: PersonRecord }) {
  // These totals cover the twelve months and are not the ones in record.period, which
  // PeriodSection uses.
  const { totals, trend, streaks, flags, months, weeks, recent, policy } = record
  // months before anything was recorded aren't months of nobody coming
  const rated = months.slice(months.findIndex(({ totals: of }) => of.attendanceRate !== null || of.came))
  // A card falls back to a plain line where trendText gives null or undefined. In the hours chart,
  // overtime is taken off the worked minutes so that the two parts add up to the total: 10,000
  // worked with 600 overtime gives 9,400 regular. The line chart starts at `rated`, while the
  // tables list all months, and their leave column adds unpaid leave. A week with nothing worked
  // or expected gets a border, to set it apart from one where expected hours were missed. In the
  // last six weeks, "no check-out" appears just when there is no `out` time.
  return (
    <Part title="The last twelve months">
      <div className="grid grid-cols-[minmax(0,1fr)] gap-4">
        <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
          <StatCard
            label="Attendance"
            value={percentText(totals.attendanceRate)}
            sub={trendText(trend.attendance, 'points') ?? 'last 12 months'}
          />
          <StatCard
            label="On time"
            value={percentText(totals.punctuality)}
            sub={trendText(trend.punctuality, 'points') ?? `${totals.late} late in 12 months`}
          />
          <StatCard
            label="A week, on average"
            value={hoursText(totals.avgWeekMin)}
            sub={trendText(trend.avgWeekMin, 'minutes') ?? 'hours worked'}
          />
          <StatCard
            label="On time in a row"
            value={plural(streaks.onTime, 'day')}
            sub={`Best ${streaks.bestOnTime} · ${streaks.perfectWeeks} perfect weeks`}
          />
        </div>
        <LimitsBlock record={record} policy={policy} />
        <Flags flags={flags} />
        <ChartCard
          title="Hours by month"
          desc="Worked against what the shift expects, the last twelve months."
          table={{
            cols: [
              'Month',
              'Worked',
              'Expected',
              'Overtime',
              'Late',
              'Absent',
              'Leave',
              'Attendance',
              'On time',
            ],
            rows: months.map(({ label, totals: of }) => [
              label,
              hoursText(of.workedMin),
              hoursText(of.expectedMin),
              hoursText(of.overtimeMin),
              of.late,
              of.absent,
              of.leave + of.unpaid,
              percentText(of.attendanceRate),
              percentText(of.punctuality),
            ]),
          }}
        >
          <HoursChart
            height={190}
            columns={months.map(({ label, totals: of }) => ({
              label: firstName(label),
              regular: of.workedMin - of.overtimeMin,
              overtime: of.overtimeMin,
              expected: of.expectedMin,
            }))}
          />
        </ChartCard>
        <ChartCard
          title="Attendance and punctuality"
          desc="Each month, as a share of working days."
          table={{
            cols: ['Month', 'Attendance', 'On time'],
            rows: months.map(({ label, totals: of }) => [
              label,
              percentText(of.attendanceRate),
              percentText(of.punctuality),
            ]),
          }}
        >
          <LineChart
            height={170}
            labels={rated.map(({ label }) => firstName(label))}
            yFormat={percent => `${Math.round(percent)}%`}
            series={[
              {
                name: 'Attendance',
                color: spreadColor(0),
                values: rated.map(({ totals: of }) => of.attendanceRate ?? 0),
              },
              {
                name: 'On time',
                color: spreadColor(1),
                values: rated.map(({ totals: of }) => of.punctuality ?? 0),
              },
            ]}
          />
        </ChartCard>
        <ChartCard
          title="Every week of the year"
          desc="Each square a week, shaded by the share of expected hours worked."
          table={{
            cols: ['Week of', 'Worked', 'Expected', 'Late', 'Absent'],
            rows: weeks.map(({ label, workedMin, expectedMin, late, absent }) => [
              label,
              hoursText(workedMin),
              hoursText(expectedMin),
              late,
              absent,
            ]),
          }}
        >
          <ul className="grid grid-cols-13 gap-1 sm:grid-cols-26">
            {weeks.map(({ key, label, workedMin, expectedMin }) => (
              <li
                key={key}
                title={`Week of ${label}: ${hoursText(workedMin)} of ${hoursText(expectedMin)}`}
                className={mergeClasses(
                  'aspect-square rounded-sm',
                  !workedMin && !expectedMin && 'border border-line',
                )}
                style={{ background: `var(--s${shareBand(workedMin, expectedMin)})` }}
              />
            ))}
          </ul>
        </ChartCard>
        <section>
          <h3 className="mb-2 font-semibold text-sm">The last six weeks</h3>
          <ul className="grid w-fit grid-cols-7 gap-1">
            {recent.map(({ d, status, in: came, out, missed, workedMin }) => (
              <li
                key={d}
                title={[
                  `${shortDay(d, true)}: ${dayStatusOf(status).label}`,
                  came && `in ${came}`,
                  out ? `out ${out}` : missed && 'no check-out',
                  workedMin > 0 && hoursText(workedMin),
                ]
                  .filter(Boolean)
                  .join(', ')}
              >
                <DayCodeChip status={status} basis="clock" />
              </li>
            ))}
          </ul>
        </section>
      </div>
    </Part>
  )
}

/**
 * Cuts a label at its first space to fit under a column: "Dec 2026" gives "Dec". The fallback is
 * there for the type, as split returns at least one piece.
 */
const firstName = (label: string) => label.split(' ')[0] ?? label

/**
 * Sets the counts of the twelve months beside the limits of the policy, one tile for each limit.
 */
function LimitsBlock({ record: { totals, yearAvg }, policy }: { record: PersonRecord; policy: TimePolicy }) {
  // `check` is the policy's own name for a limit. It decides whether the tile is shown and serves
  // as its key. `as const` keeps these names as literal types, so they can be looked up in
  // policy.off.
  const tiles = [
    {
      check: 'dayMaxH',
      label: `Days over ${policy.dayMaxH} h`,
      value: totals.longDays,
      sub: 'counted as overtime',
    },
    {
      check: 'weekNormalH',
      label: `Weeks over ${policy.weekNormalH} h`,
      value: totals.weeksOverNormal,
      sub: 'finished weeks',
    },
    {
      check: 'weekMaxH',
      label: `Weeks over ${policy.weekMaxH} h`,
      value: totals.weeksOverMax,
      sub: 'finished weeks',
    },
    {
      check: 'yearAvgH',
      label: 'Average a week',
      value: yearAvg.weekMin === null ? '—' : hoursText(yearAvg.weekMin),
      sub: `${yearAvg.over ? 'over' : 'within'} the ${yearAvg.limitH} h yearly limit`,
    },
  ] as const
  // Limits that the policy has switched off lose their tile.
  const shown = tiles.filter(({ check }) => !policy.off.includes(check))
  // With every limit switched off, the heading would stand over an empty list, so the whole block
  // goes.
  if (!shown.length) return null
  // The heading names the Labour Act just when every limit in LABOUR_ACT_LIMITS has the same value
  // in the policy; one that differs removes the words. This looks at the values alone, so a limit
  // that is switched off still counts. Object.entries gives its keys as plain strings, and the
  // cast to one known name is there so that they can index the policy.
  const isLabourAct = Object.entries(LABOUR_ACT_LIMITS).every(
    ([key, hours]) => policy[key as 'dayMaxH'] === hours,
  )
  return (
    <section aria-label="Working-hours limits">
      <h3 className="mb-2 font-semibold text-sm">
        Working hours against the limits{isLabourAct && ' (Labour Act)'}
      </h3>
      <dl className="num grid grid-cols-2 gap-x-6 gap-y-3 rounded-lg border border-line p-4 text-sm lg:grid-cols-4">
        {shown.map(({ check, label, value, sub }) => (
          <div key={check}>
            <dt className="text-compact text-muted">{label}</dt>
            <dd className="font-semibold text-lg">{value}</dd>
            <dd className="text-muted text-xs">{sub}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}

const FLAGS_SHOWN = 4

/**
 * Lists the first flags in the order they come and unfolds the rest on request. With 7 flags, 4
 * are shown above a "Show all 7" button; with 4 or fewer there is no button. An end of undefined
 * makes slice return the whole list.
 */
function Flags({ flags }: { flags: HoursFlag[] }) {
  const [isWhole, setWhole] = useState(false)
  // Stands after useState, since hooks must run on every render, even for someone without flags.
  if (!flags.length) return null
  return (
    <section>
      <h3 className="mb-2 font-semibold text-sm">
        Flags in the last 12 months <span className="num font-normal text-muted">{flags.length}</span>
      </h3>
      <ul className="num divide-y divide-line border-line border-y text-sm">
        {flags.slice(0, isWhole ? undefined : FLAGS_SHOWN).map(({ key, text, level }) => {
          // One tone colours both the dot, through bg-current, and the words for the level, so
          // colour is never the only sign of how serious a flag is.
          const tone = level === 'serious' ? 'text-bad' : 'text-warn'
          return (
            <li key={key} className="flex gap-3 py-2.5">
              <span
                aria-hidden="true"
                className={mergeClasses('mt-1.5 size-2 shrink-0 rounded-full bg-current', tone)}
              />
              <span>
                {text}
                <span className={mergeClasses('block text-compact', tone)}>
                  {levelWords(level === 'serious')}
                </span>
              </span>
            </li>
          )
        })}
      </ul>
      {flags.length > FLAGS_SHOWN && (
        <p className="mt-2 text-sm">
          <LinkButton onClick={() => setWhole(!isWhole)}>
            {isWhole ? 'Show fewer' : `Show all ${flags.length}`}
          </LinkButton>
        </p>
      )}
    </section>
  )
}

/**
 * The title is both the visible heading and the section's label, which lets screen readers offer
 * the section as a named region.
 */
const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section aria-label={title}>
    <h2 className="mb-3 font-semibold">{title}</h2>
    {children}
  </section>
)

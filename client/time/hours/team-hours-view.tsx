import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import type { HoursBucket, HoursQuery, HoursReport } from '../../../model/time/hours'
import { Avatar } from '../../ui/avatar'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { Tabs } from '../../ui/tabs'
import { FigureTile } from '../attendance/figure-tile'
import { EveryoneTable } from './everyone-table'
import { FlaggedPeople } from './flagged-people'
import { GroupCards } from './group-cards'
import { HoursChart } from './hours-chart'
import { HOW_COUNTED, hoursText, measureLines, percentText, weekSpanText } from './hours-words'
import { PersonGrid } from './person-grid'
import { RecordSheet } from './record-sheet'

interface TeamHoursViewProps {
  report: HoursReport
  query: HoursQuery
  onQuery(query: HoursQuery): void
  /** the report belongs to an earlier query */
  fade: boolean
}

/** How many hours people worked against what their patterns expect, and who is over the policy. */
export function TeamHoursView({ report, query, onQuery, fade }: TeamHoursViewProps) {
  const [opened, setOpened] = useState('')
  const { people, from, to, policy, today } = report
  const buckets = shownBuckets(report)
  const narrow = (changed: Partial<HoursQuery>) => onQuery({ ...query, ...changed })
  const only = people.length === 1 ? people[0] : undefined
  return (
    <div
      className={mergeClasses(
        'grid grid-cols-[minmax(0,1fr)] gap-4 transition-opacity',
        fade && 'opacity-50',
      )}
    >
      <Figures report={report} />
      <div className="grid items-start gap-4 xl:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
        <HoursByPeriod report={report} buckets={buckets} narrow={narrow} />
        <FlaggedPeople report={report} onOpen={setOpened} />
      </div>
      {!only && <Groups report={report} narrow={narrow} />}
      {people.length > 0 && (
        <ChartCard
          title={`Person by ${report.bucketKind}`}
          desc="Hours worked in each cell, shaded by the share of the shift's hours."
          table={{
            cols: ['Person', ...buckets.map(({ label }) => label)],
            rows: people.map(({ name, cells }) => [
              name,
              ...buckets.map(
                (_, index) => `${hoursText(cells[index]?.w ?? 0)} / ${hoursText(cells[index]?.e ?? 0)}`,
              ),
            ]),
          }}
        >
          <PersonGrid
            people={[...people].sort(
              (one, other) => one.dept.localeCompare(other.dept) || one.name.localeCompare(other.name),
            )}
            buckets={buckets}
            minPct={policy.minWeekPct}
            onPick={setOpened}
          />
        </ChartCard>
      )}
      {only ? (
        <button
          type="button"
          onClick={() => setOpened(only.id)}
          className="no-hit flex items-center gap-4 rounded-lg border border-line bg-card px-4 py-3.5 text-left transition-colors hover:border-line-strong"
        >
          <Avatar id={only.id} name={only.name} size={38} />
          <span className="min-w-0 grow text-sm">
            <span className="block font-medium">
              {report.scope === 'self' ? 'Your attendance record' : `${only.name}'s attendance record`}
            </span>
            <span className="block text-compact text-muted">
              Twelve months by month and week, streaks and every flag.
            </span>
          </span>
          <ChevronRight aria-hidden="true" className="size-4 text-faint" />
        </button>
      ) : (
        <EveryoneTable people={people} policy={policy} span={{ from, to }} onOpen={setOpened} />
      )}
      <RecordSheet
        personId={opened}
        period={{ from, to: to < today ? to : today }}
        onClose={() => setOpened('')}
      />
    </div>
  )
}

const LEAST_ON_TIME = 80

function Figures({ report: { totals, flags, overtimeOn } }: { report: HoursReport }) {
  const lines = measureLines(totals, overtimeOn)
  const flagged = new Set(flags.map(({ personId }) => personId)).size
  const late = totals.came - totals.onTime
  return (
    <div className="grid grid-cols-2 gap-3 lg:grid-cols-4">
      <FigureTile
        label="Hours worked"
        line={lines.hours}
        value={hoursText(totals.workedMin)}
        pct={totals.hoursPct ?? 0}
        info="Check-in to check-out, less unpaid breaks: the minutes the month sheet and payroll use. Expected, for days finished so far: set hours, each working day's hours; weekly hours, the week's target spread over its working days. A day with no check-out counts in neither."
      />
      <FigureTile
        label="Attendance"
        line={lines.attendance}
        value={percentText(totals.attendanceRate)}
        detail={totals.absent ? `${totals.absent} absent` : undefined}
        pct={totals.attendanceRate ?? 0}
        info={HOW_COUNTED.attendance}
      />
      <FigureTile
        label="On time"
        line={lines.onTime}
        value={percentText(totals.punctuality)}
        detail={late ? `${late} late` : undefined}
        pct={totals.punctuality ?? 0}
        warn={totals.punctuality !== null && totals.punctuality < LEAST_ON_TIME}
        info={HOW_COUNTED.onTime}
      />
      <FigureTile
        label="Needs attention"
        line={
          flagged
            ? `${flagged} ${flagged === 1 ? 'person' : 'people'} over the company's policy`
            : 'Everyone is within the policy'
        }
        value={String(flags.length)}
        detail={flags.length ? (flags.length === 1 ? 'flag' : 'flags') : undefined}
        warn={flags.length > 0}
        {...(flags.length > 0 && {
          onClick: () => document.getElementById('att-attention')?.scrollIntoView({ behavior: 'smooth' }),
        })}
      />
    </div>
  )
}

const KINDS = { day: 'Day', week: 'Week', month: 'Month' }

interface HoursByPeriodProps {
  report: HoursReport
  buckets: HoursBucket[]
  narrow(changed: Partial<HoursQuery>): void
}

function HoursByPeriod({ report, buckets, narrow }: HoursByPeriodProps) {
  const { bucketKind, series, people, scope, from, to, today } = report
  const isCut = buckets.length < report.buckets.length
  const who = scope === 'self' ? 'You' : people.length === 1 ? people[0]?.name : `${people.length} people`
  const span = isCut ? `${weekSpanText(from, today)} so far` : weekSpanText(from, to)
  const shown = buckets.map((bucket, index) => ({
    ...bucket,
    ...(series[index] as HoursReport['series'][number]),
  }))
  const isEmpty = shown.every(({ workedMin, expectedMin }) => !workedMin && !expectedMin)
  return (
    <ChartCard
      title={`Hours by ${bucketKind}`}
      desc={`${who}, ${span}. The rule on each bar is what the shifts expect.`}
      table={{
        cols: [KINDS[bucketKind], 'Worked', 'Overtime', 'Expected', 'Late', 'Absent'],
        rows: shown.map(({ label, workedMin, overtimeMin, expectedMin, late, absent }) => [
          label,
          hoursText(workedMin),
          hoursText(overtimeMin),
          hoursText(expectedMin),
          late,
          absent,
        ]),
      }}
    >
      {isEmpty ? (
        <p className="py-10 text-center text-muted text-sm">No hours recorded in this period yet.</p>
      ) : (
        <HoursChart
          height={300}
          columns={shown.map(({ label, workedMin, overtimeMin, expectedMin, people: count }) => ({
            label,
            regular: workedMin - overtimeMin,
            overtime: overtimeMin,
            expected: expectedMin,
            people: count,
          }))}
          {...(bucketKind !== 'day' && {
            onPick: index =>
              narrow({ period: bucketKind as 'week' | 'month', at: buckets[index]?.from ?? from }),
          })}
        />
      )}
    </ChartCard>
  )
}

/** Periods to come are left out. */
function shownBuckets({ buckets, today }: HoursReport) {
  const begun = buckets.filter(({ from }) => from <= today)
  return begun.length ? begun : buckets.slice(0, 1)
}

interface GroupsProps {
  report: HoursReport
  narrow(changed: Partial<HoursQuery>): void
}

function Groups({ report: { groups, policy }, narrow }: GroupsProps) {
  const isTelling = (list: { name: string }[]) =>
    list.length > 1 || list.some(({ name }) => !name.startsWith('No '))
  const [hasDepts, hasTeams] = [isTelling(groups.depts), isTelling(groups.teams)]
  const [chosen, setChosen] = useState<'depts' | 'teams'>('depts')
  const by = hasDepts && (chosen === 'depts' || !hasTeams) ? 'depts' : 'teams'
  if (!hasDepts && !hasTeams) return null
  const name = by === 'depts' ? 'Department' : 'Team'
  return (
    <ChartCard
      title={`${name} by ${name.toLowerCase()}`}
      desc="Hours worked against what their shifts expect, and attendance. Tap one to look inside."
      actions={
        hasDepts &&
        hasTeams && (
          <Tabs
            label="Group by"
            size="sm"
            role="radiogroup"
            tabs={[
              { id: 'depts', label: 'Departments' },
              { id: 'teams', label: 'Teams' },
            ]}
            value={by}
            onChange={group => setChosen(group as typeof chosen)}
          />
        )
      }
      table={{
        cols: [name, 'People', 'A person a week', '% of expected', 'Attendance', 'On time', 'Flags'],
        rows: groups[by].map(({ name: group, people, totals, flags }) => [
          group,
          people,
          hoursText(totals.avgWeekMin),
          percentText(totals.hoursPct),
          percentText(totals.attendanceRate),
          percentText(totals.punctuality),
          flags,
        ]),
      }}
    >
      <GroupCards
        groups={groups[by]}
        minPct={policy.minWeekPct}
        onPick={group =>
          narrow({ dept: by === 'depts' ? group : '', team: by === 'teams' ? group : '', personId: '' })
        }
      />
    </ChartCard>
  )
}

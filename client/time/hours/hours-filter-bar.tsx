/*
 * Lets the reader choose the period and the people, and download the hours for that choice. The
 * query belongs to the caller: controls send partial changes through set, which lays them over the
 * current query and passes the whole up. The date preset is the one piece of state kept here. Week
 * bounds, groups and roster are read from the last report, so some controls wait until there is
 * one.
 */
import { SlidersHorizontal } from 'lucide-react'
import { useState } from 'react'
import { addDays } from '../../../model/dates'
import type { HoursQuery, HoursReport, RosterPerson } from '../../../model/time/hours'
import type { DatePreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { allPages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { MonthPicker } from '../../ui/pickers/month-picker'
import type { PersonChoice } from '../../ui/pickers/people-list'
import { PersonPicker } from '../../ui/pickers/person-picker'
import { StepButton } from '../../ui/step-button'
import { Tabs } from '../../ui/tabs'
import { ToolbarRow } from '../../ui/toolbar'
import { hoursTable } from './hours-table'
import { weekSpanText } from './hours-words'

interface HoursFilterBarProps {
  query: HoursQuery
  onChange(query: HoursQuery): void
  /** the last answer, which may belong to an earlier query */
  report: HoursReport | undefined
  today: string
  onPolicy?: (() => void) | undefined
}

const PRESETS = ['7d', '30d', '90d', 'lastmonth', 'quarter']

/** Which hours to look at: of when, and of whom. */
export function HoursFilterBar({ query, onChange, report, today, onPolicy }: HoursFilterBarProps) {
  // The query holds just the two dates, so the preset they came from has to be remembered here for
  // the picker.
  const [preset, setPreset] = useState<DatePreset | 'custom'>('30d')
  // Builds on the query of this render, so fields that belong together have to go in one call; a
  // second call in the same handler would start from the old query and drop the first change.
  const set = (changed: Partial<HoursQuery>) => onChange({ ...query, ...changed })
  // Choosing the current month anchors it on today, another month on its first day: on the 17th,
  // the current month gives the 17th and the one before gives its 1st. Group and person filters
  // need a report whose scope isn't 'self', and the person picker also needs more than one person
  // in the roster.
  return (
    <ToolbarRow
      lead={
        <Tabs
          id="att-period"
          label="Period"
          size="sm"
          tabs={[
            { id: 'week', label: 'Week' },
            { id: 'month', label: 'Month' },
            { id: 'custom', label: 'Custom' },
          ]}
          value={query.period}
          onChange={period => set({ period: period as HoursQuery['period'] })}
        />
      }
      end={
        <>
          {onPolicy && (
            <Button variant="ghost" size="sm" onClick={onPolicy}>
              <SlidersHorizontal />
              Policy
            </Button>
          )}
          <DownloadButtons label="Download hours as CSV" onClick={() => downloadHours(query)} />
        </>
      }
    >
      {query.period === 'week' && <WeekStepper query={query} set={set} report={report} today={today} />}
      {query.period === 'month' && (
        <MonthPicker
          value={query.at.slice(0, 7)}
          back={18}
          ahead={0}
          onChange={month => set({ at: month === today.slice(0, 7) ? today : `${month}-01` })}
        />
      )}
      {query.period === 'custom' && (
        <DateRangePicker
          presets={PRESETS}
          value={{ preset, from: query.from, to: query.to }}
          onChange={range => {
            setPreset(range.preset)
            set({ from: range.from, to: range.to })
          }}
        />
      )}
      {report && report.scope !== 'self' && <GroupFilter query={query} set={set} report={report} />}
      {report && report.scope !== 'self' && report.roster.length > 1 && (
        <PersonPicker
          everyone="Anyone"
          people={choicesOf(report.roster)}
          ungrouped={NO_DEPARTMENT}
          value={query.personId}
          onChange={personId => set({ personId })}
          placeholder="Find a person or department"
          nobody={search => `Nobody called “${search}”.`}
        />
      )}
    </ToolbarRow>
  )
}

/**
 * Asks again instead of using what is on screen, as the shown report may answer an earlier query
 * and the list may hold only some pages. The two requests run side by side, and if either fails no
 * file is made. The file name takes its dates from the answer.
 */
async function downloadHours(query: HoursQuery) {
  const [report, people] = await Promise.all([
    rpc('time.hours', query),
    allPages(asked => rpc('time.hours.people', query, { by: 'name', down: false }, asked)),
  ])
  downloadCsv(`hours-${report.from}-to-${report.to}`, hoursTable(report, people))
}

/**
 * The picker's name for people without a group. choicesOf passes dept on unchanged, so the
 * spelling has to agree with it.
 */
const NO_DEPARTMENT = 'No department'

/**
 * The 'No team' placeholder becomes an empty title, while the department stays as it is because it
 * forms the group.
 */
const choicesOf = (roster: RosterPerson[]): PersonChoice[] =>
  roster.map(({ id, name, pid, dept, team }) => ({
    id,
    name,
    title: team === 'No team' ? '' : team,
    group: dept,
    words: pid,
  }))

interface PartProps {
  query: HoursQuery
  set(changed: Partial<HoursQuery>): void
  report: HoursReport | undefined
}

function WeekStepper({ query, set, report, today }: PartProps & { today: string }) {
  const isWeek = report?.period === 'week'
  // Steps start from the first day of the week shown, so 7 days either way lands on the first day
  // of its neighbour. Until a week report is there, the query's own date serves.
  const anchor = isWeek ? report.from : query.at
  // The way forward closes once the shown week ends today or later. Comparing the dates as text
  // works because they are written year first with padded parts.
  return (
    <div className="flex items-center">
      <StepButton back label="Week before" onClick={() => set({ at: addDays(anchor, -7) })} />
      <span className="num min-w-28 text-center font-medium text-sm">
        {isWeek ? weekSpanText(report.from, report.to) : '…'}
      </span>
      <StepButton
        label="Week after"
        disabled={isWeek && report.to >= today}
        onClick={() => set({ at: addDays(anchor, 7) })}
      />
    </div>
  )
}

function GroupFilter({ query, set, report }: PartProps & { report: HoursReport }) {
  const { scope, roster, options } = report
  const teams = options.teams.filter(({ name }) => name !== 'No team')
  // The prefix keeps a department and a team of the same name apart, as 'dept:Sales' and
  // 'team:Sales'. An empty id means no group filter.
  const choices = [
    { id: '', label: scope === 'company' ? 'Everyone' : 'My people', n: roster.length },
    ...options.depts.map(({ name, n }) => ({ id: `dept:${name}`, label: name, n })),
    ...teams.map(({ name, n }) => ({ id: `team:${name}`, label: `${name} team`, n })),
  ]
  // The first choice covers everybody, so two or fewer leave at most one group, and no real
  // choice.
  if (choices.length <= 2) return null
  return (
    <FilterPicker
      label="Show"
      value={query.dept ? `dept:${query.dept}` : query.team ? `team:${query.team}` : ''}
      options={choices}
      onChange={choice => {
        // The name is all that follows the first colon, so 'team:A:B' gives 'A:B'. An empty id
        // doesn't match, which leaves kind undefined and clears both filters.
        const [, kind, name = ''] = /^(dept|team):(.*)$/.exec(choice) ?? []
        // A person picked earlier is dropped too, as they may not belong to the new group.
        set({ dept: kind === 'dept' ? name : '', team: kind === 'team' ? name : '', personId: '' })
      }}
    />
  )
}

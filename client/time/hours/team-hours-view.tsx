/*
 * Lays out a team's hours report, from the summary figures down to single people, and holds the
 * one record sheet that its parts open. The report comes in ready made: charts and groups narrow
 * it by sending a changed query up through onQuery, and a new report then arrives as a prop. When
 * the query comes down to one person, the group chart goes and a single button to that person's
 * record takes the place of the full list.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { type HoursQuery, type HoursReport, isAsked, type RosterPerson } from '../../../model/time/hours'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { Everyone } from './everyone'
import { FlaggedPeople } from './flagged-people'
import { HoursByGroup } from './hours-by-group'
import { HoursByPeriod } from './hours-by-period'
import { HoursByPerson } from './hours-by-person'
import { HoursFigures } from './hours-figures'
import { RecordSheet } from './record/record-sheet'

interface TeamHoursViewProps {
  report: HoursReport
  query: HoursQuery
  onQuery(query: HoursQuery): void
  /** the report belongs to an earlier query */
  fade: boolean
}

/** How many hours people worked against what their patterns expect, and who is over the policy. */
export function TeamHoursView({ report, query, onQuery, fade }: TeamHoursViewProps) {
  // Id of the person whose record the sheet shows. The lists and the single button below set it,
  // and closing the sheet puts it back to its starting value.
  const [opened, setOpened] = useState('')
  const { roster, totals, from, to, policy } = report
  const buckets = shownBuckets(report)
  // Children pass just the fields they change. These are laid over the current query, so the other
  // filters survive a click in a chart.
  const narrow = (changed: Partial<HoursQuery>) => onQuery({ ...query, ...changed })
  // Stays undefined when the total is one but nobody on the roster matches the query; the layout
  // for a team is then kept.
  const only = totals.people === 1 ? roster.find(isAsked(query)) : undefined
  return (
    <div
      className={mergeClasses(
        'grid grid-cols-[minmax(0,1fr)] gap-4 transition-opacity',
        fade && 'opacity-50',
      )}
    >
      <HoursFigures report={report} />
      <div className="grid gap-4 xl:grid-cols-2">
        <HoursByPeriod report={report} buckets={buckets} only={only} narrow={narrow} />
        <FlaggedPeople report={report} onOpen={setOpened} />
      </div>
      {!only && <HoursByGroup report={report} narrow={narrow} />}
      {totals.people > 0 && (
        <HoursByPerson report={report} query={query} buckets={buckets} onOpen={setOpened} />
      )}
      {only ? (
        <OneRecordButton report={report} person={only} onOpen={() => setOpened(only.id)} />
      ) : (
        <Everyone query={query} policy={policy} span={{ from, to }} onOpen={setOpened} />
      )}
      <RecordSheet personId={opened} period={{ from, to }} onClose={() => setOpened('')} />
    </div>
  )
}

/** Periods to come are left out. */
function shownBuckets({ buckets, today }: HoursReport) {
  // Dates compare as text, year first. With today at 2025-03-12, a week from 2025-03-10 stays and
  // one from 2025-03-17 goes; a period that begins today stays too.
  const begun = buckets.filter(({ from }) => from <= today)
  // For a range wholly in the future the first period is kept, so the charts still have one to
  // draw. An empty list stays empty.
  return begun.length ? begun : buckets.slice(0, 1)
}

interface OneRecordButtonProps {
  report: HoursReport
  person: RosterPerson
  onOpen(): void
}

function OneRecordButton({ report, person: { id, name }, onOpen }: OneRecordButtonProps) {
  return (
    <button
      type="button"
      onClick={onOpen}
      className="no-hit flex items-center gap-4 rounded-lg border border-line bg-card px-4 py-3.5 text-left transition-colors hover:border-line-strong"
    >
      <Avatar id={id} name={name} size={38} />
      <span className="min-w-0 grow text-sm">
        <span className="block font-medium">
          {report.scope === 'self' ? 'Your attendance record' : `${name}'s attendance record`}
        </span>
        <span className="block text-compact text-muted">
          Twelve months by month and week, streaks and every flag.
        </span>
      </span>
      <ChevronRight aria-hidden="true" className="size-4 text-faint" />
    </button>
  )
}

/*
 * Holds the one query that the filter bar, the hours and the payroll sheet share. A change in the
 * bar or in TeamHoursView sets it, which loads the hours again and passes the new query to
 * MonthSheet. The last report stays while the next loads or fails, so the filters keep their
 * choices.
 */
import { useState } from 'react'
import { addDays } from '../../../model/dates'
import type { HoursQuery } from '../../../model/time/hours'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { SectionSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { HoursFilterBar } from '../hours/hours-filter-bar'
import { TeamHoursView } from '../hours/team-hours-view'
import { useTime } from '../use-time-boot'
import { MonthSheet } from './month-sheet'

/** Hours against what was expected, and below them the sheet payroll uses: a coded cell a day. */
export function MonthView({ month, person = '' }: { month?: string; person?: string }) {
  const { today } = useTime().boot
  const { go } = useApp()
  // Only the first render reads month and person; later changes to them don't move the query.
  // Another month starts at its first day, the current one at today. from is 29 days back, so the
  // custom range begins as 30 days with today included.
  const [query, setQuery] = useState<HoursQuery>(() => ({
    period: 'month',
    at: month && month !== today.slice(0, 7) ? `${month}-01` : today,
    from: addDays(today, -29),
    to: today,
    dept: '',
    team: '',
    personId: person,
  }))
  // The text form changes only when a value does, so it serves as the dependency and as the mark
  // on each answer.
  const asked = JSON.stringify(query)
  const hours = useLoaded(async () => ({ asked, report: await rpc('time.hours', query) }), [asked], {
    // whom one can choose from stays
    lasting: true,
  })
  const report = hours.data?.report
  // False while the report on hand answers an earlier query: the hours are then faded, and
  // MonthSheet gets no report.
  const isCurrent = hours.data?.asked === asked
  return (
    <div className="grid grid-cols-[minmax(0,1fr)] gap-4">
      <HoursFilterBar
        query={query}
        onChange={setQuery}
        report={report}
        today={today}
        onPolicy={report?.canSetPolicy ? () => go('time.setup', { s: 'rules' }) : undefined}
      />
      {!report && !hours.error && <SectionSkeleton rows={6} />}
      {hours.error && <ErrorState compact error={hours.error} retry={hours.reload} />}
      {report && !hours.error && (
        <TeamHoursView report={report} query={query} onQuery={setQuery} fade={!isCurrent} />
      )}
      <MonthSheet query={query} report={isCurrent ? report : undefined} />
    </div>
  )
}

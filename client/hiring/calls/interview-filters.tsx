/*
 * Shows the controls that narrow the interview lists, reading and writing the filter state that
 * useInterviews holds. Managers can filter by job and panel on either tab, while the date span
 * belongs to the past tab alone. As the page reads the same interviews object, nothing has to be
 * passed back to it.
 */
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { PersonPicker } from '../../ui/pickers/person-picker'
import { ToolbarRow } from '../../ui/toolbar'
import { useTeam } from '../kit/use-team'
import type { useInterviews } from './use-interviews'

const SPANS = ['week', 'lastweek', '30d', '90d', 'month', 'lastmonth', 'quarter', 'fy', 'all']

interface InterviewFiltersProps {
  interviews: ReturnType<typeof useInterviews>
  canManage: boolean
}

/** Whoever only sits on panels sees their own calls, which are few. */
export function InterviewFilters({ interviews, canManage }: InterviewFiltersProps) {
  const { tab, back, setBack, isFiltered, clear } = interviews
  // With no filter to offer, an empty strip keeps the list at a distance from the tabs.
  if (!canManage && tab !== 'past') return <div className="h-4" />
  return (
    <div className="my-4">
      <ToolbarRow
        end={
          isFiltered && (
            <Button variant="ghost" size="sm" onClick={clear}>
              Clear
            </Button>
          )
        }
      >
        {canManage && <ByJobAndPanel interviews={interviews} />}
        {tab === 'past' && <DateRangePicker label="When" presets={SPANS} value={back} onChange={setBack} />}
      </ToolbarRow>
    </div>
  )
}

/**
 * A component of its own so that the team and the jobs are asked for only when a manager sees
 * these filters; hooks couldn't be skipped inside InterviewFilters.
 */
function ByJobAndPanel({
  interviews: { job, setJob, panel, setPanel },
}: Pick<InterviewFiltersProps, 'interviews'>) {
  const team = useTeam()
  // Until the jobs arrive the list is empty and the picker is absent. It stays away with a single
  // job too, as there would be nothing to choose between.
  const { data: jobs = [] } = useLoaded(() => rpc('hiring.jobs'), [], { seenAs: 'hiring.jobs' })
  return (
    <>
      {jobs.length > 1 && (
        <FilterPicker
          label="Job"
          value={job}
          options={[{ id: '', label: 'Every job' }, ...jobs.map(({ id, title }) => ({ id, label: title }))]}
          onChange={setJob}
        />
      )}
      {team.length > 1 && (
        <PersonPicker label="Panel" everyone="Anyone" people={team} value={panel} onChange={setPanel} />
      )}
    </>
  )
}

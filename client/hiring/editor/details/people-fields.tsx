/*
 * Renders the fields of a job that name people and sends each pick straight to change as a patch,
 * keeping no state here. The hiring manager and the reviewers are ids on the job itself, while the
 * reporting lines are an ordered list of ids inside its settings. The team list serves as the
 * choices and also turns stored ids back into people for the hints.
 */
import { firstName } from '../../../../model/names'
import { TipField } from '../../../ui/form/tip-field'
import { PersonField } from '../../../ui/pickers/person-field'
import { TeamPicker } from '../../kit/team-picker'
import { useTeam } from '../../kit/use-team'
import type { JobTabProps } from '../editor-tabs'

/** Who decides, who scores, and who the new person works for. */
export function PeopleFields({ editor: { job, change } }: JobTabProps) {
  const team = useTeam()
  const { managerId, reviewers, settings } = job
  // Kept apart from the other settings so that clearing the pick can write others alone: the key
  // then goes away instead of staying as an empty list. Order matters, since the first id is named
  // as the manager.
  const { reportsTo = [], ...others } = settings
  // Undefined while nobody is chosen or the id is not in the team; the empty text below then does
  // without a name.
  const manager = team.find(({ id }) => id === managerId)
  // whoever left since leads nobody
  const [first, ...more] = reportsTo.flatMap(id => team.find(one => one.id === id) ?? [])
  return (
    <div data-tour="hd-people" className="grid grid-cols-1 gap-4 sm:grid-cols-2">
      <TipField
        label="Hiring manager"
        tip="Reviews applications, approves the hire and becomes the new person's manager in People."
      >
        <PersonField
          people={team}
          value={managerId}
          placeholder="Choose someone"
          onChange={next => change({ managerId: next })}
        />
      </TipField>
      <TipField label="Other reviewers">
        <TeamPicker
          people={team.filter(({ id }) => id !== managerId)}
          value={reviewers}
          onChange={ids => change({ reviewers: ids })}
          empty="Nobody else"
        />
      </TipField>
      <div className="sm:col-span-2">
        <TipField
          label="Reports to"
          tour="hd-reports"
          tip="Who the new person reports to once they join. Pick one or more, in order: the first becomes their manager in People, the others are added as extra reporting lines. Contracts print every name."
        >
          <TeamPicker
            people={team}
            value={reportsTo}
            onChange={ids => change({ settings: ids.length ? { ...others, reportsTo: ids } : others })}
            empty={manager ? `The hiring manager (${firstName(manager.name)})` : 'The hiring manager'}
          />
        </TipField>
        {first && more.length > 0 && (
          <p className="mt-1.5 text-compact text-muted">
            {firstName(first.name)} is their manager in People; the others are extra reporting lines.
          </p>
        )}
      </div>
    </div>
  )
}

/*
 * Draws a row of buttons, one for each team, that set or clear the team condition of the current
 * view. No selection is stored here: the pressed button is worked out from the view, and a click
 * hands a changed copy to onChange.
 */
import type { ProjectsBoot } from '../../model/projects/boot'
import type { ViewState } from '../../model/projects/view'
import { mergeClasses } from '../ui/merge-classes'
import { singleTeam } from './lib/single-team'
import { workTeams } from './lib/work-teams'

interface TeamButtonsProps {
  boot: ProjectsBoot
  view: ViewState
  onChange(view: ViewState): void
}

/** Narrows the items to one of the person's teams, and back to all of them. */
export function TeamButtons({ boot, view, onChange }: TeamButtonsProps) {
  const teams = workTeams(boot)
  const only = singleTeam(boot, view)
  // With a single team there is nothing to narrow down.
  if (teams.length < 2) return null

  const toggle = (id: string) => {
    // Old team conditions go first, so choosing another team replaces the filter rather than
    // adding a second one. Clicking the pressed team leaves just the other conditions.
    const others = view.conds.filter(({ f }) => f !== 'team')
    onChange({ ...view, conds: id === only?.id ? others : [...others, { f: 'team', op: 'is', v: [id] }] })
  }
  return (
    <div className="ml-auto flex shrink-0 items-center gap-1 py-1">
      {teams.map(({ id, key, name }) => {
        const isOnly = id === only?.id
        return (
          <button
            key={id}
            type="button"
            aria-pressed={isOnly}
            title={isOnly ? 'Show every team' : `Only ${name}`}
            onClick={() => toggle(id)}
            className={mergeClasses(
              '-outline-offset-2 h-7 rounded-md px-2 font-medium text-muted text-xs transition-colors hover:bg-hover hover:text-foreground max-sm:h-9 max-sm:px-3',
              isOnly && 'bg-violet-soft text-violet-ink',
            )}
          >
            {key}
          </button>
        )
      })}
    </div>
  )
}

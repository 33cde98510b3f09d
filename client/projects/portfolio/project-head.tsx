/*
 * Heads a project's page with two cards side by side, or stacked when the container is narrow. One
 * sets the share of work done against the share of time used and shows the rating; the other names
 * the lead, target, goal and last update. Both work from the same project and the boot data's
 * today, so their judgements about lateness refer to the same day.
 */
import type { ReactNode } from 'react'
import { daysBetween } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { PROJECT_STATUS_LABELS, type ProjectDetail } from '../../../model/projects/project'
import { isBehind, rateProject, shareOfTime } from '../../../model/projects/rate-project'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { findById } from '../../core/find-by-id'
import { AnimatedNumber } from '../../ui/animated-number'
import { Badge } from '../../ui/badge'
import { ProgressRing } from '../../ui/progress'
import { PersonAvatar } from '../glyphs/person-avatar'
import { agoLabel, formatDay } from '../lib/day-words'

interface ProjectHeadProps {
  boot: ProjectsBoot
  project: ProjectDetail
}

/** How it's going, and who answers for it until when. */
export const ProjectHead = (props: ProjectHeadProps) => (
  <div data-tour="pp-head" className="@container">
    <div className="grid gap-3 @3xl:grid-cols-[346px_minmax(0,1fr)]">
      <Progress {...props} />
      <Facts {...props} />
    </div>
  </div>
)

const CARD = 'rounded-lg border border-line bg-card p-4'

function Progress({ boot, project }: ProjectHeadProps) {
  const { start, target, progress, done, total, status } = project
  // Rated here from the project itself, so the badge follows any change to it on the next render.
  const rating = rateProject(project, boot.today)
  const statusName = PROJECT_STATUS_LABELS[status]
  // Needs both dates; without one of them the line about time is left out. Status isn't
  // considered, so a paused project with two dates still shows its share.
  const used = start && target ? shareOfTime(start, target, boot.today) : undefined
  // Ten points of lag are tolerated: 35 per cent done at 45 per cent of the time is fine, at 46 it
  // is behind pace.
  const behind = isBehind(progress, used)
  // The rating's badge is left out when it would say the same as the status beside it, as a paused
  // project's "Paused" would.
  return (
    <section aria-label="Progress" className={`${CARD} flex items-center gap-4`}>
      <ProgressRing value={progress} size={72} stroke={6} label={`${progress}% done`} />
      <div className="min-w-0">
        <p className="font-medium text-sm">
          <AnimatedNumber value={done} /> of {total} done
        </p>
        {used !== undefined && (
          <p className={behind ? 'text-compact text-warn' : 'text-compact text-muted'}>
            {used}% of the time used{behind && ', behind pace'}
          </p>
        )}
        <p className="mt-2 flex flex-wrap gap-1.5">
          {rating.label !== statusName && <Badge tone={rating.tone}>{rating.label}</Badge>}
          <Badge>{statusName}</Badge>
        </p>
      </div>
    </section>
  )
}

/**
 * Lead and goal are looked up by id, and one that isn't found reads "No one" or "None". The goal
 * leads to the goals page as a whole, since no id is passed along. A project never reported on
 * says "Never" in the warning colour, and the summary takes a full row of its own only when there
 * is one.
 */
function Facts({ boot, project }: ProjectHeadProps) {
  const { go } = useApp()
  const lead = findById(boot.people, project.leadId)
  const goal = findById(boot.goals, project.goalId)
  return (
    <section
      aria-label="Details"
      className={`${CARD} grid grid-cols-2 content-center gap-x-6 gap-y-3 @xl:grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)_auto]`}
    >
      <FactCell label="Lead">
        {lead ? (
          <span className="flex min-w-0 items-center gap-1.5">
            <PersonAvatar person={lead} size={20} />
            <span className="truncate">{lead.name}</span>
          </span>
        ) : (
          'No one'
        )}
      </FactCell>
      <FactCell label="Target">
        <TargetDay project={project} today={boot.today} />
      </FactCell>
      <FactCell label="Goal">
        {goal ? (
          <button
            type="button"
            data-vexo-outside=""
            title={goal.name}
            onClick={() => go('projects.goals')}
            className="hit block max-w-full truncate text-left hover:underline"
          >
            {goal.name}
          </button>
        ) : (
          'None'
        )}
      </FactCell>
      <FactCell label="Last update">
        {project.lastUpdate ? agoLabel(project.lastUpdate) : <span className="text-warn">Never</span>}
      </FactCell>
      {project.summary && (
        <p data-vexo-outside="" className="col-span-full border-line border-t pt-3 text-muted text-sm">
          {project.summary}
        </p>
      )}
    </section>
  )
}

/** A small label above its value. */
const FactCell = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="min-w-0">
    <p className="text-muted text-xs">{label}</p>
    <div className="mt-0.5 font-medium text-compact">{children}</div>
  </div>
)

/**
 * Shows the date and the distance to it together, whereas the project card gives just the distance
 * while a project is running.
 */
function TargetDay({ project: { target, progress }, today }: { project: ProjectDetail; today: string }) {
  if (!target) return 'No date'
  // Negative once the target has passed: a target two days ago gives -2 and reads "2 days late".
  // The target day itself is 0 and still counts as time left.
  const days = daysBetween(today, target)
  // Red needs both a passed date and unfinished work, so a project at 100 per cent keeps the
  // normal colour.
  return (
    <span className={days < 0 && progress < 100 ? 'text-bad' : undefined}>
      {formatDay(target)} · {days < 0 ? `${plural(-days, 'day')} late` : `${plural(days, 'day')} left`}
    </span>
  )
}

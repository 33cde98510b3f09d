/*
 * Shows one goal with its owner, day, progress, pace and linked projects. The pace is worked out
 * once and steers the badge, the colour of the bar, the tick on it and the line below, so these
 * agree. The card holds no state of its own: opening the goal or a project goes to the caller
 * through callbacks, and only the number of a measured goal can be changed in place.
 */
import { Target } from 'lucide-react'
import type { ReactNode } from 'react'
import { daysBetween } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Goal } from '../../../model/projects/project'
import { plural } from '../../../model/words'
import { findById } from '../../core/find-by-id'
import { peekLink } from '../../core/peek-link'
import { AnimatedNumber } from '../../ui/animated-number'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ProgressBar } from '../../ui/progress'
import { ColorSquare } from '../glyphs/color-square'
import { PersonAvatar } from '../glyphs/person-avatar'
import { formatDay } from '../lib/day-words'
import { GoalNumberUpdate } from './goal-number-update'
import { formatGoalNumber, paceOf } from './goal-words'

interface GoalCardProps {
  boot: ProjectsBoot
  goal: Goal
  onEdit(): void
  /**
   * Gets the id of the clicked project, not that of the goal.
   */
  onProject(id: string): void
}

export function GoalCard({ boot, goal, onEdit, onProject }: GoalCardProps) {
  const { id, name, ownerId, progress, expected, status } = goal
  // Undefined for a goal that isn't active or has no expected progress, and then the badge, the
  // tick and the line about time all stay away. An expected progress of 0 still gives a pace. With
  // 30 done and 50 expected, the bar fills to 30% and the tick stands at 50%.
  const pace = paceOf(goal)
  // May find nobody; the card then says there is no owner.
  const owner = findById(boot.people, ownerId)
  // The link is kept on the project, so a goal's projects are found by their goalId. Archived ones
  // are left out of this list, and with none left the list isn't drawn at all.
  const projects = boot.projects.filter(({ goalId, archived }) => goalId === id && !archived)
  return (
    <article className="flex min-w-0 flex-col rounded-lg border border-line bg-card p-4 md:p-5">
      <header className="flex items-start gap-3">
        <span className="grid size-8 shrink-0 place-items-center rounded-md bg-violet-soft text-violet-ink">
          <Target className="size-4" aria-hidden="true" />
        </span>
        <div className="min-w-0 grow">
          <button
            type="button"
            data-focus={id}
            data-vexo-outside=""
            onClick={onEdit}
            className="hit text-left font-semibold text-base leading-snug hover:underline"
          >
            {name}
          </button>
          <p className="mt-1 flex flex-wrap items-center gap-1.5 text-compact text-muted">
            <PersonAvatar person={owner} size={18} />
            {owner?.name ?? 'No owner'}
            {goal.target && <span className="max-sm:hidden">·</span>}
            <GoalDay goal={goal} today={boot.today} />
          </p>
        </div>
        {pace && (
          <Badge tone={pace === 'behind' ? 'warn' : 'good'}>
            {pace === 'behind' ? 'Behind pace' : 'On pace'}
          </Badge>
        )}
        {status !== 'active' && <Badge>{status === 'done' ? 'Done' : 'Dropped'}</Badge>}
      </header>
      <Figure boot={boot} goal={goal} />
      <div
        role="img"
        aria-label={`${progress}% done`}
        className="relative mt-3 h-2 rounded-full bg-[hsl(var(--chart-track))]"
      >
        <span
          className={mergeClasses('block h-full rounded-full', pace === 'behind' ? 'bg-warn' : 'bg-(--c1)')}
          style={{ width: `${progress}%` }}
        />
        {pace && (
          <span
            title={`Where it should be by now: ${expected}%`}
            className="-translate-x-1/2 -inset-y-1 absolute w-0.5 rounded-full bg-foreground"
            style={{ left: `${expected}%` }}
          />
        )}
      </div>
      {pace && (
        <p className="num mt-2 text-muted text-xs">
          {progress}% done, {expected}% of the time gone
        </p>
      )}
      {projects.length > 0 && (
        <ul className="mt-4 grid grid-cols-1 border-line border-t pt-2">
          {projects.map(project => (
            <li key={project.id}>
              <button
                type="button"
                {...peekLink('projects.project', { id: project.id })}
                onClick={() => onProject(project.id)}
                className="no-hit -mx-2 flex w-[calc(100%+16px)] items-center gap-2.5 rounded-md px-2 py-2 text-left text-sm hover:bg-hover"
              >
                <ColorSquare color={project.color} />
                <OutsideText className="min-w-0 grow truncate">{project.name}</OutsideText>
                <ProgressBar value={project.progress} showValue className="w-28 shrink-0 sm:w-32" />
              </button>
            </li>
          ))}
        </ul>
      )}
    </article>
  )
}

/**
 * The day a goal is meant for, or nothing without one. How much time is left or overdue is added
 * for active goals only, as it says nothing about one that is done or dropped.
 */
function GoalDay({ goal: { target, status }, today }: { goal: Goal; today: string }) {
  if (!target) return null
  // Negative once the target has passed: -3 is turned round and reads as 3 days late. On the day
  // itself the result is 0, which counts as left and not as late.
  const days = daysBetween(today, target)
  const left = days < 0 ? `${plural(-days, 'day')} late` : `${plural(days, 'day')} left`
  return (
    <span>
      by {formatDay(target)}
      {status === 'active' && ` (${left})`}
    </span>
  )
}

/**
 * The large figure above the bar. A goal that isn't measured by a number shows its progress in per
 * cent. A measured one shows its current number against the target, and its owner may update that
 * even without the right to manage goals.
 */
function Figure({ boot: { me }, goal }: { boot: ProjectsBoot; goal: Goal }) {
  // A missing current number falls back to the starting one and then to 0: with from 20 and no
  // now, the figure is 20. A now of 0 is kept, since only null and undefined fall through.
  const { measured, from, now, to, metric, progress, ownerId } = goal
  if (!measured) return <FigureLine figure={`${progress}%`} note="of its projects' work" />
  return (
    <FigureLine
      figure={formatGoalNumber(now ?? from ?? 0)}
      note={`of ${formatGoalNumber(to ?? 0)} ${metric}`}
    >
      {(ownerId === me.id || me.canManageGoals) && <GoalNumberUpdate goal={goal} />}
    </FigureLine>
  )
}

/**
 * The figure comes in as finished text, so per cents and grouped numbers share this layout.
 * Without children the right-hand slot isn't rendered.
 */
const FigureLine = ({ figure, note, children }: { figure: string; note: string; children?: ReactNode }) => (
  <div className="mt-4 flex min-h-9 flex-wrap items-center gap-x-2 gap-y-1">
    <AnimatedNumber value={figure} className="num font-semibold text-2xl leading-8" />
    <span className="text-compact text-muted">{note}</span>
    {children && <span className="ml-auto text-compact">{children}</span>}
  </div>
)

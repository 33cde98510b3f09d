/*
 * Draws one project as a card that opens it when clicked. The rating is handed in ready-made and
 * colours the badge, fills the notes and is passed on to the track, while names are looked up in
 * the boot data by id. The bottom row sums up who takes part, how much is done and how the target
 * date stands against the boot data's today.
 */
import { Target } from 'lucide-react'
import { daysBetween } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Project } from '../../../model/projects/project'
import type { ProjectRating } from '../../../model/projects/rate-project'
import { plural } from '../../../model/words'
import { findById } from '../../core/find-by-id'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { OutsideText } from '../../ui/outside-text'
import { PersonAvatar } from '../glyphs/person-avatar'
import { formatDay } from '../lib/day-words'
import { ProjectTrack } from './project-track'

interface ProjectCardProps {
  boot: ProjectsBoot
  project: Project
  rating: ProjectRating
  onOpen(id: string): void
}

export function ProjectCard({ boot, project, rating, onOpen }: ProjectCardProps) {
  const { id, name, summary, progress, done, total } = project
  const goal = findById(boot.goals, project.goalId)
  // The whole card is one button, and HTML allows only phrasing content inside a button, hence
  // spans where blocks might be expected.
  return (
    <button
      type="button"
      {...peekLink('projects.project', { id })}
      onClick={() => onOpen(id)}
      className="flex min-w-0 flex-col rounded-lg border border-line bg-card p-4 text-left transition-colors hover:border-line-strong hover:bg-hover/40"
    >
      <span className="flex w-full items-center gap-2 text-muted text-xs">
        <span className="min-w-0 grow truncate">
          {findById(boot.teams, project.teamId)?.name ?? 'No team'} ·{' '}
          {findById(boot.people, project.leadId)?.name ?? 'No lead'}
        </span>
        <Badge tone={rating.tone}>{rating.label}</Badge>
      </span>
      <OutsideText className="mt-2 line-clamp-2 font-semibold text-base leading-snug">{name}</OutsideText>
      {summary && (
        <OutsideText className="mt-0.5 w-full truncate text-compact text-muted">{summary}</OutsideText>
      )}
      {goal && (
        <span className="mt-1 flex w-full items-center gap-1.5 text-muted text-xs">
          <Target className="size-3.5 shrink-0" aria-hidden="true" />
          <OutsideText className="truncate">{goal.name}</OutsideText>
        </span>
      )}
      <span className="mt-auto flex w-full items-end gap-3 pt-4 pb-2">
        <span className="num font-semibold text-2xl leading-7">{progress}%</span>
        <span className="line-clamp-2 text-muted text-xs">{rating.notes.join(' · ')}</span>
      </span>
      <ProjectTrack boot={boot} project={project} rating={rating} />
      <span className="mt-3 flex w-full items-center gap-2 text-muted text-xs">
        <People boot={boot} project={project} />
        <span className="num ml-auto shrink-0">
          {done} of {total} done
        </span>
        <TimeLeft project={project} today={boot.today} />
      </span>
    </button>
  )
}

/**
 * Faces beyond this number are summed up as "+n".
 */
const MOST_FACES = 4

function People({ boot, project: { leadId, members } }: { boot: ProjectsBoot; project: Project }) {
  // The lead comes first and isn't shown twice when also listed as a member; the filter drops the
  // empty id of a project without a lead. Lead a with members b, a, c, d and e gives five people:
  // four faces and "+1".
  const people = [...new Set([leadId, ...members])].filter(Boolean)
  // Zero or negative while all faces fit, which is why the count shows only above zero.
  const more = people.length - MOST_FACES
  return (
    <span className="flex items-center">
      {!people.length && <PersonAvatar size={24} />}
      {people.slice(0, MOST_FACES).map(id => (
        <span key={id} className="-ml-1.5 rounded-full ring-2 ring-card first:ml-0">
          <PersonAvatar person={findById(boot.people, id)} name="Somebody who left" size={24} />
        </span>
      ))}
      {more > 0 && <span className="num ml-1.5">+{more}</span>}
    </span>
  )
}

/**
 * Says how far off the target is, in words that depend on whether the project is still going.
 */
function TimeLeft({ project, today }: { project: Project; today: string }) {
  const { status, target, progress } = project
  if (!target) return null
  // Has to come before the days are counted: a finished or cancelled project shows its plain date
  // and is never called over.
  if (status === 'done' || status === 'canceled') return <span className="shrink-0">{formatDay(target)}</span>
  const days = daysBetween(today, target)
  // Three days past the target gives -3, shown as "3 days over". It turns red only while work is
  // left; at 100 per cent the words stay but the alarm goes.
  if (days < 0)
    return (
      <span className={progress < 100 ? 'num shrink-0 text-bad' : 'num shrink-0'}>
        {plural(-days, 'day')} over
      </span>
    )
  // Nought days is falsy, so the target day itself reads "Due today".
  return <span className="num shrink-0">{days ? `${plural(days, 'day')} left` : 'Due today'}</span>
}

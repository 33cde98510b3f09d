/*
 * Draws a project's progress as a thin bar, with a tint where the work trails the time used, ticks
 * for its milestones and a marker for the time used. Filtering the milestones and working out the
 * time share happen on each render, and nothing is stored. The parts share one scale from 0 to 100
 * per cent of the bar, and a spoken label sums them up.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Project } from '../../../model/projects/project'
import { type ProjectRating, timeUsed } from '../../../model/projects/rate-project'
import { plural } from '../../../model/words'
import { milestoneTicks } from './milestone-ticks'
import { TONE_COLORS } from './tone-colors'

interface ProjectTrackProps {
  boot: ProjectsBoot
  project: Project
  rating: ProjectRating
}

/** How far the work has come, against its time and its milestones. */
export function ProjectTrack({ boot, project, rating: { tone } }: ProjectTrackProps) {
  const { progress } = project
  const milestones = boot.milestones.filter(({ projectId }) => projectId === project.id)
  // May be undefined, in which case the tint, the marker and the words for it are left out. The
  // tests compare with undefined because 0 is a real value that belongs in the label.
  const used = timeUsed(project, boot.today)
  // Parts that don't apply turn into false and are filtered out before joining. At 40 and 65 with
  // no milestones the label reads "40% done, 65% of the time used".
  const words = [
    `${progress}% done`,
    used !== undefined && `${used}% of the time used`,
    milestones.length > 0 && plural(milestones.length, 'milestone'),
  ]
  // With 40% done and 65% of the time used, the tint starts at 40 and is 25 wide, but only for a
  // warn or bad tone; a project with a better rating shows just the marker. At 0 and 100 the
  // marker is dropped, as it would sit on the very end of the bar.
  return (
    <span
      role="img"
      aria-label={words.filter(Boolean).join(', ')}
      className="relative block h-2 w-full rounded-full bg-[hsl(var(--chart-track))]"
    >
      {used !== undefined && used > progress && (tone === 'warn' || tone === 'bad') && (
        <span
          className="absolute inset-y-0 rounded-r-full opacity-35"
          style={{ left: `${progress}%`, width: `${used - progress}%`, background: TONE_COLORS[tone] }}
        />
      )}
      <span className="absolute inset-y-0 left-0 rounded-full bg-(--c1)" style={{ width: `${progress}%` }} />
      {milestoneTicks(project, milestones).map(({ id, at, title }) => (
        <span
          key={id}
          title={title}
          className="-translate-x-1/2 absolute inset-y-0 w-0.5 bg-card"
          style={{ left: `${at}%` }}
        />
      ))}
      {used !== undefined && used > 0 && used < 100 && (
        <span
          title={`${used}% of the time is used`}
          className="-translate-x-1/2 -inset-y-1 absolute w-0.5 rounded-full bg-foreground"
          style={{ left: `${used}%` }}
        />
      )}
    </span>
  )
}

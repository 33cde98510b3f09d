/*
 * Works out the numbers behind the portfolio strip: how projects are rated, what is due soon and
 * which deadlines come next. The functions are pure and take the rated projects as the limit of
 * what counts. Days are compared as texts, which works because ISO days sort by time.
 */
import { addDays } from '../../../model/dates'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { RatingTone } from '../../../model/projects/rate-project'
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { isOpen } from '../lib/item-state'
import type { RatedProject } from './rated-projects'

/**
 * The order here is the order of the groups on screen.
 */
const STANDINGS: [tone: RatingTone, name: string][] = [
  ['good', 'On track'],
  ['warn', 'At risk'],
  ['bad', 'Off track'],
  ['neutral', 'No update'],
]

/**
 * Empty groups are kept with a count of 0.
 */
export const standingsOf = (rated: RatedProject[]) =>
  STANDINGS.map(([tone, name]) => ({
    tone,
    name,
    count: rated.filter(({ rating }) => rating.tone === tone).length,
  }))

export function standingHeadline(onTrack: number, all: number) {
  if (onTrack < all) return `${onTrack} of ${plural(all, 'project')} on track.`
  return all === 1 ? 'On track.' : `All ${all} projects on track.`
}

const WEEK = [0, 1, 2, 3, 4, 5, 6]

/** Open items of these projects that are due on each of the next seven days, and before today. */
export function dueThisWeek(boot: ProjectsBoot, issues: WorkItem[], rated: RatedProject[]) {
  // Items outside the rated projects don't count.
  const listed = new Set(rated.map(({ project }) => project.id))
  // Starts each day at 0, so days without work still appear, and in order, as a Map keeps its
  // insertion order.
  const perDay = new Map(WEEK.map(days => [addDays(boot.today, days), 0]))
  let past = 0
  for (const item of issues) {
    if (!item.due || !listed.has(item.projectId) || !isOpen(boot, item)) continue
    const count = perDay.get(item.due)
    // A count of 0 is a real day, hence the check for undefined. An item due in 6 days is counted,
    // one due yesterday goes to past, and one due in 7 days goes to neither.
    if (count !== undefined) perDay.set(item.due, count + 1)
    else if (item.due < boot.today) past++
  }
  return { days: [...perDay].map(([day, count]) => ({ day, count })), past }
}

export interface Deadline {
  id: string
  name: string
  day: string
  projectId: string
  /** the project of a milestone */
  projectName?: string
}

/** What comes next, the nearest first; on the same day a milestone before its project. */
export function nextDeadlines({ milestones, today }: ProjectsBoot, rated: RatedProject[]): Deadline[] {
  const projects = new Map(rated.map(({ project }) => [project.id, project]))
  // Finished milestones and those of projects that aren't rated are left out.
  const checkpoints = milestones.flatMap(({ id, name, target, progress, projectId }) => {
    const project = projects.get(projectId)
    return project && (progress || 0) < 100
      ? [{ id, name, day: target, projectId, projectName: project.name }]
      : []
  })
  const ends = [...projects.values()].map(({ id, name, target }) => ({
    id,
    name,
    day: target,
    projectId: id,
  }))
  // Sorting is stable, so milestones placed first stay ahead of a project on the same day. An
  // empty day sorts before today and is filtered out.
  return [...checkpoints, ...ends]
    .filter(({ day }) => day >= today)
    .sort((one, other) => (one.day < other.day ? -1 : one.day > other.day ? 1 : 0))
}

/*
 * Turns items, milestones and projects into one flat list of dated entries, so that the grid, the
 * lists and the filters can treat them alike. Each source drops what has no date or is out of
 * play, picks an owner, and has its date classed against today. That class supplies the colours
 * and, through byUrgency, the order.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { Project } from '../../../model/projects/project'
import type { WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import type { DayItem } from '../../ui/month-grid'
import { categoryOf } from '../lib/item-state'
import { DATE_CLASS_ORDER, DATE_CLASSES, type DateClass, dateClass } from './date-class'

/** Something with a date: an item, a milestone, or a project's target. */
export interface CalendarEntry extends DayItem {
  kind: 'project' | 'milestone' | 'item'
  /**
   * Must be zero-padded year-month-day text: the calendar page matches it by its year-month prefix
   * and sorts it as a string.
   */
  due: string
  /** in lists */
  title: string
  projectId: string
  /**
   * The assignee of an item, but the project's lead for a milestone or a project. The page's
   * "Mine" and "My team" go by this.
   */
  ownerId: string
  sig: DateClass
  /** who and what it belongs to */
  meta: (string | { project: string })[]
  /**
   * Set only for items, so its presence tells the list whether to open an item or a project and
   * whether a row can be ticked off.
   */
  issue?: WorkItem
}

const ENTRY_KIND_ORDER: CalendarEntry['kind'][] = ['project', 'milestone', 'item']

export const isLive = ({ archived, status }: Project) => !archived && status !== 'canceled'

export function calendarEntries(boot: ProjectsBoot, issues: WorkItem[]): CalendarEntry[] {
  const { today, people, projects, milestones } = boot
  // An archived or canceled project counts as missing. For a milestone that drops the entry; an
  // item stays on the calendar and merely loses the project's name from its meta.
  const live = (id: string) => {
    const project = findById(projects, id)
    return project && isLive(project) ? project : undefined
  }
  const items = issues.flatMap((issue): CalendarEntry[] => {
    const cat = categoryOf(boot, issue)
    if (!issue.due || issue.archived || cat === 'canceled') return []
    // Uses || so that an empty name falls through as well as a missing person: first the name in
    // people, then the one kept on the item, then the fixed words.
    const owner = findById(people, issue.assigneeId)?.name || issue.assigneeName || 'Nobody on it'
    return [
      {
        id: issue.id,
        kind: 'item',
        due: issue.due,
        label: issue.title,
        title: issue.title,
        projectId: issue.projectId,
        ownerId: issue.assigneeId,
        ...classed(dateClass(issue.due, cat === 'done', today)),
        meta: [owner, issue.key, ...named(live(issue.projectId))],
        issue,
      },
    ]
  })
  const checkpoints = milestones.flatMap(({ id, projectId, name, target, progress }): CalendarEntry[] => {
    const project = live(projectId)
    if (!target || !project) return []
    // A finished project makes all its milestones done, whatever their own progress; otherwise it
    // takes exactly 100, so 99 still counts as open.
    const isDone = project.status === 'done' || progress === 100
    return [
      {
        id: `m:${id}`,
        kind: 'milestone',
        due: target,
        label: `◆ ${name}`,
        title: name,
        projectId,
        ownerId: project.leadId,
        ...classed(dateClass(target, isDone, today)),
        meta: ['Milestone', ...named(project), `${progress}% done`],
      },
    ]
  })
  const targets = projects.filter(isLive).flatMap((project): CalendarEntry[] => {
    const { id, name, target, status, progress, leadId } = project
    if (!target) return []
    const lead = findById(people, leadId)
    return [
      {
        id: `p:${id}`,
        kind: 'project',
        due: target,
        label: `◆ ${name}`,
        title: `${name} target date`,
        projectId: id,
        ownerId: leadId,
        ...classed(dateClass(target, status === 'done', today)),
        meta: ['Project', `${progress}% done`, ...(lead ? [lead.name] : [])],
      },
    ]
  })
  // The prefixes m: and p: keep milestone and project ids apart from item ids, since the list uses
  // the entry's id as its React key.
  return [...items, ...checkpoints, ...targets]
}

/**
 * Copies the grid's colours into the entry; the wording and ink are looked up later by sig.
 */
const classed = (sig: DateClass) => {
  const { dot, pill } = DATE_CLASSES[sig]
  return { sig, dot, pill }
}

const named = (project?: Project) => (project ? [{ project: project.name }] : [])

/** The most pressing first; of the same sort projects before milestones before items. */
export const byUrgency = (one: CalendarEntry, other: CalendarEntry) =>
  DATE_CLASS_ORDER.indexOf(one.sig) - DATE_CLASS_ORDER.indexOf(other.sig) ||
  ENTRY_KIND_ORDER.indexOf(one.kind) - ENTRY_KIND_ORDER.indexOf(other.kind)

/*
 * Joins stored projects and milestones with the counts of their work, and decides who may change a
 * project. The row builders check no rights themselves, so their callers choose which projects go
 * in. `managedProject` is the gate for writing: it asks first whether the caller sees the project,
 * then whether they manage it.
 */
import type { Milestone, Project as ProjectRow } from '../../../model/projects/project'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { sightOf } from '../sight'
import { Milestones } from './milestones'
import { type Project, Projects } from './projects'
import { percentDone, workCounts } from './work-counts'

/** What lists show of a project. */
export function projectRow(call: ReadCall): (project: Rec<Project>) => ProjectRow {
  // Fetched once here, so that mapping a whole list doesn't fetch the counts again for each row.
  const workOf = workCounts(call)
  return ({ seq: _seq, rev: _rev, textHash: _textHash, ...project }) => {
    const work = workOf(project.id)
    const { total, done, late } = work
    // The lead comes first and appears once even with work of their own: lead a with people b and
    // a gives a, b. A project without a lead would otherwise add an empty id.
    const members = [...new Set([project.leadId, ...work.people])].filter(Boolean)
    return { ...project, total, done, late, progress: percentDone(work), members }
  }
}

export const projectRows = (call: ReadCall) => call.seen(Projects).find().map(projectRow(call))

/** Those of these projects, by their dates; what has none comes last. */
export function milestoneRows(call: ReadCall, projects: string[]): Milestone[] {
  const workOf = workCounts(call)
  return call
    .records(Milestones)
    .find({ projectId: { in: projects } })
    .sort((one, other) => compareTexts(one.target || LAST, other.target || LAST))
    .map(({ id, projectId, name, target }) => {
      const { total, done } = workOf(id)
      return { id, projectId, name, target, total, done, progress: percentDone({ total, done }) }
    })
}

/**
 * Dates are compared as text, and this sorts after the years in use, which puts milestones without
 * a target at the end.
 */
const LAST = '9999'
const compareTexts = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

/** Owners, who leads it or its team, and admins who work in that team. */
export function managesProject(call: ReadCall, { leadId, teamId }: Pick<Project, 'leadId' | 'teamId'>) {
  const { isOwner, isAdmin, managed, open } = sightOf(call)
  return isOwner || leadId === call.me.id || managed.has(teamId) || (isAdmin && open.has(teamId))
}

export function managedProject(call: ReadCall, id: string) {
  const project = call.seen(Projects).need(id)
  return managesProject(call, project)
    ? project
    : refuse('Its lead, the team lead or an owner changes it.', 'forbidden')
}

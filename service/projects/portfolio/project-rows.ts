import type { Milestone, Project as ProjectRow } from '../../../model/projects/project'
import type { ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { sightOf } from '../sight'
import { Milestones, type Project, Projects } from './projects'
import { percentDone, workCounts } from './work-counts'

/** The projects that the caller sees: those of teams open to them, and those they lead or work on. */
export const seenProjects = (call: ReadCall) => call.records(Projects).find().filter(seesProject(call))

export function seenProject(call: ReadCall, id: string) {
  const project = call.records(Projects).get(id)
  return project && seesProject(call)(project) ? project : refuseUnseen()
}

export function seesProject(call: ReadCall): (project: Rec<Project>) => boolean {
  const { isOwner, isStaff, open } = sightOf(call)
  const workOf = workCounts(call)
  const me = call.me.id
  return ({ id, teamId, leadId }) =>
    isOwner || (isStaff && (!teamId || open.has(teamId) || leadId === me || workOf(id).people.has(me)))
}

/** What lists show of a project. */
export function projectRow(call: ReadCall): (project: Rec<Project>) => ProjectRow {
  const workOf = workCounts(call)
  return ({ seq: _seq, rev: _rev, textHash: _textHash, ...project }) => {
    const work = workOf(project.id)
    const { total, done, late } = work
    const members = [...new Set([project.leadId, ...work.people])].filter(Boolean)
    return { ...project, total, done, late, progress: percentDone(work), members }
  }
}

export const projectRows = (call: ReadCall) => seenProjects(call).map(projectRow(call))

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

const LAST = '9999'
const compareTexts = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

/** Owners, who leads it or its team, and admins who work in that team. */
export function managesProject(call: ReadCall, { leadId, teamId }: Pick<Project, 'leadId' | 'teamId'>) {
  const { isOwner, isAdmin, managed, open } = sightOf(call)
  return isOwner || leadId === call.me.id || managed.has(teamId) || (isAdmin && open.has(teamId))
}

export function managedProject(call: ReadCall, id: string) {
  const project = seenProject(call, id)
  return managesProject(call, project)
    ? project
    : refuse('Its lead, the team lead or an owner changes it.', 'forbidden')
}

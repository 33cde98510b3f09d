/*
 * Saves and deletes projects and milestones. A change to an existing one passes `managedProject`
 * before anything is written. The text of a project lies in `Descriptions` under the project's id,
 * while the project keeps a hash of it, so the two are written together. Deleting works from the
 * outside in: what points at a record is removed or released before the record itself.
 */
import { createHash } from 'node:crypto'
import type { MilestoneSave, ProjectSave } from '../../../model/projects/project'
import type { RichDoc } from '../../../model/rich/rich-doc'
import type { ChangeCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { refuse } from '../../kernel/refusal'
import type { Kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { checkIsColleague } from '../colleague'
import { Descriptions, Items } from '../items/items'
import { needOpenTeam, sightOf } from '../sight'
import { Milestones } from './milestones'
import { managedProject } from './project-rows'
import { Goals, type Project, Projects, Updates } from './projects'

export function saveProject(call: ChangeCall, { id, doc, ...fields }: ProjectSave) {
  const projects = call.records(Projects)
  // A new project is checked against the defaults, with the caller as lead, so the checks below
  // serve both cases.
  const before = id ? managedProject(call, id) : { ...NEW_PROJECT, leadId: call.me.id }
  if (!sightOf(call).isStaff) refuse('Projects are made by people on staff.', 'forbidden')
  if (!before.name && !fields.name) refuse('Give the project a name.')
  // Team, lead and goal are checked only when they change. Somebody can thus still edit a project
  // whose team isn't open to them.
  if (fields.teamId && fields.teamId !== before.teamId) needOpenTeam(call, fields.teamId)
  if (fields.leadId && fields.leadId !== before.leadId) checkIsColleague(call, fields.leadId)
  if (fields.goalId && fields.goalId !== before.goalId) call.records(Goals).need(fields.goalId)
  // A save without `doc` keeps the old hash, and the stored text stays as it is.
  const textHash = doc ? hashOf(doc) : before.textHash
  const { start, target } = { ...before, ...fields }
  // A date that was sent is held against the stored other one: with a start on the 10th, a target
  // on the 5th of that month is refused, and one on the 10th passes. A save that sends neither
  // date skips this.
  if ((fields.start || fields.target) && start && target && target < start)
    refuse('The target date is before the start.')
  const changes = { ...fields, textHash }
  const saved = id
    ? projects.change(id, changes)
    : projects.add({ ...NEW_PROJECT, leadId: call.me.id, ...changes, createdAt: call.now.toISOString() })
  // This waits for `saved`, since a new project has no id before. An equal hash means an equal
  // text, so nothing is put.
  if (doc && textHash !== before.textHash) call.records(Descriptions).put({ id: saved.id, doc })
  return saved.id
}

const hashOf = (doc: RichDoc) => createHash('sha256').update(JSON.stringify(doc)).digest('hex')

const NEW_PROJECT: Omit<Project, 'leadId' | 'createdAt'> = {
  name: '',
  summary: '',
  status: 'started',
  health: '',
  lastUpdate: '',
  start: '',
  target: '',
  teamId: '',
  goalId: '',
  color: 'violet',
  textHash: '',
  archived: false,
}

/** Its milestones and updates go with it; its items stay, without a project. */
export function deleteProject(call: ChangeCall, id: string) {
  managedProject(call, id)
  // The updates hold the list of their files, so the files have to go before the updates do.
  for (const { files } of call.records(Updates).find({ projectId: id }))
    for (const file of files) dropFile(call, file)
  removeAll(call, Updates, id)
  removeAll(call, Milestones, id)
  // The milestones are gone by now, so items lose both ids.
  releaseItems(call, { projectId: id }, { projectId: '', milestoneId: '' })
  if (call.records(Descriptions).get(id)) call.records(Descriptions).remove(id)
  call.records(Projects).remove(id)
}

function removeAll<T extends { projectId: string }>(call: ChangeCall, kind: Kind<T>, projectId: string) {
  const records = call.records(kind)
  for (const { id } of records.find({ projectId } as Where<T>)) records.remove(id)
}

export function saveMilestone(call: ChangeCall, { id, projectId, name, target }: MilestoneSave) {
  managedProject(call, projectId)
  const milestones = call.records(Milestones)
  // The right was checked for the `projectId` that was sent, so a milestone of another project
  // must not be changed under it.
  if (!id) milestones.add({ projectId, name, target })
  else if (milestones.need(id).projectId === projectId) milestones.change(id, { name, target })
  else refuse('This milestone belongs to another project.')
}

/** Its items stay in the project. */
export function deleteMilestone(call: ChangeCall, id: string) {
  // The project is taken from the stored milestone, as the caller sends just an id.
  managedProject(call, call.records(Milestones).need(id).projectId)
  releaseItems(call, { milestoneId: id }, { milestoneId: '' })
  call.records(Milestones).remove(id)
}

function releaseItems(
  call: ChangeCall,
  where: { projectId: string } | { milestoneId: string },
  fields: { projectId?: string; milestoneId: string },
) {
  const items = call.records(Items)
  for (const { id } of items.find(where)) items.change(id, fields)
}

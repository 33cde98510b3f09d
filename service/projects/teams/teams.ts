import {
  STATE_LABELS,
  type StateCategory,
  type TeamAudience,
  type WorkLabel,
  type WorkState,
} from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { kind, type Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'

/** A team whose work is in Projects; its statuses are its own. */
export interface Team {
  name: string
  key: string
  color: string
  about: string
  /** the department whose people all belong to it, or empty */
  departmentId: string
  extra: string[]
  leadId: string
  /** who sees its work beside its own people; departments by id */
  see: TeamAudience
  states: TeamState[]
  archived: boolean
  /** the company's change since which all its items read differently, such as by a new key */
  renewed?: number
}

/** Items keep the status they were given: one that was removed leads to the status that took its place. */
interface TeamState extends WorkState {
  into?: string
}

export const Teams = kind<Team>('work_team', {
  area: 'projects',
  history: true,
  columns: ['key', 'departmentId'],
  indexes: [['departmentId']],
  unique: ['key'],
})

export const Labels = kind<Omit<WorkLabel, 'id'>>('work_label', {
  area: 'projects',
  history: true,
  columns: ['teamId'],
  indexes: [['teamId']],
})

export interface TeamWithPeople extends Rec<Team> {
  /** the department's people, those added and whoever leads it; guests only get single items */
  members: ReadonlySet<string>
}

/** All teams with who is in them now, archived ones too. */
export const teams = keptWhile([Teams, People], (call): ReadonlyMap<string, TeamWithPeople> => {
  const { list, byId } = everyone(call)
  const all = call.records(Teams).find()
  const inDepartment = new Map(all.map(({ departmentId }) => [departmentId, [] as string[]]))
  inDepartment.delete('')
  for (const { id, departmentIds } of list)
    for (const department of departmentIds) inDepartment.get(department)?.push(id)
  const belongs = (id: string) => {
    const person = byId.get(id)
    return person && !person.removed && person.status !== 'Left' && person.role !== 'guest'
  }
  return new Map(
    all.map(team => {
      const people = [...(inDepartment.get(team.departmentId) ?? []), ...team.extra, team.leadId]
      return [team.id, { ...team, members: new Set(people.filter(belongs)) }]
    }),
  )
})

/** The name of the team whose people are a department's. */
export function teamOfDepartment(call: ReadCall) {
  const tied = [...teams(call).values()].filter(({ archived }) => !archived)
  return (department: string) => tied.find(({ departmentId }) => departmentId === department)?.name
}

export const labels = keptWhile(
  [Labels],
  (call): ReadonlyMap<string, Rec<Omit<WorkLabel, 'id'>>> =>
    new Map(
      call
        .records(Labels)
        .find()
        .map(label => [label.id, label]),
    ),
)

/** Those that items can have, in the team's order. */
export const statesOf = ({ states }: Pick<Team, 'states'>): WorkState[] =>
  states
    .filter(({ into }) => !into)
    .map(({ id, name, cat, position }) => ({ id, name, cat, position }))
    .sort((one, other) => one.position - other.position)

/** The status that an item has by now, of the one it was given. */
export function stateNow({ states }: Pick<Team, 'states'>, id: string): string {
  const into = states.find(state => state.id === id)?.into
  return into ? stateNow({ states }, into) : id
}

/** As its team calls it, or called it; by its sort where the team is gone. */
export const stateName = (call: ReadCall, { teamId, stateId, cat }: StateOfItem) =>
  teams(call)
    .get(teamId)
    ?.states.find(({ id }) => id === stateId)?.name ?? STATE_LABELS[cat]

interface StateOfItem {
  teamId: string
  stateId: string
  cat: StateCategory
}

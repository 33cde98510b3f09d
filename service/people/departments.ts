import type { Person } from '../../model/people/person'
import { listed, normText } from '../../model/words'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'

interface Department {
  name: string
  headId: string
  /** of those that are gone the name is kept, for the time when people were in them */
  removed?: boolean
  removedOn?: string
}

export const Departments = kind<Department>('department', {
  area: 'people',
  history: true,
  columns: ['name'],
  indexes: [['name']],
})

/** In the order in which they were added. */
export const departments = (call: ReadCall) =>
  call
    .records(Departments)
    .find()
    .filter(({ removed }) => !removed)

export function departmentNames(call: ReadCall, { past = false } = {}): ReadonlyMap<string, string> {
  const { present, ever } = allDepartmentNames(call)
  return past ? ever : present
}

/** Asked for each of thousands of people. */
const allDepartmentNames = keptWhile([Departments], call => {
  const all = call.records(Departments).find({}, { by: 'name' })
  const namesOf = (some: typeof all) => new Map(some.map(({ id, name }) => [id, name]))
  return { present: namesOf(all.filter(({ removed }) => !removed)), ever: namesOf(all) }
})

/** For lists with one place to name either: many a company has departments and no teams. */
export function teamOrDepartment(
  call: ReadCall,
  { team, departmentIds }: Pick<Person, 'team' | 'departmentIds'>,
) {
  const names = departmentNames(call, { past: true })
  return team || (departmentIds.map(id => names.get(id)).find(Boolean) ?? '')
}

/** The ids behind names as profiles and forms write them, with commas between. */
export function departmentIdsOf(call: ReadCall, names: string) {
  const ids = new Map([...departmentNames(call)].map(([id, name]) => [normText(name), id]))
  return listed(names).map(
    name => ids.get(normText(name)) ?? refuse(`There is no department called ${name}.`, 'notfound'),
  )
}

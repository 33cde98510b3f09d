import { listed, normText } from '../../model/words'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'

export interface Department {
  name: string
  headId: string
}

export const Departments = kind<Department>('department', {
  area: 'people',
  history: true,
  columns: ['name'],
  indexes: [['name']],
})

export const departmentNames = (call: ReadCall) =>
  new Map(
    call
      .records(Departments)
      .find({}, { by: 'name' })
      .map(({ id, name }) => [id, name]),
  )

/** The ids behind names as profiles and forms write them, with commas between. */
export function departmentIdsOf(call: ReadCall, names: string) {
  const ids = new Map([...departmentNames(call)].map(([id, name]) => [normText(name), id]))
  return listed(names).map(
    name => ids.get(normText(name)) ?? refuse(`There is no department called ${name}.`, 'notfound'),
  )
}

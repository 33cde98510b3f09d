/*
 * Ties the names of the department calls to the functions that do the work, with the arguments
 * each takes and a title. All of them are for owners only, and those that change something return
 * the fresh list, so the caller needn't ask for it again.
 */
import { z } from 'zod'
import type { DepartmentMethods } from '../../../model/people/methods'
import { as, id, listOf, optional, person } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { departmentList, removeDepartment, saveDepartment, setMembers } from './department-changes'

export const departmentMethods: MethodsOf<DepartmentMethods> = {
  'people.depts': read({ title: 'See the departments', may: 'owner', takes: [], run: departmentList }),
  'people.depts.save': change({
    title: 'Add or rename a department',
    may: 'owner',
    takes: [
      as(
        'department',
        z.object({ id: z.string().max(40).optional(), name: z.string(), headId: z.string().max(40) }),
      ),
    ],
    // With an id the department is changed; without one a new department is added.
    run(call, department) {
      saveDepartment(call, department)
      return departmentList(call)
    },
  }),
  'people.depts.members': change({
    title: 'Say who is in a department',
    may: 'owner',
    takes: [id('department'), listOf(person('people')), optional(listOf(id('people seen')))],
    run(call, id, people, seen) {
      setMembers(call, id, people, seen)
      return departmentList(call)
    },
  }),
  'people.depts.merge': danger({
    title: 'Merge two departments',
    may: 'owner',
    takes: [id('department'), id('into')],
    run(call, id, into) {
      removeDepartment(call, id, into)
      return departmentList(call)
    },
  }),
  'people.depts.remove': danger({
    title: 'Remove a department',
    may: 'owner',
    takes: [id('department')],
    // Leaving out the department to merge into makes this a plain removal: members just lose this
    // one.
    run(call, id) {
      removeDepartment(call, id)
      return departmentList(call)
    },
  }),
}

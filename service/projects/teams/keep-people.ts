import type { ChangeCall } from '../../kernel/call'
import { Teams, teams } from './teams'

/** Whoever was in a team, or saw its work, by a department that is gone still is, and still does. */
export function keepDepartmentPeople(call: ChangeCall, department: string, people: string[]) {
  for (const { id, departmentId, extra, see } of teams(call).values()) {
    if (departmentId === department)
      call.records(Teams).change(id, { departmentId: '', extra: joined(extra, people) })
    if (see.depts.includes(department)) {
      const depts = see.depts.filter(one => one !== department)
      call.records(Teams).change(id, { see: { ...see, depts, people: joined(see.people, people) } })
    }
  }
}

/** The same for a role of the company's own. */
export function keepRolePeople(call: ChangeCall, role: string, people: string[]) {
  for (const { id, see } of teams(call).values()) {
    if (!see.profiles.includes(role)) continue
    const profiles = see.profiles.filter(one => one !== role)
    call.records(Teams).change(id, { see: { ...see, profiles, people: joined(see.people, people) } })
  }
}

const joined = (some: string[], others: string[]) => [...new Set([...some, ...others])]

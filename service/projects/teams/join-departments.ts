import type { ChangeCall } from '../../kernel/call'
import { Teams, teams } from './teams'

/** Teams of a department that went into another, and those open to it, go with its people. */
export function joinDepartments(call: ChangeCall, department: string, into: string) {
  for (const { id, departmentId, see } of teams(call).values()) {
    if (departmentId !== department && !see.depts.includes(department)) continue
    const depts = new Set(see.depts.map(one => (one === department ? into : one)))
    call.records(Teams).change(id, {
      departmentId: departmentId === department ? into : departmentId,
      see: { ...see, depts: [...depts] },
    })
  }
}

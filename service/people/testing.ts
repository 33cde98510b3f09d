import type { Module } from '../kernel/module'
import { openTestCompany } from '../testing'

/** A company with somebody in each role: Rafi reports to Tanvir, who reports to Nila. */
export function openStaffedCompany(more: Module[] = []) {
  const company = openTestCompany({ more })
  const owner = company.inside(call => call.modules.members.byEmail(call, 'ayesha@meghna.test')?.id ?? '')
  const farhana = company.add({ name: 'Farhana Akter', role: 'admin' }).id
  const nila = company.add({ name: 'Nila Das', role: 'manager' }).id
  const tanvir = company.add({ name: 'Tanvir Ahmed', role: 'manager', managerId: nila }).id
  const rafi = company.add({ name: 'Rafi Islam', role: 'member', managerId: tanvir }).id
  const lipi = company.add({ name: 'Lipi Akter', role: 'member' }).id
  company.add({ name: 'Adnan Siddiqui', role: 'guest' })
  return Object.assign(company, { ids: { ayesha: owner, farhana, nila, tanvir, rafi, lipi } })
}

export type StaffedCompany = ReturnType<typeof openStaffedCompany>

/** How a call ends: its answer, or the code of its refusal. */
export const outcome = <T>(call: Promise<T>) => call.catch(error => error.code as string)

import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import type { CompliancePreset, LeadsLevel } from '../../../model/people/access-levels'
import type { AccessPerson } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { setComplianceLevel } from './compliance-levels'
import { setLeadsLevel } from './leads-levels'
import { roleKeyOf } from './roles'

/** What to give to each of several people; what is empty stays as each has it. */
export interface BulkChoice {
  /** the key of a role */
  role: string
  leads: LeadsLevel | ''
  compliance: CompliancePreset | ''
}

/** Tries everybody, whoever fails, and tells at the end how it went. */
export function useBulkAccess(people: AccessPerson[], { role, leads, compliance }: BulkChoice) {
  const [saved, setSaved] = useState<number>()
  const getsRole = (person: AccessPerson) => role !== '' && roleKeyOf(person) !== role
  const getsLeads = (person: AccessPerson) => leads !== '' && person.signIn && person.leads !== leads
  const getsCompliance = (person: AccessPerson) => compliance !== '' && person.compliance !== compliance
  const changing = people.filter(person => getsRole(person) || getsLeads(person) || getsCompliance(person))

  async function apply() {
    const failures: string[] = []
    const failed = new Set<string>()
    setSaved(0)
    const forRole = changing.filter(getsRole)
    if (forRole.length)
      try {
        // the service gives a role to all of them or to none
        const { notes } = await rpc(
          'people.profile.apply',
          forRole.map(({ id }) => id),
          role,
        )
        for (const note of notes) toast(note)
      } catch (error) {
        failures.push(errorOr(error, "The role didn't save."))
        for (const { id } of forRole) failed.add(id)
      }
    for (const [at, person] of changing.entries()) {
      try {
        // a role may have brought other levels with it
        if (leads && person.signIn && (role || getsLeads(person))) await setLeadsLevel(person.id, leads)
        if (compliance && (role || getsCompliance(person))) await setComplianceLevel(person.id, compliance)
      } catch (error) {
        failures.push(`${firstName(person.name)}: ${errorOr(error, "didn't save")}`)
        failed.add(person.id)
      }
      setSaved(at + 1)
    }
    const total = changing.length
    if (failures.length)
      toast.error(`Saved for ${total - failed.size} of ${total}. ${failures.slice(0, 3).join(' ')}`)
    else toast.success(`Saved for ${plural(total, 'person', 'people')}.`)
  }
  return { changing: changing.length, saved, apply }
}

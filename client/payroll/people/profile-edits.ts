import { useSyncExternalStore } from 'react'
import type { PayProfile, PayProfileDraft } from '../../../model/payroll/pay-profile'
import { checkSalaryLine, grossPay } from '../../../model/payroll/salary-line'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { useSalary } from '../salary/salary-store'
import { type repeatedTins, wholeTin } from '../salary/sheet-figures'
import { newLine } from '../salary/working-line'

/** A profile while somebody works on it. */
export interface WorkingProfile extends PayProfileDraft {
  /** names it on the screen, also before it has a number */
  key: string
}

/** Only what was changed here, the newest people first: it outlives the page, and others' changes stay theirs. */
let edits: WorkingProfile[] = []
const changes = listeners()
onIdentityChange(() => keep([]))

function keep(next: WorkingProfile[]) {
  edits = next
  changes.tell()
}

export const changeProfile = (profile: WorkingProfile) =>
  keep(
    edits.some(({ key }) => key === profile.key)
      ? edits.map(one => (one.key === profile.key ? profile : one))
      : [...edits, profile],
  )

export const addProfiles = (profiles: WorkingProfile[]) => keep([...profiles, ...edits])

export const dropEdits = (done: WorkingProfile[]) => keep(edits.filter(one => !done.includes(one)))

/** Everybody who is paid, as they are and as they were changed here; those who left stand at the end. */
export function useProfiles() {
  const { answer } = useSalary()
  const changed = useSyncExternalStore(changes.add, () => edits)
  const byKey = new Map(changed.map(profile => [profile.key, profile]))
  const known = (answer?.emps ?? []).map(profile => byKey.get(profile.id) ?? workingProfile(profile))
  const isNew = ({ id }: WorkingProfile) => !id
  const sorted = known.sort(
    (one, other) =>
      Number(one.st === 'Left') - Number(other.st === 'Left') || one.name.localeCompare(other.name),
  )
  return { profiles: [...changed.filter(isNew), ...sorted], changed }
}

export const workingProfile = ({
  psr: _psr,
  total: _total,
  dept: _dept,
  ...profile
}: PayProfile): WorkingProfile => ({ ...profile, key: profile.id })

export function newProfile(known: Partial<WorkingProfile>): WorkingProfile {
  const { key, a, cm, thr, inv, start, tin } = newLine()
  return {
    ...{ key, a, cm, thr, inv, start, tin },
    ...{ id: '', name: '', person: '', etds: false, st: 'Active', email: '', desig: '', sid: '' },
    ...{ bank: '', acct: '', pfe: 0, loan: 0 },
    ...known,
  }
}

export const usualTotal = (profile: WorkingProfile) => grossPay(profile)

/** What keeps a profile from being saved, in words. */
export const profileProblem = (profile: WorkingProfile, repeated: ReturnType<typeof repeatedTins>) =>
  checkSalaryLine({ ...profile, tax: 0 }) ||
  (repeated.has(wholeTin(profile.tin)) ? 'Same TIN as another person.' : '')

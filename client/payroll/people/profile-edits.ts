import { useMemo, useSyncExternalStore } from 'react'
import { compareNames } from '../../../model/names'
import type { PayProfile, PayProfileDraft } from '../../../model/payroll/pay-profile'
import { checkSalaryLine, grossPay } from '../../../model/payroll/salary-line'
import { rememberedOf } from '../../../model/remembered'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { type repeatedTins, wholeTin } from '../salary/sheet-figures'
import { blankSalaryLine } from '../salary/working-line'
import { usePayProfiles } from './pay-profiles'

/** A profile while somebody works on it. */
export interface WorkingProfile extends PayProfileDraft {
  /** names it on the screen, also before it has a number */
  key: string
  /** as it was when somebody began to change it */
  from?: PayProfileDraft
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

export function dropEdits(done: WorkingProfile[]) {
  const dropped = new Set(done.map(typedEdit))
  keep(edits.filter(one => !dropped.has(one)))
}

/** Everybody who is paid, as they are and as they were changed here; those who left stand at the end. */
export function useProfiles() {
  const { emps } = usePayProfiles()
  const typed = useSyncExternalStore(changes.add, () => edits)
  return useMemo(() => withEdits(emps ?? [], typed), [emps, typed])
}

function withEdits(emps: PayProfile[], edits: WorkingProfile[]) {
  const typed = new Map(edits.map(edit => [edit.key, edit]))
  const known = emps.map(profile => {
    const edit = typed.get(profile.id)
    return edit ? broughtUpToDate(edit, workingProfile(profile)) : workingProfile(profile)
  })
  const isNew = ({ id }: WorkingProfile) => !id
  const changed = [...edits.filter(isNew), ...known.filter(({ key }) => typed.has(key))]
  const sorted = known.sort(
    (one, other) =>
      Number(one.status === 'Left') - Number(other.status === 'Left') || compareNames(one.name, other.name),
  )
  return { profiles: [...changed.filter(isNew), ...sorted], changed }
}

/** An edit that was brought up to date, to the one that was typed. */
const editOf = new WeakMap<WorkingProfile, WorkingProfile>()
export const typedEdit = (profile: WorkingProfile) => editOf.get(profile) ?? profile

/**
 * What was changed here, on the profile as others left it. Where both changed the same, it stays as it was seen, and
 * the service refuses it.
 */
export function broughtUpToDate(edit: WorkingProfile, now: WorkingProfile): WorkingProfile {
  const { from } = edit
  if (!from || from.rev === now.rev) return edit
  const differs = (field: keyof PayProfileDraft, one: PayProfileDraft, other: PayProfileDraft) =>
    field !== 'rev' && JSON.stringify(one[field]) !== JSON.stringify(other[field])
  const own = (Object.keys(from) as (keyof PayProfileDraft)[]).filter(field => differs(field, edit, from))
  if (own.some(field => differs(field, now, from) && differs(field, now, edit))) return edit
  const next = { ...now, ...Object.fromEntries(own.map(field => [field, edit[field]])), seen: edit.seen }
  editOf.set(next, edit)
  return next
}

export function workingProfile(profile: PayProfile): WorkingProfile {
  const kept = keptOf(profile)
  return { ...kept, key: kept.id, from: kept }
}

/** Without what the service only tells of it. */
export const keptOf = ({
  psr: _psr,
  reach: _reach,
  total: _total,
  toCome: _toCome,
  owed: _owed,
  dept: _dept,
  ...profile
}: PayProfile) => profile

export function newProfile(known: Partial<WorkingProfile>): WorkingProfile {
  const { key, amounts, comment, threshold, invested, start, tin } = blankSalaryLine()
  return {
    ...{ key, amounts, comment, threshold, invested, start, tin },
    ...{ id: '', name: '', person: '', etds: false, status: 'Active', email: '', designation: '' },
    ...{ staffId: '', bank: '', account: '', employeePf: 0, loan: 0, taxGroup: 'general' },
    ...known,
  }
}

export const usualTotal = rememberedOf((profile: WorkingProfile) => grossPay(profile))

/** What keeps a profile from being saved, in words. */
export const profileProblem = (profile: WorkingProfile, repeated: ReturnType<typeof repeatedTins>) =>
  problemAlone(profile) || (repeated.has(wholeTin(profile.tin)) ? 'Same TIN as another person.' : '')

const problemAlone = rememberedOf((profile: WorkingProfile) => checkSalaryLine({ ...profile, tax: 0 }))

/*
 * Holds the rules between a stored profile and the texts of its edit forms. startingTexts makes
 * what a form opens with, changedTexts compares that with the present texts to find what to send,
 * and choicesFor and fieldHint feed the control of a field. The last two functions treat a text as
 * a list of names and compare them through normText.
 */
import { employmentTypeOptions } from '../../../model/people/choices'
import { isInvited } from '../../../model/people/person'
import type { PeopleBoot, PersonProfile } from '../../../model/people/profile'
import type { IdentityKey, ProfileKey } from '../../../model/people/profile-fields'
import { listed, normText } from '../../../model/words'
import { type AnyField, isMasked, storedText } from './profile-texts'

export type FieldTexts = Partial<Record<ProfileKey | IdentityKey, string>>

/** What a form begins with: masked values empty, and the manager by id, as people are chosen. */
export function startingTexts(fields: AnyField[], profile: PersonProfile, { team }: PeopleBoot): FieldTexts {
  const startOf = (field: AnyField) => {
    const text = storedText(field, profile)
    // The stored text is a name while the picker works with ids. With no exact match in the team
    // the name itself stays, so the field keeps a value and doesn't count as changed.
    if (field.key === 'reportsTo') return team.find(({ name }) => name === text)?.id ?? text
    return isMasked(text) ? '' : text
  }
  return Object.fromEntries(fields.map(field => [field.key, startOf(field)]))
}

/** An emptied sealed value isn't sent: nobody blanks a number they can't see. */
export function changedTexts(fields: AnyField[], before: FieldTexts, now: FieldTexts): FieldTexts {
  // Emptying a plain field is a change and goes out as an empty text. A sensitive one is left out
  // when empty, even if something was typed and removed again.
  const changed = fields.filter(({ key, sensitive }) => now[key] !== before[key] && !(sensitive && !now[key]))
  return Object.fromEntries(changed.map(({ key }) => [key, now[key]]))
}

/** What can be chosen for a field: its own choices, else the company's. */
export function choicesFor({ key, options }: AnyField, boot: PeopleBoot) {
  if (options) return options
  if (key === 'department') return boot.depts
  if (key === 'function') return boot.functions
  if (key === 'employmentType') return employmentTypeOptions(boot.types)
  // Whatever isn't named above gets the pay bases, so a new select field needs its own options or
  // a line here.
  return boot.payBasis
}

export function fieldHint(field: AnyField, profile: PersonProfile, { depts }: PeopleBoot) {
  // The first case that fits wins, so for somebody invited the hint about the invite stands in
  // place of the email one in HINTS. A key without a hint gives undefined.
  const { key } = field
  if (key === 'worksLeads' && profile.function !== 'Sales')
    return 'Outside Sales, only an owner can switch Leads on.'
  if (isMasked(storedText(field, profile))) return 'Type a new value to replace the hidden one.'
  if (key === 'email' && isInvited(profile)) return 'Their invite goes to a new address at once.'
  if (key === 'department')
    return depts.length
      ? "Pick every department they're in. Add or rename departments in Roles and access › Departments."
      : 'No departments yet: add them in Roles and access › Departments.'
  return HINTS[key]
}

const HINTS: Partial<Record<AnyField['key'], string>> = {
  email: 'We mail a link to a new address. It counts once they sign in with it, within three days.',
  function: 'The kind of work (Sales, Operations…), used for reports. Department is where they sit.',
  team: 'Optional sub-team inside the department.',
  reportsTo: 'Somebody isn’t listed? An owner can make them a manager in Roles and access.',
  alsoReportsTo: 'Names with commas between them.',
  employmentType: "How they're engaged. Probation is a date: set Probation ends.",
  probationEnd: "Leave empty when they're not on probation.",
}

/** Turns one name of a comma text on or off; what else it holds stays. */
export function toggleInList(text: string, choice: string) {
  const parts = listed(text)
  const others = parts.filter(part => normText(part) !== normText(choice))
  // Fewer parts left means the choice was on, so it goes, along with any double of it; else it is
  // added at the end. "Sales, Design" with "Design" becomes "Sales", and with "Support" becomes
  // "Sales, Design, Support".
  return (others.length < parts.length ? others : [...parts, choice]).join(', ')
}

/**
 * Compares as toggleInList does, so a choice that counts as held is one that a toggle takes out.
 */
export const holds = (text: string, choice: string) =>
  listed(text).some(part => normText(part) === normText(choice))

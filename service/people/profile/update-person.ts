/*
 * Checks and saves what a form changes about one person. PROFILE_CHANGES is built from the same
 * field definitions that say who may change what, and it turns down unknown keys before
 * updatePerson gets to see them. updatePerson checks the rights for all given keys, sends identity
 * values to the locked file, and passes the rest through CHANGES where a field is kept in another
 * form. At the end it tells others what moved, by comparing the record from before with the one
 * after.
 */
import { z } from 'zod'
import { shortDate } from '../../../model/dates'
import { EMPLOYMENT_TYPES, FUNCTIONS, PAY_BASES } from '../../../model/people/choices'
import { hasStarted, type Person } from '../../../model/people/person'
import type { ProfileChanges } from '../../../model/people/profile'
import {
  CONTACT_FIELDS,
  IDENTITY_FIELDS,
  type IdentityKey,
  mayChange,
  PERSONAL_FIELDS,
  type ProfileFieldDef,
  type ProfileKey,
  type Scope,
  WORK_FIELDS,
} from '../../../model/people/profile-fields'
import { listed, normText } from '../../../model/words'
import { DAY, EMAIL, mailedLine, PERSONAL_PHONE } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { leadsChange } from '../access/leads'
import { changeEmail } from '../address'
import { departmentIdsOf } from '../departments'
import { everyone, managersOf } from '../everyone'
import { checkFirstDay } from '../first-day'
import { checkBirthDate, identityNumbers } from '../identity-numbers'
import { changeLockedFile, sealed } from '../locked-file'
import { People } from '../people'
import { isLedBy, scopeOf } from '../scope'

const PLAIN: ProfileFieldDef<ProfileKey>[] = [...WORK_FIELDS, ...CONTACT_FIELDS, ...PERSONAL_FIELDS]
const FIELDS: ProfileFieldDef[] = [...PLAIN, ...IDENTITY_FIELDS]
const EMERGENCY: ProfileFieldDef = { key: 'emergencyContacts', label: 'Emergency contacts', who: 'self' }
/**
 * Has to stand above PROFILE_CHANGES: shapeOf reads it while this module loads. A field's own
 * options win over these.
 */
const CHOICES: Record<string, string[]> = {
  function: FUNCTIONS,
  employmentType: EMPLOYMENT_TYPES,
  payBasis: PAY_BASES,
}

const CONTACT = z.object({
  name: z.string().trim().min(1).max(120),
  relation: z.string().trim().max(60),
  phone: PERSONAL_PHONE.min(1),
})

/**
 * All keys are optional, and a missing one means "leave as it is", unlike an empty text.
 * checkMayChange passes over keys it doesn't know, so the strict object is needed to stop them.
 */
export const PROFILE_CHANGES = z
  .strictObject(Object.fromEntries(FIELDS.map(field => [field.key, shapeOf(field)])))
  .partial()
  .extend({ emergencyContacts: z.array(CONTACT).max(10).optional() }) as z.ZodType<ProfileChanges>

/**
 * The first match wins, so the special keys come before the general kinds. Dates and choices
 * accept '' so that a form can clear them; a select without options falls through to plain text of
 * up to 500 characters.
 */
function shapeOf({ key, kind, options = CHOICES[key] }: ProfileFieldDef): z.ZodType<string> {
  if (key === 'email') return EMAIL
  if (key === 'jobTitle') return mailedLine(500, 'job title')
  if (key === 'phone' || key === 'whatsapp') return PERSONAL_PHONE
  if (kind === 'date') return z.union([z.literal(''), DAY])
  if (kind === 'select' && options) return z.enum(['', ...options])
  return z
    .string()
    .trim()
    .max(kind === 'area' ? 3000 : 500)
}

/** Changes what was given of a person, as far as the caller may change it. */
export function updatePerson(call: ChangeCall, id: string, changes: ProfileChanges) {
  const person = call.records(People).need(id)
  // Runs over all keys before anything is written, so one forbidden field refuses the whole
  // change.
  checkMayChange(call, scopeOf(call, id), Object.keys(changes))
  const { emergencyContacts, ...texts } = changes

  const identity = identityIn(call, texts)
  if (Object.keys(identity).length) changeLockedFile(call, id, identity)
  // Only undefined is skipped; '' goes on as a value. A handler in CHANGES may answer with other
  // keys than it was given, or with {} for nothing to change: `reportsTo` becomes managerId, while
  // a field without a handler keeps its own key.
  const plain = PLAIN.flatMap(({ key }) => {
    const text = texts[key]
    return text === undefined ? [] : (CHANGES[key]?.(call, person, text) ?? { [key]: text })
  })
  // An empty list of emergency contacts is still truthy, so it clears the stored ones; undefined
  // is ignored by Object.assign.
  const changed = call
    .records(People)
    .change(id, Object.assign({}, ...plain, emergencyContacts && { emergency: emergencyContacts }))
  // Needs `person` to hold the state from before the change, as do the comparisons below.
  const before = managersOf(person)
  if (managersOf(changed).join() !== before.join()) call.tell('person.moved', { person: id, before })
  call.tell('people.placed', { before: [person] })
  // Both dates in one text, so a change to either is noticed. The event carries the old first day,
  // since the new one can be read from the record.
  const datesOf = ({ startDate, probationEnd }: Person) => `${startDate} ${probationEnd}`
  if (datesOf(changed) !== datesOf(person))
    call.tell('person.dated', { person: id, before: person.startDate })
}

function checkMayChange(call: ChangeCall, scope: Scope, keys: string[]) {
  for (const { label, ...field } of [...FIELDS, EMERGENCY].filter(({ key }) => keys.includes(key)))
    if (!mayChange(field, scope, call.me.role === 'owner'))
      refuse(
        `You can't change “${label}”. Ask ${field.who === 'owner' ? 'an owner' : 'a People admin'}.`,
        'forbidden',
      )
}

/**
 * Birth date and numbers are checked before anything is sealed. What identityNumbers returns is
 * spread last, so it replaces the raw text of the same keys.
 */
function identityIn(call: ChangeCall, texts: Partial<Record<IdentityKey, string>>) {
  checkBirthDate(call, texts.dateOfBirth ?? '')
  const given = Object.fromEntries(IDENTITY_FIELDS.map(({ key }) => [key, texts[key]]))
  return sealed(call, { ...given, ...identityNumbers(texts) })
}

/** What is kept otherwise than it is written. */
const CHANGES: {
  [Key in ProfileKey]?: (call: ChangeCall, person: Rec<Person>, text: string) => Partial<Person>
} = {
  department: (call, _person, text) => ({ departmentIds: departmentIdsOf(call, text) }),
  // Every name in the text is checked, but the first becomes the manager. With no name left the
  // field is emptied.
  reportsTo: (call, person, text) => ({ managerId: newManagers(call, person, text)[0] ?? '' }),
  alsoReportsTo: (call, person, text) => ({ otherManagerIds: newManagers(call, person, text) }),
  email: changeEmail,
  // The first day can be moved at any time, subject to checkFirstDay, but it can't be cleared once
  // the person has started.
  startDate(_call, person, startDate) {
    const { startDate: before } = person
    if (!startDate && before && hasStarted(person))
      refuse(
        `Pay and attendance count from their first day, ${shortDate(before)}. If it’s wrong, change it to the right one.`,
      )
    checkFirstDay(person, startDate)
    return { startDate }
  },
  worksLeads(call, person, text) {
    if (person.function !== 'Sales' && call.me.role !== 'owner')
      refuse('Outside Sales, only an owner can switch Leads on.', 'forbidden')
    // Nothing changes if Leads is already as asked. Without this, 'Yes' would set anybody who has
    // it on in another way back to 'Caller'.
    if ((text === 'Yes') === (person.leads !== 'Off')) return {}
    return leadsChange(call, person, text === 'Yes' ? 'Caller' : 'Off')
  },
}

/** Whoever leads somebody sees and decides for them, so nobody puts anybody above an owner, nor people above each other. */
function newManagers(call: ChangeCall, person: Rec<Person>, names: string) {
  if (person.role === 'owner' && call.me.role !== 'owner')
    refuse(`${person.name} is an owner. Only an owner says whom they report to.`, 'forbidden')
  const managers = managersNamed(call, names, person)
  const { byId, nameOf } = everyone(call)
  // Looks for a named manager who is already led by this person. If Nila leads Tanvir, she can't
  // be put under him, as each would then answer for the other.
  const below = managers.find(id => isLedBy(byId, id, person.id))
  if (below) refuse(`${nameOf(below)} reports to ${person.name}. Change that first.`)
  return managers
}

/** The people that a text names, as the lists to choose from write them. */
export function managersNamed(call: ChangeCall, names: string, person?: Rec<Person>) {
  const { list, nameOf } = everyone(call)
  return listed(names).map(name => {
    // An id matches as well as a name. Names are compared as nameOf writes them, so where two
    // people share one, the bare "Md Rahim" finds nobody and "Md Rahim (Supervisor)" finds the
    // right one.
    const found = list.find(({ id }) => id === name || normText(nameOf(id)) === normText(name))
    if (!found)
      return refuse(`Nobody is called just ${name}. Write the name as “Reports to” lists it.`, 'notfound')
    if (found.id === person?.id) return refuse('Nobody reports to themselves.')
    return found.id
  })
}

/*
 * Creates the record of a new person from the few things known about them. addPerson lays the
 * given fields over BLANK, stores the result, lists the address, and then tells whether somebody
 * was added or invited.
 */
import { NO_RULES } from '../../model/access'
import { hasStarted, type Person } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { People } from './people'
import { LONGEST_NAME, tidyName } from './tidy-name'

/**
 * Name, email and role are required because BLANK has no value for them.
 */
export type NewPerson = Pick<Person, 'name' | 'email' | 'role'> & Partial<Rec<Person>>

/** Adds somebody who works here already, or who is invited to. */
export function addPerson(call: ChangeCall, person: NewPerson) {
  const name = tidyName(person.name, LONGEST_NAME)
  // The order of the spreads matters: given fields replace the blanks, and the tidied name and
  // lower-case email come last so that the raw ones in person can't win.
  const added = call.records(People).add({ ...BLANK, ...person, name, email: person.email.toLowerCase() })
  call.listAddress(added.email)
  // Judged on the stored record, with its blanks filled in, as the given fields may lack what
  // hasStarted reads.
  call.tell(hasStarted(added) ? 'person.added' : 'person.invited', { person: added.id })
  return added
}

/** Of somebody of whom nothing is known. */
export const BLANK: Omit<Person, 'name' | 'email' | 'role'> = {
  preferredName: '',
  status: 'Active',
  phone: '',
  whatsapp: '',
  presentAddress: '',
  permanentAddress: '',
  emergency: [],
  jobTitle: '',
  departmentIds: [],
  function: '',
  team: '',
  managerId: '',
  otherManagerIds: [],
  employmentType: '',
  payBasis: '',
  startDate: '',
  probationEnd: '',
  lastDay: '',
  territory: '',
  workingHours: '',
  noticePeriod: '',
  equipment: '',
  accounts: '',
  nameBangla: '',
  gender: '',
  maritalStatus: '',
  nationality: '',
  bloodGroup: '',
  religion: '',
  languages: '',
  education: '',
  lastEmployer: '',
  founder: false,
  signIn: true,
  profileId: '',
  access: NO_RULES,
  abilities: [],
  leads: 'Off',
  compliance: [],
  photo: '',
  showsPhoto: false,
  joining: {},
  references: [],
  formerStays: [],
}

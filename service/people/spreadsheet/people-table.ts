/*
 * Builds the rows of a spreadsheet of the team, with a row for each listed person and a text for
 * each column asked for. A column is known by its heading, which is looked up among the plain
 * details, then the company's own fields, then the sealed ones. checkColumns turns down unknown
 * headings and a missing reason, but peopleTable doesn't call it, so callers have to do that
 * first. The rows are handed out once the disclosures they bring are written.
 */
import { isOnStaff } from '../../../model/people/person'
import {
  CONTACT_FIELDS,
  IDENTITY_FIELDS,
  PERSONAL_FIELDS,
  type ProfileKey,
  WORK_FIELDS,
} from '../../../model/people/profile-fields'
import { isReason } from '../../../model/words'
import { fieldsInUse, fieldTexts } from '../../fields'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { writeAhead } from '../../kernel/write-ahead'
import { logDisclosure } from '../disclosures'
import { everyone } from '../everyone'
import { lockedFile, payoutAccountOf, unsealed } from '../locked-file'
import { textsOf } from '../profile/profile'

/**
 * Leads from a heading to the key of its text in peopleTable. Should two fields have the same
 * label, the later one takes the heading.
 */
const PLAIN = new Map<string, ProfileKey | 'name' | 'status' | 'grade'>([
  ['Name', 'name'],
  ['Status', 'status'],
  ['Grade', 'grade'],
  ...[...WORK_FIELDS, ...CONTACT_FIELDS, ...PERSONAL_FIELDS].map(({ label, key }) => [label, key] as const),
])

const PAYOUT = {
  Bank: 'bank',
  Branch: 'branch',
  'Routing number': 'routing',
  'Bank account number': 'accountNumber',
  'Mobile wallet': 'mfsProvider',
  'Wallet number': 'mfsNumber',
  'Account name': 'accountName',
} as const

/**
 * Unlike PLAIN this holds functions, so a sealed value is opened only when its column was asked
 * for. Somebody without a payout account gets an empty text.
 */
const SEALED = new Map<string, (call: ReadCall, person: string) => string>([
  ...IDENTITY_FIELDS.map(
    ({ label, key }) =>
      [label, (call: ReadCall, person: string) => unsealed(call, lockedFile(call, person)[key])] as const,
  ),
  ...Object.entries(PAYOUT).map(
    ([label, key]) =>
      [label, (call: ReadCall, person: string) => payoutAccountOf(call, person)?.[key] ?? ''] as const,
  ),
])

const FIRST_TICKED = [
  ...['Name', 'Status', 'Job title', 'Departments', 'Function', 'Reports to'],
  ...['Employment type', 'Start date', 'Personal email', 'Mobile'],
]

/** What a list of the team can have. */
export const peopleColumns = (call: ReadCall) => ({
  plain: [...PLAIN.keys(), ...ownColumns(call).keys()],
  sensitive: [...SEALED.keys()],
  defaults: FIRST_TICKED,
})

/** The company's own fields, by the names of their columns: one may be called like a column that is there already. */
const ownColumns = (call: ReadCall) =>
  new Map(
    fieldsInUse(call, 'person').map(({ id, label }) => [
      PLAIN.has(label) || SEALED.has(label) ? `${label} (own field)` : label,
      id,
    ]),
  )

/** Whom a list of the team holds: also those who are joining, but nobody who only looks in from outside. */
export const listedPeople = (call: ReadCall) =>
  everyone(call).list.filter(person => isOnStaff(person) && person.role !== 'guest')

/**
 * The reason is asked for only when a sealed column is among those chosen; a list of plain ones
 * passes without it.
 */
export function checkColumns(call: ReadCall, columns: string[], reason: string) {
  const own = ownColumns(call)
  if (columns.some(column => !PLAIN.has(column) && !SEALED.has(column) && !own.has(column)))
    refuse('One of these columns is no longer there. Load the page again.')
  if (!columns.length) refuse('Choose a column first.')
  if (columns.some(column => SEALED.has(column)) && !isReason(reason))
    refuse('Say in a few words why you need the sealed details.')
}

interface Asked {
  columns: string[]
  /** for what is sealed */
  reason: string
  /** their module knows people already */
  gradeOf(person: string): { level: string } | undefined
}

/** The team, with these columns. What is sealed is noted for each person before anybody gets it. */
export async function peopleTable(call: ReadCall, { columns, reason, gradeOf }: Asked) {
  const { nameOf } = everyone(call)
  const people = listedPeople(call)
  const sealed = columns.filter(column => SEALED.has(column))
  const own = ownColumns(call)
  const ownTextOf = fieldTexts(call, 'person')
  const rows = people.map(person => {
    const { id, name, status } = person
    // Name, status and grade come after the spread, so they win over texts of the same key.
    const texts = { ...textsOf(call, person, 'all', nameOf), name, status, grade: gradeOf(id)?.level }
    return columns.map(column => {
      const key = PLAIN.get(column)
      if (key) return texts[key] ?? ''
      const field = own.get(column)
      return field ? ownTextOf(id, field) : (SEALED.get(column)?.(call, id) ?? '')
    })
  })
  const opened = people.flatMap(({ id }, place) => {
    // Rows stand in the order of people, so the place finds the row. Empty cells disclose nothing:
    // with Bank and Branch asked for and only a bank on file, the log says "Bank", and somebody
    // with neither isn't logged.
    const given = sealed.filter(column => rows[place]?.[columns.indexOf(column)])
    return given.length ? { id, what: given.join(', ') } : []
  })
  // This has to be awaited before the return: if the log can't be written, the error leaves here
  // and no rows do.
  await writeAhead(call, 'connectors.people.export', opened, (writing, { id, what }) =>
    logDisclosure(writing, id, what, reason),
  )
  return rows
}

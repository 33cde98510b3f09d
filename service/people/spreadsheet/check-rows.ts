/*
 * Turns the rows of a list into results in the same order, each with either a person ready to be
 * invited or the reason for refusal. It takes two passes: the first reads each row against the
 * company and the rows above it and gives it an id, the second finds managers, who may stand
 * further down the list and so need their ids first. A refusal stays with its row, while any other
 * error ends the whole check.
 */
import type { PersonRow, RowResult } from '../../../model/connectors/people-csv'
import { dayOrderOf } from '../../../model/day-order'
import { departmentKey } from '../../../model/people/department-function'
import { isOnStaff } from '../../../model/people/person'
import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { mailsLeft } from '../../kernel/mail'
import { Refusal, refuse } from '../../kernel/refusal'
import { checkAddressIsFree } from '../address'
import { departmentNames } from '../departments'
import { everyone } from '../everyone'
import { readInvitation } from '../joining/read-invitation'
import { checkNamesake } from '../namesakes'

/** A row of a spreadsheet, with what comes of it. */
interface CheckedRow extends RowResult {
  email: string
  /** unless something is wrong with it */
  person?: ReturnType<typeof readInvitation> & { id: string; managerId: string; departmentIds: string[] }
}

/** Finds out whom of a list the company can invite now. It writes nothing, so that nobody's save waits for it. */
export function checkRows(call: ReadCall, rows: PersonRow[]): CheckedRow[] {
  let left = mailsLeft(call)
  const order = dayOrderOf(rows.map(({ start = '' }) => start))
  // From email to row number. Rows count from 1, so a number found here is never falsy.
  const taken = new Map<string, number>()
  const departments = new Map([...departmentNames(call)].map(([id, name]) => [departmentKey(name), id]))
  const checked = rows.map((sent, place): CheckedRow => {
    const row = { row: place + 1, name: sent.name?.trim() ?? '', email: normText(sent.email ?? '') }
    return attempt(row, () => {
      const invitation = readInvitation(sent, order)
      const twin = taken.get(row.email)
      if (twin) refuse(`Row ${twin} has this email already.`)
      // Set before the checks below, so a row they refuse still holds its email: if rows 2 and 5
      // share one, row 5 is told of row 2 either way.
      taken.set(row.email, row.row)
      checkAddressIsFree(call, row.email)
      checkNamesake(call, row.name, {})
      // Comes after the other checks, so that rows refused by them use up none of the day's mails.
      if (!left) refuse(NO_MAILS_LEFT)
      left--
      // An unknown department refuses nobody; the person just gets none.
      const department = departments.get(departmentKey(sent.department ?? sent.fn ?? ''))
      return { ...invitation, id: randomText(), managerId: '', departmentIds: department ? [department] : [] }
    })
  })
  return withManagers(call, rows, checked)
}

const NO_MAILS_LEFT =
  'Waits for tomorrow: your company has sent as many emails to new people as it can in a day. Import this row again then.'

function attempt(
  { row, name, email }: Pick<CheckedRow, 'row' | 'name' | 'email'>,
  read: () => CheckedRow['person'],
): CheckedRow {
  try {
    return { row, name, email, ok: true, error: '', person: read() }
  } catch (fault) {
    // Only a Refusal is meant for whoever imports; a programming error must not pass for a bad
    // row.
    if (!(fault instanceof Refusal)) throw fault
    return { row, name, email, ok: false, error: fault.message }
  }
}

/** Whoever they report to works here, or comes with the same list. */
function withManagers(call: ReadCall, rows: PersonRow[], checked: CheckedRow[]) {
  const { list, nameOf } = everyone(call)
  const colleagues = new Map(
    list.filter(isOnStaff).flatMap(({ id, email }) => [
      [email, id],
      [normText(nameOf(id)), id],
    ]),
  )
  // Keyed by the row of the first pass, so a manager named by ten rows is settled once.
  const settled = new Map<CheckedRow, CheckedRow>()
  // The rows in below lead up to this one, each reporting to the next. If A names B and B names A,
  // settling A reaches B, which finds A in below and is refused; A is then refused because B has
  // no person.
  const settle = (row: CheckedRow, below: CheckedRow[] = []): CheckedRow => {
    const known = settled.get(row)
    if (known) return known
    const { person } = row
    const manager = rows[row.row - 1]?.reportsTo?.trim()
    const found =
      person && manager
        ? attempt(row, () => ({ ...person, managerId: managerIn(manager, [...below, row]) }))
        : row
    settled.set(row, found)
    return found
  }
  const managerIn = (typed: string, below: CheckedRow[]) => {
    const look = normText(typed)
    const colleague = colleagues.get(look)
    // Somebody already on staff goes before a row of the same name or email.
    if (colleague) return colleague
    const [manager, other] = checked.filter(({ name, email }) => email === look || normText(name) === look)
    if (!manager || other)
      refuse(
        `${manager ? 'More than one row' : 'Nobody'} is called just ${typed}. Write their manager’s email.`,
      )
    // Catches a row that names itself too, as settle adds the row to below before it asks.
    if (below.includes(manager)) refuse('They would report to themselves.')
    return settle(manager, below).person?.id ?? refuse(`${typed}, their manager, can’t be invited yet.`)
  }
  return checked.map(row => settle(row))
}

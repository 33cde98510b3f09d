/*
 * Turns an invitation from a spreadsheet or another tool into the values that the invitation form
 * would send. Texts with lost letters are refused at once. After that the fields are read one by
 * one, and their refusals are gathered into a single answer, so a row can be corrected in one go.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { type DayOrder, withDayFirst } from '../../../model/day-order'
import { hasLostLetters } from '../../../model/decode-text'
import { EMPLOYMENT_TYPES, FUNCTIONS, PAY_BASES } from '../../../model/people/choices'
import { functionOfDepartment } from '../../../model/people/department-function'
import { datesIn } from '../../../model/read-dates'
import { inOneLine, normText } from '../../../model/words'
import { as, EMAIL, mailedLine, PERSONAL_PHONE } from '../../kernel/arguments'
import { Refusal, refuse } from '../../kernel/refusal'
import { LONGEST_NAME, tidyName } from '../tidy-name'

/** An invitation as other tools and spreadsheets write it. */
type WrittenInvitation = Partial<
  Record<'name' | 'email' | 'fn' | 'title' | 'phone' | 'start' | 'type' | 'basis', string>
>

/** As the form for it would send it; a refusal says all that is wrong at once. Of a list, all days are written in one order. */
export function readInvitation(written: WrittenInvitation, order: DayOrder = 'day first') {
  const {
    name = '',
    email = '',
    fn = '',
    title = '',
    phone = '',
    start = '',
    type = '',
    basis = '',
  } = written
  const lost = Object.values(written).find(hasLostLetters)
  if (lost)
    refuse(
      `“${lost}” has lost its letters. In Excel, save the list as “CSV UTF-8 (Comma delimited)” and import it again.`,
    )
  const faults: string[] = []
  // Keeps the sentence of a refusal and goes on with ''. That value doesn't leave the function,
  // because one fault is enough to refuse at the end. Errors of another sort are passed on, so
  // that a defect isn't shown as a typing mistake.
  const read = (field: () => string) => {
    try {
      return field()
    } catch (fault) {
      if (!(fault instanceof Refusal)) throw fault
      faults.push(fault.message)
      return ''
    }
  }
  // The order of the fields is the order of the sentences in the refusal. A phone number written
  // as 1712345678 gets its zero back and is checked as 01712345678.
  const invitation = {
    name: read(() => tidyName(name, LONGEST_NAME)),
    email: read(() => as('email', EMAIL).check(email)),
    fn: read(
      () => functionOfDepartment(fn) ?? refuse(`What they’ll do has to be one of ${listOf(FUNCTIONS)}.`),
    ),
    title: read(() => as('job title', mailedLine(200, 'job title')).check(inOneLine(title))),
    phone: read(() => as('phone', PERSONAL_PHONE).check(withFirstZero(phone))),
    start: read(() => dayOf(start, order)),
    type: read(() => oneOf(EMPLOYMENT_TYPES, type, 'employment type')),
    basis: read(() => oneOf(PAY_BASES, basis, 'pay basis')),
  }
  return faults.length ? refuse(faults.join(' ')) : invitation
}

function oneOf(options: string[], typed: string, what: string) {
  // Compares in normalized form but returns the spelling of the list. A blank is allowed and gives
  // ''.
  const chosen = options.find(option => normText(option) === normText(typed))
  return typed.trim() && !chosen ? refuse(`The ${what} has to be one of ${listOf(options)}.`) : (chosen ?? '')
}

const listOf = (options: string[]) => options.join(', ')

/** Spreadsheets take a phone number for any number. */
const withFirstZero = (phone: string) => latinDigits(phone.trim()).replace(/^(?=1[3-9]\d{8}$)/, '0')

function dayOf(typed: string, order: DayOrder) {
  if (!typed.trim()) return ''
  const written =
    withDayFirst(typed, order) ??
    refuse(
      'Some start dates of this list have the month first, others the day. Write this one like 2026-11-01.',
    )
  // Takes the first date found in the text: 01/11/2026 is 2026-11-01.
  return (
    datesIn(written)[0]?.day ?? refuse('Write the start date like 2026-11-01 or 01/11/2026, the day first.')
  )
}

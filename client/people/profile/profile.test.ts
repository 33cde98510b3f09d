/*
 * Checks the helpers behind a profile's forms and texts without rendering anything: what a form
 * starts with and sends, how a department is found in a comma-separated list, and how values read.
 * The form and reading tests share one profile with partly masked identity values, and the forms
 * also get a boot whose team turns a manager's name into an id.
 */
import { expect, test } from 'vitest'
import { employmentTypeLabel, employmentTypeOptions } from '../../../model/people/choices'
import type { PeopleBoot, PersonProfile, SealedDetails } from '../../../model/people/profile'
import { IDENTITY_FIELDS, WORK_FIELDS } from '../../../model/people/profile-fields'
import { changedTexts, holds, startingTexts, toggleInList } from './field-editing'
import { agreementSignedText, jobLine, paidInto, profileValueText } from './profile-texts'

/**
 * Covers a number with its last digits, values that are all dots, an empty one and a readable one.
 */
const masked = { nid: '•••• 1234', tin: '••••', passport: '', dateOfBirth: '••••', legalName: 'Rafi Khan' }
const profile = {
  id: 'rafi',
  name: 'Rafi Khan',
  scope: 'all',
  status: 'Active',
  employmentType: 'Probation',
  startDate: '2025-01-05',
  team: 'Line 3',
  reportsTo: 'Md Rahim (Supervisor)',
  sensitive: masked as SealedDetails,
} satisfies PersonProfile
/**
 * Has the same name as reportsTo in the profile, which is how the work form can start with 'rahim'
 * instead of the name.
 */
const boot = { team: [{ id: 'rahim', name: 'Md Rahim (Supervisor)' }] } as PeopleBoot

test('a form sends only what was changed, and never blanks a sealed value', () => {
  const sealed = startingTexts(IDENTITY_FIELDS, profile, boot)
  // Masked values start blank, so the dots can't be sent back as if they were a number.
  expect(sealed).toMatchObject({ nid: '', tin: '', dateOfBirth: '', legalName: 'Rafi Khan' })
  // tin goes out because something was typed over the blank. legalName was cleared from "Rafi
  // Khan" and is left out, as an empty sealed field means no change.
  expect(changedTexts(IDENTITY_FIELDS, sealed, { ...sealed, tin: '123456789012', legalName: '' })).toEqual({
    tin: '123456789012',
  })

  const work = startingTexts(WORK_FIELDS, profile, boot)
  expect(work).toMatchObject({ employmentType: 'Full-time', reportsTo: 'rahim' })
  // Outside the sealed fields, clearing counts as a change and sends the empty text.
  expect(changedTexts(WORK_FIELDS, work, { ...work, team: '' })).toEqual({ team: '' })
})

test('departments are picked whatever their case, and unknown ones stay', () => {
  const text = 'sales, Marketing, Old team'
  expect([holds(text, 'Sales'), holds(text, 'People')]).toEqual([true, false])
  // "Sales" takes out "sales", and "Old team" survives although no choice may match it any more.
  expect(toggleInList(text, 'Sales')).toBe('Marketing, Old team')
  expect(toggleInList('Marketing', 'Sales')).toBe('Marketing, Sales')
})

test('values read as people write them', () => {
  const textOf = (key: string) => {
    // The key is looked up in both lists; an unknown one gives undefined, which would fail the
    // comparison below.
    const field = [...WORK_FIELDS, ...IDENTITY_FIELDS].find(field => field.key === key)
    return field && profileValueText(field, profile)
  }
  expect(['employmentType', 'startDate', 'dateOfBirth', 'nid'].map(textOf)).toEqual([
    'Full-time',
    '5 Jan 2025',
    'Hidden',
    '•••• 1234',
  ])
  expect(jobLine({ department: 'Sewing', reportsTo: 'Nusrat', alsoReportsTo: ' Tanvir ,, Rubel ' })).toBe(
    'Sewing · Reports to Nusrat, Tanvir and Rubel',
  )
  expect(agreementSignedText('2025-01-05T10:00:00+06:00', 'Rafi Khan · code verified')).toBe(
    'Signed 5 Jan 2025 as Rafi Khan, confirmed with an email code',
  )
  expect(agreementSignedText('2025-01-05', 'Rafi Khan')).toBe('Signed 5 Jan 2025 as Rafi Khan')
  const bank = { payoutMethod: 'Bank', bank: 'City Bank', branch: '', accountNumber: '•••• 9' }
  expect(paidInto(bank as SealedDetails)).toBe('City Bank, account •••• 9')
})

test('employment types follow the company, in today’s words', () => {
  // "Probation" now reads "Full-time", so three entries become two, while the company's own "Night
  // guard" stays.
  expect(employmentTypeOptions(['Full-time', 'Probation', 'Night guard'])).toEqual([
    'Full-time',
    'Night guard',
  ])
  expect(employmentTypeOptions(['Permanent', 'Contract'])).toHaveLength(10)
  expect(['Contract', 'Night guard'].map(employmentTypeLabel)).toEqual(['Fixed-term contract', 'Night guard'])
})

/*
 * Defines the merge fields that a contract's text can name, and sorts the ones left without a
 * value. A field has two identities: its key, which stands in the text, and its label, which
 * people read and by which the lists of missing fields work. The map from key to label joins the
 * two, so code that holds a key, as the contract's paper does, looks up the label before it asks
 * `sortMissing`. What that returns depends on the contract's kind too.
 */
import { MERGE_FIELD_PATTERN } from '../rich/merge-fields'
import { CONTRACT_END_KINDS } from './contract-kinds'

/**
 * Labels are compared as exact strings in `FILLED_LATER_FIELDS` and `sortMissing`, so each must
 * stay unique. Rewording one here alone would make a field that may wait count as a gap.
 */
export interface ContractField {
  /**
   * The group, a dot and the name, as in `candidate.nid`. The contract's paper tests the prefixes
   * `company.` and `change.`, so renaming a group changes what it does.
   */
  key: string
  label: string
  group: keyof typeof FIELD_GROUPS
}

/** In the order in which they are offered, with where their values come from. */
export const FIELD_GROUPS = {
  candidate: { title: 'The person', from: 'From their joining details' },
  job: { title: 'The job', from: "From the job's terms" },
  company: { title: 'The company', from: 'From the company record and who signs' },
  contract: { title: 'This contract', from: 'Set when it is sent' },
  change: { title: 'A promotion or increment', from: 'Filled when one is approved in People › Grades' },
}

/**
 * Takes the group first, so that a key's prefix and its `group` can't differ: `job('title', 'Job
 * title')` gives the key `job.title` in the group `job`. The same name can thus serve two groups,
 * as `legalName` does.
 */
const group =
  (group: ContractField['group']) =>
  (name: string, label: string): ContractField => ({ key: `${group}.${name}`, label, group })
const person = group('candidate')
const job = group('job')
const company = group('company')
const contract = group('contract')
const change = group('change')

/** What every contract can say without anybody typing it. */
export const CONTRACT_FIELDS: ContractField[] = [
  person('legalName', 'Legal name'),
  person('fatherName', "Father's name"),
  person('motherName', "Mother's name"),
  person('spouseName', "Husband's or wife's name"),
  person('dateOfBirth', 'Date of birth'),
  person('nid', 'NID number'),
  person('presentAddress', 'Present address'),
  person('permanentAddress', 'Permanent address'),
  person('phone', 'Mobile number'),
  person('email', 'Email address'),
  job('title', 'Job title'),
  job('department', 'Department'),
  job('grade', 'Grade'),
  job('payScale', 'Pay scale'),
  job('employmentClass', 'Class of employment'),
  job('reportsTo', 'Reports to'),
  job('startDate', 'Start date'),
  job('endDate', 'End date'),
  job('probation', 'Probation'),
  job('basicSalary', 'Basic salary'),
  job('houseRent', 'House rent allowance'),
  job('medical', 'Medical allowance'),
  job('conveyance', 'Conveyance'),
  job('otherAllowance', 'Other allowance'),
  job('grossSalary', 'Gross salary'),
  job('grossSalaryWords', 'Gross salary in words'),
  job('salaryBreakdown', 'Salary breakdown'),
  job('workingHours', 'Working hours'),
  job('location', 'Place of work'),
  job('noticePeriod', 'Notice period'),
  company('legalName', 'Company legal name'),
  company('address', 'Company address'),
  company('registration', 'RJSC registration'),
  company('tin', 'Company e-TIN'),
  company('bin', 'VAT BIN'),
  company('phone', 'Company phone'),
  company('email', 'Company email'),
  company('website', 'Company website'),
  company('signatory', 'Who signs'),
  company('signatoryTitle', 'Title of who signs'),
  contract('name', "The contract's name"),
  contract('date', 'Date of the contract'),
  change('title', 'New job title'),
  change('grade', 'New grade'),
  change('effective', 'Effective date'),
  change('grossSalary', 'New gross salary'),
  change('grossSalaryWords', 'New gross salary in words'),
  change('basicSalary', 'New basic salary'),
  change('increase', 'Increase a month'),
]

/**
 * A key that is not in here has no label: `withFieldLabels` then shows the key itself, and
 * `draftBody` gives it the look of a gap.
 */
export const CONTRACT_FIELD_LABELS = new Map(CONTRACT_FIELDS.map(({ key, label }) => [key, label]))

/** A text with the names of its fields in their place. */
export const withFieldLabels = (text: string, show = (label: string) => `[${label}]`) =>
  text.replace(MERGE_FIELD_PATTERN, (_written, key: string) => show(CONTRACT_FIELD_LABELS.get(key) ?? key))

/** Left empty, their paragraph, item or row is left out. */
export const OPTIONAL_FIELDS = new Set([
  ...[
    'candidate.spouseName',
    'candidate.nid',
    'job.grade',
    'job.payScale',
    'job.probation',
    'job.houseRent',
    'job.medical',
  ],
  ...['job.conveyance', 'job.otherAllowance', 'company.registration', 'company.tin', 'company.bin'],
  ...['company.phone', 'company.email', 'company.website', 'change.increase'],
])

/** Never a gap in a job's terms: set when the contract is sent, or left out. */
const FILLED_LATER_FIELDS = [
  ...['Start date', 'House rent allowance', 'Medical allowance', 'Conveyance', 'Other allowance', 'End date'],
  ...['Grade', 'Company e-TIN', 'VAT BIN', 'Company phone', 'Company email', 'Company website'],
]

/** Of what joining asks the person for. */
export const PERSONAL_LABELS = new Set(
  CONTRACT_FIELDS.filter(({ group }) => group === 'candidate').map(({ label }) => label),
)

/** Of the labels without a value, what joining asks the person for, and what nothing will fill. */
export function sortMissing(missing: string[], kind: string) {
  // An end date may be missing from a permanent contract, but not from a fixed-term one, which
  // ends on it.
  const isLater = (label: string) =>
    FILLED_LATER_FIELDS.includes(label) && !(label === 'End date' && CONTRACT_END_KINDS.includes(kind))
  // Labels that may wait land in neither list. Without "NID number", "Grade" and "End date", a
  // `fixed-term` contract gets the first in `fromJoining` and "End date" in `gaps`; a `permanent`
  // one has no gaps. An unknown label counts as a gap.
  return {
    fromJoining: missing.filter(label => PERSONAL_LABELS.has(label)),
    gaps: missing.filter(label => !PERSONAL_LABELS.has(label) && !isLater(label)),
  }
}

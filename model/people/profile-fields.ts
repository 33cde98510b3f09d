/** The fields of a person's profile, as its sections list them and its forms change them. */
export interface ProfileFieldDef<Key extends string = string> {
  key: Key
  label: string
  kind?: 'select' | 'multi' | 'date' | 'area'
  /** fixed choices of a select; the others come with the people module's start data */
  options?: string[]
  /**
   * Read by `mayChange`: 'self' fields are open to the person and to scope 'all', 'admin' fields
   * to scope 'all' alone, and 'owner' fields to owners whatever the scope.
   */
  who: 'self' | 'admin' | 'owner'
  /** lies in the locked file */
  sensitive?: true
}

/**
 * Returns its argument as it is and exists for the types: each row is checked, while the keys stay
 * literal. Annotating a table as `ProfileFieldDef[]` instead would widen its keys to string, and
 * `ProfileKey` with them.
 */
const table = <const Key extends string>(fields: ProfileFieldDef<Key>[]) => fields

/**
 * Keys name profile fields, which aren't always properties of `Person`: `department`, `reportsTo`
 * and `worksLeads` stand beside `departmentIds`, `managerId` and `leads` there.
 */
export const WORK_FIELDS = table([
  { key: 'jobTitle', label: 'Job title', who: 'admin' },
  { key: 'department', label: 'Departments', kind: 'multi', who: 'admin' },
  { key: 'function', label: 'Function', kind: 'select', who: 'admin' },
  { key: 'team', label: 'Team', who: 'admin' },
  { key: 'reportsTo', label: 'Reports to', kind: 'select', who: 'admin' },
  { key: 'alsoReportsTo', label: 'Also reports to', who: 'admin' },
  { key: 'employmentType', label: 'Employment type', kind: 'select', who: 'owner' },
  { key: 'payBasis', label: 'Pay basis', kind: 'select', who: 'owner' },
  { key: 'startDate', label: 'Start date', kind: 'date', who: 'admin' },
  { key: 'probationEnd', label: 'Probation ends', kind: 'date', who: 'admin' },
  { key: 'territory', label: 'Territory', who: 'admin' },
  { key: 'workingHours', label: 'Working days and hours', who: 'admin' },
  { key: 'noticePeriod', label: 'Notice period', who: 'admin' },
  { key: 'worksLeads', label: 'Works on leads', kind: 'select', options: ['Yes', 'No'], who: 'admin' },
  { key: 'equipment', label: 'Equipment issued', kind: 'area', who: 'admin' },
  { key: 'accounts', label: 'Accounts given', kind: 'area', who: 'admin' },
])

/**
 * The email is what somebody signs in with, so unlike the rest of this table they can't change it
 * themselves unless they are an owner.
 */
export const CONTACT_FIELDS = table([
  { key: 'email', label: 'Personal email', who: 'owner' },
  { key: 'phone', label: 'Mobile', who: 'self' },
  { key: 'whatsapp', label: 'WhatsApp', who: 'self' },
  { key: 'presentAddress', label: 'Present address', kind: 'area', who: 'self' },
  { key: 'permanentAddress', label: 'Permanent address', kind: 'area', who: 'self' },
])

export const GENDERS = ['Female', 'Male', 'Another', 'Prefer not to say']
export const MARITAL_STATUSES = ['Single', 'Married', 'Divorced', 'Widowed']
export const BLOOD_GROUPS = ['A+', 'A-', 'B+', 'B-', 'AB+', 'AB-', 'O+', 'O-']
export const RELIGIONS = ['Islam', 'Hinduism', 'Buddhism', 'Christianity', 'Other', 'Prefer not to say']

export const PERSONAL_FIELDS = table([
  { key: 'preferredName', label: 'Preferred name', who: 'self' },
  { key: 'nameBangla', label: 'Name in Bangla', who: 'self' },
  { key: 'gender', label: 'Gender', kind: 'select', options: GENDERS, who: 'self' },
  { key: 'maritalStatus', label: 'Marital status', kind: 'select', options: MARITAL_STATUSES, who: 'self' },
  { key: 'nationality', label: 'Nationality', who: 'self' },
  { key: 'bloodGroup', label: 'Blood group', kind: 'select', options: BLOOD_GROUPS, who: 'self' },
  { key: 'religion', label: 'Religion (optional)', kind: 'select', options: RELIGIONS, who: 'self' },
  { key: 'languages', label: 'Languages', who: 'self' },
  { key: 'education', label: 'Education', kind: 'area', who: 'self' },
  { key: 'lastEmployer', label: 'Last employer', kind: 'area', who: 'self' },
])

/**
 * Kept out of `ProfileKey`, so `isSeen` can't be asked about these. A row added here becomes a key
 * that `people.reveal` accepts and a value that `SealedDetails` must have.
 */
export const IDENTITY_FIELDS = table([
  { key: 'legalName', label: 'Legal name (as on NID)', who: 'admin', sensitive: true },
  { key: 'father', label: "Father's name", who: 'admin', sensitive: true },
  { key: 'mother', label: "Mother's name", who: 'admin', sensitive: true },
  { key: 'spouse', label: 'Spouse', who: 'admin', sensitive: true },
  { key: 'dateOfBirth', label: 'Date of birth', kind: 'date', who: 'admin', sensitive: true },
  { key: 'nid', label: 'NID number', who: 'admin', sensitive: true },
  { key: 'passport', label: 'Passport', who: 'admin', sensitive: true },
  { key: 'tin', label: 'TIN', who: 'admin', sensitive: true },
])

type KeyOf<Table extends ProfileFieldDef[]> = Table[number]['key']
/**
 * Follows the tables: a new row widens this union, and `PersonProfile` and `ProfileChanges` with
 * it.
 */
export type ProfileKey =
  KeyOf<typeof WORK_FIELDS> | KeyOf<typeof CONTACT_FIELDS> | KeyOf<typeof PERSONAL_FIELDS>
export type IdentityKey = KeyOf<typeof IDENTITY_FIELDS>

/** How much of a person somebody sees: the whole record, as their manager, as themselves, or as a colleague. */
export type Scope = 'all' | 'manager' | 'self' | 'directory'

const SEEN_BY_COLLEAGUES: ProfileKey[] = [
  'preferredName',
  'jobTitle',
  'department',
  'function',
  'team',
  'reportsTo',
  'alsoReportsTo',
  'startDate',
]
/**
 * Built on the colleagues' list, so a manager sees no less than a colleague does. Pay basis,
 * probation end and the addresses are left out.
 */
const SEEN_BY_MANAGERS: ProfileKey[] = [
  ...SEEN_BY_COLLEAGUES,
  'employmentType',
  'territory',
  'workingHours',
  'email',
  'phone',
  'whatsapp',
]

/**
 * A key in neither list is hidden from colleagues and managers but shown to 'self' and 'all', so a
 * new field starts out closed to the first two. For example, `phone` is false for 'directory' and
 * true for 'manager', while `payBasis` is false for both and true for 'self'.
 */
export function isSeen(key: ProfileKey, scope: Scope) {
  if (scope === 'directory') return SEEN_BY_COLLEAGUES.includes(key)
  return scope !== 'manager' || SEEN_BY_MANAGERS.includes(key)
}

export function mayChange({ who }: Pick<ProfileFieldDef, 'who'>, scope: Scope, isOwner: boolean) {
  // Decided before the scope is looked at: without being an owner, even scope 'all' can't change
  // `employmentType`.
  if (who === 'owner') return isOwner
  // Being an owner doesn't count here: with scope 'directory' or 'manager' the answer is false,
  // also for a 'self' field.
  return scope === 'all' || (who === 'self' && scope === 'self')
}

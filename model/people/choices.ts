/** What can be chosen about somebody's work, in this order. */
export const FUNCTIONS = [
  'Sales',
  'Marketing',
  'Operations',
  'Production',
  'Engineering',
  'Design',
  'Support',
  'Finance',
  'People',
  'Administration',
]

export const EMPLOYMENT_TYPES = [
  'Full-time',
  'Part-time',
  'Hourly / casual',
  'Shift worker',
  'Fixed-term contract',
  'Commission-based',
  'Contractor / consultant',
  'Intern / apprentice',
  'Seasonal',
  'Substitute (badli)',
]

/** What some are still stored as, and the type it is now. */
const OLD_EMPLOYMENT_TYPES: Record<string, string> = {
  Permanent: 'Full-time',
  Probation: 'Full-time',
  Commission: 'Commission-based',
  Contract: 'Fixed-term contract',
  Intern: 'Intern / apprentice',
}

export const employmentTypeLabel = (stored: string) => OLD_EMPLOYMENT_TYPES[stored] ?? stored

/** A company's own list counts once it names any of today's types. Probation is a date, not a type. */
export function employmentTypeOptions(types: string[] = []) {
  return types.some(type => EMPLOYMENT_TYPES.includes(type))
    ? types.filter(type => type !== 'Probation')
    : EMPLOYMENT_TYPES
}

export const PAY_BASES = [
  'Monthly salary',
  'Daily wage',
  'Hourly wage',
  'Piece rate',
  'Commission only',
  'Fixed fee',
]

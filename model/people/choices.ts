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

export const PAY_BASES = [
  'Monthly salary',
  'Daily wage',
  'Hourly wage',
  'Piece rate',
  'Commission only',
  'Fixed fee',
]

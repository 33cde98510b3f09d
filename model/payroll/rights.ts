/** Opens and changes anything about pay. */
export const DOES_SALARIES = {
  area: 'payroll',
  role: 'member',
  module: 'payroll',
  permission: 'payroll',
} as const

/** Whoever may look at salaries and no more sees numbers hidden, in files as on the screen. */
export const SEES_NUMBERS = {
  ...DOES_SALARIES,
  changes: 'You can look at salaries, not at whole TINs and account numbers. Ask an owner for that.',
} as const

/** Opens and changes anything about pay. */
export const DOES_SALARIES = {
  area: 'payroll',
  role: 'member',
  module: 'payroll',
  permission: 'payroll',
} as const

/**
 * Who answers for people also reads the grades, contracts and letters that tell what they earn: nobody for whom an owner
 * switched Salary off.
 */
export const LEARNS_PAY = { area: DOES_SALARIES.area } as const

/** Whoever may look at salaries and no more sees numbers hidden, in files as on the screen. */
export const SEES_NUMBERS = {
  ...DOES_SALARIES,
  changes: 'You can look at salaries, not at whole TINs and account numbers. Ask an owner for that.',
} as const

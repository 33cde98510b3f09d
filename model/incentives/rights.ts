import type { Right } from '../right'

/** Reads their own statement, and asks about it. */
export const IN_INCENTIVES = {
  role: 'member',
  area: 'incentives',
  module: 'incentives',
} as const satisfies Right
/** Reads those of whom they answer for. */
export const SEES_STATEMENTS = { ...IN_INCENTIVES, role: 'manager' } as const satisfies Right
/** Designs schemes and sees what everybody earns; some steps are the owners' alone. */
export const RUNS_INCENTIVES = { ...IN_INCENTIVES, role: 'admin' } as const satisfies Right

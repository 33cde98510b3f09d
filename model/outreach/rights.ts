import type { Right } from '../right'

/** Sees plans and what came of them. */
export const IN_OUTREACH = { role: 'manager', area: 'outreach' } as const satisfies Right
/** Builds plans and connects the accounts that send. */
export const RUNS_OUTREACH = { role: 'admin', area: 'outreach' } as const satisfies Right

import type { Right } from '../right'

/** Works with leads; which ones, and what else, is said by their level (`service/leads/sight.ts`). */
export const IN_LEADS = { role: 'member', area: 'leads', module: 'leads' } as const satisfies Right

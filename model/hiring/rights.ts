import type { Right } from '../right'

/** Whoever takes part in hiring; which jobs, applications and calls they see is said by those records. */
export const IN_HIRING = { role: 'member', area: 'hiring', module: 'hiring' } as const satisfies Right
/** Opens jobs, keeps the contracts and sees every application. */
export const RUNS_HIRING = { ...IN_HIRING, role: 'admin' } as const satisfies Right

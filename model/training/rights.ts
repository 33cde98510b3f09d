import type { Right } from '../right'

/** Takes courses; which of them is said by what they were given. */
export const IN_TRAINING = { role: 'member', area: 'training', module: 'training' } as const satisfies Right
/** Gives published courses to whom they answer for, and sees how those do. */
export const GIVES_COURSES = { ...IN_TRAINING, role: 'manager' } as const satisfies Right
/** Builds all courses, and says who else does. */
export const RUNS_TRAINING = { ...IN_TRAINING, role: 'admin' } as const satisfies Right

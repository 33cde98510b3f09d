import type { Right } from '../right'

/** Plans and writes what the company posts: managers, and whoever has a level there. */
export const IN_SOCIAL = { role: 'manager', area: 'social', orLevel: true } as const satisfies Right
/** Connects networks. */
export const CONNECTS_SOCIAL = { role: 'admin', area: 'social' } as const satisfies Right

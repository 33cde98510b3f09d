import type { Right } from '../right'

export const SEES_PACKS = { role: 'admin', area: 'packs' } as const satisfies Right

/** A level in the area raises nobody to it. */
export const ADDS_PACKS = { role: 'admin', besides: 'packs' } as const satisfies Right

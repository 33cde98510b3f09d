import type { PunchDirection } from './punch'

/** Metres a position may be off and still count as exact. */
export const EXACT_FIX = 150
/** Metres up to which a rough one may do. */
const ROUGHEST_FIX = 5000

/** Whether a rough position will do: never for checking in, and only where the company allows it. */
export const mayBeApproximate = (
  direction: PunchDirection,
  { acc, approxOk }: { acc: number; approxOk: boolean },
) => direction !== 'in' && approxOk && acc <= ROUGHEST_FIX

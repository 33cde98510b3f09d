import type { ReadCall } from '../kernel/call'
import { reachOf } from '../people'

/** What tells how somebody learns is for them and whoever answers for them. */
export const seenTraining = (call: ReadCall) => ({ person: reachOf(call, 'training') })

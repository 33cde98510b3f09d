/*
 * Declares the time policy as one single record with history, handed `USUAL_POLICY`, and exports
 * its getter.
 */
import { type TimePolicy, USUAL_POLICY } from '../../model/time/policy'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

export const Policy = kind<TimePolicy>('time_policy', { area: 'time', history: true })

export const policy = single(Policy, 'policy', USUAL_POLICY)
export const timePolicy = policy.get

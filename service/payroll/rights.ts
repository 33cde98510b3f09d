/*
 * Tells an owner's call by the caller's role and nothing else.
 */
import type { ReadCall } from '../kernel/call'

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

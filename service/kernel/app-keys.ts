import type { ReadCall } from './call'
import { findPrivateKey } from './private-keys'

/** What the keys are for with which outside apps act for somebody. */
export const APP_KEY = 'ai-app'

/** Whom an app acts for, and the connection through which it does. */
export function findAppKey(call: Pick<ReadCall, 'company' | 'now'>, key: string) {
  const found = findPrivateKey<{ person: string }>(call, APP_KEY, key)
  return found && { id: found.subject, person: found.data.person }
}

import { isUnanswered, RpcError } from '../../../core/rpc'
import { siteErrorText } from '../../cand-api'
import type { FileSave } from './save'

/** Refused for good: to send it again can't help. */
const FINAL = ['time', 'left', 'tries', 'finished', 'sent', 'closed']
/** The service will take it later. */
const PASSING = ['wait', 'rate', 'stale']
const MOST_TRIES = 3
const FIRST_WAIT = 1500
const LONGEST_WAIT = 15_000

interface Failure {
  isFinal: boolean
  isSignedOut: boolean
  /** until the next try, in ms */
  wait: number
  change: Partial<FileSave>
}

/** What becomes of answers that couldn't be sent; `fails` counts this time, too. */
export function failureOf(error: unknown, fails: number): Failure {
  const code = error instanceof RpcError ? error.code : ''
  const isFinal = FINAL.includes(code)
  const mayPass = isUnanswered(error) || PASSING.includes(code) || (!isFinal && fails < MOST_TRIES)
  return {
    isFinal,
    isSignedOut: code === 'auth',
    wait: mayPass ? Math.min(fails * FIRST_WAIT, LONGEST_WAIT) : 0,
    change: {
      state: mayPass ? 'waiting' : 'refused',
      ...{ error: siteErrorText(error), fails },
      // the service no longer has the parts that went ahead
      ...(code === 'upload' && { upload: { id: '', sent: 0 } }),
    },
  }
}

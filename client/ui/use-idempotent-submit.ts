import { useRef, useState } from 'react'
import { RpcError, withIdem } from '../core/rpc'
import { uuid } from '../core/uuid'

/**
 * One key for a form's save, kept while nobody knows whether the last attempt went through, so that pressing Save
 * again can't save twice. `start` must call the service before it waits for anything. Whoever shows the form anew later
 * brings back the key that it had: `unsettled` tells it.
 */
export function useIdempotentSubmit(known = '') {
  const [busy, setBusy] = useState(false)
  const key = useRef(known)
  const running = useRef<Promise<unknown>>(undefined)

  async function attempt<Result>(start: () => Promise<Result>) {
    key.current ||= uuid()
    try {
      const result = await withIdem(key.current, start)
      key.current = ''
      return result
    } catch (error) {
      if (!isUnsettledSave(error)) key.current = ''
      throw error
    }
  }

  function run<Result>(start: () => Promise<Result>): Promise<Result> {
    setBusy(true)
    running.current ??= attempt(start).finally(() => {
      running.current = undefined
      setBusy(false)
    })
    return running.current as Promise<Result>
  }

  return { busy, run, unsettled: () => key.current }
}

/** The save may still count: nothing came back, or the service is still at it. */
export function isUnsettledSave(error: unknown) {
  if (!(error instanceof RpcError)) return false
  return error.unanswered || (error.code === 'conflict' && error.message.startsWith('Still saving'))
}

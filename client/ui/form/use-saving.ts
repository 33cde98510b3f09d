import { useState } from 'react'
import { toast } from 'sonner'
import { useIdempotentSubmit } from '../use-idempotent-submit'
import { errorMessage } from './error-message'

/** A form's save: once however often it is pressed, with what went wrong to show in the form. */
export function useSaving() {
  const { busy, run } = useIdempotentSubmit()
  const [error, setError] = useState('')

  async function save<Result>(start: () => Promise<Result>, then: (result: Result) => void) {
    setError('')
    try {
      then(await run(start))
    } catch (failure) {
      setError(errorMessage(failure))
    }
  }
  return { busy, error, save }
}

/** A step done with one press, outside a form: one at a time. A toast says why it failed, after what didn't happen, such as "Not sent". */
export function useStep() {
  const [busy, setBusy] = useState('')

  async function step(name: string, work: () => Promise<unknown>, failed = '') {
    setBusy(name)
    try {
      await work()
      return true
    } catch (failure) {
      toast.error([failed, errorMessage(failure)].filter(Boolean).join(': '))
      return false
    } finally {
      setBusy('')
    }
  }
  return { busy, step }
}

/*
 * Holds the remarks, busy flag and error that both review forms share, and sends their decisions.
 * A decision runs in order: check the remarks, send, show a toast, call onDone.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ReviewDecision } from '../../../model/training/review'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'

const SHORTEST = 3

/** Each decision comes with one thing that was done well and one to change. */
export function useDecision(assignment: string, onDone: () => void) {
  const [well, setWell] = useState('')
  const [change, setChange] = useState('')
  const [busy, setBusy] = useState(false)
  const [error, setError] = useState('')

  // Spaces around a remark don't count, so "ok " is too short at 2 characters. A failed request
  // keeps both remarks for another try, and busy is cleared either way.
  const decide = async (decision: Omit<ReviewDecision, 'well' | 'change'>, done: string) => {
    if (well.trim().length < SHORTEST || change.trim().length < SHORTEST)
      return setError('Write one thing done well and one thing to change.')
    setBusy(true)
    setError('')
    try {
      await rpc('training.review', assignment, { ...decision, well, change })
      toast.success(done)
      onDone()
    } catch (failure) {
      setError(errorOrRetry(failure))
    }
    setBusy(false)
  }
  return { well, setWell, change, setChange, busy, error, setError, decide }
}

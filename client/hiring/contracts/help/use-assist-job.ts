/*
 * Starts a server job on mount and polls its state until it is no longer running. Each look is
 * scheduled after the previous reply, so looks don't overlap, and a failed call ends the polling.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import type { AssistJob } from '../../../../model/hiring/contract-help'
import type { ArgsOf } from '../../../../model/rpc'
import { errorString } from '../../../core/error-texts'
import { rpc } from '../../../core/rpc'

const FIRST_LOOK = 600
const NEXT_LOOK = 900

/** Has Vexo do something with a contract as long as a window is open, and asks how far it is. */
export function useAssistJob(asked: ArgsOf<'hiring.contract.sort'>[0]) {
  const [id, setId] = useState('')
  const [job, setJob] = useState<Pick<AssistJob, 'done' | 'total'> & Partial<AssistJob>>({
    done: 0,
    total: 0,
  })
  const [error, setError] = useState('')

  // An effect event reads the current argument without making it a dependency, so new objects from
  // the caller don't start another job.
  const begin = useEffectEvent(() => rpc('hiring.contract.sort', asked))
  useEffect(() => {
    let isOver = false
    let timer: ReturnType<typeof setTimeout> | undefined
    const fail = (failure: unknown) => !isOver && setError(errorString(failure))
    const look = (id: string) =>
      rpc('hiring.contract.sortStatus', id).then(now => {
        // Clearing the timer can't stop a request already under way, so late replies are dropped
        // here.
        if (isOver) return
        setJob(now)
        if (now.status === 'running') timer = setTimeout(look, NEXT_LOOK, id)
      }, fail)
    begin().then(({ id, total }) => {
      if (isOver) return
      setId(id)
      setJob({ done: 0, total })
      timer = setTimeout(look, FIRST_LOOK, id)
    }, fail)
    return () => {
      isOver = true
      clearTimeout(timer)
    }
  }, [])

  return { id, job, error: error || job.error || '' }
}

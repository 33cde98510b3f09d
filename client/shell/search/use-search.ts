/*
 * Trims the typed text, waits 180 ms and then asks the service, storing the answer together with
 * the text and attempt it belongs to. The result is derived by comparing those two with the
 * current ones, so old groups never show under a new text.
 */
import { useEffect, useReducer, useState } from 'react'
import type { SearchGroup } from '../../../model/shell/search'
import { rpc } from '../../core/rpc'

const SHORTEST = 2
const PATIENCE = 180

interface Answer {
  /** what was asked for */
  q: string
  attempt?: number
  groups: SearchGroup[]
  error?: unknown
}

/** What the service finds for a text, once typing pauses. */
export function useSearch(typed: string) {
  const q = typed.trim()
  const [answer, setAnswer] = useState<Answer>({ q: '', groups: [] })
  const [attempt, retry] = useReducer((count: number) => count + 1, 0)

  useEffect(() => {
    if (q.length < SHORTEST) return
    // Clearing the timer can't recall a request that is already out, so its late answer is dropped
    // by this flag.
    let isNewest = true
    const settle = (found: Pick<Answer, 'groups' | 'error'>) =>
      isNewest && setAnswer({ q, attempt, ...found })
    const timer = setTimeout(
      () => rpc('search.all', q, { limit: 5 }).then(settle, error => settle({ groups: [], error })),
      PATIENCE,
    )
    return () => {
      isNewest = false
      clearTimeout(timer)
    }
  }, [q, attempt])

  const isAnswered = answer.q === q && answer.attempt === attempt
  return {
    groups: isAnswered ? answer.groups : [],
    error: isAnswered ? answer.error : undefined,
    busy: q.length >= SHORTEST && !isAnswered,
    retry,
  }
}

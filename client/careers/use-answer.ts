import { useEffect, useEffectEvent, useReducer, useState } from 'react'
import { isUnanswered } from '../core/rpc'
import { writtenAnswer } from './written-answer'

interface Answer<Data> {
  data?: Data | undefined
  error?: unknown
}

/**
 * What a page shows. The first one came with its answer in it; it's asked for all the same, as visits are counted by
 * what browsers ask, and previews and search engines don't.
 */
export function useAnswer<Data>(ask: () => Promise<Data>, about: string) {
  const [answer, setAnswer] = useState<Answer<Data>>(() => ({ data: writtenAnswer() as Data | undefined }))
  const [turn, retry] = useReducer((turn: number) => turn + 1, 0)
  const load = useEffectEvent(ask)
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked again when it's about something else
  useEffect(() => {
    let isWanted = true
    load().then(
      data => isWanted && setAnswer({ data }),
      error => isWanted && setAnswer(({ data }) => (data ? { data } : { error })),
    )
    return () => {
      isWanted = false
    }
  }, [about, turn])
  const isCutOff = isUnanswered(answer.error)
  useEffect(() => {
    if (!isCutOff) return
    addEventListener('online', retry)
    return () => removeEventListener('online', retry)
  }, [isCutOff])
  return { ...answer, retry }
}

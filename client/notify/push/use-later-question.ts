/*
 * Runs start at once, even while the question rests, and after 2.5 seconds looks for a question to
 * hold until it is closed.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { deviceStorage } from '../../core/device-storage'

const DAY = 86_400_000
const PATIENCE = 2_500

/** A question to somebody who has just arrived; `key` keeps until when it rests on this device. */
export function useLaterQuestion<Question>(
  key: string,
  start: () => Promise<void>,
  find: () => Promise<Question | undefined>,
) {
  const [question, setQuestion] = useState<Question>()
  const begin = useEffectEvent(() => void start().catch(() => {}))
  const look = useEffectEvent(() => find().then(setQuestion, () => {}))
  useEffect(() => {
    begin()
    // A stored value that is no number gives NaN, which compares false, so the question is asked.
    if (Number(deviceStorage.get(key)) > Date.now()) return
    const timer = setTimeout(() => look(), PATIENCE)
    return () => clearTimeout(timer)
  }, [key])
  return {
    question,
    rest: (days: number) => deviceStorage.set(key, String(Date.now() + days * DAY)),
    close: () => setQuestion(undefined),
  }
}

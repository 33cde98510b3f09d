import { useEffect, useState } from 'react'
import { personalTabStorage } from './personal-storage'

/**
 * What somebody is writing, until it's sent. It's still there when they come back: a call, another page or a line that
 * fails took them away in the middle of it.
 */
export function useDraft(key: string) {
  const [text, setText] = useState(() => personalTabStorage.get<string>(key) ?? '')
  useEffect(() => personalTabStorage.set(key, text || undefined), [key, text])

  /** For what didn't arrive after all, even if they have left by then; what was typed meanwhile stays. */
  const giveBack = (unsent: string) => {
    if (!personalTabStorage.get(key)) personalTabStorage.set(key, unsent)
    setText(now => now || unsent)
  }
  return { text, setText, giveBack }
}

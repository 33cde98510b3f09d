import { useState } from 'react'

/** The texts of a form, each handed to its control by name. */
export function useEntries<Key extends string>(start: Record<Key, string> | (() => Record<Key, string>)) {
  const [texts, setTexts] = useState(start)
  const entry = (key: Key) => ({
    value: texts[key],
    onChange: (text: string) => setTexts(now => ({ ...now, [key]: text })),
  })
  return { texts, entry }
}

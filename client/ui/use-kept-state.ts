import { type SetStateAction, useCallback, useContext, useRef, useState } from 'react'
import { onIdentityChange } from '../core/identity'
import { entryKey, InnerPage } from './entry-key'

const kept = new Map<string, unknown>()
onIdentityChange(() => kept.clear())

/**
 * Like `useState`, for tabs, filters, sorts and searches: Back brings a page back as it was left, while a new visit
 * starts clean. Names are dotted with the module first, such as `people.dir.q`.
 */
export function useKeptState<Value>(name: string, initial: Value | (() => Value)) {
  const place = `${useContext(InnerPage)}|${name}`
  const [value, setValue] = useState<Value>(() => {
    const key = entryKey() + place
    if (kept.has(key)) return kept.get(key) as Value
    return initial instanceof Function ? initial() : initial
  })
  const latest = useRef(value)
  const set = useCallback(
    (change: SetStateAction<Value>) => {
      latest.current = change instanceof Function ? change(latest.current) : change
      kept.set(entryKey() + place, latest.current)
      setValue(latest.current)
    },
    [place],
  )
  return [value, set] as const
}

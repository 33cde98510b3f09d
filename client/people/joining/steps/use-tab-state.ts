import { useEffect, useState } from 'react'
import { personalTabStorage } from '../../../core/personal-storage'

/** Like `useState`, also over a reload of this tab: phones drop a page from memory while their camera is open. */
export function useTabState<Value>(key: string, initial: Value) {
  const [value, setValue] = useState<Value>(() => personalTabStorage.get(key) ?? initial)
  useEffect(() => personalTabStorage.set(key, value), [key, value])
  return [value, setValue] as const
}

import { useState } from 'react'
import { deviceStorage, readKept } from '../../core/device-storage'

/** Named switches that this device keeps, such as which parts of the navigation are open. */
export function useStoredFlags(key: string) {
  const [flags, setFlags] = useState(() => readKept<Record<string, boolean>>(key) ?? {})
  const set = (name: string, value: boolean) => {
    const next = { ...flags, [name]: value }
    deviceStorage.set(key, JSON.stringify(next))
    setFlags(next)
  }
  return [flags, set] as const
}

import { createContext, type Dispatch, type SetStateAction, useContext } from 'react'
import type { TimeBoot } from '../../model/time/boot'

interface TimeStore {
  boot?: TimeBoot
  /** of the last load, when it failed */
  error?: string
  reload(): Promise<void>
  /** shows a change before the service has answered */
  setBoot: Dispatch<SetStateAction<TimeBoot | undefined>>
}

export const TimeBootContext = createContext<TimeStore>({ reload: async () => {}, setBoot: () => {} })

export const useTimeBoot = () => useContext(TimeBootContext)

/** For the pages of Time, which open only once the record is there. */
export function useTime() {
  const { boot, ...store } = useTimeBoot()
  if (!boot) throw new Error('This belongs on a page of Time')
  return { boot, ...store }
}

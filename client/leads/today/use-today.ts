import { useState } from 'react'
import { useKeptState } from '../../ui/use-kept-state'
import { useLeads } from '../data/leads-data'
import { planDay } from './plan-day'

/** Which leads the page shows, and the one that is next among them. */
export function useToday() {
  const { leads, boot, journey } = useLeads()
  const [isHot, setHot] = useKeptState('leads.today.hot', false)
  const [place, setPlace] = useKeptState('leads.today.idx', 0)
  const [typed, setTyped] = useKeptState('leads.today.q', '')
  const [isSearching, setSearching] = useKeptState('leads.today.searching', false)
  const [isAdding, setAdding] = useState(false)

  const open = leads.filter(({ closed }) => !closed)
  const hot = open.filter(({ heat }) => heat === 'Hot')
  const shown = isHot ? hot : open
  // the list may have become shorter since
  const at = place < shown.length ? place : 0
  return {
    ...{ open, hot, shown, at, isHot, typed, setTyped, isSearching, isAdding, setAdding },
    /** also closed ones, which devices don't hold */
    hasAny: leads.length > 0 || boot.hasClosed,
    next: shown[at],
    plan: planDay(shown, journey),
    step: (by: number) => setPlace((at + by + shown.length) % shown.length),
    showHot(only: boolean) {
      setHot(only)
      setPlace(0)
    },
    toggleSearch() {
      setSearching(!isSearching)
      setTyped('')
    },
  }
}
export type Today = ReturnType<typeof useToday>

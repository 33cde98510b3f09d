import { useState } from 'react'

/** Leads that are picked to be given to somebody, in the order in which they were ticked. */
export function useTickedLeads() {
  const [ids, setIds] = useState<string[]>([])
  const [isAsked, setAsked] = useState(false)
  const stop = () => {
    setIds([])
    setAsked(false)
  }
  return {
    ids,
    has: (id: string) => ids.includes(id),
    isPicking: isAsked || ids.length > 0,
    start: () => setAsked(true),
    stop,
    clear: () => setIds([]),
    toggle: (id: string) =>
      setIds(was => (was.includes(id) ? was.filter(other => other !== id) : [...was, id])),
    /** all that are shown, or none of them once all are */
    toggleAll: (shown: string[]) => setIds(was => (isWhole(shown, was) ? [] : shown)),
    isWhole: (shown: string[]) => isWhole(shown, ids),
  }
}

export type TickedLeads = ReturnType<typeof useTickedLeads>

function isWhole(shown: string[], ticked: string[]) {
  const known = new Set(ticked)
  return shown.length > 0 && shown.every(id => known.has(id))
}

import { useState } from 'react'
import type { Application } from '../../../model/hiring/application'
import type { DecisionAsk } from '../applications/decision-dialog'

/** The applications that are ticked, with what is asked about them or about one that was dragged. */
export function useTicks() {
  const [ticked, setTicked] = useState<ReadonlyMap<string, Application>>(new Map())
  const [asked, ask] = useState<DecisionAsk>()
  return {
    ticked,
    toggle(...applications: Application[]) {
      const next = new Map(ticked)
      const isWhole = applications.every(({ id }) => ticked.has(id))
      for (const one of applications) {
        if (isWhole) next.delete(one.id)
        else next.set(one.id, one)
      }
      setTicked(next)
    },
    clear: () => setTicked(new Map()),
    asked,
    ask,
  }
}

export type Ticks = ReturnType<typeof useTicks>

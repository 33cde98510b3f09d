import { useMemo } from 'react'
import { useApp } from '../../core/app-context'

/** Where the screens of Leads lead. */
export function useLeadsNav() {
  const { go, back } = useApp()
  return useMemo(
    () => ({
      go,
      profile: (id: string) => go('leads.lead', { id }),
      /** tells of a call that is over */
      log: (id: string) => go('leads.log', { id }),
      back: () => back('leads.today'),
      today: () => go('leads.today'),
      journey: (phase?: string) => go('leads.journey', phase ? { ph: phase } : {}),
      assign: () => go('leads.list', { tab: 'assign' }),
      setup: () => go('leads.setup'),
    }),
    [go, back],
  )
}

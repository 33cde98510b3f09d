import { useEffect, useEffectEvent } from 'react'
import type { Route } from '../../core/routes'
import { setTourPage } from '../../ui/tours'

/** Pages without a tour of their own that show another one's. */
const TOUR_OF: Record<string, string> = { leads: 'leads.today', compliance: 'compliance.overview' }

/** Offers the tour of the open page to whatever shows the way to it. */
export function usePageTour({ page, params }: Route, play: (key: string) => void) {
  const settings = ['connectors', 'ads'].includes(params.tab ?? '') ? params.tab : 'prices'
  const key = page === 'settings' ? `settings.${settings}` : (TOUR_OF[page] ?? page)
  const onPlay = useEffectEvent(() => play(key))
  // also before the tour is there: a module that loads late brings it along
  useEffect(() => setTourPage(key, () => onPlay()), [key])
}

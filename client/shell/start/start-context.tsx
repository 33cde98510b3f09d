import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react'
import type { StartChange, StartState } from '../../../model/shell/methods'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { rpc } from '../../core/rpc'
import { setFreshSignIn } from '../../core/sign-in-storage'
import { type TourSpec, tourFor } from '../../ui/tours'
import { usePageTour } from './use-page-tour'

/** A person's first steps: the welcome, the tours, and the list that ticks itself off. */
interface Start {
  state?: StartState
  save(change: StartChange): Promise<void>
  /** whether the list of first steps is open */
  checklist: boolean
  setChecklist(open: boolean): void
  /** why the welcome shows, if it does */
  welcome?: 'first' | 'replay'
  replay(): void
  /** the page stays unmounted until the first welcome begins to fade: what it opens would lie over that and take all taps */
  holdsPage: boolean
  /** the welcome fades */
  isLeaving: boolean
  leaveWelcome(): void
  /** the welcome is over; the app tour follows, or is offered, or neither */
  welcomed(next: 'tour' | 'page'): void
  tour?: TourSpec
  playTour(key: string): void
  endTour(): void
  offersTour: boolean
  answerOffer(go: boolean): void
}

const StartContext = createContext<Start | undefined>(undefined)
export const useStart = () => useContext(StartContext) as Start
/** What the company wanted to sort out first; none until that is known. */
export const useStartFocus = () => useContext(StartContext)?.state?.focus

export function StartProvider({ children }: { children: ReactNode }) {
  const { route } = useApp()
  const viewing = useAuth()?.boot.viewAs !== undefined
  const { state, setState, refresh, save } = useStartState(route.page)
  const [checklist, setChecklist] = useState(false)
  const [replaying, setReplaying] = useState(false)
  const [isLeaving, setLeaving] = useState(false)
  const [offersTour, setOffersTour] = useState(false)
  const [tour, setTour] = useState<TourSpec>()
  const welcome = viewing || !state ? undefined : replaying ? 'replay' : state.welcome ? undefined : 'first'

  const playTour = (key: string) => {
    setOffersTour(false)
    setTour(tourFor(key))
  }
  usePageTour(route, playTour)

  const welcomed = (next: 'tour' | 'page') => {
    const wasFirst = !replaying
    setReplaying(false)
    setLeaving(false)
    setFreshSignIn(false)
    setState(now => now && { ...now, welcome: true })
    void refresh()
    if (next === 'tour') setTimeout(() => playTour('app'), 350)
    else if (wasFirst && !state?.tour) setTimeout(() => setOffersTour(true), 900)
  }
  const answerOffer = (go: boolean) => {
    setOffersTour(false)
    if (go) playTour('app')
    else void save({ tour: true })
  }

  return (
    <StartContext
      value={{
        state,
        save,
        checklist,
        setChecklist,
        welcome,
        replay: () => setReplaying(true),
        holdsPage: welcome === 'first' && !isLeaving,
        isLeaving,
        leaveWelcome: () => setLeaving(true),
        welcomed,
        tour: welcome ? undefined : tour,
        playTour,
        endTour: () => setTour(undefined),
        offersTour: offersTour && !welcome && !tour && !viewing,
        answerOffer,
      }}
    >
      {children}
    </StartContext>
  )
}

/** Read at the start and a moment after each change of page, so that steps tick themselves off. */
function useStartState(page: string) {
  const [state, setState] = useState<StartState>()
  const refresh = () => rpc('start.state').then(setState, () => {})
  const save = (change: StartChange) => rpc('start.save', change).then(refresh, () => {})
  const read = useEffectEvent(refresh)
  useEffect(() => void read(), [])
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each page
  useEffect(() => {
    const timer = setTimeout(read, 1_200)
    return () => clearTimeout(timer)
  }, [page])
  return { state, setState, refresh, save }
}

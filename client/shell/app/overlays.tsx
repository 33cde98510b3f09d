/*
 * Lays the cover, the welcome, tours and the modules' own extras over the app. What the start
 * context says decides between the first ones, while the extras depend on what the person may
 * open. The cover goes by a mark set in sign-in storage, which is cleared when the cover is
 * lifted.
 */
import '../start/app-tour'
import { type ComponentType, lazy, Suspense, useEffect, useEffectEvent, useState } from 'react'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { fetchedLater } from '../../core/fetched-later'
import { lazyParts } from '../../core/lazy-parts'
import { meets } from '../../core/needs'
import { isFreshSignIn, setFreshSignIn } from '../../core/sign-in-storage'
import { DevicePush } from '../../notify'
import { CelebrationHost } from '../../ui/celebration-host'
import { TourPlayer } from '../../ui/tour/use-tour-player'
import { OpeningCover } from '../sign-in/opening-cover'
import { GettingStartedSheet } from '../start/getting-started'
import { useStart } from '../start/start-context'
import { WelcomeTourPrompt } from '../start/welcome-tour-prompt'
import { YearStoryHost } from '../year/year-story-host'

const Welcome = lazy(() =>
  fetchedLater(() => import('../welcome/welcome')).then(({ Welcome }) => ({ default: Welcome })),
)

/** What lies over the app: the cover of a fresh sign-in, the welcome, the tours, and what is celebrated. */
export function Overlays() {
  const { welcome, tour, endTour } = useStart()
  // useOpeningCover is a hook called inside the markup. It stands left of the &&, so it still runs
  // on every render, as hooks must.
  return (
    <Suspense>
      {useOpeningCover() && <OpeningCover />}
      {welcome && (
        <Suspense fallback={welcome === 'first' && <OpeningCover />}>
          <Welcome key={welcome} />
        </Suspense>
      )}
      {tour && <TourPlayer key={tour.title} tour={tour} onClose={endTour} />}
      <WelcomeTourPrompt />
      <GettingStartedSheet />
      <CelebrationHost />
      <YearStoryHost />
      <DevicePush />
      <OverParts />
    </Suspense>
  )
}

/**
 * Made once for the module: lazy components created during a render would be new types each time
 * and lose their state.
 */
const OVER = lazyParts(module =>
  module.over?.map(part => ({ ...part, load: () => fetchedLater<ComponentType>(part.load) })),
)

function OverParts() {
  const { user, allows } = useApp()
  const boot = useAuth()?.boot
  // Without a boot nothing is drawn; after that a part needs both its page allowed and its own
  // need met.
  return OVER.filter(({ page, need }) => boot && allows(page) && meets(need, user, boot)).map(
    ({ page, at, Part }) => <Part key={`${page} ${at}`} />,
  )
}

const COVER_PATIENCE = 8_000

/** The cover of a fresh sign-in stays until the first steps are known, but not for ever. */
function useOpeningCover() {
  const { state, welcome } = useStart()
  // The mark is read on the first render only; clearing it later doesn't change this state.
  const [covered, setCovered] = useState(isFreshSignIn)
  const lift = useEffectEvent(() => {
    setFreshSignIn(false)
    setCovered(false)
  })
  const known = state !== undefined
  useEffect(() => {
    // If the state arrives after two seconds, the effect runs again: the eight-second timer is
    // cleared and one of zero lifts the cover. If it never arrives, the first timer does.
    const timer = setTimeout(() => lift(), known ? 0 : COVER_PATIENCE)
    return () => clearTimeout(timer)
  }, [known])
  // A welcome takes the cover's place even before the timer has fired.
  return covered && !welcome
}

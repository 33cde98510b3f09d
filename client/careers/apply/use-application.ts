/*
 * Loads an application and joins it with the saves that the outbox still holds, so that screens
 * see the newest answers at once. Loading runs again after a sign-in, or when a lost connection is
 * back. The result stays undefined until the application is loaded and the outbox has taken up its
 * work.
 */
import { useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import type { CandidateApplication } from '../../../model/careers/candidate'
import { isUnanswered, RpcError } from '../../core/rpc'
import { candApi, siteErrorText } from '../cand-api'
import { candToken } from '../cand-token'
import { type Outbox, outboxOf } from './saves/outbox'
import { isOnItsWay, type Saves, withSaves } from './saves/save'

/** An application that somebody works on, with what is still on its way to the service. */
export interface OwnApplication {
  application: CandidateApplication
  saves: Saves
  /** how many answers the service doesn't have yet; unknown for a moment */
  coming: number | undefined
  outbox: Outbox
  replace(application: CandidateApplication): void
  /** the service's clock, in ms */
  now(): number
}

export function useApplication(id: string) {
  const [loaded, setLoaded] = useState<{ application: CandidateApplication; offset: number }>()
  const [error, setError] = useState('')
  const [isStranger, setStranger] = useState(!candToken.get())
  const [tries, setTries] = useState(0)
  const outbox = outboxOf(id)
  const { saves, left, hasTakenUp, isSignedOut } = useSyncExternalStore(outbox.onChange, outbox.get)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each try asks anew
  useEffect(() => {
    if (isStranger) return
    // An answer that arrives after the id changed or the page closed is ignored.
    let isWanted = true
    const tryAgain = () => setTries(tries => tries + 1)
    candApi.app(id).then(
      application => {
        if (!isWanted) return
        outbox.loaded(application.now)
        // How far the service's clock is ahead: 500 ms ahead gives 500, which `now` adds to the
        // device's time.
        setLoaded({ application, offset: application.now - Date.now() })
      },
      error => {
        if (!isWanted) return
        if (error instanceof RpcError && error.code === 'auth') {
          // The token is no longer accepted, so it is dropped before they are asked to sign in.
          candToken.set('')
          return setStranger(true)
        }
        setError(siteErrorText(error))
        // Only a call that got no answer is worth repeating once the line is back.
        if (isUnanswered(error)) addEventListener('online', tryAgain)
      },
    )
    return () => {
      isWanted = false
      removeEventListener('online', tryAgain)
    }
  }, [id, isStranger, outbox, tries])

  const own = useMemo(
    (): OwnApplication | undefined =>
      loaded && {
        application: withSaves(loaded.application, saves),
        saves,
        coming: left === undefined ? undefined : left + Object.values(saves).filter(isOnItsWay).length,
        outbox,
        // Keeps the offset from the first load, so the clock doesn't jump.
        replace: application => setLoaded({ ...loaded, application }),
        now: () => Date.now() + loaded.offset,
      },
    [loaded, saves, left, outbox],
  )
  // Set during render; the check of `isStranger` keeps it from repeating without end.
  if (isSignedOut && loaded && !isStranger) setStranger(true)
  const signedIn = () => {
    // The outbox tries again with the new token, and the change below makes the effect load the
    // application.
    outbox.retry()
    setStranger(false)
  }
  return { own: hasTakenUp ? own : undefined, error, isStranger, signedIn }
}

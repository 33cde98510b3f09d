import { useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import type { CandidateApplication } from '../../../model/careers/candidate'
import { RpcError } from '../../core/rpc'
import { candApi, siteErrorText } from '../cand-api'
import { candToken } from '../cand-token'
import { type Outbox, outboxOf } from './saves/outbox'
import { type Saves, withSaves } from './saves/save'

/** An application that somebody works on, with what is still on its way to the service. */
export interface OwnApplication {
  application: CandidateApplication
  saves: Saves
  outbox: Outbox
  replace(application: CandidateApplication): void
  /** the service's clock, in ms */
  now(): number
}

export function useApplication(id: string) {
  const [loaded, setLoaded] = useState<{ application: CandidateApplication; offset: number }>()
  const [error, setError] = useState('')
  const [isStranger, setStranger] = useState(!candToken.get())
  const outbox = outboxOf(id)
  const { saves, isSignedOut } = useSyncExternalStore(outbox.onChange, outbox.get)

  useEffect(() => {
    if (isStranger) return
    let isWanted = true
    candApi.app(id).then(
      application => {
        if (!isWanted) return
        outbox.loaded(application.now)
        setLoaded({ application, offset: application.now - Date.now() })
      },
      error => {
        if (!isWanted) return
        if (!(error instanceof RpcError && error.code === 'auth')) return setError(siteErrorText(error))
        candToken.set('')
        setStranger(true)
      },
    )
    return () => {
      isWanted = false
    }
  }, [id, isStranger, outbox])

  const own = useMemo(
    (): OwnApplication | undefined =>
      loaded && {
        application: withSaves(loaded.application, saves),
        saves,
        outbox,
        replace: application => setLoaded({ ...loaded, application }),
        now: () => Date.now() + loaded.offset,
      },
    [loaded, saves, outbox],
  )
  if (isSignedOut && loaded && !isStranger) setStranger(true)
  const signedIn = () => {
    outbox.retry()
    setStranger(false)
  }
  return { own, error, isStranger, signedIn }
}

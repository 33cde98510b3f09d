/*
 * Shows how a sent application stands and, once joining is done, goes into the app without a
 * press. If that fails, the status page comes up with a message, and its button tries again. For
 * everybody else the same button leads to the page about getting the app.
 */
import { lazy, useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { keepCompanyId, tokenStore } from '../../core/sign-in-storage'
import { ApplicationStatusPage } from '../apply/status/application-status-page'
import type { OwnApplication } from '../apply/use-application'
import { candApi, siteErrorText } from '../cand-api'
import { LoadingPage } from '../frame/notice-page'
import { runTransition } from '../frame/transition'

const GetAppPage = lazy(() =>
  import('../get-app/get-app-page').then(({ GetAppPage }) => ({ default: GetAppPage })),
)

/** How a sent application stands; whoever was let into the company goes straight on into the app. */
export function WorkspaceOpener({ own }: { own: OwnApplication }) {
  const { id, company, accent, joining } = own.application
  const isIn = joining?.status === 'done'
  // True from the start for whoever is in, so the status page doesn't flash up before the effect
  // runs.
  const [isOpening, setOpening] = useState(isIn)
  const [isGettingApp, setGettingApp] = useState(false)
  const open = async () => {
    setOpening(true)
    try {
      await openWorkspace(id)
    } catch (error) {
      // Turned off only on failure: after a success the browser is already leaving, and the
      // loading page stays until then.
      setOpening(false)
      toast.error(siteErrorText(error))
    }
  }
  const enter = useEffectEvent(open)
  useEffect(() => {
    if (isIn) void enter()
  }, [isIn])

  if (isGettingApp)
    return (
      <GetAppPage
        company={company}
        accent={accent}
        onDone={() => runTransition(() => setGettingApp(false))}
      />
    )
  if (isIn && isOpening) return <LoadingPage label="Opening VexoKX" />
  return (
    <ApplicationStatusPage
      own={own}
      opening={isOpening}
      onOpenApp={isIn ? open : () => runTransition(() => setGettingApp(true))}
    />
  )
}

/** Enters the app as a member of the company that was joined. */
async function openWorkspace(id: string) {
  const { token, ws } = await candApi.enter(id)
  // Both have to be stored before the address changes, as a full page load drops whatever is only
  // in memory.
  tokenStore.set(token)
  keepCompanyId(ws)
  location.assign('/')
}

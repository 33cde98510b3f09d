/*
 * Chooses what a signed-in person gets: the connect screen if a connect request is pending,
 * otherwise the screen for their company's state. The hosts for files, confirmations and toasts
 * stand beside either one.
 */
import { lazy, Suspense, useState } from 'react'
import { useAuth } from '../../core/auth'
import { pendingConnect } from '../../core/connect-handoff'
import { ConfirmHost } from '../../ui/confirm-host'
import { FileViewerHost } from '../../ui/files/file-viewer-host'
import { Toaster } from '../../ui/toaster'
import { GateSplash } from '../sign-in/sign-in-gate'
import { ClosedCompanyScreen } from './closed-company-screen'
import { ReviewWaitScreen } from './review-wait-screen'
import { Shell } from './shell'

/**
 * lazy needs a default export, so the named one is wrapped.
 */
const ConnectScreen = lazy(() =>
  import('../../ai-apps').then(({ ConnectScreen }) => ({ default: ConnectScreen })),
)

const SCREENS = {
  active: Shell,
  pending: ReviewWaitScreen,
  suspended: ClosedCompanyScreen,
  closed: ClosedCompanyScreen,
}

/** All that only people who are signed in need. */
export function Company() {
  const state = useAuth()?.boot.company.plan.state ?? 'active'
  const Screen = SCREENS[state]
  // Passed as the initial state, pendingConnect is asked on the first render and its answer kept,
  // so later renders don't switch screens.
  const [asked] = useState(pendingConnect)
  return (
    <>
      {asked ? (
        <Suspense fallback={<GateSplash />}>
          <ConnectScreen query={asked} />
        </Suspense>
      ) : (
        <Screen />
      )}
      <FileViewerHost />
      <ConfirmHost />
      <Toaster />
    </>
  )
}

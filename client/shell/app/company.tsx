import { lazy, Suspense, useState } from 'react'
import { useAuth } from '../../core/auth'
import { pendingConnect } from '../../core/connect-handoff'
import { ConfirmHost } from '../../ui/confirm-host'
import { FileViewerHost } from '../../ui/files/file-viewer-host'
import { Toaster } from '../../ui/toaster'
import { GateSplash } from '../sign-in/sign-in-gate'
import { ReviewWaitScreen } from './review-wait-screen'
import { Shell } from './shell'

const ConnectScreen = lazy(() =>
  import('../../ai-apps').then(({ ConnectScreen }) => ({ default: ConnectScreen })),
)

/** All that only people who are signed in need. */
export function Company() {
  const isWaiting = useAuth()?.boot.company.plan.state === 'pending'
  const [asked] = useState(pendingConnect)
  return (
    <>
      {asked ? (
        <Suspense fallback={<GateSplash />}>
          <ConnectScreen query={asked} />
        </Suspense>
      ) : isWaiting ? (
        <ReviewWaitScreen />
      ) : (
        <Shell />
      )}
      <FileViewerHost />
      <ConfirmHost />
      <Toaster />
    </>
  )
}

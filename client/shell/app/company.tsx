import { useAuth } from '../../core/auth'
import { ConfirmHost } from '../../ui/confirm-host'
import { FileViewerHost } from '../../ui/files/file-viewer-host'
import { Toaster } from '../../ui/toaster'
import { ReviewWaitScreen } from './review-wait-screen'
import { Shell } from './shell'

/** All that only people who are signed in need. */
export function Company() {
  const isWaiting = useAuth()?.boot.company.plan.state === 'pending'
  return (
    <>
      {isWaiting ? <ReviewWaitScreen /> : <Shell />}
      <FileViewerHost />
      <ConfirmHost />
      <Toaster />
    </>
  )
}

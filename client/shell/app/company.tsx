import { useAuth } from '../../core/auth'
import { ConfirmHost } from '../../ui/confirm-host'
import { FileViewerHost } from '../../ui/files/file-viewer-host'
import { Toaster } from '../../ui/toaster'
import { ClosedCompanyScreen } from './closed-company-screen'
import { ReviewWaitScreen } from './review-wait-screen'
import { Shell } from './shell'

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
  return (
    <>
      <Screen />
      <FileViewerHost />
      <ConfirmHost />
      <Toaster />
    </>
  )
}

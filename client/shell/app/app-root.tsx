import { useAuth } from '../../core/auth'
import { ConfirmHost } from '../../ui/confirm-host'
import { MotionProvider } from '../../ui/motion'
import { Toaster } from '../../ui/toaster'
import { SignInGate } from '../sign-in/sign-in-gate'
import { AppBoundary } from './boundaries'
import { ReviewWaitScreen } from './review-wait-screen'
import { Shell } from './shell'

/** The gates between an address and the company's pages, from the outside in. */
export function AppRoot() {
  return (
    <AppBoundary>
      <MotionProvider>
        <SignInGate>
          <Company />
        </SignInGate>
        <ConfirmHost />
        <Toaster />
      </MotionProvider>
    </AppBoundary>
  )
}

function Company() {
  return useAuth()?.boot.company.plan.state === 'pending' ? <ReviewWaitScreen /> : <Shell />
}

import { type ComponentType, lazy, Suspense } from 'react'
import { linkAt } from '../../../model/outside-links'
import { tokenStore } from '../../core/sign-in-storage'
import { MotionProvider } from '../../ui/motion'
import { GateSplash, SignInGate } from '../sign-in/sign-in-gate'
import { AppBoundary } from './boundaries'

/** The company's part of the app, fetched a little before it's needed. */
export function companyAhead(fetch: () => Promise<{ Company: ComponentType }>) {
  // a failure is told where the app is needed
  const fetchAhead = () => fetch().catch(() => {})
  // who types their address has the app by the time they have typed the code; others need it at once, joiners and outsiders not yet
  const opened = linkAt(location)
  if (tokenStore.get() || opened?.link === 'sign-in') void fetchAhead()
  else if (opened?.page !== 'own') addEventListener('input', fetchAhead, { once: true })
  return lazy(() => fetch().then(({ Company }) => ({ default: Company })))
}

/** The gates between an address and the company's pages, from the outside in. */
export function AppRoot({ Company }: { Company: ComponentType }) {
  return (
    <AppBoundary>
      <MotionProvider>
        <SignInGate>
          <Suspense fallback={<GateSplash />}>
            <Company />
          </Suspense>
        </SignInGate>
      </MotionProvider>
    </AppBoundary>
  )
}

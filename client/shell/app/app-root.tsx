import { lazy, Suspense } from 'react'
import { getToken } from '../../core/identity'
import { MotionProvider } from '../../ui/motion'
import { GateSplash, SignInGate } from '../sign-in/sign-in-gate'
import { AppBoundary } from './boundaries'

const fetchCompany = () => import('./company').then(({ Company }) => ({ default: Company }))
const Company = lazy(fetchCompany)

/** A failure is told where the app is needed. */
const fetchAhead = () => fetchCompany().catch(() => {})

// Who types their address has the app by the time they have typed the code; others need it at once, joiners not yet.
const link = new URLSearchParams(location.search)
if (getToken() || link.has('k')) void fetchAhead()
else if (!link.has('join')) addEventListener('input', fetchAhead, { once: true })

/** The gates between an address and the company's pages, from the outside in. */
export function AppRoot() {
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

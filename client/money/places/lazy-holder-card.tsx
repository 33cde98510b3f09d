import { lazy, Suspense } from 'react'
import { LiveAreas } from '../../core/page-areas'
import { Coming } from '../../ui/together'

const Card = lazy(() => import('./holder-card').then(({ OwnAccounts }) => ({ default: OwnAccounts })))

/** Fetched for those alone who look at their own account. */
export const OwnAccounts = () => (
  <LiveAreas value={['money']}>
    <Suspense fallback={<Coming />}>
      <Card />
    </Suspense>
  </LiveAreas>
)

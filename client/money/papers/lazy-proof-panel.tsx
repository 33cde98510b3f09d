import { lazy, Suspense } from 'react'
import { LiveAreas } from '../../core/page-areas'

const Panel = lazy(() => import('./proof-panel').then(({ ProofPanel }) => ({ default: ProofPanel })))

/** Fetched for those alone who look at the papers of Money. */
export const ProofPanel = () => (
  <LiveAreas value={['money', 'documents']}>
    <Suspense>
      <Panel />
    </Suspense>
  </LiveAreas>
)

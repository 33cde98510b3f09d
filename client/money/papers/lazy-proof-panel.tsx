import { lazy, Suspense } from 'react'
import { LiveAreas } from '../../core/page-areas'

const Panel = lazy(() =>
  import('./money-proof-panel').then(({ MoneyProofPanel }) => ({ default: MoneyProofPanel })),
)

/** Fetched for those alone who look at the papers of Money. */
export const MoneyProofPanel = () => (
  <LiveAreas value={['money', 'documents']}>
    <Suspense>
      <Panel />
    </Suspense>
  </LiveAreas>
)

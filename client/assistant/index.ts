import { lazy } from 'react'

export { VexoButton } from './entry/vexo-button'
export { VexoParts } from './entry/vexo-parts'
export { VexoProvider } from './provider/vexo-provider'

export const VexoConsentRow = lazy(() =>
  import('./consent/vexo-consent-row').then(({ VexoConsentRow }) => ({ default: VexoConsentRow })),
)

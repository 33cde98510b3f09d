/*
 * Gathers the parts of the assistant that other code imports from one place. The lazy components
 * are fetched when first rendered, so they need a Suspense boundary above them; the other exports
 * load with this module.
 */
import { lazy } from 'react'

export { allowProviders, providerNames } from './consent/consent-calls'
export { VexoButton } from './entry/vexo-button'
export { VexoParts } from './entry/vexo-parts'
export { DictationButton } from './panel/dictation/dictation-button'
export { useDictation } from './panel/dictation/use-dictation'
export { VexoProvider } from './provider/vexo-provider'
export { formatTokens, formatUsd } from './settings/formats'

/**
 * lazy wants a module with a default export, so the named one is handed over as default.
 */
export const VexoConsentRow = lazy(() =>
  import('./consent/vexo-consent-row').then(({ VexoConsentRow }) => ({ default: VexoConsentRow })),
)
export const ModelCosts = lazy(() =>
  import('./settings/model-costs').then(({ ModelCosts }) => ({ default: ModelCosts })),
)
export const RecentQuestions = lazy(() =>
  import('./settings/recent-questions').then(({ RecentQuestions }) => ({ default: RecentQuestions })),
)

import { whenIdle } from '../../core/when-idle'

let loading: Promise<typeof import('../panel/vexo-panel')> | undefined

/** The panel's code, fetched once; a failure is forgotten, so that the next one who needs it tries again. */
export function loadPanel() {
  loading ??= import('../panel/vexo-panel').catch(error => {
    loading = undefined
    throw error
  })
  return loading
}

/** Fetches it ahead; whoever opens the panel hears of a failure. */
export const preloadVexoPanel = () => void loadPanel().catch(() => {})

export function preloadPanelWhenIdle() {
  if (!loading) whenIdle(preloadVexoPanel, { within: 6_000, pause: 2_500 })
}

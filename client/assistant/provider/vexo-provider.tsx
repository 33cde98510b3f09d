/*
 * Creates the assistant's store, actions and consent gate once and shares their state with the
 * tree below through context. Changes in the store come back as React state, from which the shared
 * value, the consent dialog and the idle preload of the panel follow. Unmounting ends both the
 * subscription and the actions.
 */
import { lazy, type ReactNode, Suspense, useEffect, useMemo, useRef, useState } from 'react'
import type { VexoPage } from '../../../model/assistant/page'
import { useAppEvent } from '../../core/app-events'
import { getViewAs } from '../../core/identity'
import { type Vexo, VexoContext } from '../../core/vexo'
import { useLingering } from '../../ui/use-lingering'
import { useWindowKeys } from '../../ui/use-window-keys'
import { isConsentGiven, needsAsking } from './consent-gate'
import { createVexo } from './create-vexo'
import { preloadPanelWhenIdle } from './load-panel'

const VexoConsentDialog = lazy(() =>
  import('../consent/vexo-consent-dialog').then(({ VexoConsentDialog }) => ({ default: VexoConsentDialog })),
)

interface VexoProviderProps {
  page: VexoPage
  children: ReactNode
}

/**
 * Gives everything in the shell the assistant. Whoever looks as somebody else has none: it would answer with their own
 * rights.
 */
export function VexoProvider(props: VexoProviderProps) {
  return getViewAs() ? props.children : <OwnVexo {...props} />
}

function OwnVexo({ page, children }: VexoProviderProps) {
  const { state, actions, gate } = useVexoState(page)
  const { boot, consentDialog } = state
  // Decides whether the lazy dialog is mounted, apart from consentDialog, which decides whether it
  // is open.
  const wasAsked = useLingering(consentDialog === 'closed' ? undefined : true)
  const { toggle } = actions
  useWindowKeys(event => {
    const { key, metaKey, ctrlKey, shiftKey, altKey } = event
    // Takes Ctrl+J or Cmd+J, also with Caps Lock on; with Shift or Alt held the key is left alone.
    // The browser's own action is prevented even when a dialog covers the page and the panel stays
    // as it is.
    if (key.toLowerCase() !== 'j' || !(metaKey || ctrlKey) || shiftKey || altKey) return
    event.preventDefault()
    if (!isCovered()) toggle()
  })
  useAppEvent('vkx:vexo-consent', gate.hearConsent)

  const asks = needsAsking(state)
  useEffect(() => {
    if (asks) gate.askConsent()
  }, [asks, gate])

  // Mode off preloads nothing, even for somebody with canSettings; otherwise either ready or
  // canSettings is enough.
  const isOffered = Boolean(boot && boot.mode !== 'off' && (boot.ready || boot.canSettings))
  useEffect(() => {
    if (isOffered) preloadPanelWhenIdle()
  }, [isOffered])

  const vexo = useMemo<Vexo>(
    () => ({ ...state, ...actions, page, consentOk: isConsentGiven(state.boot) }),
    [state, actions, page],
  )
  return (
    <VexoContext value={vexo}>
      {children}
      <Suspense>
        {wasAsked && (
          <VexoConsentDialog
            open={consentDialog !== 'closed'}
            consent={boot?.consent}
            busy={consentDialog === 'saving'}
            onAllow={gate.allow}
            onNotNow={gate.notNow}
          />
        )}
      </Suspense>
    </VexoContext>
  )
}

/** Beneath a dialog nobody would see the panel come or go. */
const isCovered = () =>
  [...document.querySelectorAll('[role=dialog]')].some(
    dialog =>
      !dialog.querySelector('[data-vexo-panel]') && !dialog.closest('[data-radix-popper-content-wrapper]'),
  )

/** What happens within a moment, such as the words of an answer, is drawn together. */
function useVexoState(page: VexoPage) {
  // createVexo runs once, so it gets a function that reads this ref; a page captured directly
  // would stay the first one.
  const pageNow = useRef(page)
  useEffect(() => {
    pageNow.current = page
  })
  const [{ store, actions, gate }] = useState(() => createVexo(() => pageNow.current))
  const [state, setState] = useState(store.now)
  // Subscribing comes first, so that what refreshBoot changes is heard.
  useEffect(() => {
    const stopHearing = store.subscribe(() => setState(store.now()))
    actions.refreshBoot()
    return () => {
      stopHearing()
      actions.stop()
    }
  }, [store, actions])
  return { state, actions, gate }
}

/*
 * Builds one store and passes it to every part, so that what one of them changes the others see.
 * The gate is built from the panel and the boot keeper, and the runs from all three, hence the
 * order. The returned actions hand on to these parts or write to the store themselves.
 */
import type { ApprovalMode, VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'
import { rpc } from '../../core/rpc'
import { consentGate } from './consent-gate'
import { keepBoot } from './keep-boot'
import { panelOf } from './panel'
import { runs } from './runs'
import { threads } from './threads'
import { vexoStore } from './vexo-store'

/** The assistant of whoever is signed in: its state, and all that can be done with it. */
export function createVexo(pageNow: () => VexoPage) {
  const store = vexoStore()
  const { change } = store
  const boot = keepBoot(store)
  const panel = panelOf(store)
  const gate = consentGate(store, panel, boot)

  return {
    store,
    gate,
    actions: {
      setOpen: panel.setOpen,
      toggle: panel.toggle,
      ...threads(store, boot),
      ...runs(store, panel, gate, boot, pageNow),
      refreshBoot: () => void boot.refreshBoot(),
      setDraft: (draft: string) => change({ draft }),
      setAttached: (attached?: VexoTask) => change({ attached }),
      // Shows the mode the service answered with, so a call that fails leaves the old one
      // standing.
      setApproval: async (mode: ApprovalMode) => boot.changeBoot({ approval: await rpc('vexo.auto', mode) }),
      askConsent: (whenGiven?: () => void, whenRefused?: () => void) =>
        gate.askConsent({ whenGiven, whenRefused }),
    },
  }
}

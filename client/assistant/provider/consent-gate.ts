import { toast } from 'sonner'
import type { VexoConsent } from '../../../model/assistant/consent'
import type { VexoBoot, VexoTask } from '../../../model/assistant/conversation'
import { errorOrRetry } from '../../core/error-texts'
import { allowProviders } from '../consent/consent-calls'
import type { BootKeeper } from './keep-boot'
import type { Panel } from './panel'
import type { VexoState, VexoStore } from './vexo-store'

/** What waits for the person's yes, and goes back to the message box on a no. */
interface Pending {
  whenGiven?: (() => void) | undefined
  whenRefused?: (() => void) | undefined
  question?: string
  task?: VexoTask
}

/** Nothing of a person leaves for an AI provider before they allowed it. */
export function consentGate({ now, change }: VexoStore, panel: Panel, { changeBoot }: BootKeeper) {
  let pending: Pending = {}

  function askConsent(waiting: Pending = {}) {
    pending = waiting
    change({ consentDialog: 'open', consentDeclined: false })
  }

  async function allow(providers: string[]) {
    change({ consentDialog: 'saving' })
    const consent = await allowProviders(providers).catch(error => void toast.error(errorOrRetry(error)))
    if (consent) takeConsent(consent)
    if (consent?.status !== 'allowed') {
      if (consent) toast("Your company's AI providers just changed. Have a look at the new list.")
      return change({ consentDialog: 'open' })
    }
    change({ consentDialog: 'closed' })
    const { whenGiven = backToMessageBox } = pending
    pending = {}
    whenGiven()
  }

  function notNow() {
    const { draft, attached } = now()
    change({
      consentDialog: 'closed',
      consentDeclined: true,
      ...(!draft && pending.question && { draft: pending.question, attached: attached ?? pending.task }),
    })
    const { whenRefused = backToMessageBox } = pending
    pending = {}
    whenRefused()
  }

  /** The dialog took the focus from whoever was about to write. */
  const backToMessageBox = () => panel.toMessageBox(Boolean(now().attached))

  /** The service says where it stands. */
  const takeConsent = (consent: VexoConsent) => changeBoot({ consent })

  /** It was given or withdrawn elsewhere; who withdraws it isn't asked for it the moment after. */
  function hearConsent(consent: VexoConsent) {
    takeConsent(consent)
    change({ consentDeclined: consent.status !== 'allowed' })
  }

  return { askConsent, allow, notNow, takeConsent, hearConsent }
}

export type ConsentGate = ReturnType<typeof consentGate>

export const isConsentGiven = (boot?: VexoBoot) => !boot?.consent || boot.consent.status === 'allowed'

/** Whoever opens the panel is asked at once, unless they just said no. */
export function needsAsking({ open, boot, consentDialog, consentDeclined }: VexoState) {
  const isUsable = boot?.ready && !boot.blocked && boot.mode !== 'off'
  return Boolean(open && isUsable && !isConsentGiven(boot) && !consentDeclined && consentDialog === 'closed')
}

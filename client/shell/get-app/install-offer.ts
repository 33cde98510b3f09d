import { useSyncExternalStore } from 'react'
import { isStandalone } from '../../core/device'
import { listeners } from '../../core/listeners'

/** What a browser raises when it could install the page; the standard types don't know it. */
interface InstallOffer extends Event {
  prompt(): Promise<void>
  userChoice: Promise<{ outcome: 'accepted' | 'dismissed' }>
}

let offer: InstallOffer | undefined
let snapshot = { can: false, installedNow: false }
const changes = listeners()

export const installOfferStore = {
  subscribe: changes.add,
  getSnapshot: () => snapshot,
  promptInstall,
}

/** Keeps the browser's offer until somebody wants it. It comes soon after the page and only once. */
export function keepInstallOffer() {
  addEventListener('beforeinstallprompt', event => {
    event.preventDefault()
    offer = event as InstallOffer
    tell()
  })
  addEventListener('appinstalled', () => tell({ installedNow: true }))
}

export function useInstallPrompt() {
  const { can, installedNow } = useSyncExternalStore(
    installOfferStore.subscribe,
    installOfferStore.getSnapshot,
  )
  return { can, installed: installedNow || isStandalone(), prompt: promptInstall }
}

/** Whether the person installed it. */
async function promptInstall() {
  const shown = offer
  if (!shown) return false
  const outcome = await outcomeOf(shown).catch(() => 'dismissed')
  // a browser shows each offer once
  if (offer === shown) offer = undefined
  tell()
  return outcome === 'accepted'
}

async function outcomeOf(offer: InstallOffer) {
  await offer.prompt()
  return (await offer.userChoice).outcome
}

function tell(change: Partial<typeof snapshot> = {}) {
  snapshot = { ...snapshot, ...change, can: Boolean(offer) }
  changes.tell()
}

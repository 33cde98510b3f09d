/*
 * Puts the offer into words for the card and the strip, and guards its run with `busy`.
 */
import { useState } from 'react'
import { type UpdateOffer, useUpdateOffer } from '../entry/update-offer'

/** The update on offer, in words, and the one run of it at a time. */
export function useUpdateCard() {
  const offer = useUpdateOffer()
  const [busy, setBusy] = useState(false)
  const [said, setSaid] = useState<{ version?: string; text: string }>()

  const run = async ({ version, act }: UpdateOffer) => {
    if (busy) return
    setBusy(true)
    // A rejected run becomes a text, just like one that `act` resolves with. It's kept with its
    // version, so a message about 2.4.1 is gone once 2.4.2 is offered.
    const text = await act().catch(() => "That didn't start. Try again in a moment.")
    if (text) setSaid({ version, text })
    setBusy(false)
  }
  return {
    offer,
    busy,
    said: said && said.version === offer?.version ? said.text : '',
    ready: offer?.version ? `Version ${offer.version} is ready` : 'A new version is ready',
    verb: offer?.kind === 'web' ? 'Refresh' : 'Update',
    run,
  }
}

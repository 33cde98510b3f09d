import { useState } from 'react'
import { type UpdateOffer, useUpdateOffer } from './update-offer'

/** The offered update in words, and the way to start it, once at a time. */
export function useUpdateCard() {
  const offer = useUpdateOffer()
  const [busy, setBusy] = useState(false)
  const [said, setSaid] = useState('')
  const run = async ({ act }: UpdateOffer) => {
    if (busy) return
    setBusy(true)
    setSaid((await act().catch(() => "That didn't start. Try again in a moment.")) ?? '')
    setBusy(false)
  }
  return {
    offer,
    busy,
    said,
    ready: offer?.version ? `Version ${offer.version} is ready` : 'A new version is ready',
    verb: offer?.kind === 'web' ? 'Refresh' : 'Update',
    run,
  }
}

/*
 * Shows the update offer as a bar fixed near the bottom, with a button to run it and one to hide
 * it. `useUpdateCard` supplies the offer and its words; the strip adds which offer was hidden, and
 * mirrors its own visibility to `data-ustrip` on the root element.
 */
import { X } from 'lucide-react'
import { useEffect, useState } from 'react'
import { Button } from '../../ui/button'
import { UpdateIcon } from './update-card'
import { useUpdateCard } from './use-update-card'

/** The same offer above the tabs, where there is no sidebar; once hidden, the next version brings it back. */
export function UpdateStrip() {
  const { offer, busy, said, ready, verb, run } = useUpdateCard()
  const [hidden, setHidden] = useState('')
  // Kind and version together name an offer. Without a version it ends at the colon, so two such
  // offers of one kind count as the same.
  const identity = offer && `${offer.kind}:${offer.version ?? ''}`
  const isShown = identity !== undefined && identity !== hidden

  useEffect(() => {
    document.documentElement.toggleAttribute('data-ustrip', isShown)
    // Without this the root would keep the mark after the strip unmounts.
    return () => document.documentElement.removeAttribute('data-ustrip')
  }, [isShown])

  if (!offer || !isShown) return null
  return (
    <section
      aria-label="Update"
      className="vkx-tabs fixed inset-x-0 bottom-[calc(56px+env(safe-area-inset-bottom))] z-30 flex h-11 items-center gap-2.5 border-line border-t bg-background pr-1 pl-3 lg:hidden"
    >
      <span className="grid size-7 shrink-0 place-items-center rounded-full bg-violet-soft text-violet-ink">
        <UpdateIcon kind={offer.kind} busy={busy} />
      </span>
      <p role={said ? 'status' : undefined} className="num min-w-0 grow truncate text-compact">
        {said || ready}
      </p>
      <Button size="sm" disabled={busy} onClick={() => run(offer)}>
        {verb}
      </Button>
      <Button
        variant="ghost"
        size="icon"
        aria-label="Hide until the next update"
        onClick={() => setHidden(identity)}
      >
        <X />
      </Button>
    </section>
  )
}

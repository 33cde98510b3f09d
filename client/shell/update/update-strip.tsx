import { X } from 'lucide-react'
import { useState } from 'react'
import { Button } from '../../ui/button'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useRootFlag } from '../../ui/use-root-flag'
import { UpdateIcon } from './update-icon'
import { useUpdateCard } from './use-update-card'

/** The offer that somebody put away, for as long as the page lives. */
let hidden = ''

/** Offers a newer version just above the tabs. */
export function UpdateStrip() {
  const { offer, busy, said, ready, verb, run } = useUpdateCard()
  const [away, setAway] = useState(hidden)
  const id = offer ? `${offer.kind}:${offer.version ?? ''}` : ''
  const isShown = id !== away && offer !== undefined
  // what floats above the tabs stands above the strip as well
  useRootFlag('data-ustrip', isShown)
  if (!isShown) return null
  const hide = () => {
    hidden = id
    setAway(id)
  }
  return (
    <section
      aria-label="Update"
      className="vkx-tabs fixed inset-x-0 bottom-[calc(56px+var(--sa-bottom))] z-30 flex h-11 items-center gap-2.5 border-line border-t bg-background pr-1 pl-4 lg:hidden"
    >
      <span className="grid size-7 shrink-0 place-items-center rounded-full bg-violet-soft text-violet-ink">
        <UpdateIcon kind={offer.kind} busy={busy} />
      </span>
      <p
        role={said ? 'status' : undefined}
        className={`num min-w-0 grow ${said ? 'line-clamp-3 text-2xs leading-[14px]' : 'truncate text-compact'}`}
      >
        {said || ready}
      </p>
      <Button size="sm" disabled={busy} onClick={() => run(offer)}>
        {verb}
      </Button>
      <button type="button" aria-label="Hide until the next update" onClick={hide} className={ICON_BUTTON}>
        <X />
      </button>
    </section>
  )
}

import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemDefaults } from './item-defaults'
import { QuickAdd } from './quick-add'

/** Opens a box in its own place: what is typed there belongs to the group it stands in. */
export function AddHereButton({ boot, defaults }: { boot: ProjectsBoot; defaults: ItemDefaults }) {
  const [open, setOpen] = useState(false)
  if (!boot.me.staff) return null
  if (!open)
    return (
      <button
        type="button"
        aria-label="Add here"
        title="Add here"
        onClick={() => setOpen(true)}
        className="grid size-7 shrink-0 place-items-center rounded-sm text-muted hover:bg-hover hover:text-foreground"
      >
        <Plus className="size-4" aria-hidden="true" />
      </button>
    )
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only notices that somebody leaves the box within
    <div
      // where a press gives buttons no focus, as in Safari, it goes here: the box stays
      tabIndex={-1}
      className="w-full max-w-[520px] outline-none"
      onKeyDown={event => event.key === 'Escape' && setOpen(false)}
      onBlur={event => {
        if (!event.currentTarget.contains(event.relatedTarget)) setOpen(false)
      }}
    >
      <QuickAdd
        boot={boot}
        defaults={defaults}
        placeholder="Title, then Enter"
        compact
        autoFocus
        onAdded={() => setOpen(false)}
      />
    </div>
  )
}

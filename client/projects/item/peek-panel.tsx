import { useApp } from '../../core/app-context'
import { isTextEntry } from '../../ui/back-layer'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { ItemPage } from './item-page'

/** An item beside the list it was found in; the list's keys go on to the next one. */
export function PeekPanel({ id, onClose }: { id: string; onClose(): void }) {
  const { go } = useApp()
  const openFull = (other: string) => {
    onClose()
    go('projects.issue', { id: other })
  }
  return (
    <Sheet open={!!id} onOpenChange={open => !open && onClose()}>
      <SheetContent
        data-peek=""
        halo={false}
        closes={false}
        push
        aria-describedby={undefined}
        onOpenAutoFocus={event => event.preventDefault()}
        onEscapeKeyDown={leaveField}
        className="gap-0 p-0 sm:w-full sm:max-w-[620px]"
      >
        <SheetTitle className="sr-only">Item</SheetTitle>
        {id && <ItemPage key={id} id={id} peek={{ onClose, onOpenFull: openFull }} />}
      </SheetContent>
    </Sheet>
  )
}

/** Whoever is writing keeps the panel, and what they wrote: only the next Escape closes it. */
function leaveField(event: KeyboardEvent) {
  const field = document.activeElement
  if (!(field instanceof HTMLElement && isTextEntry(field))) return
  event.preventDefault()
  field.closest<HTMLElement>('[data-peek]')?.focus({ preventScroll: true })
}

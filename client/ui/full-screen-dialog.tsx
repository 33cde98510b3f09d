/*
 * Lays a dialog over the whole window, with a header, an optional form column, a main area and an
 * optional footer. The outer component ties the dialog to the caller's `open` and `onClose`, while
 * the inner one is rendered within the dialog and runs the hooks for typed input, closing and
 * focus there. The close button and Escape share one way out, the `close` that the swipe hook
 * hands over. On narrow screens the form and the main area scroll as one; on wide ones each
 * scrolls by itself.
 */
import { X } from 'lucide-react'
import { Dialog as Primitive } from 'radix-ui'
import type { ReactNode } from 'react'
import { useDirtyMarker } from './back-layer'
import { Dialog } from './dialog'
import { mergeClasses } from './merge-classes'
import { focusPanel, ignoreToasts, PanelPortal, useFocusReturn, useSwipedAway } from './panel-parts'

interface FullScreenDialogProps {
  /**
   * Held by the caller: nothing here remembers it, so the dialog stays until this turns false.
   */
  open: boolean
  /**
   * Called when the dialog asks to be hidden; a request to show it is ignored.
   */
  onClose(): void
  title: string
  /**
   * Kept to one line under the title and cut off when it is too long.
   */
  subtitle?: ReactNode
  /** beside the title */
  head?: ReactNode
  /** the form at the left; on narrow screens it stands above the rest */
  side?: ReactNode
  /**
   * Without it there is no bar at the bottom, and the area above takes up the room.
   */
  footer?: ReactNode
  /** only its own buttons close it */
  ignoresEscape?: boolean
  /**
   * Fills the main area, which takes the full width when there is no `side`.
   */
  children: ReactNode
}

/** A workplace of its own over the app: a form beside what comes of it. */
export function FullScreenDialog({ open, onClose, ...parts }: FullScreenDialogProps) {
  return (
    <Dialog open={open} onOpenChange={shown => !shown && onClose()}>
      <PanelPortal>
        <Primitive.Overlay className="vkx-scrim fixed inset-0 z-50 bg-black/45" />
        <Workplace {...parts} />
      </PanelPortal>
    </Dialog>
  )
}

/**
 * Gets neither `open` nor `onClose`, so it can't end the dialog by calling the caller directly and
 * has to go through `close`.
 */
function Workplace({
  title,
  subtitle,
  head,
  side,
  footer,
  ignoresEscape = false,
  children,
}: Omit<FullScreenDialogProps, 'open' | 'onClose'>) {
  // Input events bubble, so the one `onInput` on the content hears typing in the head, the form,
  // the main area and the footer alike.
  const markDirty = useDirtyMarker()
  const { swipedAway: close } = useSwipedAway()
  // The explicit `aria-describedby={undefined}` tells Radix that the dialog has no description,
  // which keeps it from warning about one. `useFocusReturn()` is a hook called within the markup,
  // so this return must stay unconditional, with no early return before it.
  return (
    <Primitive.Content
      aria-describedby={undefined}
      onInput={markDirty}
      onInteractOutside={ignoreToasts}
      onOpenAutoFocus={focusPanel}
      onCloseAutoFocus={useFocusReturn()}
      onEscapeKeyDown={event => {
        // Stops Radix from closing the dialog itself, whatever is decided next. With focus inside
        // `.lb-doc` or `.rd-edit`, Escape leaves the workplace open; with focus on the close
        // button it closes, unless `ignoresEscape` is set.
        event.preventDefault()
        // whoever writes a letter presses it to leave a menu or a selection
        if (!ignoresEscape && !document.activeElement?.closest('.lb-doc, .rd-edit')) void close()
      }}
      className="vkx-fade-in fixed inset-0 z-50 flex flex-col bg-card outline-none"
    >
      <header className="flex items-center gap-4 border-line border-b px-4 pt-[max(12px,var(--sa-top))] pb-3 md:px-6">
        <div className={mergeClasses('min-w-0', head ? 'max-w-[50%] shrink-0' : 'grow')}>
          <Primitive.Title className="truncate font-semibold text-[17px] leading-tight">
            {title}
          </Primitive.Title>
          {subtitle && <p className="truncate text-compact text-muted">{subtitle}</p>}
        </div>
        {head && <div className="flex min-w-0 grow items-center gap-3">{head}</div>}
        <button
          type="button"
          aria-label="Close"
          onClick={() => void close()}
          className="grid size-10 shrink-0 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground"
        >
          <X className="size-5" />
        </button>
      </header>
      {/* what takes the place of a form begins at its top, however far that was scrolled */}
      <div key={side ? 'form' : 'whole'} className="quiet-scroll min-h-0 grow max-lg:overflow-y-auto lg:flex">
        {side && (
          <div className="quiet-scroll shrink-0 border-line px-4 py-5 max-lg:border-b md:px-6 lg:w-[420px] lg:overflow-y-auto lg:border-r 2xl:w-[460px]">
            {side}
          </div>
        )}
        <div
          className={mergeClasses(
            'quiet-scroll relative min-w-0 grow bg-surface lg:overflow-y-auto',
            side ? 'max-lg:min-h-[55dvh]' : 'max-lg:min-h-full',
          )}
        >
          {children}
        </div>
      </div>
      {footer && (
        <footer
          data-footer=""
          className="flex flex-wrap items-center gap-2.5 border-line border-t px-4 pt-3 pb-[max(12px,var(--sa-bottom))] md:px-6 [&_button]:min-h-10"
        >
          {footer}
        </footer>
      )}
    </Primitive.Content>
  )
}

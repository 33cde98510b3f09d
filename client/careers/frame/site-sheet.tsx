/*
 * Wraps Radix's dialog as a sheet that its parent opens and closes through `open` and
 * `onOpenChange`. While it is open, a hook measures the phone's keyboard against the sheet's
 * element. The element that had the focus before is kept in a ref, and gets it back on closing.
 */
import { X } from 'lucide-react'
import { Dialog } from 'radix-ui'
import { type ReactNode, useInsertionEffect, useRef } from 'react'
import { useKeyboardInset } from './use-keyboard-inset'

interface SiteSheetProps {
  open: boolean
  onOpenChange(open: boolean): void
  title: string
  /**
   * Where it is missing, the title is repeated as a hidden description, so the dialog always has
   * one for screen readers.
   */
  desc?: string
  children: ReactNode
}

/** Comes up from the bottom on phones, and stays above their keyboard. */
export function SiteSheet({ open, onOpenChange, title, desc, children }: SiteSheetProps) {
  // This is a callback ref: the hook can't measure anything until Dialog.Content has handed it the
  // element.
  const inset = useKeyboardInset(open)
  const opener = useRef<Element>(null)
  // before a field of the sheet takes the focus
  useInsertionEffect(() => {
    // Nothing is written when `open` turns false, as the opener is still needed then. There is no
    // Dialog.Trigger here that Radix could return the focus to.
    if (open) opener.current = document.activeElement
  }, [open])
  return (
    <Dialog.Root open={open} onOpenChange={onOpenChange}>
      <Dialog.Portal>
        <Dialog.Overlay className="ap-dim fixed inset-0 z-40 bg-black/45 backdrop-blur-[2px]" />
        <Dialog.Content
          ref={inset}
          onCloseAutoFocus={() => opener.current instanceof HTMLElement && opener.current.focus()}
          className="ap-sheet quiet-scroll z-50 bg-card shadow-dialog outline-none"
        >
          <span
            aria-hidden="true"
            className="absolute top-2 left-1/2 h-[5px] w-9 -translate-x-1/2 rounded-full bg-line-strong sm:hidden"
          />
          <div className="mb-6 pr-10">
            <Dialog.Title className="font-semibold text-xl tracking-[-0.015em]">{title}</Dialog.Title>
            <Dialog.Description className={desc ? 'mt-1.5 text-muted text-reading' : 'sr-only'}>
              {desc || title}
            </Dialog.Description>
          </div>
          {children}
          <Dialog.Close
            aria-label="Close"
            className="absolute top-4 right-4 grid size-10 place-items-center rounded-full text-muted hover:bg-hover hover:text-foreground [&_svg]:size-[18px]"
          >
            <X aria-hidden="true" />
          </Dialog.Close>
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

import { X } from 'lucide-react'
import { Dialog as Primitive } from 'radix-ui'
import { type ComponentProps, type ReactNode, useLayoutEffect, useState } from 'react'
import { askDiscard } from './ask'
import { useLayerHandle } from './back-layer'
import { focusPage } from './focus-restore'
import { mergeClasses } from './merge-classes'

/** Where a dialog or sheet is drawn. One that lies open in another waits for that one, to stand over it. */
export function PanelPortal({ children }: { children: ReactNode }) {
  const [isMounted, setMounted] = useState(false)
  useLayoutEffect(() => setMounted(true), [])
  return isMounted && <Primitive.Portal>{children}</Primitive.Portal>
}

export function CloseButton({ className, ...rest }: ComponentProps<typeof Primitive.Close>) {
  return (
    <Primitive.Close
      {...rest}
      className={mergeClasses(
        'hit absolute top-3 right-3 z-10 grid size-8 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground max-sm:size-9 print:hidden',
        className,
      )}
    >
      <X className="size-4" aria-hidden="true" />
      <span className="sr-only">Close</span>
    </Primitive.Close>
  )
}

export function DragHandle({ className }: { className?: string }) {
  return (
    <span
      aria-hidden="true"
      className={mergeClasses(
        'absolute top-2 left-1/2 h-[5px] w-9 -translate-x-1/2 rounded-full bg-line-strong print:hidden',
        className,
      )}
    />
  )
}

export function PanelFooter({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-footer=""
      {...rest}
      className={mergeClasses(
        'flex gap-2 max-sm:flex-col-reverse max-sm:[&>button]:h-12 max-sm:[&>button]:w-full max-sm:[&>button]:text-reading sm:justify-end',
        // with nothing but the Cancel that phones leave out
        'max-sm:not-has-[>:not([data-cancel])]:hidden',
        className,
      )}
    />
  )
}

/** An opening panel takes the focus itself: a first field would bring up a phone's keyboard over what it asks. */
export function focusPanel(event: Event) {
  event.preventDefault()
  // the page doesn't follow it to where it still slides in from
  ;(event.currentTarget as HTMLElement).focus({ preventScroll: true })
}

/** A toast stands over every dialog: pressing its button leaves them open. */
export function ignoreToasts(event: Event) {
  if (event.target instanceof Element && event.target.closest('[data-sonner-toaster]')) event.preventDefault()
}

/**
 * Gives focus back to what had it, unless what the panel led to has taken it. The primitive only knows triggers of its
 * own, while most panels are opened by the state of a screen.
 */
export function useFocusReturn(onCloseAutoFocus?: (event: Event) => void) {
  const handle = useLayerHandle()
  return (event: Event) => {
    onCloseAutoFocus?.(event)
    const opener = handle?.opener.current
    if (document.activeElement !== document.body) event.preventDefault()
    if (event.defaultPrevented || !(opener instanceof HTMLElement)) return
    event.preventDefault()
    if (opener.isConnected && opener !== document.body) opener.focus()
    else focusRest()
  }
}

/** What opened the panel went with what was done in it, or an address did: the panel below goes on, else the page. */
function focusRest() {
  const below = [...document.querySelectorAll<HTMLElement>('[role=dialog][data-state=open]')].at(-1)
  if (below) below.focus()
  else focusPage()
}

/** Closes the panel around it after a swipe, once typed text may go. */
export function useSwipedAway() {
  const handle = useLayerHandle()
  return {
    canSwipe: Boolean(handle),
    swipedAway: async () => {
      if (!handle?.dirty.current || (await askDiscard())) handle?.close()
    },
  }
}

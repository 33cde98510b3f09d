import { AnimatePresence, motion } from 'motion/react'
import { type FocusEvent, type ReactNode, useLayoutEffect, useRef } from 'react'
import { mergeClasses } from '../merge-classes'
import { Sheet, SheetContent, SheetTitle } from '../sheet'
import { useMedia } from '../use-media'
import { useWindowKeys } from '../use-window-keys'

interface SidePanelProps {
  isOpen: boolean
  /** what is edited in it, for screen readers */
  label?: string
  onClose(): void
  /** px, where it stands beside the others */
  width?: number
  className?: string
  children: ReactNode
}

/** Where a part of what is built is edited: a column beside the others, or over the page where there is no room for one. */
export function SidePanel({
  isOpen,
  label = 'Edit',
  onClose,
  width = 400,
  className,
  children,
}: SidePanelProps) {
  const isDocked = useMedia('(min-width: 1280px)')
  useWindowKeys(event => {
    if (event.key !== 'Escape' || event.defaultPrevented || !isOpen || !isDocked) return
    if (!document.querySelector('[role=dialog]')) onClose()
  })
  const { panel, onFocus } = useWayBack(isOpen && isDocked)
  if (!isDocked)
    return (
      <Sheet open={isOpen} onOpenChange={shown => !shown && onClose()}>
        {/* what is typed is kept at once */}
        <SheetContent
          side="right"
          guard={false}
          // what lies in it has a Close of its own
          closes={false}
          aria-describedby={undefined}
          className="w-full p-0 sm:max-w-[440px]"
        >
          <SheetTitle className="sr-only">{label}</SheetTitle>
          <div className="quiet-scroll h-full overflow-y-auto p-5">{children}</div>
        </SheetContent>
      </Sheet>
    )
  return (
    <AnimatePresence initial={false}>
      {isOpen && (
        <motion.aside
          ref={panel}
          aria-label={label}
          onFocus={onFocus}
          initial={{ width: 0, opacity: 0 }}
          animate={{ width, opacity: 1 }}
          exit={{ width: 0, opacity: 0 }}
          transition={{ duration: 0.2 }}
          className={mergeClasses('sticky top-0 shrink-0 overflow-clip', className)}
        >
          <div
            // its last buttons scroll out from under a guide in the corner
            className="quiet-scroll max-h-[calc(100dvh-150px)] overflow-y-auto rounded-lg border border-line bg-card p-5 pb-[calc(20px+var(--under-guide,0px))]"
            style={{ width }}
          >
            {children}
          </div>
        </motion.aside>
      )}
    </AnimatePresence>
  )
}

/** Once it closes, the keyboard goes on where it came from; a sheet sees to that itself. */
function useWayBack(isOpen: boolean) {
  const panel = useRef<HTMLElement>(null)
  const cameFrom = useRef<HTMLElement>(null)
  useLayoutEffect(() => {
    if (!isOpen) return
    return () => {
      const focused = document.activeElement
      if (!(focused instanceof HTMLElement) || !panel.current?.contains(focused)) return
      if (cameFrom.current?.isConnected) cameFrom.current.focus({ preventScroll: true })
      else focused.blur()
    }
  }, [isOpen])
  const onFocus = ({ relatedTarget }: FocusEvent) => {
    if (relatedTarget instanceof HTMLElement && !panel.current?.contains(relatedTarget))
      cameFrom.current = relatedTarget
  }
  return { panel, onFocus }
}

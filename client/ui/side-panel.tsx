/*
 * Shows the same children in one of two frames, by the width of the window: an animated column in
 * the page from 1280px on, a sheet over it below that. The caller owns isOpen; both frames only
 * ask to close through onClose.
 */
import { AnimatePresence, motion } from 'motion/react'
import type { ReactNode } from 'react'
import { Sheet, SheetContent, SheetTitle } from './sheet'
import { useMedia } from './use-media'
import { useWindowKeys } from './use-window-keys'

interface SidePanelProps {
  isOpen: boolean
  onClose(): void
  children: ReactNode
}

/** Where a part of what is built is edited: a column beside the others, or over the page where there is no room for one. */
export function SidePanel({ isOpen, onClose, children }: SidePanelProps) {
  const isDocked = useMedia('(min-width: 1280px)')
  useWindowKeys(event => {
    // The sheet closes on Escape by itself, so this is for the column alone. While a dialog is on
    // the page, the key is left to that.
    if (event.key === 'Escape' && isOpen && isDocked && !document.querySelector('[role=dialog]')) onClose()
  })
  // The two frames are different elements, so crossing the width mounts the children anew and
  // state kept inside them is lost.
  if (!isDocked)
    return (
      <Sheet open={isOpen} onOpenChange={shown => !shown && onClose()}>
        <SheetContent side="right" aria-describedby={undefined} className="w-full p-0 sm:max-w-[440px]">
          <SheetTitle className="sr-only">Edit</SheetTitle>
          <div className="quiet-scroll h-full overflow-y-auto p-5">{children}</div>
        </SheetContent>
      </Sheet>
    )
  // A panel that is open from the start appears without moving. The inner box stays 400px wide
  // while the outer one grows from 0, so its text doesn't wrap anew at each frame.
  return (
    <AnimatePresence initial={false}>
      {isOpen && (
        <motion.aside
          initial={{ width: 0, opacity: 0 }}
          animate={{ width: 400, opacity: 1 }}
          exit={{ width: 0, opacity: 0 }}
          transition={{ duration: 0.2 }}
          className="sticky top-0 shrink-0 overflow-clip"
        >
          <div className="quiet-scroll max-h-[calc(100dvh-150px)] w-[400px] overflow-y-auto rounded-lg border border-line bg-card p-5">
            {children}
          </div>
        </motion.aside>
      )}
    </AnimatePresence>
  )
}

import type { ReactNode } from 'react'
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '../dialog'
import { mergeClasses } from '../merge-classes'
import { focusPanel } from '../panel-parts'

const SIZES = {
  sm: 'sm:max-w-[min(460px,calc(100vw-32px))]',
  md: 'sm:max-w-[min(560px,calc(100vw-32px))]',
  lg: 'sm:max-w-[min(720px,calc(100vw-32px))]',
  xl: 'sm:max-w-[min(880px,calc(100vw-32px))]',
}

interface FormModalProps {
  open: boolean
  onClose(): void
  title: ReactNode
  /** what it's called to those who hear it, where that isn't its title */
  label?: string
  desc?: ReactNode
  /** its buttons; a form whose state ends with it brings a `DialogFooter` of its own */
  footer?: ReactNode
  size?: keyof typeof SIZES
  wide?: boolean
  /** false when closing loses nothing of what was typed */
  guard?: boolean
  children: ReactNode
}

/** The dialog of every form: a window on a computer, a sheet on a phone. */
export function FormModal({
  open,
  onClose,
  title,
  label,
  desc,
  footer,
  size,
  wide,
  guard,
  children,
}: FormModalProps) {
  return (
    <Dialog open={open} onOpenChange={shown => !shown && onClose()}>
      <DialogContent
        scrim="bg-black/45"
        guard={guard}
        onOpenAutoFocus={focusPanel}
        className={mergeClasses(
          'gap-0 overflow-clip p-0 max-sm:px-0 max-sm:pt-0 sm:max-h-[86dvh]',
          // on a phone that is turned, title and buttons leave no room for a field
          'turned:overflow-y-auto',
          SIZES[size ?? (wide ? 'md' : 'sm')],
        )}
        {...(!desc && { 'aria-describedby': undefined })}
        {...(label && { 'aria-label': label, 'aria-labelledby': undefined })}
      >
        <DialogHeader className="px-6 pt-6 pb-4 max-sm:px-5 max-sm:pt-8">
          <DialogTitle className="pr-7 text-lg">{title}</DialogTitle>
          {desc && <DialogDescription>{desc}</DialogDescription>}
        </DialogHeader>
        <div className="quiet-scroll relative min-h-0 scroll-pb-20 overflow-y-auto overscroll-contain turned:shrink-0 turned:overflow-visible">
          <div className="vkx-form grid grid-cols-1 gap-4">
            {children}
            {footer && <DialogFooter>{footer}</DialogFooter>}
          </div>
        </div>
      </DialogContent>
    </Dialog>
  )
}

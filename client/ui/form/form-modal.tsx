import type { ReactNode } from 'react'
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '../dialog'
import { mergeClasses } from '../merge-classes'

const SIZES = {
  sm: 'sm:max-w-[460px]',
  md: 'sm:max-w-[560px]',
  lg: 'sm:max-w-[720px]',
  xl: 'sm:max-w-[880px]',
}

interface FormModalProps {
  open: boolean
  onClose(): void
  title: ReactNode
  desc?: ReactNode
  footer?: ReactNode
  size?: keyof typeof SIZES
  wide?: boolean
  children: ReactNode
}

/** The dialog of every form: a window on a computer, a sheet on a phone. */
export function FormModal({ open, onClose, title, desc, footer, size, wide, children }: FormModalProps) {
  return (
    <Dialog open={open} onOpenChange={shown => !shown && onClose()}>
      <DialogContent
        className={mergeClasses('gap-5', SIZES[size ?? (wide ? 'md' : 'sm')])}
        {...(!desc && { 'aria-describedby': undefined })}
      >
        <DialogHeader>
          <DialogTitle className="text-[19px]">{title}</DialogTitle>
          {desc && <DialogDescription>{desc}</DialogDescription>}
        </DialogHeader>
        <div className="vkx-form grid gap-4">{children}</div>
        {footer && <DialogFooter>{footer}</DialogFooter>}
      </DialogContent>
    </Dialog>
  )
}

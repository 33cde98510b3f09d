import { Info } from 'lucide-react'
import type { ReactNode } from 'react'
import { mergeClasses } from '../merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'

interface InfoPopoverProps {
  label?: string
  className?: string
  children: ReactNode
}

/** An explanation that stays until it has been read. */
export function InfoPopover({ label = 'More about this', className, children }: InfoPopoverProps) {
  return (
    <Popover>
      <PopoverTrigger
        aria-label={label}
        className={mergeClasses(
          'hit inline-grid size-5 shrink-0 place-items-center rounded-full text-faint transition-colors hover:bg-hover hover:text-foreground',
          className,
        )}
      >
        <Info className="size-3.5" aria-hidden="true" />
      </PopoverTrigger>
      <PopoverContent
        side="top"
        align="start"
        className="w-auto max-w-[min(300px,calc(100vw-32px))] text-compact text-muted"
      >
        {children}
      </PopoverContent>
    </Popover>
  )
}

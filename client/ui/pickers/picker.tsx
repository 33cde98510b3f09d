import { ChevronDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { mergeClasses } from '../merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'
import { TOOLBAR_BUTTON } from '../toolbar'

interface PickerProps {
  label: string
  /** what is chosen now */
  text: string
  className?: string
  /** the edge of the button it opens along */
  align?: 'start' | 'end'
  children(close: () => void): ReactNode
}

/** A choice in a filter bar: a button that says what is chosen and opens the rest. */
export function Picker({ label, text, className, align = 'start', children }: PickerProps) {
  const [open, setOpen] = useState(false)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        aria-label={`${label}: ${text}`}
        className={mergeClasses(TOOLBAR_BUTTON, 'max-w-full', className)}
      >
        <span className="text-faint">{label}</span> <span className="num truncate font-medium">{text}</span>
        <ChevronDown className="shrink-0" aria-hidden="true" />
      </PopoverTrigger>
      <PopoverContent align={align} aria-label={label} className="w-auto p-0">
        {children(() => setOpen(false))}
      </PopoverContent>
    </Popover>
  )
}

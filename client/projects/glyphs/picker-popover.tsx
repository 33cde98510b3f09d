import { type ReactNode, type SyntheticEvent, useState } from 'react'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'

interface PickerPopoverProps {
  trigger: ReactNode
  /** names what it opens; the button is read out by what it shows */
  label: string
  width?: number
  align?: 'start' | 'center' | 'end'
  /** only the trigger shows, and nothing opens */
  disabled?: boolean | undefined
  /** made only while it's open, as a list has hundreds of pickers */
  children: (close: () => void) => ReactNode
}

/** A property that opens a menu of its own; the row behind hears nothing of what happens in it. */
export function PickerPopover({
  trigger,
  label,
  width = 260,
  align = 'start',
  disabled = false,
  children,
}: PickerPopoverProps) {
  const [open, setOpen] = useState(false)
  if (disabled) return <span className="inline-flex min-w-0">{trigger}</span>
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        title={label}
        onClick={stay}
        onContextMenu={stay}
        className="inline-flex min-w-0 max-w-full items-center rounded-sm text-left outline-offset-2"
      >
        {trigger}
      </PopoverTrigger>
      <PopoverContent
        aria-label={label}
        align={align}
        className="p-0"
        style={{ width }}
        onClick={stay}
        onContextMenu={stay}
        onKeyDown={stay}
      >
        {open && children(() => setOpen(false))}
      </PopoverContent>
    </Popover>
  )
}

const stay = (event: SyntheticEvent) => event.stopPropagation()

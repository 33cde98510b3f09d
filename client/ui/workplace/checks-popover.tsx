/*
 * Draws a button with a ring and a count, and opens a popover below a state of its own. The ring
 * is worked out from the checks on each render, while the words inside come from the children
 * function, which gets the means to close the popover.
 */
import { type ComponentProps, type ReactNode, useState } from 'react'
import { mergeClasses } from '../merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'
import { ShareRing } from './share-ring'

/**
 * Both names are left out because they mean something else here: children is a function, and title
 * is text inside the popover instead of the button's attribute.
 */
interface ChecksPopoverProps extends Omit<ComponentProps<typeof PopoverTrigger>, 'children' | 'title'> {
  checks: { ok: boolean }[]
  /** beside the ring */
  count: ReactNode
  title: string
  hint?: string
  /** the checks in words; whatever leads away from here closes it */
  children(close: () => void): ReactNode
}

/** Shows how many checks of what somebody builds are met, and opens their list. */
export function ChecksPopover({
  checks,
  count,
  title,
  hint,
  className,
  children,
  ...button
}: ChecksPopoverProps) {
  const [isOpen, setOpen] = useState(false)
  // With 3 of 4 met the ring gets 0.75 and isn't done.
  const met = checks.filter(({ ok }) => ok).length
  return (
    <Popover open={isOpen} onOpenChange={setOpen}>
      <PopoverTrigger
        className={mergeClasses(
          'hit flex h-9 shrink-0 items-center gap-2 rounded-md px-2 text-compact transition-colors hover:bg-hover',
          className,
        )}
        {...button}
      >
        <ShareRing value={met / checks.length} isDone={met === checks.length} />
        {count}
      </PopoverTrigger>
      <PopoverContent align="end" className="w-80">
        <p className="font-semibold text-sm">{title}</p>
        {hint && <p className="mt-0.5 text-compact text-muted">{hint}</p>}
        <div className="mt-3">{children(() => setOpen(false))}</div>
      </PopoverContent>
    </Popover>
  )
}

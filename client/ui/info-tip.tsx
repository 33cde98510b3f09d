/*
 * Builds on the hover tooltip but holds its open state itself, so that a tap can switch it as well
 * as hovering. Both ways meet in `open`: Radix reports its changes through `onOpenChange`, and the
 * button's click flips it.
 */
import { Info } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { mergeClasses } from './merge-classes'
import { Tooltip, TooltipContent, TooltipTrigger } from './tooltip'
import { touchWording } from './touch-wording'

interface InfoTipProps {
  children: ReactNode
  label?: string
  side?: 'top' | 'right' | 'bottom' | 'left'
  /**
   * Of the icon alone; the button around it keeps its size.
   */
  size?: number
  className?: string
}

/** A small round button that explains what stands beside it, also for fingers. */
export function InfoTip({
  children,
  label = 'More about this',
  side = 'top',
  size = 15,
  className,
}: InfoTipProps) {
  const [open, setOpen] = useState(false)
  return (
    <Tooltip open={open} onOpenChange={setOpen} delayDuration={120}>
      <TooltipTrigger asChild>
        <button
          type="button"
          aria-label={label}
          className={mergeClasses(
            'hit inline-grid size-6 shrink-0 place-items-center rounded-full text-faint transition-colors hover:bg-hover hover:text-foreground',
            className,
          )}
          onPointerDown={event => event.preventDefault()}
          onClick={event => {
            // Radix closes a tooltip on press and on click unless the event's default was
            // prevented, which would undo the toggle below.
            event.preventDefault()
            // Handlers on a row or card around the button don't take this for a click of their
            // own.
            event.stopPropagation()
            setOpen(!open)
          }}
        >
          <Info size={size} />
        </button>
      </TooltipTrigger>
      <TooltipContent side={side} className="max-w-[280px] text-compact">
        {touchWording(children)}
      </TooltipContent>
    </Tooltip>
  )
}

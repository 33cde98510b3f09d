/*
 * Draws a button that opens GetAppPanel in a popover, and nothing on a phone. The open state is
 * held here so that the panel's onDone can close the popover once a download has begun or the app
 * is installed.
 */
import { Download } from 'lucide-react'
import { useState } from 'react'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { ICON_BUTTON } from '../../ui/toolbar'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../ui/tooltip'
import { useIsPhone } from '../../ui/use-media'
import { GetAppPanel } from './get-app-panel'

const LABEL = 'Get the VexoKX app'

export function GetAppButton() {
  const [open, setOpen] = useState(false)
  // Has to stay below useState: a return before a hook would change the number of hooks when the
  // screen turns into a phone's or back.
  if (useIsPhone()) return null
  // With asChild the tooltip and the popover share one button element instead of nesting two.
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <Tooltip>
        <TooltipTrigger asChild>
          <PopoverTrigger
            aria-label={LABEL}
            className={mergeClasses(ICON_BUTTON, '2xl:flex 2xl:w-auto 2xl:items-center 2xl:gap-2 2xl:px-3')}
          >
            <Download />
            <span className="text-compact max-2xl:hidden">Get the app</span>
          </PopoverTrigger>
        </TooltipTrigger>
        <TooltipContent side="bottom">{LABEL}</TooltipContent>
      </Tooltip>
      <PopoverContent
        align="end"
        sideOffset={8}
        aria-label={LABEL}
        className="max-h-[calc(var(--vvh,100dvh)-80px)] w-[372px]"
      >
        <GetAppPanel onDone={() => setOpen(false)} />
      </PopoverContent>
    </Popover>
  )
}

import { useState } from 'react'
import type { JourneyCheck } from '../../../model/journeys/checks'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { ShareRing } from '../../ui/share-ring'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { checksText } from './checks-text'

interface ChecksButtonProps {
  checks: JourneyCheck[]
  /** leads to the step at fault */
  onFix(step: string): void
}

/** How clear a journey is for joiners, and what would make it clearer. */
export function ChecksButton({ checks, onFix }: ChecksButtonProps) {
  const [open, setOpen] = useState(false)
  const passed = checks.filter(({ ok }) => ok).length
  const isComplete = passed === checks.length
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger
        data-tour="jb-health"
        className={mergeClasses(TOOLBAR_BUTTON, 'pl-1.5 [&_svg]:size-6', isComplete && 'border-good')}
      >
        <ShareRing value={passed / checks.length} isDone={isComplete} />
        {checksText(checks)}
      </PopoverTrigger>
      <PopoverContent align="end" className="w-80 p-2">
        <div className="px-2 pt-1 pb-2">
          <p className="font-semibold text-sm">{isComplete ? 'Looks great' : 'Almost there'}</p>
          <p className="text-compact text-muted">Checks that keep the journey clear for joiners.</p>
        </div>
        {checks.map(({ label, ok, key }) => (
          <button
            key={label}
            type="button"
            disabled={ok || key === undefined}
            onClick={() => {
              if (key === undefined) return
              setOpen(false)
              onFix(key)
            }}
            className="no-hit flex min-h-9 w-full items-center gap-2.5 rounded-md px-2 py-1.5 text-left text-sm transition-colors enabled:hover:bg-hover disabled:cursor-default"
          >
            <CheckCircle checked={ok} outline tone="good" size={18} />
            <span className={mergeClasses('min-w-0 grow', ok && 'text-muted')}>{label}</span>
            {!ok && key !== undefined && <span className="font-medium text-violet-ink">Fix</span>}
          </button>
        ))}
      </PopoverContent>
    </Popover>
  )
}

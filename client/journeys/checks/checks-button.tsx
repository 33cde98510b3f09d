/*
 * Shows a toolbar button with the count of passed checks and a popover that lists them. Picking a
 * failed check closes the popover and hands its step key to `onFix`, so the caller decides how to
 * get there. A check that passed, or that has no step to point to, is listed but can't be clicked.
 */
import type { JourneyCheck } from '../../../model/journeys/checks'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { ChecksPopover } from '../../ui/workplace/checks-popover'
import { checksText } from './checks-text'

interface ChecksButtonProps {
  checks: JourneyCheck[]
  /** leads to the step at fault */
  onFix(step: string): void
}

/** How clear a journey is for joiners, and what would make it clearer. */
export function ChecksButton({ checks, onFix }: ChecksButtonProps) {
  // True for an empty list as well, which matches the "all done" that `checksText` gives then.
  const isComplete = checks.every(({ ok }) => ok)
  return (
    <ChecksPopover
      data-tour="jb-health"
      checks={checks}
      count={checksText(checks)}
      title={isComplete ? 'Looks great' : 'Almost there'}
      hint="Checks that keep the journey clear for joiners."
      className={mergeClasses(TOOLBAR_BUTTON, 'pl-1.5 [&_svg]:size-6', isComplete && 'border-good')}
    >
      {close =>
        checks.map(({ label, ok, key }) => (
          <button
            key={label}
            type="button"
            disabled={ok || key === undefined}
            onClick={() => {
              // The button is disabled in this case already; the test narrows `key` to a string
              // for `onFix`.
              if (key === undefined) return
              close()
              onFix(key)
            }}
            className="no-hit -mx-2 flex min-h-9 w-[calc(100%+1rem)] items-center gap-2.5 rounded-md px-2 py-1.5 text-left text-sm transition-colors enabled:hover:bg-hover disabled:cursor-default"
          >
            <CheckCircle checked={ok} outline tone="good" size={18} />
            <span className={mergeClasses('min-w-0 grow', ok && 'text-muted')}>{label}</span>
            {!ok && key !== undefined && <span className="font-medium text-violet-ink">Fix</span>}
          </button>
        ))
      }
    </ChecksPopover>
  )
}

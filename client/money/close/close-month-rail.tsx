/*
 * Draws the months as a row of buttons that scrolls sideways, each with an icon for its status. No
 * selection is kept here: a press navigates to money.close with the month's id, and the shown prop
 * alone decides which button looks pressed.
 */
import { Circle, Lock, LockKeyhole } from 'lucide-react'
import type { CloseMonthList, MonthStatus } from '../../../model/money/close'
import { useApp } from '../../core/app-context'
import { translate } from '../../core/strings'
import { HScroll } from '../../ui/hscroll'
import { mergeClasses } from '../../ui/merge-classes'

/** The months of the books, the newest at the right. */
export function CloseMonthRail({ months, shown }: { months: CloseMonthList['months']; shown: string }) {
  // The list is expected newest first and is turned round for display. toReversed makes a copy, so
  // the caller's array keeps its order.
  const { go } = useApp()
  return (
    <HScroll role="group" aria-label={translate('close.months')} className="flex gap-1">
      {months.toReversed().map(({ id, label, status }) => (
        <button
          key={id}
          type="button"
          aria-pressed={id === shown}
          onClick={() => go('money.close', { id })}
          className={mergeClasses(
            'flex shrink-0 items-center gap-2 rounded-md px-3 py-2 text-sm hover:bg-hover',
            id === shown && 'bg-surface font-medium',
          )}
        >
          <StatusIcon status={status} />
          {label}
        </button>
      ))}
    </HScroll>
  )
}

/**
 * Whatever is neither closed nor soft_closed gets the open circle, so a new status would look open
 * until it has its own case. The labels matter because the button's text names the month but not
 * its status.
 */
function StatusIcon({ status }: { status: MonthStatus }) {
  if (status === 'closed')
    return <Lock className="size-3.5 text-good" aria-label={translate('close.closed')} />
  if (status === 'soft_closed')
    return <LockKeyhole className="size-3.5 text-warn" aria-label={translate('close.softClosed')} />
  return <Circle className="size-3.5 text-faint" aria-label={translate('close.openStatus')} />
}

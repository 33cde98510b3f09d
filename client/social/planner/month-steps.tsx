/*
 * Steps a calendar month by month and offers a way back to the current one. The month is held by
 * the caller, who gets the new one through `onMonth`.
 */
import { monthLater, monthYear } from '../../../model/dates'
import { Button } from '../../ui/button'
import { StepButton } from '../../ui/step-button'

interface MonthStepsProps {
  month: string
  today: string
  onMonth(month: string): void
}

export function MonthSteps({ month, today, onMonth }: MonthStepsProps) {
  // Cuts a day such as "2026-03-14" to "2026-03", the form in which `month` must come for the
  // comparison to hold.
  const current = today.slice(0, 7)
  return (
    <div className="flex items-center gap-1">
      <StepButton back label="Previous month" onClick={() => onMonth(monthLater(month, -1))} />
      <h2 aria-live="polite" className="min-w-32 text-center font-semibold text-sm">
        {monthYear(month)}
      </h2>
      <StepButton label="Next month" onClick={() => onMonth(monthLater(month, 1))} />
      {month !== current && (
        <Button variant="ghost" size="sm" onClick={() => onMonth(current)}>
          Today
        </Button>
      )}
    </div>
  )
}

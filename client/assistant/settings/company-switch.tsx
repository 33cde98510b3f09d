/*
 * Shows whether the assistant is on for the company, as a switch for those who can edit and as
 * plain text for others.
 */
import { Spinner } from '../../ui/spinner'
import { Switch } from '../../ui/switch'
import type { SectionProps } from './section-props'

/** The note that says what being off means. */
export const OFF_NOTE = 'vexo-on-help'

export function CompanySwitch({ state: { busy, switchTo }, answer: { company, canEdit } }: SectionProps) {
  const text = `${company.on ? 'On' : 'Off'} for the company`
  if (!canEdit)
    return (
      <span data-tour="vexo-on" className="flex min-h-9 items-center text-muted text-sm">
        {text}
      </span>
    )
  // While the change is under way the switch is disabled, so it can't be flipped again; checked
  // keeps following company.on.
  const isSwitching = busy === 'switch'
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is its control
    <label data-tour="vexo-on" className="flex min-h-9 cursor-pointer items-center gap-2.5 text-sm">
      {isSwitching && <Spinner className="text-muted" />}
      {text}
      <Switch
        checked={company.on}
        disabled={isSwitching}
        aria-describedby={company.on ? undefined : OFF_NOTE}
        onCheckedChange={switchTo}
      />
    </label>
  )
}

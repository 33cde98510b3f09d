import { monthYear } from '../../../model/dates'
import type { RulePart } from '../../../model/incentives/rules'
import type { SchemeBody } from '../../../model/incentives/scheme'
import { refuse } from '../../kernel/refusal'
import { dueMonth } from '../earn/due-month'

/** What nothing can be worked out with, though it may be saved on the way. */
export function checkRules({ parts }: SchemeBody) {
  for (const part of parts) {
    // no complaint at all is a target as well
    if ('target' in part && !part.target && !('lowerIsBetter' in part && part.lowerIsBetter))
      refuse(`Set a target for “${part.label}”.`)
    if (part.kind === 'spif' && part.to < part.from)
      refuse(`“${part.label}” ends before it begins. Change one of its days.`)
  }
}

/** A bonus of a month without these rules would never be paid, unless the rules of that month hold it as well. */
export function checkOneOffs(
  { parts }: SchemeBody,
  from: string,
  partsIn: (month: string) => readonly RulePart[],
) {
  for (const part of parts) {
    if (part.kind !== 'one_off') continue
    const due = dueMonth(part)
    if (due < from && !partsIn(due).some(({ id }) => id === part.id))
      refuse(
        `“${part.label}” is paid in ${monthYear(due)}, before these rules start. Give it a later month, or publish from ${monthYear(due)}.`,
      )
  }
}

import { monthYear, shortDate } from '../../../model/dates'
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

/** A bonus or a contest of a month without these rules would never be paid, unless those of that month hold it as well. */
export function checkDates(
  { parts }: SchemeBody,
  from: string,
  partsIn: (month: string) => readonly RulePart[],
) {
  for (const part of parts) {
    const due = firstPaid(part)
    if (!due || due >= from || partsIn(due).some(one => one.id === part.id && firstPaid(one) === due))
      continue
    refuse(
      `“${part.label}” ${datesOf(part)}, before these rules start. Give it a later ${part.kind === 'spif' ? 'day' : 'month'}, or publish from ${monthYear(due)}.`,
    )
  }
}

/** The first month that has to hold a rule for all of it to be paid; empty where any will do. */
function firstPaid(part: RulePart) {
  if (part.kind === 'one_off') return dueMonth(part)
  return part.kind === 'spif' ? (part.each ? part.from : part.to).slice(0, 7) : ''
}

function datesOf(part: RulePart) {
  if (part.kind === 'spif')
    return part.each ? `begins on ${shortDate(part.from)}` : `ends on ${shortDate(part.to)}`
  return `is paid in ${monthYear(firstPaid(part))}`
}

/*
 * Flattens a stored line into named facts and compares two such sets to tell what a change did to
 * it. Facts that are 0 or empty are left out, so a loan going from 500 to 0 is found in `before`
 * and missing in `after`.
 */
import { sumOf } from '../../../model/numbers'
import type { PayChange } from '../../../model/payroll/payroll-run'
import { PAY_HEAD_KEYS } from '../../../model/payroll/salary-line'
import type { StoredLine } from './month-records'

/** As the history tells a line: by the names that its readers know. */
export function factsOf(line: StoredLine): Record<string, string | number> {
  // What the split doesn’t cover is told as `bonus_unc`: a bonus of 10,000 with 4,000 of `comm`
  // leaves 6,000.
  const split = Object.entries(line.bonusSplit).map(([kind, part]) => [`bonus_${kind}`, part ?? 0])
  return Object.fromEntries(
    [
      ['name', line.name],
      ...PAY_HEAD_KEYS.map(head => [head, line.amounts[head]]),
      ...[
        ['tax', line.tax],
        ['pfe', line.employeePf],
        ['loan', line.loan],
        ['cm', line.comment],
      ],
      ...split,
      ['apart', line.paidApart?.amount ?? 0],
      ['bonus_unc', line.amounts.bonus - sumOf(Object.values(line.bonusSplit))],
      ...(line.fundSplit
        ? [
            ['pf_pf', line.amounts.pf - line.fundSplit.gf],
            ['pf_gf', line.fundSplit.gf],
          ]
        : []),
    ].filter(([, value]) => value),
  )
}

export function changeOf(before: StoredLine, after: StoredLine): PayChange | undefined {
  const [was, is] = [factsOf(before), factsOf(after)]
  // The names of both sides are needed, or a fact that only one of them has would go unseen.
  const fields = [...new Set([...Object.keys(was), ...Object.keys(is)])].filter(
    field => was[field] !== is[field],
  )
  // another number may end alike
  const tin = before.tin?.sealed !== after.tin?.sealed
  if (!fields.length && !tin) return undefined
  const only = (facts: Record<string, string | number>) =>
    Object.fromEntries(fields.flatMap(field => (facts[field] === undefined ? [] : [[field, facts[field]]])))
  // Of `tin` it is told only that it changed, with neither value.
  return { name: after.name, ...(tin && { tin }), before: only(was), after: only(is) }
}

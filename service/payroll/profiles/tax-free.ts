import { typedTaka } from '../../../model/payroll/salary-line'
import { type TaxRules, taxRulesFor } from '../../../model/payroll/tax-rules'
import type { ReadCall } from '../../kernel/call'
import { editedYears } from '../tax-rules/tax-rules'
import type { StoredProfile } from './profile-records'

/**
 * What somebody earns free of tax in a month's income year. Their profile has the amount of their group, such as women,
 * as it was when it was typed; the law raises it.
 */
export function taxFreeIn(call: ReadCall, month: string) {
  const edits = editedYears(call)
  const { thresholds } = taxRulesFor(month, edits)
  return ({ threshold, setBy }: Pick<StoredProfile, 'threshold' | 'setBy'>) => {
    const typedAt = setBy?.threshold?.at
    if (!threshold || !typedAt) return threshold
    const then = Object.entries(taxRulesFor(typedAt.slice(0, 7), edits).thresholds)
    const [group] = then.find(([, amount]) => amount === typedTaka(threshold)) ?? []
    return group ? String(thresholds[group as keyof TaxRules['thresholds']]) : threshold
  }
}

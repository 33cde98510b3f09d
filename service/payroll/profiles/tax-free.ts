import { dayOfMoment, monthLater } from '../../../model/dates'
import { typedTaka } from '../../../model/payroll/salary-line'
import type { TaxGroup } from '../../../model/payroll/tax-free'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { thresholdsAt } from '../tax-rules/tax-rules'
import { Profiles } from './profile-records'

/** The group whose amount somebody typed. In July, they may still have been at the salaries of the year before. */
export function groupTypedAt(call: ReadCall, threshold: string, moment: string) {
  const month = dayOfMoment(moment).slice(0, 7)
  const groups = [month, ...(month.endsWith('-07') ? [monthLater(month, -1)] : [])].flatMap(
    of => groupIn(call, threshold, of, moment) ?? [],
  )
  // the general amount is nobody's to type
  return groups.find(group => group !== 'general') ?? groups[0]
}

/** The group that has this amount free in a month's year, by the law or as the company had it at that moment. */
export function groupIn(call: ReadCall, threshold: string | number, month: string, moment: string) {
  const known = [thresholdsAt(call, month, moment), taxRulesFor(month).thresholds]
  const [group] =
    known.flatMap(amounts => Object.entries(amounts)).find(([, amount]) => amount === typedTaka(threshold)) ??
    []
  return group as TaxGroup | undefined
}

/** Once: profiles had nothing but an amount, which stayed behind when the law raised what is free. */
export function nameTaxGroups(call: ChangeCall) {
  const profiles = call.records(Profiles)
  for (const { id, taxGroup, threshold, aboveGeneral } of profiles.find()) {
    if (taxGroup !== 'own' || aboveGeneral !== undefined) continue
    const typed = profiles.past(id).findLast(({ changes }) => 'threshold' in changes || 'thr' in changes)
    const at = typed?.at ?? call.now.toISOString()
    const group = groupTypedAt(call, threshold, at)
    if (group)
      profiles.change(id, { taxGroup: group, threshold: '' }, 'Their tax-free amount is that of a group')
    else {
      const { general } = thresholdsAt(call, dayOfMoment(at).slice(0, 7), at)
      profiles.change(
        id,
        { aboveGeneral: Number(threshold) - general },
        'Their tax-free amount rises as all do',
      )
    }
  }
}

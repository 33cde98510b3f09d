import { periodText } from '../../../../model/dates'
import type { PayProfile } from '../../../../model/payroll/pay-profile'
import { taxFreeOf } from '../../../../model/payroll/tax-free'
import { fyOfMonth } from '../../../../model/payroll/tax-rules'
import { plural } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { Disclosure } from '../../../ui/form/disclosure'
import { rulesOfYear, useTaxRules } from '../../tax-rules/use-tax-rules'
import { changeLines, useSalary } from '../salary-store'
import { useSuggestedTax } from '../use-suggested-tax'
import { newLine, withSuggestedTax, workingLine } from '../working-line'

const MOST_SHOWN = 30

/** Those with a profile who aren't paid this month. */
export function MissingPeople({ onAdded }: { onAdded(key: string): void }) {
  const { month, answer, emps = [], lines } = useSalary()
  const suggest = useSuggestedTax()
  const { thresholds } = rulesOfYear(fyOfMonth(month), useTaxRules())
  const paid = new Set(lines.map(({ id }) => id))
  const missing = emps.filter(({ id, status, start }) => status !== 'Left' && start <= month && !paid.has(id))
  if (!missing.length) return null

  function add(profile: PayProfile) {
    const known = [...(answer?.lines ?? []), ...(answer?.missing ?? [])].find(({ id }) => id === profile.id)
    const start = answer && profile.start >= answer.fy ? profile.start : ''
    const threshold = taxFreeOf(profile, thresholds)
    const added = known ? { ...workingLine(known), rev: 0 } : newLine({ ...profile, start, threshold })
    const line = withSuggestedTax(added, one => suggest(one).m)
    changeLines(all => [...all, line])
    onAdded(line.key)
  }
  return (
    <Disclosure
      className="mt-4"
      title={`${plural(missing.length, 'person is', 'people are')} not in this month`}
    >
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {missing.slice(0, MOST_SHOWN).map(profile => (
          <li key={profile.id} className="flex items-center gap-3 px-4 py-2 text-sm">
            <span className="min-w-0 grow truncate">{profile.name}</span>
            <Button size="sm" variant="outline" onClick={() => add(profile)}>
              Add to {periodText(month)}
            </Button>
          </li>
        ))}
      </ul>
    </Disclosure>
  )
}

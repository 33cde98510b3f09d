import { periodText } from '../../../../model/dates'
import type { SheetLine } from '../../../../model/payroll/salary-month'
import { plural } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { Disclosure } from '../../../ui/form/disclosure'
import { changeLines, isWhole, useSalary } from '../salary-store'
import { useSuggestedTax } from '../use-suggested-tax'
import { withSuggestedTax, workingLine } from '../working-line'

const MOST_SHOWN = 30

/** Those with a profile who aren't paid this month. */
export function MissingPeople({ onAdded }: { onAdded(key: string): void }) {
  const salary = useSalary()
  const { month, answer, lines, off } = salary
  const suggest = useSuggestedTax()
  if (!answer || !isWhole(salary)) return null
  const paid = new Set([...lines, ...off.filter(({ hasLeft }) => hasLeft)].map(({ id }) => id))
  // whoever was added and saved since stands among the lines as well
  const known = new Map([...(answer.missing ?? []), ...answer.lines].map(line => [line.id, line]))
  const missing = [...known.values()].filter(({ id }) => !paid.has(id))
  if (!missing.length) return null

  function add(known: SheetLine) {
    const line = withSuggestedTax({ ...workingLine(known), rev: 0 }, one => suggest(one).m)
    changeLines(all => [...all, line])
    onAdded(line.key)
  }
  return (
    <Disclosure
      className="mt-4"
      title={`${plural(missing.length, 'person is', 'people are')} not in this month`}
    >
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {missing.slice(0, MOST_SHOWN).map(line => (
          <li key={line.id} className="flex items-center gap-3 px-4 py-2 text-sm">
            <span className="min-w-0 grow truncate">{line.name}</span>
            <Button size="sm" variant="outline" onClick={() => add(line)}>
              Add to {periodText(month)}
            </Button>
          </li>
        ))}
      </ul>
    </Disclosure>
  )
}

/*
 * Lists people who could be paid this month and aren't on its sheet, each with a button that adds
 * them. Somebody who was taken off since the month was read is put back as they were, while
 * anybody else gets a new line with the suggested tax. Either way `onAdded` is told the key of the
 * line.
 */
import { periodText } from '../../../../model/dates'
import { grossPay } from '../../../../model/payroll/salary-line'
import type { SheetLine } from '../../../../model/payroll/salary-month'
import { plural } from '../../../../model/words'
import { useApp } from '../../../core/app-context'
import { Button } from '../../../ui/button'
import { Disclosure } from '../../../ui/form/disclosure'
import { LinkButton } from '../../../ui/form/link-button'
import { changeLines, isWhole, notPaid, putBack, useSalaryPage } from '../salary-store'
import { useSuggestedTax } from '../use-suggested-tax'
import { withSuggestedTax, workingLine } from '../working-line'

/**
 * Limits the rows and not the number in the title: with 45 missing, the title says 45 over 30
 * rows.
 */
const MOST_SHOWN = 30

/** Those with a profile who aren't paid this month. */
export function MissingPeople({ onAdded }: { onAdded(key: string): void }) {
  const { go } = useApp()
  const salary = useSalaryPage()
  const { month, answer, off } = salary
  const suggest = useSuggestedTax()
  // Until all lines are read, somebody whose line is still to come would look as if they were
  // missing.
  if (!answer || !isWhole(salary)) return null
  const missing = notPaid(salary)
  if (!missing.length) return null

  function add(known: SheetLine) {
    // whoever was only taken off here stands on the sheet as before
    if (off.some(({ id }) => id === known.id)) return onAdded(putBack(known))
    // `rev: 0` takes the place of whatever revision came with the known line, as this one is new
    // to the month. The tax is put in before the line joins the sheet, so it arrives complete.
    const line = withSuggestedTax({ ...workingLine(known), rev: 0 }, one => suggest(one).m)
    changeLines(all => [...all, line])
    // Told last, when the line is already on the sheet and can be found by its key.
    onAdded(line.key)
  }
  // Somebody without any pay can be added too; the small text just says why there is none. `part`
  // tells a last day in the past from a usual pay that was never set.
  return (
    <Disclosure
      className="mt-4"
      title={`${plural(missing.length, 'person is', 'people are')} not in this month`}
    >
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {missing.slice(0, MOST_SHOWN).map(line => (
          <li key={line.id} className="flex items-center gap-3 px-4 py-2 text-sm">
            <div className="min-w-0 grow">
              <p className="truncate">{line.name}</p>
              {!grossPay(line) && (
                <p className="text-compact text-muted">
                  {line.part ? (
                    'Their last day was before this month.'
                  ) : (
                    <>
                      No usual pay yet.{' '}
                      <LinkButton
                        onClick={() => go('compliance.salary', { view: 'people', person: line.id })}
                      >
                        Set it
                      </LinkButton>
                    </>
                  )}
                </p>
              )}
            </div>
            <Button size="sm" variant="outline" onClick={() => add(line)}>
              Add to {periodText(month)}
            </Button>
          </li>
        ))}
      </ul>
    </Disclosure>
  )
}

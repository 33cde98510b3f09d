/*
 * Lists the outcome of a checked import, row by row, with the counts above and the caller's
 * buttons below. It draws only what the check holds and decides nothing itself: whether a row is
 * ready, its number and the reason it isn't all come with the check. Rows with a problem stay in
 * the list with their error, and the hint about skipped rows shows only when there is at least
 * one.
 */
import { Check, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import type { PeopleCheck } from '../../../model/connectors/people-csv'
import { shortDate } from '../../../model/dates'
import { InfoTip } from '../../ui/info-tip'
import { ScrollRegion } from '../../ui/scroll-region'
import { SheetSection } from '../kit/sheet-section'

/** What the service says of each row, and what can be done now. */
export function CheckedRows({ check, children }: { check: PeopleCheck; children: ReactNode }) {
  // On the check, ok is a count, while on a row it is a yes or no. With 12 rows and an ok of 10, 2
  // are left to fix.
  const faulty = check.rows.length - check.ok
  return (
    <SheetSection
      title="Check"
      aside={
        <>
          <b className="text-foreground">{check.ok}</b> ready · {faulty} to fix
        </>
      }
    >
      <ScrollRegion aria-label="Checked rows" className="max-h-[340px] rounded-md border border-line">
        <ol className="divide-y divide-line text-compact">
          {check.rows.map(({ row, ok, name, email, start, error }) => (
            <li key={row} className="flex gap-3 px-3 py-2">
              <span className="num w-6 shrink-0 text-right text-muted">{row}</span>
              {ok ? (
                <Check aria-label="Ready" className="mt-0.5 size-4 shrink-0 text-good" />
              ) : (
                <TriangleAlert aria-label="To fix" className="mt-0.5 size-4 shrink-0 text-warn" />
              )}
              <span className="wrap-anywhere min-w-0">
                {name || 'No name'}
                {email && <span className="text-muted"> · {email}</span>}
                {start && <span className="text-muted"> · starts {shortDate(start)}</span>}
                {!ok && <span className="block text-warn">{error}</span>}
              </span>
            </li>
          ))}
        </ol>
      </ScrollRegion>
      {faulty > 0 && (
        <p className="mt-3 flex items-center gap-1 text-compact text-muted">
          Rows with a problem are skipped.
          <InfoTip label="Fixing skipped rows">
            Fix them in the file and import it again; people already invited are recognised by email.
          </InfoTip>
        </p>
      )}
      <div className="mt-4 flex flex-wrap gap-2">{children}</div>
    </SheetSection>
  )
}

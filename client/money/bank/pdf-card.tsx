/*
 * Previews a PDF statement before import: how many rows were read, for which period, whether the
 * balances agree, and a sample of the rows. `proved` sets the icon, the colour and the badge
 * together, so they can't contradict each other. The card only displays, and a PDF that couldn't
 * be read is handed to UnreadPdf.
 */
import { Check, TriangleAlert } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import type { PdfPreview } from '../../../model/money/bank-statement'
import type { MoneyPlace } from '../../../model/money/place'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { OutsideText } from '../../ui/outside-text'
import { TitledCard } from '../../ui/titled-card'
import { LineAmount } from './line-amount'
import { periodText } from './period-text'
import { UnreadPdf } from './unread-pdf'

/** What was read from a PDF, before it is imported. */
export function PdfCard({ pdf, place }: { pdf: PdfPreview; place: MoneyPlace | undefined }) {
  // The unread case leaves first, so all that follows deals with a PDF that was read.
  if (!pdf.read) return <UnreadPdf pdf={pdf} place={place} />
  // Undefined while no place is known; the amounts are then shown without a currency being passed.
  const currency = place?.currency
  // `rows` is the full count and `sample` a list, so 40 rows with a sample of 5 end in "and 35
  // more". opening_p is compared with null so that an opening balance of 0 still gets its line.
  const { proved, rows, period, first_problem, opening_p, sample } = pdf
  const Sign = proved ? Check : TriangleAlert
  return (
    <TitledCard>
      <div data-vexo-money="" className="grid gap-3 text-sm">
        <p className="flex flex-wrap items-center gap-2">
          <Sign className={`size-4 ${proved ? 'text-good' : 'text-warn'}`} aria-hidden="true" />
          Read as a bank statement table: {plural(rows, 'row')}
          {period.from && `, ${periodText(period.from, period.to)}`}
          <Badge tone={proved ? 'good' : 'warn'}>
            {proved ? 'Every balance agrees' : "Doesn't add up yet"}
          </Badge>
        </p>
        {!proved && first_problem && (
          <p className="text-muted">{first_problem} You can import it and correct the row from the PDF.</p>
        )}
        <ul className="divide-y divide-line rounded-md border border-line">
          {opening_p !== null && (
            <li className="flex justify-between gap-3 px-3 py-2 text-muted">
              Opening balance <LineAmount amount={opening_p} currency={currency} />
            </li>
          )}
          {sample.map(({ n, date, description, amount_p, balance_p }) => (
            <li key={n} className="flex items-center gap-3 px-3 py-2">
              <span className="w-14 shrink-0 text-compact text-muted">{shortDay(date)}</span>
              <OutsideText className="min-w-0 grow truncate">{description}</OutsideText>
              <LineAmount amount={amount_p} currency={currency} signed />
              <LineAmount amount={balance_p} currency={currency} className="text-muted max-sm:hidden" />
            </li>
          ))}
          {rows > sample.length && <li className="px-3 py-2 text-muted">and {rows - sample.length} more</li>}
        </ul>
      </div>
    </TitledCard>
  )
}

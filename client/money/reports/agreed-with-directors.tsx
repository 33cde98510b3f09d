/*
 * Picks out the report lines that carry an agreed record and sets the agreed amount beside the
 * books' amount and the variance. All three amounts come with the record; none is worked out here.
 * Nothing is drawn when no line has such a record.
 */
import { shortDate } from '../../../model/dates'
import type { ReportLine } from '../../../model/money/reports'
import type { Poisha } from '../../../model/poisha'
import { translate } from '../../core/strings'
import { TitledCard } from '../../ui/titled-card'
import { MoneyAmount } from '../kit/money-amount'

/** What each director agreed to, beside the books of that day. */
export function AgreedWithDirectors({ lines }: { lines: ReportLine[] }) {
  // Filters and flattens in one pass: a line without a record gives an empty array and so drops
  // out. The record is spread last, so its fields would win over the line's key and label.
  const agreed = lines.flatMap(({ key, label, agreed }) => (agreed ? [{ key, label, ...agreed }] : []))
  if (!agreed.length) return null
  return (
    <TitledCard title="Agreed with directors">
      <ul className="divide-y divide-line">
        {agreed.map(({ key, label, source, as_of, asserted_p, book_p, variance_p }) => (
          <li key={key} className="flex flex-wrap items-center gap-x-8 gap-y-3 py-3 text-sm">
            <div className="min-w-0 grow">
              <p className="font-medium">{label}</p>
              <p className="text-compact text-muted">
                {source} · {shortDate(as_of)}
              </p>
            </div>
            <dl className="flex gap-6">
              <Figure label="Agreed" amount={asserted_p} />
              <Figure label="Books" amount={book_p} />
              <Figure label={translate('directors.variance')} amount={variance_p} tone />
            </dl>
          </li>
        ))}
      </ul>
    </TitledCard>
  )
}

/**
 * Gives a term and its value, so it belongs inside a description list.
 */
const Figure = ({ label, amount, tone = false }: { label: string; amount: Poisha; tone?: boolean }) => (
  <div>
    <dt className="text-compact text-muted">{label}</dt>
    <dd>
      <MoneyAmount p={amount} strong tone={tone} />
    </dd>
  </div>
)

import { Check, Clock } from 'lucide-react'
import type { CloseMonth } from '../../../model/money/close'
import { translate } from '../../core/strings'
import { MoneyAmount } from '../kit/money-amount'

/** Invoices that were paid ahead, and what of them the month earned. */
export const Releases = ({ releases }: Pick<CloseMonth, 'releases'>) => (
  <div>
    <h3 className="mb-2 font-medium text-sm">{translate('close.releases')}</h3>
    {releases.length ? (
      <ul className="grid gap-2 text-sm">
        {releases.map(({ id, done, mushak_no, party, amount_p }) => (
          <li key={id} className="flex items-center gap-2.5">
            {done ? (
              <Check className="size-4 shrink-0 text-good" aria-label="Posted" />
            ) : (
              <Clock className="size-4 shrink-0 text-muted" aria-label="Once the month is over" />
            )}
            <span className="min-w-0 grow truncate">
              {mushak_no} · {party}
            </span>
            <MoneyAmount p={amount_p} />
          </li>
        ))}
      </ul>
    ) : (
      <p className="text-muted text-sm">{translate('close.releases.none')}</p>
    )}
  </div>
)

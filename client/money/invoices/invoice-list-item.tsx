/*
 * Draws one row of the invoice list, and the status badge that the detail dialog uses as well. The
 * row is a button that opens the invoice, with a second one beside it when a late payment can be
 * recorded. `statusOf` picks the words and the colour of the badge from just four fields, so it
 * takes a row or a whole invoice.
 */
import { shortDate } from '../../../model/dates'
import type { InvoiceRow } from '../../../model/money/invoices'
import { formatMoney } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import type { Tone } from '../../ui/tones'
import { MoneyAmount } from '../kit/money-amount'

interface InvoiceListItemProps {
  row: InvoiceRow
  onOpen(): void
  /** for whoever records payments */
  onReceive?(): void
}

export function InvoiceListItem({ row, onOpen, onReceive }: InvoiceListItemProps) {
  // A credit note shows its total with the sign turned, 5,000 as -5,000. The small line with what
  // is owed appears only if a part is open: a total of 10,000 with 4,000 owed has it, with 10,000
  // or 0 owed it doesn't.
  const { kind, mushak_no, party_name, issued_on, account_label, overdue, status, total_p, owed_p } = row
  // Late alone isn't enough for the payment button, the caller must also have passed `onReceive`.
  // That button stands next to the row's own, since HTML allows no button inside another.
  const isLate = kind === 'invoice' && status === 'recorded' && overdue && owed_p > 0
  return (
    <li className="flex flex-wrap items-center gap-x-3 hover:bg-hover">
      <button
        type="button"
        onClick={onOpen}
        className="flex min-w-0 grow items-center gap-3 px-4 py-3 text-left text-sm"
      >
        <span className="min-w-0 grow">
          <span className="block truncate font-medium">
            {mushak_no} · {party_name}
          </span>
          <span className="block truncate text-compact text-muted">
            {shortDate(issued_on)} · {account_label}
          </span>
        </span>
        <span className="grid shrink-0 justify-items-end gap-1">
          <span className="flex items-center gap-2">
            <InvoiceStatusBadge row={row} />
            <MoneyAmount p={kind === 'credit_note' ? poisha(-total_p) : total_p} strong />
          </span>
          {owed_p > 0 && owed_p !== total_p && (
            <span className="text-compact text-muted">
              {translate('inv.owed')} {formatMoney(owed_p, { decimals: 0 })}
            </span>
          )}
        </span>
      </button>
      {isLate && onReceive && (
        <Button
          variant="outline"
          size="sm"
          className="mr-4 max-sm:mb-3 max-sm:ml-4"
          aria-label={`Record payment for ${mushak_no}`}
          onClick={onReceive}
        >
          Record payment
        </Button>
      )}
    </li>
  )
}

type Judged = Pick<InvoiceRow, 'status' | 'kind' | 'overdue' | 'owed_p'>

export function InvoiceStatusBadge({ row }: { row: Judged }) {
  const [text, tone] = statusOf(row)
  return <Badge tone={tone}>{text}</Badge>
}

/**
 * The order of the checks matters: a cancelled credit note reads as cancelled, and an overdue
 * invoice as overdue rather than owed. For the rest a single poisha still open makes it owed, and
 * zero makes it paid.
 */
function statusOf({ status, kind, overdue, owed_p }: Judged): [text: string, tone: Tone] {
  if (status === 'cancelled') return [translate('inv.cancelled'), 'neutral']
  if (kind === 'credit_note') return [translate('inv.creditNote'), 'info']
  if (overdue) return [translate('inv.overdue'), 'bad']
  return owed_p > 0 ? [translate('inv.owed'), 'warn'] : [translate('inv.paid'), 'good']
}

/*
 * Lists what was recorded on an invoice: payments, credit notes, the VAT still to collect and the
 * certificates for it. A group without entries is left out, heading included. Nothing is undone
 * here: the button on a row hands a `TakenBack` to `onTakeBack`, and the caller takes it from
 * there. `Section` and `Item` give all groups the same look.
 */
import type { ReactNode } from 'react'
import { shortDate } from '../../../model/dates'
import { type Invoice, type InvoiceReceipt, vatToCollect } from '../../../model/money/invoices'
import { formatMoney } from '../../../model/money-text'
import { translate } from '../../core/strings'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { MoneyAmount } from '../kit/money-amount'

/** What an owner takes back, in the words of `TakeBackDialog`. */
export interface TakenBack {
  /**
   * Says what sort of id goes with it. Payments and certificates are taken back by their journal
   * entry, so they send `journal_id` and not their own id; a credit note or an invoice sends its
   * own.
   */
  kind: 'acc.journal' | 'acc.invoice'
  id: string
  label: string
  desc?: string
}

interface OnInvoiceProps {
  invoice: Invoice
  onTakeBack(what: TakenBack): void
}

/** What happened to an invoice since it was sent. */
export function OnInvoice({ invoice, onTakeBack }: OnInvoiceProps) {
  // The line on VAT to collect depends on what was kept, not on what is left of it, so it still
  // shows when the rest comes to zero.
  const { receipts, credits, certificates, can, vds_kept_p } = invoice
  // Runs while rendering and only builds the click handler. Without the right to record it gives
  // undefined, and `Item` then draws no button.
  const undo = (id: string, label: string) =>
    can.record ? () => onTakeBack({ kind: 'acc.journal', id, label }) : undefined
  return (
    <>
      {receipts.length > 0 && (
        <Section title={translate('inv.receipts')}>
          {receipts.map(receipt => (
            <Item
              key={receipt.id}
              title={`${shortDate(receipt.received_on)} · ${receipt.place}`}
              detail={keptText(receipt)}
              amount={<MoneyAmount p={receipt.gross_p} decimals={2} strong />}
              onUndo={undo(receipt.journal_id, 'Undo this payment')}
            />
          ))}
        </Section>
      )}
      {credits.length > 0 && (
        <Section title={translate('inv.cns')}>
          {credits.map(({ id, status, mushak_no, issued_on, total_p, reason }) => {
            // A cancelled credit note stays in the list, struck through and with a badge in place
            // of its amount. It loses its button, so it can't be cancelled a second time from
            // here.
            const isCancelled = status === 'cancelled'
            return (
              <Item
                key={id}
                title={
                  <span className={isCancelled ? 'text-muted line-through' : ''}>
                    {mushak_no} · {shortDate(issued_on)}
                  </span>
                }
                detail={reason}
                amount={
                  isCancelled ? (
                    <Badge>{translate('inv.cancelled')}</Badge>
                  ) : (
                    <MoneyAmount p={total_p} decimals={2} strong />
                  )
                }
                action="Cancel"
                onUndo={
                  can.record && !isCancelled
                    ? () => onTakeBack({ kind: 'acc.invoice', id, label: 'Cancel this credit note' })
                    : undefined
                }
              />
            )
          })}
        </Section>
      )}
      {vds_kept_p > 0 && (
        <p className="text-sm">
          {translate('inv.toCollect')}: <strong>{formatMoney(vatToCollect(invoice))}</strong>
        </p>
      )}
      {certificates.length > 0 && (
        <Section title="VAT certificates (6.6)">
          {certificates.map(({ id, cert_no, received_on, amount_p, journal_id }) => (
            <Item
              key={id}
              title={`${cert_no} · ${shortDate(received_on)}`}
              amount={<MoneyAmount p={amount_p} decimals={2} strong />}
              onUndo={undo(journal_id, 'Undo this certificate')}
            />
          ))}
        </Section>
      )}
    </>
  )
}

/**
 * Puts what the customer kept into one line, VAT first and tax after it. A part of zero is
 * dropped: with `vds_p` 0 and `tds_p` 5,000 only the tax is named, followed in brackets by the
 * section and whether it is final or adjustable. If both are zero the text is empty, and `Item`
 * leaves out the detail line.
 */
function keptText({ vds_p, tds_p, section, tax_final }: InvoiceReceipt) {
  const tax = `${translate('inv.taxKept')} ${formatMoney(tds_p)}`
  const kind = translate(tax_final ? 'inv.final' : 'inv.adjustable')
  return [
    vds_p > 0 && `${translate('inv.vatKept')} ${formatMoney(vds_p)}`,
    tds_p > 0 && `${tax} (${section && `${translate('inv.section')} ${section}, `}${kind})`,
  ]
    .filter(Boolean)
    .join(' · ')
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h3 className="mb-2 font-semibold text-sm">{title}</h3>
    <ul className="divide-y divide-line rounded-lg border border-line">{children}</ul>
  </section>
)

interface ItemProps {
  title: ReactNode
  detail?: string
  amount: ReactNode
  /**
   * Replaces the word Undo on the button; credit notes pass Cancel.
   */
  action?: string
  /**
   * Undefined makes the row read-only. The property itself is required, so each caller has to
   * decide whether its row can be taken back.
   */
  onUndo: (() => void) | undefined
}

const Item = ({ title, detail, amount, action = 'Undo', onUndo }: ItemProps) => (
  <li className="flex items-center gap-3 px-4 py-2.5 text-sm">
    <span className="min-w-0 grow">
      <span className="block">{title}</span>
      {detail && <span className="block text-compact text-muted">{detail}</span>}
    </span>
    {amount}
    {onUndo && (
      <Button variant="ghost" size="sm" onClick={onUndo}>
        {action}
      </Button>
    )}
  </li>
)

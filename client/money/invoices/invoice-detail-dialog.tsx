/*
 * Shows one invoice in a sheet, loaded by its id, and starts from there whatever is recorded on it
 * or taken back. Three pieces of state in `Sheet` decide what lies on top: the open form, the
 * thing to take back and the journal entry on view. The parts inside only report a click through
 * their callbacks; `Sheet` sets the state, and the dialogs it renders open from that. After
 * something is taken back, the invoice is loaded again.
 */
import { useState } from 'react'
import { monthYear, shortDate } from '../../../model/dates'
import type { Invoice } from '../../../model/money/invoices'
import { percentText } from '../../../model/money/tax-rules'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { LinkButton } from '../../ui/form/link-button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { TakeBackDialog } from '../../undo'
import { EntrySheet } from '../entry/entry-sheet'
import { RecordDocuments } from '../papers/record-documents'
import { Figures } from './figures'
import { type InvoiceForm, InvoiceForms } from './invoice-forms'
import { InvoiceStatusBadge } from './invoice-list-item'
import { OnInvoice, type TakenBack } from './on-invoice'

interface InvoiceDetailDialogProps {
  /** nothing while it's closed */
  id: string | undefined
  /** opens with the form for a payment */
  receives: boolean
  onClose(): void
}

/** One invoice: what it came to, what happened to it since, and what can be recorded on it. */
export const InvoiceDetailDialog = ({ id, receives, onClose }: InvoiceDetailDialogProps) => (
  <DialogFor value={id}>
    {(shown, open) => <Sheet key={shown} id={shown} open={open} receives={receives} onClose={onClose} />}
  </DialogFor>
)

/**
 * Mounted with the id as its key, so another invoice starts with fresh state and no form or dialog
 * of the one before stays open. `receives` is read only at that moment, as the first value of
 * `form`; a later change of the prop opens nothing.
 */
function Sheet({ id, open, receives, onClose }: InvoiceDetailDialogProps & { id: string; open: boolean }) {
  // Until the answer is there `invoice` is undefined: the title then has no number, and
  // `NotLoaded` stands in for the body, with `reload` as its retry.
  const { data: invoice, error, reload } = useLoaded(() => rpc('acc.invoice.get', id), [id])
  // A first value of 'receive' has to wait, because `InvoiceForms` is rendered only once the
  // invoice has loaded.
  const [form, setForm] = useState<InvoiceForm | undefined>(receives ? 'receive' : undefined)
  // The cancel button and the rows of `OnInvoice` all write here, so a single `TakeBackDialog`
  // serves the invoice, its payments, credit notes and certificates. Undefined means closed.
  const [taking, setTaking] = useState<TakenBack>()
  const [entry, setEntry] = useState<string>()
  // A credit note can be shown in this sheet too, so the word follows `kind`; while loading it
  // reads Invoice.
  const name = invoice?.kind === 'credit_note' ? translate('inv.creditNote') : 'Invoice'
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      title={invoice ? `${name} ${invoice.mushak_no}` : name}
      desc={invoice && `${invoice.party_name} · ${shortDate(invoice.issued_on)}`}
    >
      {!invoice && <NotLoaded error={error} retry={reload} rows={6} label="Opening" />}
      {invoice && (
        <div data-vexo-money="" className="grid grid-cols-1 gap-6 pt-5">
          {invoice.waits && (
            <NoteBox>
              Its month is closed. It gets into the books once a second person approves it. Payments and
              credit notes can be recorded then.
            </NoteBox>
          )}
          {invoice.cancelling && (
            <NoteBox>
              Its cancellation waits for a second person’s approval. Until that is decided, nothing new can be
              recorded on it.
            </NoteBox>
          )}
          <Summary invoice={invoice} />
          <Actions invoice={invoice} onForm={setForm} onCancel={() => setTaking(cancelled(invoice))} />
          <OnInvoice invoice={invoice} onTakeBack={setTaking} />
          <p className="text-compact text-muted">
            Recorded in the books as{' '}
            <LinkButton onClick={() => setEntry(invoice.journal.id)}>entry {invoice.journal.no}</LinkButton>.
          </p>
          <RecordDocuments
            record={`acc_journal:${invoice.journal.id}`}
            title="The invoice paper and documents"
          />
          <InvoiceForms invoice={invoice} form={form} onClose={() => setForm(undefined)} />
        </div>
      )}
      <TakeBackDialog
        kind={taking?.kind ?? ''}
        id={taking?.id ?? ''}
        label={taking?.label ?? ''}
        desc={taking?.desc}
        open={Boolean(taking)}
        onClose={() => setTaking(undefined)}
        onDone={() => void reload()}
      />
      <EntrySheet id={entry} onClose={() => setEntry(undefined)} />
    </PanelSheet>
  )
}

/**
 * Names the whole invoice as the thing to take back, by the invoice's own id, where payments and
 * certificates go by the id of their journal entry. Of all that can be taken back here, this alone
 * fills `desc`.
 */
const cancelled = ({ id }: Invoice): TakenBack => ({
  ...{ kind: 'acc.invoice', id, label: translate('inv.cancel') },
  desc: translate('inv.cancelDesc'),
})

/**
 * Two of the figures come and go: what was paid before the books began shows only if it isn't
 * zero, and what is owed only on an invoice, not on a credit note. An invoice with nothing left to
 * pay keeps its owed figure, at zero. In the line of months, those already released get a tick.
 */
function Summary({ invoice }: { invoice: Invoice }) {
  const { value_p, vat_bp, vat_p, total_p, paid_before_p, owed_p, schedule, cancel_reason, kind } = invoice
  return (
    <section className="grid grid-cols-1 gap-4">
      <div>
        <InvoiceStatusBadge row={invoice} />
      </div>
      <Figures
        items={[
          { label: translate('inv.value'), amount: value_p },
          { label: `${translate('inv.vat')} ${percentText(vat_bp)}`, amount: vat_p },
          { label: translate('inv.total'), amount: total_p, strong: true },
          ...(paid_before_p ? [{ label: 'Paid before your books began', amount: paid_before_p }] : []),
          ...(kind === 'invoice' ? [{ label: translate('inv.owed'), amount: owed_p, strong: true }] : []),
        ]}
      />
      {schedule.length > 0 && (
        <p className="text-sm">
          {translate('inv.later')}:{' '}
          {schedule.map(({ month, released }) => monthYear(month) + (released ? ' ✓' : '')).join(', ')}
        </p>
      )}
      {cancel_reason && (
        <p className="text-sm">
          {translate('inv.cancelled')}: {cancel_reason}
        </p>
      )}
    </section>
  )
}

interface ActionsProps {
  invoice: Invoice
  onForm(form: InvoiceForm): void
  onCancel(): void
}

/**
 * Offers what can be recorded at this moment. An invoice that waits for approval takes no payment
 * and no credit note, but can still be cancelled if `can.cancel` is set. The certificate button
 * depends on the VAT kept and not on what is owed: with 1,500 kept and 1,000 certified it shows,
 * even when the invoice is paid, and it goes once both are equal.
 */
function Actions({ invoice, onForm, onCancel }: ActionsProps) {
  const { can, waits, cancelling, owed_p, vds_kept_p, vds_certified_p } = invoice
  // Comes before `can.cancel` is looked at, so without `can.record` there is no cancel button
  // either.
  if (!can.record || cancelling) return null
  return (
    <div className="flex flex-wrap gap-2">
      {owed_p > 0 && !waits && <Button onClick={() => onForm('receive')}>{translate('inv.receive')}</Button>}
      {vds_kept_p > vds_certified_p && (
        <Button variant="outline" onClick={() => onForm('certificate')}>
          {translate('inv.cert')}
        </Button>
      )}
      {!waits && (
        <Button variant="outline" onClick={() => onForm('credit')}>
          {translate('inv.credit')}
        </Button>
      )}
      {can.cancel && (
        <Button variant="ghost" onClick={onCancel}>
          {translate('inv.cancel')}
        </Button>
      )}
    </div>
  )
}

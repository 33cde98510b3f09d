/*
 * Holds the forms that record a payment, a credit note or a VAT certificate on an invoice. `FORMS`
 * ties each key to its texts and its component, and `InvoiceForms` renders a modal for each key,
 * open when the key equals `form`. The forms share the same props, the invoice and `onClose`; what
 * they save goes to the server by `rpc`, and no result is handed back to the caller.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import { type Invoice, vatToCollect } from '../../../model/money/invoices'
import { type Poisha, poisha } from '../../../model/poisha'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { AmountInput } from '../kit/amount-input'
import { ReceivePaymentForm } from './receive-payment-form'
import { VatCertificateForm } from './vat-certificate-form'

export type InvoiceForm = 'receive' | 'credit' | 'certificate'

/**
 * Two of these components are declared further down, which works because function declarations are
 * hoisted; as `const` arrows they would throw when the module loads. The keys have to match
 * `InvoiceForm`, since `InvoiceForms` casts them to it and an extra one would go unnoticed.
 */
const FORMS = {
  receive: { title: 'inv.receive', desc: 'inv.receiveDesc', Form: ReceivePaymentForm },
  credit: { title: 'inv.credit', desc: 'inv.creditDesc', Form: CreditNoteForm },
  certificate: { title: 'inv.cert', desc: 'inv.certDesc', Form: RecordCertificate },
} as const

interface InvoiceFormProps {
  invoice: Invoice
  onClose(): void
}

export const InvoiceForms = ({
  invoice,
  form,
  onClose,
}: InvoiceFormProps & { form: InvoiceForm | undefined }) =>
  (Object.keys(FORMS) as InvoiceForm[]).map(key => {
    const { title, desc, Form } = FORMS[key]
    return (
      <FormModal
        key={key}
        open={form === key}
        onClose={onClose}
        wide
        title={translate(title)}
        desc={translate(desc)}
      >
        <Form invoice={invoice} onClose={onClose} />
      </FormModal>
    )
  })

/**
 * Saving stays off until there is a number that isn't just blanks, an amount other than zero and a
 * reason that `isReason` accepts. The date field gets the day of the invoice and today as its
 * bounds.
 */
function CreditNoteForm({ invoice, onClose }: InvoiceFormProps) {
  const [draft, setDraft] = useState({ mushak_no: '', issued_on: todayBd(), reason: '' })
  // Kept apart from `draft` because it is undefined until an amount is typed. The fallback to zero
  // in the request is there for the type, as saving is off without a value.
  const [value, setValue] = useState<Poisha>()
  const { busy, error, save } = useSaving()
  // Spreads the `draft` of the current render, so a field must put all its changes into one call;
  // a second call in the same event would undo the first.
  const set = (change: Partial<typeof draft>) => setDraft({ ...draft, ...change })
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!draft.mushak_no.trim() || !value || !isReason(draft.reason)}
      onClose={onClose}
      onSave={() =>
        save(
          () => rpc('acc.invoice.credit', invoice.id, { ...draft, value_p: value ?? poisha(0) }),
          () => {
            toast.success('Credit note recorded')
            onClose()
          },
        )
      }
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label={translate('inv.cnNo')}>
          <FormInput maxLength={60} value={draft.mushak_no} onChange={next => set({ mushak_no: next })} />
        </Field>
        <Field label={translate('inv.issued')}>
          <DateInput
            min={invoice.issued_on}
            max={todayBd()}
            value={draft.issued_on}
            onChange={next => set({ issued_on: next })}
          />
        </Field>
      </div>
      <Field label={translate('inv.value')}>
        <AmountInput value={value} onChange={setValue} />
      </Field>
      <Field label={translate('inv.reason')}>
        <FormInput maxLength={300} value={draft.reason} onChange={next => set({ reason: next })} />
      </Field>
    </DialogForm>
  )
}

/**
 * Fits `VatCertificateForm` to the props that `FORMS` expects: it passes the VAT still to collect
 * and a function that records the certificate on this invoice.
 */
function RecordCertificate({ invoice, onClose }: InvoiceFormProps) {
  return (
    <VatCertificateForm
      open={vatToCollect(invoice)}
      record={certificate => rpc('acc.invoice.certificate', invoice.id, certificate)}
      onClose={onClose}
    />
  )
}

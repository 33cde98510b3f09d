/*
 * Takes down the certificate for VAT that a customer kept. The form starts with the whole open
 * amount and today's date, and hands what was typed to the caller's record function. The message
 * and the closing sit in the callback for success, so a failed save leaves the form open with its
 * error.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import type { VatCertificateInput } from '../../../model/money/invoices'
import { type Poisha, poisha } from '../../../model/poisha'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { AmountInput } from '../kit/amount-input'

interface VatCertificateFormProps {
  /** for which no certificate came yet */
  open: Poisha
  record(certificate: VatCertificateInput): Promise<void>
  onClose(): void
}

/** What a customer's certificate says. */
export function VatCertificateForm({ open, record, onClose }: VatCertificateFormProps) {
  const [number, setNumber] = useState('')
  // Passed without calling it, so React runs it for the first render only.
  const [day, setDay] = useState(todayBd)
  // A starting value only: if open changes later, a form on screen keeps its amount. A cleared or
  // zero amount disables saving.
  const [amount, setAmount] = useState<Poisha | undefined>(open)
  const { busy, error, save } = useSaving()
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!number.trim() || !amount}
      onClose={onClose}
      onSave={() =>
        save(
          () => record({ cert_no: number, received_on: day, amount_p: amount ?? poisha(0) }),
          () => {
            toast.success('Certificate recorded')
            onClose()
          },
        )
      }
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label={translate('inv.certNo')}>
          <FormInput maxLength={60} value={number} onChange={setNumber} />
        </Field>
        <Field label={translate('inv.receivedOn')}>
          <DateInput max={todayBd()} value={day} onChange={setDay} />
        </Field>
      </div>
      <Field label={translate('inv.vatKept')}>
        <AmountInput value={amount} onChange={setAmount} />
      </Field>
    </DialogForm>
  )
}

/*
 * Records a payment on an invoice, split into what arrived and what the customer kept as VAT and
 * tax. A change of amount, day or checkbox makes `useKept` ask the server what is usually kept,
 * and the answer fills two fields that can be typed over. What arrived is worked out from these
 * and can't be typed itself. Saving sends the gross amount, both kept amounts and what was owed
 * when the form was mounted.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import type { Invoice, ReceiptPreview } from '../../../model/money/invoices'
import { type Poisha, poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Checkbox } from '../../ui/checkbox'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { AmountInput } from '../kit/amount-input'
import { MoneyAmount } from '../kit/money-amount'
import { useEntryOptions } from '../kit/use-entry-options'

const NOTHING = poisha(0)

/** What a customer paid, and what they kept of it for the government. */
export function ReceivePaymentForm({ invoice, onClose }: { invoice: Invoice; onClose(): void }) {
  // the invoice behind this dialog goes on changing, what was typed here doesn't
  const [owed] = useState(invoice.owed_p)
  // Starts as the whole sum that is open, or empty if nothing is. More than that is accepted: with
  // 40,000 owed and 50,000 typed, the hint says that 10,000 is for other invoices.
  const [gross, setGross] = useState<Poisha | undefined>(owed > 0 ? owed : undefined)
  // Passed without calling it, so React asks for the day only for the first value and not on each
  // render.
  const [day, setDay] = useState(todayBd)
  const [place, setPlace] = useState('')
  // Judged once, like `owed`, so a payment that shows up on the invoice meanwhile doesn't change
  // the suggestions in an open form.
  const [paidInFull] = useState(() => hasKeptNothing(invoice))
  const [keepsVat, setKeepsVat] = useState(!paidInFull)
  // Tax is left out of the suggestion only if earlier payments came with nothing kept and the VAT
  // box is off. Ticking the box on such an invoice brings the tax back too; on a first payment,
  // unticking it leaves the tax in place.
  const { preview, kept, setKept } = useKept(invoice.id, {
    ...{ gross, day, keepsVat },
    keepsTax: keepsVat || !paidInFull,
  })
  const { data: options, error: missing } = useEntryOptions()
  const { busy, error, save } = useSaving()
  // A gross of 115,000 with 15,000 VAT and 5,000 tax kept leaves 95,000; an empty field counts as
  // zero. Below zero, saving is blocked and the alert shows, while exactly zero is accepted.
  const arrived = poisha((gross ?? 0) - (kept.vds ?? 0) - (kept.tds ?? 0))
  // The form asks for no currency, so only places in BDT are offered, and personal ones are left
  // out. Until the options have loaded the choice is empty, and saving stays off without a place.
  const places = (options?.places ?? []).filter(
    ({ kind, currency }) => kind !== 'personal' && currency === 'BDT',
  )
  return (
    <DialogForm
      busy={busy}
      error={error || (missing ?? '')}
      disabled={!gross || !place || arrived < 0}
      onClose={onClose}
      onSave={() =>
        save(
          () =>
            rpc('acc.invoice.receive', invoice.id, {
              ...{ place_id: place, received_on: day, gross_p: gross ?? NOTHING },
              ...{ vds_p: kept.vds ?? NOTHING, tds_p: kept.tds ?? NOTHING, owed_p: owed },
            }),
          () => {
            toast.success('Payment recorded')
            onClose()
          },
        )
      }
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <Field
          label={translate('inv.settles')}
          hint={
            gross && owed > 0 && gross > owed ? (
              <>
                <MoneyAmount p={poisha(gross - owed)} /> more than is open: it is for their other invoices
              </>
            ) : (
              'With what they kept.'
            )
          }
        >
          <AmountInput value={gross} onChange={setGross} />
        </Field>
        <Field label={translate('inv.receivedOn')}>
          <DateInput max={todayBd()} value={day} onChange={setDay} />
        </Field>
      </div>
      <Field label={translate('inv.into')}>
        <FormSelect
          value={place}
          onChange={setPlace}
          options={places.map(({ id, name }) => [id, name] as const)}
        />
      </Field>
      <label htmlFor="keeps-vat" className="flex items-center gap-2.5 text-sm">
        <Checkbox id="keeps-vat" checked={keepsVat} onCheckedChange={next => setKeepsVat(next === true)} />
        {translate('inv.vdsCustomer')}
      </label>
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label={translate('inv.vatKept')}>
          <AmountInput value={kept.vds} onChange={vds => setKept({ ...kept, vds })} />
        </Field>
        <Field label={translate('inv.taxKept')} hint={preview && taxHint(preview)}>
          <AmountInput value={kept.tds} onChange={tds => setKept({ ...kept, tds })} />
        </Field>
      </div>
      <p className="text-sm">
        {translate('inv.arrived')}: <MoneyAmount p={arrived} decimals={2} strong tone />
      </p>
      {arrived < 0 && (
        <p role="alert" className="text-bad text-compact">
          What they kept is more than the payment.
        </p>
      )}
    </DialogForm>
  )
}

/** Whoever paid the first part as it was printed does so with the next. */
const hasKeptNothing = ({ receipts }: Invoice) =>
  receipts.length > 0 && receipts.every(({ vds_p, tds_p }) => !vds_p && !tds_p)

/**
 * Whether the tax is final or adjustable is always named; the section and the note on unverified
 * rules join it only when they apply.
 */
const taxHint = ({ section, tax_final, verified }: ReceiptPreview) =>
  [
    section && `${translate('inv.section')} ${section}`,
    translate(tax_final ? 'inv.final' : 'inv.adjustable'),
    !verified && translate('tax.unverified'),
  ]
    .filter(Boolean)
    .join(' · ')

interface Payment {
  gross: Poisha | undefined
  day: string
  keepsVat: boolean
  keepsTax: boolean
}

/** What they usually keep, worked out anew with each change; only the newest answer counts. */
function useKept(id: string, { gross, day, keepsVat, keepsTax }: Payment) {
  const [preview, setPreview] = useState<ReceiptPreview>()
  // An empty field is undefined here, so a zero from the server is turned into undefined and the
  // field stays blank.
  const [kept, setKept] = useState<{ vds?: Poisha | undefined; tds?: Poisha | undefined }>({})
  // Numbers the requests. If the first is answered after the second was sent, its `own` is 1 while
  // this holds 2, and the late answer is dropped instead of overwriting the newer amounts.
  const newest = useRef(0)
  // Runs on mount as well, so a prefilled amount gets its suggestion without any typing. Each
  // accepted answer replaces both kept amounts, also those typed by hand. Typing into them asks
  // nothing, because `kept` isn't among the dependencies.
  useEffect(() => {
    // With no amount or no day there is nothing to ask; the amounts already in the fields stay.
    if (!gross || !day) return
    const own = ++newest.current
    rpc('acc.receipt.preview', id, { gross_p: gross, received_on: day, vds_customer: keepsVat }).then(
      found => {
        if (own !== newest.current) return
        setPreview(found)
        setKept({ vds: found.vds_p || undefined, tds: (keepsTax && found.tds_p) || undefined })
      },
      // the amounts that stand there can be typed
      () => own === newest.current && setPreview(undefined),
    )
  }, [id, gross, day, keepsVat, keepsTax])
  return { preview, kept, setKept }
}

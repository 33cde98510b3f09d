/*
 * Shows the form for recording an invoice and sends what was typed to the server. One draft object
 * holds all that is typed: the fields write partial changes into it, and inputOf turns it into the
 * payload, both for the preview and for the save. Once the draft has enough in it, usePreview asks
 * for VAT, total and warnings after a pause. The form takes the duplicate flag, the rate in the
 * placeholder and the figures from that answer. After a save the dialog closes first, then the
 * caller gets the new id.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { monthYear, shortDate, todayBd } from '../../../model/dates'
import { accountLabel } from '../../../model/money/chart'
import { type InvoiceInput, type InvoicePreview, SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { percentText, readPercent } from '../../../model/money/tax-rules'
import { formatMoney } from '../../../model/money-text'
import { type Poisha, poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { useSettled } from '../../ui/use-settled'
import { AmountInput } from '../kit/amount-input'
import { useEntryOptions } from '../kit/use-entry-options'
import { useSetup } from '../kit/use-setup'
import { Figures } from './figures'

interface RecordInvoiceDialogProps {
  open: boolean
  onClose(): void
  /** with the new invoice */
  onDone(id: string): void
}

export const RecordInvoiceDialog = ({ open, onClose, onDone }: RecordInvoiceDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    size="lg"
    title={translate('inv.record')}
    desc={translate('inv.recordDesc')}
  >
    <RecordInvoice onClose={onClose} onDone={onDone} />
  </FormModal>
)

/**
 * Differs from the payload in the fields that can be unfinished while somebody types: the amount
 * may be undefined, and the rate stays text, so that a half-typed "7." isn't rewritten under the
 * cursor.
 */
interface Draft extends Omit<InvoiceInput, 'value_p' | 'vat_bp' | 'party_id'> {
  party_id: string
  value_p: Poisha | undefined
  /** in percent, as typed */
  rate: string
}

/**
 * Takes the three fields out of the draft first, so that the typed rate doesn't go along with the
 * payload. An unchosen customer and a rate that can't be read go out as null, a missing amount as
 * zero.
 */
const inputOf = ({ rate, party_id, value_p, ...draft }: Draft): InvoiceInput => ({
  ...draft,
  party_id: party_id || null,
  value_p: value_p ?? poisha(0),
  vat_bp: readPercent(rate) ?? null,
})

function RecordInvoice({ onClose, onDone }: Omit<RecordInvoiceDialogProps, 'open'>) {
  // The initializer runs once, so issued_on is the day on which the form was first shown.
  const [draft, setDraft] = useState<Draft>(() => ({
    ...{ mushak_no: '', issued_on: todayBd(), party_id: '', party_name: '', account_id: '' },
    ...{ value_p: undefined, rate: '', service_from: null, service_to: null },
  }))
  // Builds on the draft of this render. A handler that changes two fields has to pass both in one
  // call, as a second call would start from the same old draft and undo the first.
  const set = (change: Partial<Draft>) => setDraft({ ...draft, ...change })
  const { data: options, error: missing } = useEntryOptions()
  const { data: setup } = useSetup()
  const preview = usePreview(draft)
  const { busy, error, save } = useSaving()
  const { mushak_no, issued_on, party_id, party_name, account_id, value_p, rate } = draft
  // Strictly before: an invoice of the very day the books begin isn't older. For an older one the
  // form asks what was still owed and shows the preview's total until somebody types. Clearing
  // that field stores 0, because undefined would bring the total back.
  const isOlder = issued_on && setup?.books_from && issued_on < setup.books_from
  // Contacts without any role stay in the list; one with roles drops out if none of them is
  // customer. So [] stays and ['supplier'] goes.
  const customers = (options?.parties ?? []).filter(
    ({ roles }) => !roles.length || roles.includes('customer'),
  )
  // A blank rate is fine: the placeholder then shows the preview's rate, with vat_bp 750 as 7.5.
  const isRate = !rate.trim() || readPercent(rate) !== undefined
  // An amount of zero counts as missing. A chosen customer or a new name is enough, and a number
  // that the preview knows as a duplicate holds the save back.
  const isReady =
    isRate &&
    mushak_no.trim() &&
    value_p &&
    account_id &&
    (party_id || party_name.trim()) &&
    !preview?.duplicate
  return (
    <DialogForm
      busy={busy}
      error={error || (missing ?? '')}
      disabled={!isReady}
      onClose={onClose}
      onSave={() =>
        save(
          () => rpc('acc.invoice.record', inputOf(draft)),
          ({ id }) => {
            // Closing comes before onDone: if the caller opens something there through the same
            // state that onClose clears, the other order would shut it again.
            toast.success('Invoice recorded')
            onClose()
            onDone(id)
          },
        )
      }
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label={translate('inv.no')} {...(preview?.duplicate && { error: translate('inv.duplicate') })}>
          <FormInput
            maxLength={60}
            placeholder="e.g. INV-0042"
            value={mushak_no}
            onChange={next => set({ mushak_no: next })}
          />
        </Field>
        <Field label={translate('inv.issued')}>
          <DateInput max={todayBd()} value={issued_on} onChange={next => set({ issued_on: next })} />
        </Field>
        <Field label={translate('inv.customer')}>
          <FormSelect
            value={party_id}
            onChange={next => set({ party_id: next })}
            options={customers.map(({ id, name }) => [id, name] as const)}
          />
        </Field>
        {!party_id && (
          <Field label={translate('inv.newCustomer')}>
            <FormInput maxLength={160} value={party_name} onChange={next => set({ party_name: next })} />
          </Field>
        )}
        <Field
          label={translate('inv.sold')}
          hint="Sold a machine or a car? Record its money: Money in › Something else."
        >
          <FormSelect
            value={account_id}
            onChange={next => set({ account_id: next })}
            options={SOLD_ACCOUNTS.map(code => [code, accountLabel(code)] as const)}
          />
        </Field>
        <Field label={translate('inv.value')}>
          <AmountInput placeholder="1,00,000" value={value_p} onChange={next => set({ value_p: next })} />
        </Field>
        <Field
          label={`${translate('inv.vatRate')} (%)`}
          hint={preview && ruleText(preview)}
          {...(!isRate && { error: 'Write a rate from 0 to 100, like 7.5.' })}
        >
          <FormInput
            inputMode="decimal"
            placeholder={String((preview?.vat_bp ?? 1500) / 100)}
            value={rate}
            onChange={next => set({ rate: next })}
          />
        </Field>
      </div>
      {isOlder && (
        <Field
          label={`Still owed on ${shortDate(setup?.books_from)}`}
          hint="This invoice is from before your books begin: only what was still open that day comes into them."
        >
          <AmountInput
            value={draft.owed_p ?? preview?.total_p}
            onChange={next => set({ owed_p: next ?? poisha(0) })}
          />
        </Field>
      )}
      <ServicePeriod draft={draft} set={set} />
      {preview && value_p && isRate && <PreviewBox preview={preview} value={value_p} />}
    </DialogForm>
  )
}

const ruleText = ({ rule: { verified, source } }: InvoicePreview) =>
  verified ? source : translate('tax.unverified')

/**
 * An emptied date is stored as null, the draft's form for no date. The first date is also the
 * earliest that the second field is given.
 */
const ServicePeriod = ({ draft, set }: { draft: Draft; set(change: Partial<Draft>): void }) => (
  <LabelledField isSmall label={translate('inv.service')} hint={translate('inv.serviceHint')}>
    <div className="grid grid-cols-2 gap-4">
      <DateInput
        aria-label="From"
        value={draft.service_from ?? ''}
        onChange={day => set({ service_from: day || null })}
      />
      <DateInput
        aria-label="To"
        min={draft.service_from ?? ''}
        value={draft.service_to ?? ''}
        onChange={day => set({ service_to: day || null })}
      />
    </div>
  </LabelledField>
)

const PAUSE = 250

/** What it comes to, as soon as there is enough to tell. The last answer stands until the next one is there. */
function usePreview(draft: Draft) {
  const { value_p, account_id, issued_on, service_from, service_to, mushak_no } = draft
  // The service period needs both dates or neither. With only the first, true === false fails and
  // no preview is asked for until the second is there.
  const isWhole = value_p && account_id && issued_on && Boolean(service_from) === Boolean(service_to)
  // As text, two equal drafts are equal, where a new object in each render would look like a
  // change. The number is trimmed, so a space typed after it asks for nothing new, and "?" stands
  // in for a blank one, so that figures can come before it is typed.
  const asked = useSettled(
    isWhole ? JSON.stringify({ ...inputOf(draft), mushak_no: mushak_no.trim() || '?' }) : '',
    PAUSE,
  )
  // Reads the request back from the settled text, not from the draft, which may have moved on
  // during the pause.
  const { data } = useLoaded(
    async () => (asked ? rpc('acc.invoice.preview', JSON.parse(asked)) : undefined),
    [asked],
    { live: false },
  )
  // An answer that is still held is hidden as soon as the draft lacks something again.
  return isWhole ? data : undefined
}

function PreviewBox({ preview, value }: { preview: InvoicePreview; value: Poisha }) {
  // The value shown is the typed one; VAT and total come from the answer. Warnings are keyed by
  // their own text, so no two may read the same.
  const { vat_bp, vat_p, total_p, deferred_p, schedule, warnings } = preview
  return (
    <div data-vexo-money="" className="rounded-md bg-surface p-4">
      <Figures
        items={[
          { label: translate('inv.value'), amount: value },
          { label: `${translate('inv.vat')} ${percentText(vat_bp)}`, amount: vat_p },
          { label: translate('inv.total'), amount: total_p, strong: true },
        ]}
      />
      {deferred_p > 0 && (
        <p className="mt-3 text-compact text-muted">
          {translate('inv.later')}: {formatMoney(deferred_p)} (
          {schedule.map(({ month }) => monthYear(month)).join(', ')})
        </p>
      )}
      {warnings.map(text => (
        <p key={text} className="mt-3 text-compact text-warn">
          {text}
        </p>
      ))}
    </div>
  )
}

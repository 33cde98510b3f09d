/*
 * Lists the payments expected in one direction and lets those who record money add one or stop
 * expecting it. The list is loaded whole and filtered here by direction and by the keys stopped on
 * this screen. Stopping hides the row through local state and leaves the remote cancel to the undo
 * toast, while adding goes through a form in a dialog. That form gathers everything into one item
 * and sends it as it stands.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { categoriesFor, hasVat, type NewOpenItem, type OpenItem } from '../../../model/money/bank-review'
import { poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { undoToast } from '../../ui/undo-toast'
import { AmountInput } from '../kit/amount-input'
import { MoneyAmount } from '../kit/money-amount'
import { useMoneyRights } from '../kit/money-section'
import { sellsWithVat, useSetup } from '../kit/use-setup'
import { VatToCome } from '../kit/vat-inside'

type Dir = OpenItem['dir']

/** Payments that aren't in the books yet; their bank lines are matched to them. */
export function ExpectedPayments({ dir }: { dir: Dir }) {
  const { data, error, reload } = useLoaded(() => rpc('acc.openitems.list'))
  const { records } = useMoneyRights()
  const [adding, setAdding] = useState(false)
  // Keys of the items stopped here. They hide a row without loading the list again, and taking a
  // key out brings the row back.
  const [stopped, setStopped] = useState<string[]>([])
  // Stays undefined until the data is there, which keeps "not loaded" apart from "nothing
  // expected" further down.
  const items = data?.items.filter(item => item.dir === dir && !stopped.includes(item.key))
  // Hands the undo toast three steps: hide the row, put it back, and cancel the item for good.
  // Only the last one leaves the browser.
  const stop = ({ key, label }: OpenItem) =>
    undoToast({
      done: `Stopped expecting ${label}`,
      // Both updates start from the latest list, not the one seen when the toast was made, so
      // stopping two items in a row and undoing one leaves the other hidden.
      hide: () => setStopped(was => [...was, key]),
      restore: () => setStopped(was => was.filter(one => one !== key)),
      run: () => rpc('acc.openitem.cancel', key),
    })
  return (
    <Section
      title={dir === 'in' ? 'Money expected in' : 'Payments expected out'}
      info="A payment not in the books yet. When its bank line arrives with the same reference or amount, Vexo matches the two."
      aside={
        records && (
          <Button variant="outline" size="sm" onClick={() => setAdding(true)}>
            {dir === 'in' ? 'Expect a payment' : 'Expect a bill'}
          </Button>
        )
      }
    >
      {!items && <NotLoaded error={error} retry={reload} rows={2} compact />}
      {items?.length === 0 && <p className="text-muted text-sm">Nothing expected.</p>}
      {items && items.length > 0 && (
        <ul className="divide-y divide-line rounded-lg border border-line bg-card">
          {items.map(item => (
            <li key={item.key} className="flex flex-wrap items-center gap-3 px-4 py-3 text-sm">
              <span className="min-w-0 grow">
                <span className="block truncate">{item.label}</span>
                <span className="block text-compact text-muted">
                  {[item.ref, item.date && `expected ${shortDate(item.date)}`].filter(Boolean).join(' · ')}
                </span>
              </span>
              <MoneyAmount p={poisha(item.remaining_p)} strong />
              {records && (
                <Button variant="ghost" size="sm" onClick={() => stop(item)}>
                  Stop expecting
                </Button>
              )}
            </li>
          ))}
        </ul>
      )}
      <FormModal
        open={adding}
        onClose={() => setAdding(false)}
        title={dir === 'in' ? 'Expect a payment' : 'Expect a bill to pay'}
        desc="Nothing posts now. When the money moves, its bank line is matched to this and posted to the account you pick."
      >
        <ExpectForm dir={dir} onClose={() => setAdding(false)} />
      </FormModal>
    </Section>
  )
}

/**
 * The direction is fixed by the section that opened the form. It sets the example texts, the
 * accounts on offer and the dir that is saved.
 */
function ExpectForm({ dir, onClose }: { dir: Dir; onClose(): void }) {
  // An amount of 0 means none entered yet: the field is then shown empty and saving is blocked. No
  // VAT rate is set at the start, so vat_bp is absent until somebody picks one.
  const [item, setItem] = useState<NewOpenItem>({
    ...{ dir, amount_p: 0, label: '', ref: '', account_id: '', expected_on: '' },
  })
  // Builds on the item of the current render, so two calls within one event would keep only the
  // second; put changes that belong together into a single call.
  const set = (part: Partial<NewOpenItem>) => setItem({ ...item, ...part })
  const { label, ref, amount_p, account_id, expected_on } = item
  const { data: setup } = useSetup()
  const saving = useSaving()
  // Saving needs an amount, an account and a label of at least two characters after trimming, so "
  // a " isn't enough. The reference and the date are optional and don't block it. Clearing the
  // amount turns it back into 0, which disables saving again. The VAT field appears only once the
  // setup has loaded, if the business sells with VAT and the picked account can have VAT in this
  // direction.
  return (
    <DialogForm
      {...saving}
      disabled={!amount_p || label.trim().length < 2 || !account_id}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.openitem.add', item),
          () => {
            // Belongs to the second function given to save, apart from the one that sends the
            // item, so the message and the closing aren't part of the request itself.
            toast.success('Saved. Its bank line will be matched to it.')
            onClose()
          },
        )
      }
    >
      <Field label="What is it?">
        <FormInput
          value={label}
          maxLength={160}
          placeholder={dir === 'in' ? 'Invoice INV-0042 to a customer' : 'Office rent for November'}
          onChange={next => set({ label: next })}
        />
      </Field>
      <Field label="Amount (৳)">
        <AmountInput
          value={amount_p ? poisha(amount_p) : undefined}
          placeholder="0.00"
          onChange={next => set({ amount_p: next ?? 0 })}
        />
      </Field>
      <Field label="Reference" optional>
        <FormInput value={ref} maxLength={60} placeholder="INV-0042" onChange={next => set({ ref: next })} />
      </Field>
      <Field label="Expected on" optional>
        <DateInput value={expected_on} onChange={next => set({ expected_on: next })} />
      </Field>
      <Field label="Posts to">
        <FormSelect
          value={account_id}
          placeholder="Pick an account"
          onChange={next => set({ account_id: next })}
          options={categoriesFor(dir, false).map(({ code, label }) => [code, `${code} ${label}`])}
        />
      </Field>
      {sellsWithVat(setup) && hasVat(account_id, dir) && (
        <VatToCome rate={item.vat_bp} onChange={vat_bp => set({ vat_bp })} />
      )}
    </DialogForm>
  )
}

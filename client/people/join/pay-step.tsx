/*
 * Asks where to pay somebody who is joining, and for their TIN. What was saved earlier fills in
 * the account, except for its number, which is only passed on as a kept value. The account is
 * checked for gaps and saved together with the TIN.
 */
import { useState } from 'react'
import { rpc } from '../../core/rpc'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { newPayoutAccount, PayoutAccountForm } from '../payouts/payout-account-form'
import type { JoinStepProps } from './joining-steps'
import { StepForm } from './step-form'
import { missingPay, savedHint } from './step-rules'

export function PayStep({ token, joiner, onBack, onSaved }: JoinStepProps) {
  const { tin: savedTin, payout: savedAccount, legalName } = joiner.saved
  // The number is split off so that it never enters the editable account. With nothing saved, both
  // parts are simply empty.
  const { number, ...kept } = savedAccount ?? {}
  // Saved values come last and win over the defaults made from the legal name.
  const [account, setAccount] = useState({ ...newPayoutAccount(legalName), ...kept })
  // Starts empty even when one is saved. The field's hint speaks for the saved one, and leaving
  // the field alone sends an empty text.
  const [tin, setTin] = useState('')
  const saving = useSaving()
  const save = () => saving.save(() => rpc('join.save', token, 2, { payout: account, tin }), onSaved)
  return (
    <StepForm {...saving} missing={missingPay(account)} onBack={onBack} onNext={save}>
      <PayoutAccountForm
        account={account}
        keptNumber={savedAccount?.method === account.method ? number : undefined}
        onChange={change => setAccount({ ...account, ...change })}
      />
      <Field
        label="TIN (optional)"
        hint={
          savedHint(savedTin) ||
          "12 digits. Needed before your first salary; add it later if you don't have one yet."
        }
      >
        <FormInput value={tin} onChange={setTin} inputMode="numeric" autoComplete="off" />
      </Field>
    </StepForm>
  )
}

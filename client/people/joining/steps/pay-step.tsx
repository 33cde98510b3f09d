import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { newPayoutAccount, PayoutAccountForm } from '../../payouts/payout-account-form'
import { StepForm } from './step-form'
import { missingPay, savedHint } from './step-rules'
import { type JoinStepProps, useJoinStep } from './use-join-step'

export function PayStep(props: JoinStepProps) {
  const { joiner, onBack } = props
  const { tin: savedTin, payout: savedAccount, legalName } = joiner.saved
  const { number, ...kept } = savedAccount ?? {}
  const { typed, change, entry, busy, error, save } = useJoinStep(2, props, {
    payout: { ...newPayoutAccount(legalName), ...kept },
    tin: '',
  })
  const { payout } = typed
  return (
    <StepForm
      busy={busy}
      error={error}
      missing={missingPay(payout)}
      onBack={onBack}
      onNext={() => save(typed)}
    >
      <PayoutAccountForm
        account={payout}
        keptNumber={savedAccount?.method === payout.method ? number : undefined}
        onChange={part => change({ payout: { ...payout, ...part } })}
      />
      <Field
        label="TIN (optional)"
        hint={
          savedHint(savedTin) ||
          "12 digits. Needed before your first salary; add it later if you don't have one yet."
        }
      >
        <FormInput {...entry('tin')} inputMode="numeric" autoComplete="off" />
      </Field>
    </StepForm>
  )
}

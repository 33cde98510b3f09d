/*
 * Asks how a joiner is paid, into a mobile wallet or a bank account, together with the holder's
 * name and an optional TIN. useJoinStep lays what is typed over the starting values built from the
 * saved answers, and the account inputs write back through one setter for the nested account. Only
 * an empty holder's name keeps the form from being sent; a saved number or TIN is shown as text
 * beside an empty input, and leaving that empty means keeping it.
 */
import type { SavedPayout } from '../../../../model/people/joining'
import { type PayoutAccount, WALLETS } from '../../../../model/people/payout'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { RadioCard } from '../../../ui/form/radio-card'
import { AccountNumberFields, newPayoutAccount } from '../../payouts/payout-account-form'
import { ChoiceField } from './choice-field'
import { StepForm } from './step-form'
import { missingPay, savedHint } from './step-rules'
import { type JoinStepProps, useJoinStep } from './use-join-step'

export function PayStep(props: JoinStepProps) {
  const { joiner, onBack } = props
  const { tin: savedTin, payout: savedAccount, legalName } = joiner.saved
  // The saved number is taken out here, so it never becomes a starting value that save would send
  // back as if it had been typed. With nothing saved, kept is simply empty.
  const { number: _masked, ...kept } = savedAccount ?? {}
  // Saved parts override the defaults of a new account, so a saved method of 'bank' opens on the
  // bank card.
  const { typed, change, entry, busy, error, save } = useJoinStep(2, props, {
    payout: { ...newPayoutAccount(legalName), ...kept },
    tin: '',
  })
  const { payout } = typed
  // change merges only the top level, so the whole account is passed each time: set({ method:
  // 'bank' }) alone would otherwise drop the holder's name. It builds on the account of this
  // render, so put fields that change together into one call.
  const set = (part: Partial<PayoutAccount>) => change({ payout: { ...payout, ...part } })
  return (
    <StepForm
      busy={busy}
      error={error}
      missing={missingPay(payout)}
      onBack={onBack}
      onNext={() => save(typed)}
    >
      {savedAccount && (
        <p className="rounded-md bg-surface px-4 py-3 text-sm">
          Saved: {placeOf(savedAccount)} {savedAccount.number}. Leave the number empty to keep it.
        </p>
      )}
      <div role="radiogroup" aria-label="Paid into" className="grid gap-3 sm:grid-cols-2">
        <RadioCard
          on={payout.method === 'mfs'}
          onClick={() => set({ method: 'mfs' })}
          title="Mobile wallet"
          desc="bKash, Nagad or Rocket"
        />
        <RadioCard
          on={payout.method === 'bank'}
          onClick={() => set({ method: 'bank' })}
          title="Bank account"
          desc="Any bank in Bangladesh"
        />
      </div>
      {payout.method === 'mfs' && (
        <ChoiceField
          label="Wallet"
          options={WALLETS}
          value={payout.mfsProvider}
          onChange={wallet => wallet && set({ mfsProvider: wallet })}
        />
      )}
      <AccountNumberFields account={payout} onChange={set} />
      <Field label="Account holder's name" hint="Must match the name on your NID, or the payment is held.">
        <FormInput value={payout.accountName} onChange={accountName => set({ accountName })} />
      </Field>
      <Field
        label="TIN"
        optional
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

/**
 * Uses || so that an empty provider or bank name also falls back to the general word.
 */
const placeOf = ({ method, mfsProvider, bank }: SavedPayout) =>
  method === 'mfs' ? mfsProvider || 'Wallet' : bank || 'Bank'

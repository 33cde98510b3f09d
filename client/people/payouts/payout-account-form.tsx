/*
 * Holds the inputs for a payout account, wallet or bank, and the blank account to start from. The
 * inputs keep no state of their own: each edit goes to `onChange`, and the caller passes the
 * updated account back in. The chosen method decides which inputs show. What was typed for the
 * other method stays in the account, so switching back and forth loses nothing.
 */
import { type PayoutAccount, WALLETS } from '../../../model/people/payout'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { NativeSelect } from '../../ui/form/native-select'
import { FORM_ENTRY } from '../../ui/input'
import { Tabs } from '../../ui/tabs'

interface PayoutAccountFormProps {
  account: PayoutAccount
  /**
   * Gets just the fields that changed, so the caller must merge them into its account and not
   * replace it. Switching to a bank, for instance, sends `{ method: 'bank' }` alone.
   */
  onChange(change: Partial<PayoutAccount>): void
}

export const PayoutAccountForm = ({ account, onChange }: PayoutAccountFormProps) => (
  <>
    <div className="grid gap-1.5">
      <span aria-hidden="true" className="font-medium text-compact">
        Paid into
      </span>
      <Tabs
        role="radiogroup"
        label="Paid into"
        stretch
        value={account.method}
        onChange={method => onChange({ method: method as PayoutAccount['method'] })}
        tabs={[
          { id: 'mfs', label: 'bKash / Nagad' },
          { id: 'bank', label: 'Bank account' },
        ]}
      />
    </div>
    {account.method === 'mfs' && (
      <Field label="Wallet">
        <NativeSelect
          className={FORM_ENTRY}
          value={account.mfsProvider}
          onChange={mfsProvider => onChange({ mfsProvider })}
        >
          {WALLETS.map(wallet => (
            <option key={wallet}>{wallet}</option>
          ))}
        </NativeSelect>
      </Field>
    )}
    <AccountNumberFields account={account} onChange={onChange} />
    <Field label="Account holder name" hint="Must match the name on the NID, or the payment is blocked.">
      <FormInput value={account.accountName} onChange={accountName => onChange({ accountName })} />
    </Field>
  </>
)

/** Where exactly the money goes, once it is known whether that is a wallet or a bank. */
export function AccountNumberFields({ account, onChange }: PayoutAccountFormProps) {
  // Makes a handler for one field, so each input can name its key: `set('branch')` called with
  // "Main" passes on `{ branch: 'Main' }`.
  const set = (key: keyof PayoutAccount) => (value: string) => onChange({ [key]: value })
  // Anything other than `mfs` falls through to the bank inputs. The wallet placeholder is one
  // digit longer for Rocket than for the other wallets.
  if (account.method === 'mfs')
    return (
      <Field label="Wallet number" hint="A personal wallet in your own name, not an agent number.">
        <FormInput
          type="tel"
          placeholder={account.mfsProvider === 'Rocket' ? '01XXXXXXXXXX' : '01XXXXXXXXX'}
          value={account.mfsNumber}
          onChange={set('mfsNumber')}
        />
      </Field>
    )
  return (
    <>
      <Field label="Bank">
        <FormInput placeholder="Bank name" value={account.bank} onChange={set('bank')} />
      </Field>
      <div className="grid grid-cols-2 gap-3">
        <Field label="Branch">
          <FormInput value={account.branch} onChange={set('branch')} />
        </Field>
        <Field label="Routing number">
          <FormInput inputMode="numeric" value={account.routing} onChange={set('routing')} />
        </Field>
      </div>
      <Field label="Account number">
        <FormInput inputMode="numeric" value={account.accountNumber} onChange={set('accountNumber')} />
      </Field>
    </>
  )
}

/**
 * Each text field starts as an empty string, so the inputs have a value from the first render. The
 * wallet starts as the first of `WALLETS`, which is also the first option in the select, so a
 * select that nobody touches still stands for a real choice.
 */
export const newPayoutAccount = (accountName = ''): PayoutAccount => ({
  method: 'mfs',
  mfsProvider: WALLETS[0],
  mfsNumber: '',
  bank: '',
  branch: '',
  routing: '',
  accountNumber: '',
  accountName,
})

/*
 * Lets people ask for their own pay to go to another account. The form starts from a blank
 * account, merges each partial change from `PayoutAccountForm` into it and sends the whole to the
 * server. The answer is a list of changes, from which the payouts on the shown profile are worked
 * out again.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { isMasked } from '../profile/profile-texts'
import { payoutsOf, useProfile } from '../profile/use-profile'
import { newPayoutAccount, PayoutAccountForm } from './payout-account-form'

/** Asks for another account; others check and approve it before any pay goes there. */
export function ChangePayoutDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Change payout account"
      desc="Checked by phone, approved by an owner, then live after 72 hours."
    >
      <ChangePayoutForm onClose={onClose} />
    </FormModal>
  )
}

function ChangePayoutForm({ onClose }: { onClose(): void }) {
  const { profile, show } = useProfile()
  const { legalName = '' } = profile.sensitive ?? {}
  // A masked legal name isn't the real text and would otherwise be sent as the account holder, so
  // the field then starts empty. The function runs on the first render only, so a profile that
  // loads again doesn't overwrite what was typed.
  const [account, setAccount] = useState(() => newPayoutAccount(isMasked(legalName) ? '' : legalName))
  const saving = useSaving()
  const send = () =>
    saving.save(
      () => rpc('people.payout.request', profile.id, account),
      changes => {
        show({ payouts: payoutsOf(profile.id, changes) })
        toast.success('Request sent. The People admin will call to check it.')
        onClose()
      },
    )
  return (
    <DialogForm {...saving} label="Send request" busyLabel="Sending…" onSave={send} onClose={onClose}>
      <PayoutAccountForm account={account} onChange={change => setAccount({ ...account, ...change })} />
    </DialogForm>
  )
}

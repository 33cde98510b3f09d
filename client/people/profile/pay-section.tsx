/*
 * Shows where a person's pay goes and steers one change of it at a time. While a payout request is
 * open, the link for a new one gives way to a note, where the person can say it is theirs or it
 * can be cancelled. The server's answer to either passes through payoutsOf to show, so the section
 * redraws from the new list.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { OPEN_PAYOUT_STATUSES, type PayoutChange } from '../../../model/people/payout'
import type { SealedDetails } from '../../../model/people/profile'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { DetailList } from '../../ui/form/detail-list'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { ChangePayoutDialog } from '../payouts/change-payout-dialog'
import { usePeople } from '../use-people'
import { ProfileSection } from './profile-section'
import { paidInto, payoutNews } from './profile-texts'
import { payoutsOf, useProfile } from './use-profile'

/** Where their pay goes, and the change of it that is under way. */
export function PaySection({ sealed }: { sealed: SealedDetails }) {
  const { profile, payouts } = useProfile()
  const [changing, setChanging] = useState(false)
  // The first request with an open status decides both the link and the note; when none is open,
  // the link is back.
  const open = payouts.find(({ status }) => OPEN_PAYOUT_STATUSES.includes(status))
  return (
    <ProfileSection
      title="Pay and payout"
      tour="profile-pay"
      action={!open && <LinkButton onClick={() => setChanging(true)}>Change payout account</LinkButton>}
    >
      <DetailList
        rows={[
          ['Paid into', paidInto(sealed)],
          ['Account name', sealed.accountName],
          ['Pay basis', profile.payBasis],
        ]}
      />
      {open && <OpenChange change={open} />}
      <ChangePayoutDialog open={changing} onClose={() => setChanging(false)} />
    </ProfileSection>
  )
}

function OpenChange({ change }: { change: PayoutChange }) {
  const { profile, isOwn, show } = useProfile()
  // Before approval cancelling is up to the person alone, so an owner who looks at somebody else's
  // request finds no button until it is approved.
  const { isOwner } = usePeople().boot
  // busy disables both buttons, so agreeing and cancelling don't run side by side.
  const { busy, step } = useStep()
  // once it's approved only an owner can keep pay from going there
  const canCancel = change.status === 'Approved' ? isOwner : isOwn
  // The question is put to the person themselves, and no longer once they have agreed or the
  // request is approved.
  const mustAgree = isOwn && !change.agreed && change.status !== 'Approved'
  const agree = () =>
    step('agree', async () => {
      show({ payouts: payoutsOf(profile.id, await rpc('people.payout.agree', change.id)) })
      toast.success('Thanks. The others go on with it.')
    })
  const cancel = async () => {
    const sure = await ask({
      title: 'Cancel this request?',
      body: isOwn
        ? 'Your payout account stays as it is. You can ask again any time.'
        : 'Their payout account stays as it is. They can ask again any time.',
      confirm: 'Cancel request',
      cancel: 'Keep it',
      tone: 'warn',
    })
    // Backing out sends nothing. The step, and with it busy, starts after the question is
    // answered.
    if (!sure) return
    await step('cancel', async () => {
      // Whoever isn't the person can cancel just as an owner and after approval, so the second
      // reason fits them. An owner who cancels their own approved request sends the first.
      const reason = isOwn ? 'Cancelled by the person' : 'Stopped by an owner'
      show({ payouts: payoutsOf(profile.id, await rpc('people.payout.cancel', change.id, reason)) })
      toast.success('Request cancelled')
    })
  }
  return (
    <div
      role="note"
      className="my-2 flex flex-wrap items-center gap-3 rounded-md bg-surface px-3 py-2.5 text-sm"
    >
      <p className="min-w-0 grow basis-60">
        {payoutNews(change)}
        {mustAgree && ` ${change.by} asked for it. Is it yours?`}
      </p>
      {mustAgree && (
        <Button size="sm" disabled={Boolean(busy)} onClick={agree}>
          Yes, it's mine
        </Button>
      )}
      {canCancel && (
        <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={cancel}>
          Cancel request
        </Button>
      )}
    </div>
  )
}

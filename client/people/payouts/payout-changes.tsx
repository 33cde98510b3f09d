/*
 * Shows the payout changes that still wait for a step and opens a review dialog for the one that
 * is clicked. Each row says what was asked, and either what the viewer can do next or whom it
 * waits for. A decision in the dialog brings back a new list, which goes up through `onChange`.
 * The list belongs to the caller, and only the change under review is kept here.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { PayoutChange } from '../../../model/people/payout'
import { DialogFor } from '../../ui/dialog-for'
import { BlockTitle } from '../../ui/form/block-title'
import { InfoTip } from '../../ui/info-tip'
import { Card } from '../../ui/layout'
import { EmptyState } from '../../ui/states'
import { JoiningListRow } from '../joining/joining-list-row'
import { usePeople } from '../use-people'
import { PayoutReviewDialog } from './payout-review-dialog'

interface PayoutChangesProps {
  changes: PayoutChange[]
  onChange(changes: PayoutChange[]): void
}

/** The new accounts that somebody still has to check or approve. */
export function PayoutChanges({ changes, onChange }: PayoutChangesProps) {
  const { isOwner } = usePeople().boot
  const [reviewing, setReviewing] = useState<PayoutChange>()
  // Changes in any other status are left out of the rows and of the count in the title.
  const waiting = changes.filter(({ status }) => status === 'Requested' || status === 'Verified')
  return (
    <section data-tour="join-payouts">
      <BlockTitle
        title="Payout account changes"
        count={waiting.length}
        info={
          <InfoTip label="How payout changes work">
            The People admin checks each change by phone, an owner approves it, and it starts 72 hours later.
          </InfoTip>
        }
      />
      {waiting.length ? (
        <Card>
          {waiting.map(change => (
            <JoiningListRow
              key={change.id}
              id={change.pid}
              name={change.name}
              sub={requestText(change)}
              {...nextStep(change, isOwner)}
              onClick={() => setReviewing(change)}
            />
          ))}
        </Card>
      ) : (
        <EmptyState compact title="No changes waiting" />
      )}
      <DialogFor value={reviewing}>
        {(change, open) => (
          <PayoutReviewDialog
            open={open}
            change={change}
            onClose={() => setReviewing(undefined)}
            onDone={changes => {
              // This `changes` is the list that came back with the decision, not the prop of the
              // same name.
              onChange(changes)
              setReviewing(undefined)
            }}
          />
        )}
      </DialogFor>
    </section>
  )
}

/** Names only show where they aren't the person's own. */
export function requestText({ name, where, accountName, by, at }: PayoutChange) {
  // A missing holder name counts the same as the person's own. The match is exact, so for the name
  // "Rina Das" an account held by "R. Das" adds "in the name of R. Das".
  const holder = accountName && accountName !== name ? ` in the name of ${accountName}` : ''
  return `New account: ${where}${holder} · asked ${shortDate(at)}${by && by !== name ? ` by ${by}` : ''}`
}

/**
 * The order of the tests matters. A checked change tells anybody but an owner that it waits for an
 * owner, even when `waits` is set. After that `waits` holds back the viewer, and only what is left
 * becomes a task: an owner who sees a `Verified` change without `waits` gets "Needs your
 * approval".
 */
function nextStep({ status, waits }: PayoutChange, isOwner: boolean) {
  if (status === 'Verified' && !isOwner) return { note: 'Waiting for an owner' }
  if (waits) return { note: 'Waiting for others' }
  return { todo: status === 'Requested' ? 'Check by phone' : 'Needs your approval' }
}

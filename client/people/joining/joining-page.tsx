/*
 * Shows who is joining to those who may invite, and a plain notice to everybody else. One load
 * brings the joiners and, for admins, the payout changes; `isWaiting` then splits the joiners, so
 * each lands in exactly one of the two lists. Rows lead to a profile or, for an admin in the
 * approval list, to a dialog. A decision or a closed invite dialog loads the data again, while a
 * payout change is written straight into the loaded data.
 */
import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { JoiningPerson } from '../../../model/people/joining'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { BlockTitle } from '../../ui/form/block-title'
import { FormError } from '../../ui/form/form-error'
import { Card } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { PayoutChanges } from '../payouts/payout-changes'
import { usePeople } from '../use-people'
import { InviteDialog } from './invite-dialog'
import { JoinerApprovalDialog } from './joiner-approval-dialog'
import { JoiningListRow } from './joining-list-row'
import { hasExpired, progressText } from './joining-words'
import { StepDots } from './step-dots'

/** Who is on their way into the company, and what waits for somebody's decision. */
export function JoiningPage() {
  // `JoiningLists` is a component of its own so that its hooks, and the load they start, run only
  // for somebody who can invite.
  if (usePeople().boot.canInvite) return <JoiningLists />
  return (
    <Page width="read">
      <PageHeader title="Joining" desc="Only managers and the People admin see joining." />
    </Page>
  )
}

function JoiningLists() {
  const { boot, reload: reloadPeople } = usePeople()
  const { data, error, reload, setData } = useJoining()
  const [inviting, setInviting] = useState(false)
  // A decision concerns both this page's lists and the people held by `usePeople`, so both are
  // fetched again. Neither is waited for.
  const changed = () => {
    void reload()
    void reloadPeople()
  }
  return (
    <Page>
      <PageHeader
        title="Joining"
        desc="Invite people, approve their details, check payout changes."
        primary={{
          icon: UserPlus,
          label: 'Invite someone',
          tour: 'join-invite',
          onClick: () => setInviting(true),
        }}
      />
      {!data && <NotLoaded error={error} retry={reload} />}
      {data && (
        <div className="grid grid-cols-1 gap-10">
          <FormError error={error} />
          <WaitingForApproval joiners={data.joiners.filter(isWaiting)} onDecided={changed} />
          {boot.isAdmin && (
            <PayoutChanges changes={data.payouts} onChange={payouts => setData({ ...data, payouts })} />
          )}
          <JoiningNow joiners={data.joiners.filter(joiner => !isWaiting(joiner))} />
        </div>
      )}
      <InviteDialog
        open={inviting}
        onClose={() => {
          // Reloads on every close, since `onClose` doesn't say whether an invite went out.
          setInviting(false)
          void reload()
        }}
      />
    </Page>
  )
}

function useJoining() {
  const { isAdmin } = usePeople().boot
  // The requests run side by side, and the load fails if either does. For somebody who isn't an
  // admin, payouts aren't asked for and an empty list takes their place, so the result keeps one
  // shape.
  const load = async () => {
    const [joiners, payouts] = await Promise.all([
      rpc('people.joining'),
      isAdmin ? rpc('people.payouts') : [],
    ])
    return { joiners, payouts }
  }
  return useLoaded(load, [], { seenAs: 'people.joining' })
}

/**
 * An offer withdrawn after the details came in leaves the status at `Submitted`. The second test
 * moves that person to the other list, where `progressText` tells of the withdrawal.
 */
const isWaiting = ({ status, calledOff }: JoiningPerson) => status === 'Submitted' && !calledOff

/**
 * For an admin a row says what is to be done and opens the dialog; for others it has no such hint,
 * gets the `peekLink` props and goes to the profile.
 */
function WaitingForApproval({ joiners, onDecided }: { joiners: JoiningPerson[]; onDecided(): void }) {
  const { isAdmin } = usePeople().boot
  const { go } = useApp()
  // The joiner being decided on, or undefined while no dialog is wanted. Only an admin's press
  // sets it.
  const [approving, setApproving] = useState<JoiningPerson>()
  const close = () => setApproving(undefined)
  return (
    <section data-tour="join-waiting">
      <BlockTitle title="Waiting for approval" count={joiners.length} />
      {joiners.length ? (
        <Card>
          {joiners.map(joiner => {
            const { id, name, title, fn, submittedAt } = joiner
            // Empty parts drop out together with their dot: no title and the function 'Sales' give
            // 'Sales', not ' · Sales'.
            const role = [title, fn].filter(Boolean).join(' · ')
            return (
              <JoiningListRow
                key={id}
                id={id}
                name={name}
                sub={`${role} · sent ${shortDate(submittedAt)}`}
                {...(isAdmin &&
                  (joiner.waits ? { note: 'Waiting for others' } : { todo: 'Needs your review' }))}
                {...(!isAdmin && peekLink('people.profile', { id }))}
                onClick={() => (isAdmin ? setApproving(joiner) : go('people.profile', { id }))}
              />
            )
          })}
        </Card>
      ) : (
        <EmptyState compact title="Nothing to approve" />
      )}
      <DialogFor value={approving}>
        {(joiner, open) => (
          <JoinerApprovalDialog
            open={open}
            joiner={joiner}
            onClose={close}
            onDecided={() => {
              // State holds the joiner object from the earlier load, which a reload doesn't
              // replace, so it is let go before the lists are refreshed.
              close()
              onDecided()
            }}
          />
        )}
      </DialogFor>
    </section>
  )
}

function JoiningNow({ joiners }: { joiners: JoiningPerson[] }) {
  const { go } = useApp()
  return (
    <section data-tour="join-now">
      <BlockTitle title="Joining now" />
      {joiners.length ? (
        <Card>
          {joiners.map(joiner => (
            <JoiningListRow
              key={joiner.id}
              id={joiner.id}
              name={joiner.name}
              sub={progressText(joiner)}
              todo={hasExpired(joiner) ? 'Invite expired: send a new link' : undefined}
              note={<StepDots step={joiner.step} />}
              {...peekLink('people.profile', { id: joiner.id })}
              onClick={() => go('people.profile', { id: joiner.id })}
            />
          ))}
        </Card>
      ) : (
        <EmptyState
          compact
          title="Nobody is joining"
          body="Invite someone and you'll see their progress here."
        />
      )}
    </section>
  )
}

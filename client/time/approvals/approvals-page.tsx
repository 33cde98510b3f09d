/*
 * Puts together the page on which a person answers what waits for them: undo requests, time
 * requests and the lists that modules bring. Three rights decide which parts appear, and a reader
 * with none of them gets an empty state. The Show choice narrows the parts further through a
 * predicate handed to WaitingLists. The time lists load in one call, and an answer in one of their
 * rows reloads them together with the time boot.
 */
import { useState } from 'react'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Section } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { ListSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { Together, useArrival } from '../../ui/together'
import { useJustMoved } from '../../ui/use-just-moved'
import { TakeBackRequests } from '../../undo'
import { PlaceChangeRow } from '../places/place-change-row'
import { useTime } from '../use-time-boot'
import { FixApprovalRow } from './fix-approval-row'
import { LeaveApprovalRow } from './leave-approval-row'
import { WaitingList } from './waiting-list'
import { WaitingLists } from './waiting-lists'

/** Everything that waits for this person's answer. */
export function ApprovalsPage() {
  const { allows } = useApp()
  const { canManage } = useTime().boot
  const boot = useAuth()?.boot
  // An owner sees undo requests without further conditions; others need a truthy `undo.mine` in
  // the boot.
  const seesUndo = boot?.me.role === 'owner' || Boolean(boot?.undo.mine)
  // Two conditions must both hold: admin access to money for this person, and `money.home` being
  // allowed in the app.
  const seesMoney = Boolean(boot && hasMoneyAccess(boot.me, 'admin')) && allows('money.home')
  const [show, setShow] = useState('all')
  // Stands below the hooks, because React needs the same hooks to run in the same order on each
  // render.
  if (!canManage && !seesUndo && !seesMoney)
    return (
      <Page width="read">
        <PageHeader title="Approvals" />
        <EmptyState
          title="Nothing to approve"
          body="Leave and attendance fixes from people who report to you show here."
        />
      </Page>
    )
  // The choice is drawn for those with both time and money; for others `show` stays 'all', which
  // hides nothing. The predicate lets a sort through when both sides agree: with 'time',
  // 'money.approval' gives false === true and is hidden, while 'notices.approval' gives false ===
  // false and stays. So whatever isn't money counts as time.
  return (
    <Page width="read">
      <PageHeader title="Approvals" desc={descriptionFor(canManage, seesMoney)} />
      {canManage && seesMoney && (
        <div data-tour="appr-show" className="mb-6">
          <Tabs role="radiogroup" label="Show" value={show} onChange={setShow} tabs={SHOWN} />
        </div>
      )}
      {seesUndo && show === 'all' && (
        <Section title="Undo requests" tour="appr-undo">
          <TakeBackRequests />
        </Section>
      )}
      <Together>
        <div className="flex flex-col">
          {canManage && show !== 'money' && <TimeApprovalLists />}
          <WaitingLists of={sort => show === 'all' || (show === 'money') === sort.startsWith('money.')} />
        </div>
      </Together>
    </Page>
  )
}

/**
 * Read while rendering, after the module has run, so it can stand below the component that uses
 * it. The ids are compared as plain strings in ApprovalsPage.
 */
const SHOWN = [
  { id: 'all', label: 'All' },
  { id: 'time', label: 'Time' },
  { id: 'money', label: 'Money' },
]

function descriptionFor(canManage: boolean, seesMoney: boolean) {
  if (canManage)
    return `Leave, attendance fixes${seesMoney ? ', money' : ''} and undo requests waiting for you.`
  return seesMoney ? 'Money and undo requests waiting for you.' : 'Undo requests waiting for an answer.'
}

function TimeApprovalLists() {
  const { reload: reloadBoot } = useTime()
  const { data, error, reload } = useLoaded(() => rpc('time.approvals'))
  // A failed load counts as arrived too, so an error isn't waited on as if it were still loading.
  useArrival(Boolean(data || error))
  // Watches the rows of the three lists as one sequence, since an answer in one list can shift the
  // lists below it. It runs before the early return, with an empty list until data is there.
  const justMoved = useJustMoved(data ? [...data.leave, ...data.fixes, ...data.homes] : [])
  // Data is looked at before the error, so an error shows here only while there is nothing to
  // list.
  if (!data)
    return error ? (
      <ErrorState compact title="Leave and attendance fixes didn't load" error={error} retry={reload} />
    ) : (
      <ListSkeleton rows={4} />
    )
  // Given to each row as `onDone`. The two reloads run side by side and nothing waits for them.
  const changed = () => {
    void reload()
    void reloadBoot()
  }
  // `contents` gives this wrapper no box of its own, so each WaitingList is laid out directly in
  // the page's flex column and its `order-last` can move it below the lists of other sorts. While
  // rows have just moved, presses are ignored, so a tap can't land on a row that slid under the
  // finger.
  return (
    <div className={`contents ${justMoved ? 'pointer-events-none' : ''}`}>
      <WaitingList title="Leave" tour="appr-leave" count={data.leave.length} empty={NO_LEAVE}>
        {data.leave.map(request => (
          <LeaveApprovalRow key={request.id} record={request} onDone={changed} />
        ))}
      </WaitingList>
      <WaitingList title="Attendance fixes" tour="appr-fixes" count={data.fixes.length} empty={NO_FIXES}>
        {data.fixes.map(fix => (
          <FixApprovalRow key={fix.id} record={fix} onDone={changed} />
        ))}
      </WaitingList>
      {data.homes.length > 0 && (
        <WaitingList title="Home and office changes" tour="appr-homes" count={data.homes.length}>
          {data.homes.map(change => (
            <PlaceChangeRow key={change.id} record={change} onDone={changed} />
          ))}
        </WaitingList>
      )}
    </div>
  )
}

const NO_LEAVE = {
  title: 'No leave to approve',
  body: 'New requests from your team show here, and you get an email.',
}
const NO_FIXES = {
  title: 'No fixes to approve',
  body: 'When someone forgets to check in or out, their request shows here.',
}

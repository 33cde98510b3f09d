/*
 * Shows one waiting notice in a list, to be answered on the spot or after opening it in full. The
 * row and its dialog each call useApproval, and both ways end in the same answered callback. That
 * callback deals with the focus and then tells the list through onDone.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { firstLine } from '../../../model/notices/notice'
import type { WaitingRowProps } from '../../core/client-module'
import { daysAgoText } from '../../core/device-dates'
import { Button } from '../../ui/button'
import { focusAfterRemove } from '../../ui/focus-restore'
import { OutsideText } from '../../ui/outside-text'
import { UrgentPill } from '../kit/notice-badges'
import { NoticeByline } from '../kit/notice-byline'
import { NoticeKindIcon } from '../kit/notice-kind-icon'
import { ApprovalDialog } from './approval-dialog'
import { askText, audienceLine } from './approval-texts'
import { useApproval } from './use-approval'

/** A notice that waits for an owner; its title opens all of it. */
export function NoticeApprovalRow({ record: notice, onDone }: WaitingRowProps<'notices.approval'>) {
  const { id, kind, level, title, body, createdAt } = notice
  // Tells whether the dialog is open, not whether the notice was ever read: closing sets it back
  // to false.
  const [isRead, setRead] = useState(false)
  // The focus is handled before onDone, while the row is still in the list. The id is the one on
  // the title button's data-focus, so the two must stay the same.
  const answered = () => {
    focusAfterRemove(id)
    onDone()
  }
  // This busy value covers the buttons in the row only; the dialog has its own from a separate
  // call. The decline dialog returned here belongs to the row's Decline button.
  const { busy, approve, decline, declineDialog } = useApproval(notice, answered)
  return (
    <li
      data-item=""
      className="flex flex-wrap items-start gap-3 border-line border-t px-4 py-4 first:border-t-0 sm:gap-4"
    >
      <NoticeKindIcon kind={kind} urgent={level === 'urgent'} />
      <div className="min-w-0 flex-1 basis-52 text-sm">
        <NoticeByline notice={notice} more={`Sent ${daysAgoText(createdAt)}`} />
        <button
          type="button"
          data-focus={id}
          onClick={() => setRead(true)}
          className="text-left font-semibold text-reading underline-offset-4 hover:underline"
        >
          <OutsideText>{title}</OutsideText>
        </button>
        <p data-vexo-outside="" className="line-clamp-2 text-muted">
          {firstLine(body)}
        </p>
        <p className="mt-1.5 flex flex-wrap items-center gap-x-2 gap-y-1 text-compact text-muted">
          {level === 'urgent' && <UrgentPill />}
          {audienceLine(notice)} · {askText(notice)}
        </p>
      </div>
      <div className="flex gap-2 max-sm:w-full max-sm:*:h-10 max-sm:*:grow">
        <Button variant="outline" size="sm" disabled={busy} onClick={decline}>
          Decline<span className="sr-only">: {title}</span>
        </Button>
        <Button size="sm" disabled={busy} onClick={approve}>
          <Check />
          Approve<span className="sr-only">: {title}</span>
        </Button>
      </div>
      <ApprovalDialog notice={notice} open={isRead} onClose={() => setRead(false)} onAnswered={answered} />
      {declineDialog}
    </li>
  )
}

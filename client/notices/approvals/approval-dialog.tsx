/*
 * Shows a waiting notice in full, with the buttons to approve or decline it. The wording depends
 * on whether the notice is new or already live and asking for a later end, which pendingEnd tells.
 * The answering itself is left to useApproval, whose callback closes this dialog and then informs
 * the opener.
 */
import { Check } from 'lucide-react'
import type { SentNotice } from '../../../model/notices/notice'
import { daysAgoText, ownDateTime, ownDay } from '../../core/device-dates'
import { Button } from '../../ui/button'
import { NoticeStatusBadge, UrgentPill } from '../kit/notice-badges'
import { NoticeDialog } from '../kit/notice-dialog'
import { askText, audienceLine } from './approval-texts'
import { useApproval } from './use-approval'

interface ApprovalDialogProps {
  notice: SentNotice
  open: boolean
  onClose(): void
  onAnswered(): void
}

/** A notice as an owner reads it before anybody else does. */
export function ApprovalDialog({ notice, open, onClose, onAnswered }: ApprovalDialogProps) {
  const { level, createdAt, ackBy, startsAt, endsAt, pendingEnd, dayOff } = notice
  // The dialog closes before onAnswered runs, because the opener may then take away the row that
  // this dialog is rendered in.
  const { busy, approve, decline, declineDialog } = useApproval(notice, () => {
    onClose()
    onAnswered()
  })
  // A start still to come is named first, even when pendingEnd is set. A start that has passed
  // means live since then for an extension, but for a new notice it means that approval itself
  // sets it going.
  const start =
    Date.parse(startsAt) > Date.now()
      ? `starts ${ownDateTime(startsAt)}`
      : pendingEnd
        ? `live since ${ownDateTime(startsAt)}`
        : 'goes live when you approve'
  // The decline dialog is a sibling of the notice dialog, not a part of its content. The date to
  // acknowledge by is left out for an extension, as askText then speaks of the new end instead.
  return (
    <>
      <NoticeDialog
        notice={notice}
        open={open}
        onClose={onClose}
        meta={`Sent for approval ${daysAgoText(createdAt)}`}
        pills={
          <>
            {level === 'urgent' && <UrgentPill />}
            <NoticeStatusBadge s="pending" />
          </>
        }
        lead={
          <div className="rounded-lg bg-surface px-4 py-3 text-sm">
            <p className="font-medium">{audienceLine(notice)}</p>
            <p className="text-muted">
              {askText(notice)}
              {ackBy && !pendingEnd && ` by ${ownDay(ackBy)}`} · {start} · shows until {ownDateTime(endsAt)}
            </p>
          </div>
        }
        note={
          pendingEnd
            ? 'Declined, it stays live until the end it has.'
            : `Nobody sees it until it's approved. Declined, only the sender sees your reason${dayOff && `, and ${ownDay(dayOff)} stays a day off`}.`
        }
        footer={
          <>
            <Button variant="outline" disabled={busy} onClick={decline}>
              Decline
            </Button>
            <Button disabled={busy} onClick={approve}>
              <Check />
              {busy ? 'Approving…' : 'Approve'}
            </Button>
          </>
        }
      />
      {declineDialog}
    </>
  )
}

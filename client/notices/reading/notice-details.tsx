/*
 * Shows one notice in full in a dialog, with its deadline, how long it is shown and the button for
 * what it still asks. Opening a notice that was unread also tells the server so and queues a
 * refresh of the lists. The action runs through useAcknowledge, which is handed `onClose`, so an
 * acknowledgement closes the dialog once the server has answered.
 */
import { Check, PenLine } from 'lucide-react'
import { useEffect } from 'react'
import type { ReadNotice } from '../../../model/notices/notice'
import { queueAreas } from '../../core/changed-areas'
import { ownDateTime, ownDay } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { isOverdue } from '../kit/due-text'
import { NoticeStatusBadge, UrgentPill } from '../kit/notice-badges'
import { NoticeDialog } from '../kit/notice-dialog'
import { useAcknowledge } from './use-acknowledge'

interface NoticeDetailsProps {
  notice: ReadNotice
  open: boolean
  onClose(): void
}

/** A notice as its reader opens it. */
export function NoticeDetails({ notice, open, onClose }: NoticeDetailsProps) {
  const { id, level, status, startsAt, endsAt, ackBy, needsSign, signed, acked } = notice
  const isToSign = status === 'to_sign'
  const isLate = isOverdue(notice)
  // `onClose` runs after the call has succeeded; a call that throws never gets that far, and the
  // dialog stays up.
  const { busy, acknowledge } = useAcknowledge(onClose)
  // Goes by the notice as the list delivered it. One that was opened before sends nothing, so
  // looking at it again doesn't stir the lists.
  const isNew = !notice.opened
  // to read it leaves the mark that it was opened, of which the lists don't hear
  useEffect(() => {
    // The answer itself isn't used, as the notice is already at hand. A failure passes silently,
    // since reading doesn't depend on it.
    if (isNew)
      rpc('notices.get', id).then(
        () => queueAreas(['notices']),
        () => {},
      )
  }, [id, isNew])
  // The deadline needs an open notice and an `ackBy` that isn't ''. Its verb goes by `needsSign`,
  // the button's by `status`, so the two can differ: a notice that needs a signature but isn't yet
  // 'to_sign' reads 'Sign by' above an Acknowledge button.
  return (
    <NoticeDialog
      notice={notice}
      open={open}
      onClose={onClose}
      meta={ownDateTime(startsAt)}
      pills={
        <>
          {level === 'urgent' && <UrgentPill />}
          <NoticeStatusBadge s={status} />
        </>
      }
      due={
        notice.open &&
        ackBy && (
          <>
            {needsSign ? 'Sign' : 'Acknowledge'} by{' '}
            <b className={isLate ? 'font-medium text-warn' : 'font-medium'}>{ownDay(ackBy)}</b>
            {isLate && ' · overdue'}
          </>
        )
      }
      note={`Shown until ${ownDateTime(endsAt)}`}
      footer={
        <>
          {acked && !notice.open && (
            <p className="mr-auto flex items-center gap-1.5 self-center text-good text-sm">
              <Check className="size-4" aria-hidden="true" /> {signed ? 'Signed' : 'Acknowledged'}
            </p>
          )}
          <Button variant="outline" onClick={onClose}>
            Close
          </Button>
          {notice.open && (
            <Button
              disabled={Boolean(busy)}
              onClick={() => {
                // With a signId, acknowledge goes straight to the signing page and never calls
                // `onClose`, so the dialog has to be closed here first.
                if (isToSign) onClose()
                void acknowledge(notice)
              }}
            >
              {isToSign ? <PenLine /> : <Check />}
              {isToSign ? 'Sign' : busy ? 'Acknowledging…' : 'Acknowledge'}
            </Button>
          )}
        </>
      }
    />
  )
}

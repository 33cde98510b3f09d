import { Check, PenLine } from 'lucide-react'
import { useEffect } from 'react'
import type { ReadNotice } from '../../../model/notices/notice'
import { noticeDateTime, noticeDay } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { NoticeStatusBadge, UrgentBadge } from '../../ui/notice-badges'
import { NoticeDialog } from '../kit/notice-dialog'
import { useAcknowledge } from './use-acknowledge'

interface NoticeDetailsProps {
  notice: ReadNotice
  open: boolean
  onClose(): void
  /** it was read or answered */
  onChanged(): void
}

/** A notice as its reader opens it. */
export function NoticeDetails({ notice, open, onClose, onChanged }: NoticeDetailsProps) {
  const { id, level, status, startsAt, endsAt, ackBy, needsSign, signed, acked } = notice
  const isToSign = status === 'to_sign'
  const { busy, acknowledge } = useAcknowledge(() => {
    onChanged()
    onClose()
  })
  // to read it leaves the mark that it was opened
  useEffect(() => {
    rpc('notices.get', id).catch(() => {})
  }, [id])
  const close = () => {
    if (!notice.opened) onChanged()
    onClose()
  }
  return (
    <NoticeDialog
      notice={notice}
      open={open}
      onClose={close}
      meta={noticeDateTime(startsAt)}
      pills={
        <>
          {level === 'urgent' && <UrgentBadge />}
          <NoticeStatusBadge s={status} />
        </>
      }
      due={
        notice.open &&
        ackBy && (
          <>
            {needsSign ? 'Sign' : 'Acknowledge'} by{' '}
            <b className={status === 'overdue' ? 'font-medium text-warn' : 'font-medium'}>
              {noticeDay(ackBy)}
            </b>
            {status === 'overdue' && ' · overdue'}
          </>
        )
      }
      note={`Shown until ${noticeDateTime(endsAt)}`}
      footer={
        <>
          {acked && !notice.open && (
            <p className="mr-auto flex items-center gap-1.5 self-center text-good text-sm">
              <Check className="size-4" aria-hidden="true" /> {signed ? 'Signed' : 'Acknowledged'}
            </p>
          )}
          <Button variant="outline" onClick={close}>
            Close
          </Button>
          {notice.open && (
            <Button
              disabled={Boolean(busy)}
              onClick={() => {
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

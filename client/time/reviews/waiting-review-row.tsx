/*
 * Shows one unsettled review as a list row and opens its dialog from within the same list item.
 * Just the id goes to the dialog, and the list's onDone serves as its change handler.
 */
import { useState } from 'react'
import { reviewedTimeText } from '../../../model/time/reviews'
import type { WaitingRowProps } from '../../core/client-module'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Row } from '../../ui/layout'
import { ReviewDialog } from './review-dialog'
import { REVIEW_STATE_LABELS } from './review-words'

/** A day, week or month that broke a rule and isn't settled; it opens over the list. */
export function WaitingReviewRow({ record, onDone, onHold }: WaitingRowProps<'time.review'>) {
  const { id, personId, name, status, reason } = record
  const [isOpen, setOpen] = useState(false)
  // Opening and closing both go through here so that onHold, where given, hears true and then
  // false. Calling setOpen directly would leave the list uninformed.
  const open = (isOpen: boolean) => {
    setOpen(isOpen)
    onHold?.(isOpen)
  }
  return (
    <li className="border-line border-t first:border-t-0">
      <Row onClick={() => open(true)}>
        <Avatar id={personId} name={name} size={32} className="self-start" />
        <span className="num min-w-0 grow text-sm">
          <span className="font-medium">{name}</span> · {reviewedTimeText(record)}
          <span className="mt-0.5 block text-compact text-muted">{reason}</span>
        </span>
        <Badge tone={status === 'asked' ? 'neutral' : 'warn'}>{REVIEW_STATE_LABELS[status]}</Badge>
      </Row>
      {isOpen && <ReviewDialog id={id} onClose={() => open(false)} onChanged={onDone} />}
    </li>
  )
}

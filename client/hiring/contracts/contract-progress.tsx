/*
 * Draws the road from sent to signed as a list of three steps, each with a tick and its time or
 * the words "Not yet". Times come from the first contract alone, while the last step is done only
 * when `isSigned` says that the whole set is.
 */
import { Check } from 'lucide-react'
import type { ApplicantContract } from '../../../model/hiring/contracts'
import { ownDateTime } from '../../core/device-dates'
import { mergeClasses } from '../../ui/merge-classes'

interface ContractProgressProps {
  first: ApplicantContract
  count: number
  /** all of them are */
  isSigned: boolean
}

export function ContractProgress({ first, count, isSigned }: ContractProgressProps) {
  const { sentAt, viewedAt, acceptedAt, status } = first
  // With `count` 2, the first contract accepted and `isSigned` false, the last step reads "All 2
  // accepted and signed" with "Not yet", although `acceptedAt` has a value. An accepted contract
  // counts as opened even where no `viewedAt` was recorded; its time then stays blank.
  const steps = [
    { label: 'Sent', at: sentAt, isDone: true },
    { label: 'Opened', at: viewedAt, isDone: Boolean(viewedAt) || status === 'accepted' },
    {
      label: count > 1 ? `All ${count} accepted and signed` : 'Accepted and signed',
      at: acceptedAt,
      isDone: isSigned,
    },
  ]
  return (
    <ol className="grid gap-2 text-sm">
      {steps.map(({ label, at, isDone }) => (
        <li key={label} className="flex items-center gap-3">
          <span
            className={mergeClasses(
              'grid size-5 shrink-0 place-items-center rounded-full border border-line-strong',
              isDone && 'border-good bg-good-soft text-good',
            )}
          >
            {isDone && <Check aria-label="Done" className="size-3.5" />}
          </span>
          <span className="grow">{label}</span>
          <span className="text-compact text-muted">{isDone ? at && ownDateTime(at) : 'Not yet'}</span>
        </li>
      ))}
    </ol>
  )
}

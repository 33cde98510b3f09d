/*
 * Puts a requested deduction into the shared approval row, which gets the words and the service
 * calls for approving, undoing and declining. The row's own text names the person, the amount, the
 * day, the reason and who asked.
 */
import { shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { firstName, givenName } from '../../../model/names'
import type { WaitingRowProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { OutsideText } from '../../ui/outside-text'
import { ApprovalRow } from '../approvals/approval-row'

/** Time that a manager wants to take off somebody's day. */
export function WaitingDeductionRow({ record, onDone }: WaitingRowProps<'time.deduction'>) {
  const { id, name, day, minutes, wholeDay, reason, requestedBy } = record
  // Used where the request is described; the message after approving leaves out the whole-day
  // note.
  const amount = `${durationText(minutes)}${wholeDay ? ' (whole day)' : ''}`
  // Approval is sent with the undo option, unlike on the deduction card, because this row also
  // hands over an undo for the same id.
  return (
    <ApprovalRow
      name={name}
      approved={`${durationText(minutes)} taken off ${givenName(name)}'s hours.`}
      approve={() => rpc('time.deductions.approve', id, { undo: true })}
      undo={() => rpc('time.deductions.undo', id)}
      decline={{
        title: `Leave ${firstName(name)}'s hours as they are?`,
        what: `${amount} off ${shortDay(day, true)} · “${reason}”`,
        placeholder: 'She made the time up on Thursday.',
        // The reason typed on declining goes along, and the card later shows it after the
        // decision.
        run: why => rpc('time.deductions.decline', id, why),
      }}
      onDone={onDone}
    >
      <p>
        <span className="font-medium">{name}</span> · {amount} off {shortDay(day, true)}
      </p>
      <p className="mt-0.5 text-compact text-muted">
        <OutsideText>“{reason}”</OutsideText> · asked by {requestedBy}
      </p>
    </ApprovalRow>
  )
}

/*
 * Shows one attendance fix request as an ApprovalRow, with the calls that approve, undo or decline
 * it. Both decisions go through `time.fix.decide` and differ in the verdict and the reason sent.
 * The day and the asked times are written twice, once in the row and once in the decline dialog.
 */
import { shortDay } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { WaitingRowProps } from '../../core/client-module'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { OutsideText } from '../../ui/outside-text'
import { ApprovalRow } from './approval-row'

/** A wish to set a day's times right. */
export function FixApprovalRow({ record, onDone }: WaitingRowProps<'time.fix'>) {
  // `in` is a reserved word and can't name a variable, hence `came`. Either time may be empty; the
  // filter then drops it, so no stray dot is left between the parts.
  const { id, name, day, in: came, out, reason } = record
  return (
    <ApprovalRow
      name={name}
      approved={`${firstName(name)}'s day is fixed.`}
      approve={() => rpc('time.fix.decide', id, 'approve', '', { undo: true })}
      undo={() => rpc('time.fix.undo', id)}
      decline={{
        title: `Decline ${firstName(name)}'s attendance fix?`,
        what: [shortDay(day, true), came && `in ${onClock(came)}`, out && `out ${onClock(out)}`]
          .filter(Boolean)
          .join(' · '),
        placeholder: 'The gate log shows you came in at 10:40.',
        // The typed reason goes along here, where approving sends an empty one.
        run: why => rpc('time.fix.decide', id, 'reject', why),
      }}
      onDone={onDone}
    >
      <p>
        <span className="font-medium">{name}</span> · {shortDay(day, true)}
      </p>
      <p className="mt-0.5 text-compact text-muted">
        {[came && `In ${onClock(came)}`, out && `Out ${onClock(out)}`].filter(Boolean).join(' · ')}
        {reason && <OutsideText> · “{reason}”</OutsideText>}
      </p>
    </ApprovalRow>
  )
}

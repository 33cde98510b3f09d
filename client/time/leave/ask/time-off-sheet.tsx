/*
 * Puts the time off form in a dialog and takes care of what follows once it is sent. The same
 * dialog serves one's own request and leave recorded for somebody else; forPerson decides the
 * wording and is passed on to the form.
 */
import { toast } from 'sonner'
import type { TimePerson } from '../../../../model/time/leave-request'
import { FormModal } from '../../../ui/form/form-modal'
import { useTimeBoot } from '../../use-time-boot'
import { TimeOffForm } from './time-off-form'

interface TimeOffSheetProps {
  open: boolean
  onClose(): void
  /** records leave that was agreed with this person */
  forPerson?: TimePerson
  /** the first day to propose */
  startDay?: string
  onDone?(): void
}

/** The one way in which leave comes into the system. */
export function TimeOffSheet({ open, onClose, forPerson, startDay, onDone }: TimeOffSheetProps) {
  const { reload } = useTimeBoot()
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      title={forPerson ? `Record leave for ${forPerson.name}` : 'Ask for time off'}
      desc={
        forPerson
          ? "It's approved straight away and they're told."
          : "Your manager gets it at once. You'll hear back here and by email."
      }
    >
      <TimeOffForm
        forPerson={forPerson}
        startDay={startDay}
        onClose={onClose}
        onSent={status => {
          // The status that came back picks the message, since one's own request may be approved
          // at once or still have to wait.
          if (status !== 'approved') toast.success("Sent. You'll hear back here and by email.")
          else toast.success(forPerson ? `Recorded for ${forPerson.name}.` : 'Approved. Enjoy your time off.')
          // The dialog closes without waiting for the shared record to reload. The caller's onDone
          // runs right after that reload has begun, so it can't count on fresh balances.
          onClose()
          void reload()
          onDone?.()
        }}
      />
    </FormModal>
  )
}

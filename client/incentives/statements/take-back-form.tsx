/*
 * Tells what taking back a payment will do, then asks for a reason and sends it over rpc with the
 * month and the person's id.
 */
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { ReasonForm } from '../../ui/form/reason-form'
import type { PaymentStepProps } from './month-step'

export const TakeBackForm = ({ month: { month }, person, onClose, onDone }: PaymentStepProps) => (
  <>
    <ul className="grid list-disc gap-1.5 pl-5 text-sm">
      <li>The statement goes back to approved, ready to mark paid again.</li>
      <li>Money's books reverse the payment entry. Both entries stay.</li>
      <li>{firstName(person.name)} is told, with your reason.</li>
    </ul>
    <ReasonForm
      label="Take it back"
      busyLabel="Taking it back…"
      cancel="Keep it"
      destructive
      hint="Kept in the activity log."
      placeholder="e.g. I sent it to Rahim Uddin, and marked Rahim Ullah"
      run={reason => rpc('inc.unpaid', month, person.id, reason)}
      onClose={onClose}
      onDone={approved => {
        // What the server answered goes to onDone as it came, and the toast repeats the first
        // point of the list above: the statement is approved again.
        onDone(approved)
        toast.success('Taken back. The statement is approved again.')
      }}
    />
  </>
)

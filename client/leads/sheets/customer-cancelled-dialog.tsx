/*
 * Records that a customer has stopped paying, with a reason, an optional remark and a date. The
 * drawer is drawn only when there is a lead, and the form inside it keeps its answers in one
 * object. On each render those answers are checked for a problem, whose text both disables the
 * save button and is shown beside it. A successful save closes the drawer, reloads the leads and
 * offers an undo that uses the token from the server's answer.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { isoDate } from '../../../model/dates'
import type { Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { nowBd } from '../../core/bd-clock'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { errorMessage } from '../../ui/form/error-message'
import { Field } from '../../ui/form/field'
import { useSaving } from '../../ui/form/use-saving'
import { TextArea } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'
import { useLeads } from '../data/leads-data'
import { LeadAnswerCard } from '../kit/lead-answer-card'
import { LeadDrawer } from '../kit/lead-drawer'
import { LeadPickLabel } from '../kit/lead-pick-label'
import type { SheetProps } from './sheet-props'

/**
 * The key is both the label on the card and the reason sent to the server. 'Other' is also
 * compared by name in the check and in the field's label, so renaming it means changing those too.
 */
const CANCEL_REASONS = {
  'Too expensive': 'Price was the problem',
  'Not using it': "Bought it but didn't use it enough",
  'Moved to competitor': 'Went with someone else',
  'Business closed': 'Closed or paused',
  'Payment issue': "Couldn't or didn't pay",
  Other: 'Write the reason',
}

interface CustomerCancelledDialogProps extends SheetProps {
  /**
   * While this is undefined nothing is drawn, so the form and its hooks can count on having a
   * lead.
   */
  lead: Lead | undefined
}

/** A customer stopped paying. */
export const CustomerCancelledDialog = ({ lead, open, onClose }: CustomerCancelledDialogProps) =>
  lead && (
    <LeadDrawer
      open={open}
      onClose={onClose}
      kicker={`${lead.name}, ${lead.plan || 'customer'}`}
      title="Customer cancelled"
      label="Customer cancelled"
      desc="They stop counting as a paying customer. If they cancel soon after paying, the commission on them is taken back."
    >
      <CancelledForm lead={lead} onClose={onClose} />
    </LeadDrawer>
  )

interface Cancelled {
  reason: string
  text: string
  on: string
}

/** What keeps it from being saved, if anything. */
function cancelledProblem({ reason, text, on }: Cancelled, paidOn: string, today: string) {
  // The first problem found is the one shown, so the order follows the form: the reason, then its
  // text, then the date. An empty string means it can be saved.
  if (!reason) return 'Pick why they cancelled'
  if (reason === 'Other' && !text.trim()) return 'Write the reason'
  // Dates in year-month-day form sort as plain text, so no parsing is needed: '2024-03-09' is
  // before '2024-03-10'. An empty paidOn is before every date and so rules none out.
  if (on < paidOn) return 'The date is before they first paid'
  return on > today ? "The date can't be in the future" : ''
}

function CancelledForm({ lead, onClose }: { lead: Lead; onClose(): void }) {
  const { reload } = useLeads()
  const { busy, error, save } = useSaving()
  const today = isoDate(nowBd())
  // Keeps the ten characters of the date and cuts off a time after it, as '2024-03-10 14:05' would
  // sort after '2024-03-10' and refuse a cancellation on the day of payment.
  const paidOn = lead.paidOn.slice(0, 10)
  const [said, setSaid] = useState<Cancelled>({ reason: '', text: '', on: today })
  const { reason } = said
  // A cleared date field counts as today, both in the check and in what is sent, though the field
  // itself stays empty.
  const on = said.on || today
  const text = said.text.trim()
  const problem = cancelledProblem({ ...said, on }, paidOn, today)
  const fn = firstName(lead.name)

  // Runs from the toast, after the drawer has closed, so a failure is told in a toast too and not
  // in the form.
  const undo = async (token: string) => {
    try {
      await rpc('legacy:apiUndo', token)
      toast.success(`Undone. ${fn} is a customer again.`)
      void reload()
    } catch (failure) {
      toast.error(`Could not undo: ${errorMessage(failure)}`)
    }
  }
  // The text key is left out altogether when the remark is blank. The second function handles the
  // server's answer, and the undo token is taken from there.
  const submit = () =>
    save(
      () => rpc('leads.cancel', lead.id, { reason, on, ...(text && { text }) }),
      answer => {
        // The toast stays for ten seconds, which is how long the undo can be reached from here.
        toast.success(`${fn} is marked as cancelled.`, {
          duration: 10_000,
          action: { label: 'Undo', onClick: () => void undo(answer.undo) },
        })
        onClose()
        void reload()
      },
    )

  return (
    <DialogForm
      destructive
      busy={busy}
      error={error}
      disabled={problem !== ''}
      label="Mark cancelled"
      aside={
        <span className="mr-auto self-center text-compact text-muted max-sm:order-last max-sm:mr-0">
          {problem || 'Ready to save'}
        </span>
      }
      onSave={submit}
      onClose={onClose}
    >
      <div>
        <LeadPickLabel>Why did they cancel?</LeadPickLabel>
        <div role="radiogroup" aria-label="Why did they cancel?" className="grid gap-2">
          {Object.entries(CANCEL_REASONS).map(([label, hint]) => (
            <LeadAnswerCard
              key={label}
              on={label === reason}
              label={label}
              hint={hint}
              onClick={() => setSaid({ ...said, reason: label })}
            />
          ))}
        </div>
      </div>
      {reason && (
        <Field label={reason === 'Other' ? 'Reason' : 'Anything to add? (optional)'}>
          <TextArea
            rows={2}
            placeholder="What they said"
            value={said.text}
            onChange={event => setSaid({ ...said, text: event.target.value })}
          />
        </Field>
      )}
      <Field label="Cancelled on">
        <DateInput value={said.on} min={paidOn} max={today} onChange={day => setSaid({ ...said, on: day })} />
      </Field>
    </DialogForm>
  )
}

/*
 * Picks the dialog for a step and puts the matching form in it. The kind of step decides title,
 * description and form, while the month and both callbacks pass through unchanged. The forms do
 * the saving; this part only words the question.
 */
import { monthYear } from '../../../model/dates'
import type { IncentiveMonth } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import { firstName } from '../../../model/names'
import { FormModal } from '../../ui/form/form-modal'
import { ApproveForm } from './approve-form'
import { MarkPaidForm } from './mark-paid-form'
import type { MonthStep } from './month-step'
import { ReopenForm } from './reopen-form'
import { TakeBackForm } from './take-back-form'

interface MonthStepDialogProps {
  step: MonthStep
  month: IncentiveMonth
  open: boolean
  onClose(): void
  /**
   * Called with the month as it stands after the step, not with the one passed in.
   */
  onDone(month: IncentiveMonth): void
}

/** Asks once more before a month is approved or opened again, and before somebody counts as paid or no longer does. */
export function MonthStepDialog({ step, open, ...form }: MonthStepDialogProps) {
  // `form` is what remains without `step` and `open`: the month and the two callbacks, which is
  // what each form is spread with.
  const { month, onClose } = form
  const name = monthYear(month.month)
  if (step.kind === 'approve')
    return (
      <FormModal
        open={open}
        onClose={onClose}
        title={`Approve ${name}?`}
        desc="Each statement is saved exactly as it is now and locked. Later fixes go into the next month as adjustments."
      >
        <ApproveForm {...form} />
      </FormModal>
    )
  if (step.kind === 'reopen')
    return (
      <FormModal
        open={open}
        onClose={onClose}
        title={`Reopen ${name}?`}
        desc="Only possible if nobody has been paid yet. The numbers will be worked out again from today's data."
      >
        <ReopenForm {...form} />
      </FormModal>
    )
  // Only the paid and unpaid steps carry a person. The two returns above rule out the others, so
  // this line can't move before them.
  const { person } = step
  // Ends with its own full stop because the take-back description adds a sentence after it.
  const amount = `${formatTaka(person.total)} for ${name}.`
  return step.kind === 'paid' ? (
    <FormModal open={open} onClose={onClose} title={`Mark ${firstName(person.name)} paid`} desc={amount}>
      <MarkPaidForm {...form} person={person} />
    </FormModal>
  ) : (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Take back “paid” for ${firstName(person.name)}?`}
      desc={`${amount} Use this when it was marked paid by mistake.`}
    >
      <TakeBackForm {...form} person={person} />
    </FormModal>
  )
}

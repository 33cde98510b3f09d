/*
 * Lets someone answer a question about a statement, with an optional correction in money. The
 * answer and the correction go out in one call, and sending stays disabled while the answer is
 * blank or just spaces. Once it is saved the form closes, tells its parent and shows a toast.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { CorrectionAmount } from '../correction-amount'

interface AnswerFormProps {
  /** its id */
  question: string
  onClose(): void
  onAnswered(): void
}

export function AnswerForm({ question, onClose, onAnswered }: AnswerFormProps) {
  const [answer, setAnswer] = useState('')
  // Null means no correction. The amount arrives with its sign already applied, so taking off 250
  // is held as -250.
  const [adjustment, setAdjustment] = useState<number | null>(null)
  const saving = useSaving()
  const send = () =>
    saving.save(
      () => rpc('inc.dispute.resolve', question, { answer, adjustment }),
      () => {
        onClose()
        onAnswered()
        toast.success("Answered. They've been told.")
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Send answer"
      busyLabel="Sending…"
      disabled={!answer.trim()}
      onSave={send}
      onClose={onClose}
    >
      <Field label="Answer" hint="Say which rule applies, so the same question doesn't come back.">
        <FormTextArea rows={4} maxLength={2000} value={answer} onChange={setAnswer} />
      </Field>
      <Field label="Correction" hint="Optional. Added to the next month that isn't approved yet.">
        <CorrectionAmount onChange={setAdjustment} />
      </Field>
    </DialogForm>
  )
}

/*
 * Sends a question about a statement, or about one line of it. The call returns the statement as
 * it stands afterwards, and that goes to `onAsked`, so the page can show the new question without
 * another load. Blank text can't be sent.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { IncentiveStatement } from '../../../model/incentives/statement'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'

interface AskFormProps {
  statement: IncentiveStatement
  /** empty for the whole statement */
  line: string
  onClose(): void
  onAsked(statement: IncentiveStatement): void
}

/**
 * `id` is the person whose statement this is. Together with `month` it tells the service which
 * statement is meant.
 */
export function AskForm({ statement: { id, month }, line, onClose, onAsked }: AskFormProps) {
  const [question, setQuestion] = useState('')
  const saving = useSaving()
  const send = () =>
    saving.save(
      () => rpc('inc.dispute.raise', month, id, line, question),
      statement => {
        // Runs only with a returned statement in hand; the form closes before the page swaps in
        // the new one.
        onClose()
        onAsked(statement)
        toast.success("Sent. You'll be notified when it's answered.")
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Send"
      busyLabel="Sending…"
      disabled={!question.trim()}
      onSave={send}
      onClose={onClose}
    >
      <Field label="Your question">
        <FormTextArea
          rows={4}
          maxLength={2000}
          value={question}
          onChange={setQuestion}
          placeholder="e.g. A customer paid in October but isn't on my statement"
        />
      </Field>
    </DialogForm>
  )
}

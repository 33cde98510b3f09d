/*
 * Asks for a reason and withdraws the document that the reference names. The typed reason lives
 * here, while the explanation, the placeholder and what follows come from the parent. Submitting
 * sends the reason through save, and onWithdrawn is handed over as the step after it; onKeep backs
 * out without a call.
 */
import { type ReactNode, useState } from 'react'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'

interface WithdrawFormProps {
  reference: string
  placeholder: string
  onKeep(): void
  onWithdrawn(): void
  /** what withdrawing does */
  children: ReactNode
}

export function WithdrawForm({ reference, placeholder, onKeep, onWithdrawn, children }: WithdrawFormProps) {
  const [reason, setReason] = useState('')
  const { busy, error, save } = useSaving()
  return (
    <form
      noValidate
      className="grid gap-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault()
        // Repeats the conditions of the submit button, so a submit that reaches the form in
        // another way is held to them too. The reason is sent without the spaces around it.
        if (isReason(reason) && !busy)
          void save(() => rpc('docs.revoke', reference, reason.trim()), onWithdrawn)
      }}
    >
      <p className="text-sm">{children}</p>
      <Field label="Why">
        <FormTextArea
          rows={2}
          autoFocus
          maxLength={1000}
          placeholder={placeholder}
          value={reason}
          onChange={setReason}
        />
      </Field>
      <DialogFooter error={error}>
        <Button variant="outline" disabled={busy} onClick={onKeep}>
          Keep it
        </Button>
        <Button type="submit" variant="destructive" disabled={busy || !isReason(reason)}>
          Withdraw {reference}
        </Button>
      </DialogFooter>
    </form>
  )
}

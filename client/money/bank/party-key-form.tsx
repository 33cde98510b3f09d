/*
 * Adds an account or wallet number to a contact. It starts as a button with an explanation and
 * opens into a form with one field. Saving sends the contact's id and the typed text, and the
 * follow-up shows a toast, empties the field and closes the form.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { digitsOnly } from '../../../model/bangla-digits'
import type { Party } from '../../../model/money/party'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { useSaving } from '../../ui/form/use-saving'

/** Lines that name a contact's account are known as theirs. */
export function PartyKeyForm({ party: { id, name } }: { party: Party }) {
  const [open, setOpen] = useState(false)
  const [typed, setTyped] = useState('')
  const { busy, error, save } = useSaving()
  // Serves the minimum of 10 digits and the ending shown in the toast; the call itself gets the
  // text as typed.
  const digits = digitsOnly(typed)
  const submit = () =>
    save(
      () => rpc('acc.party.keyAdd', id, typed),
      () => {
        // `digits` belongs to the render in which the button was pressed, so emptying the field
        // doesn't change the ending shown.
        toast.success(
          `Saved. Bank lines from the number ending ${digits.slice(-4)} match ${name} by themselves.`,
        )
        setTyped('')
        setOpen(false)
      },
    )
  // Cancel only closes the form, so a half-typed number is there again on reopening.
  if (!open)
    return (
      <div className="grid justify-items-start gap-2">
        <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
          Add their account or wallet number
        </Button>
        <p className="text-compact text-muted">
          So bank lines from it match this contact by themselves. Only the last 4 digits are kept readable.
        </p>
      </div>
    )
  return (
    <div className="grid grid-cols-1 gap-3">
      <Field label="Account or wallet number" hint="The full number, 10 to 20 digits.">
        <FormInput inputMode="numeric" maxLength={30} autoComplete="off" value={typed} onChange={setTyped} />
      </Field>
      <FormError error={error} />
      <div className="flex gap-2">
        <Button disabled={busy || digits.length < 10} onClick={submit}>
          Save number
        </Button>
        <Button variant="ghost" onClick={() => setOpen(false)}>
          Cancel
        </Button>
      </div>
    </div>
  )
}

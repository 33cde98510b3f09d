/*
 * Swaps masked numbers for the full ones once a reason is given. It goes from a link to a small
 * form to a request that carries the reason, and then passes the numbers up through `onShown`. It
 * keeps no copy of them itself: it disappears when the caller passes a `person` whose numbers are
 * no longer masked.
 */
import { useState } from 'react'
import { isMasked } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { LinkButton } from '../../ui/form/link-button'
import { useSaving } from '../../ui/form/use-saving'

interface RevealNumbersProps {
  /** of a salary line or a profile */
  person: { id: string; tin: string; account?: string }
  /**
   * Goes into the link and the question, so it should name what the caller is going to show.
   */
  what?: string
  onShown(numbers: { tin: string; account: string }): void
}

/** Shows hidden numbers to who says what they need them for. */
export function RevealNumbers({ person, what = 'TIN and account number', onShown }: RevealNumbersProps) {
  const [isOpen, setOpen] = useState(false)
  const [reason, setReason] = useState('')
  const { busy, error, save } = useSaving()
  // One masked number is enough to offer the link. A person without an account field counts as
  // having nothing hidden there.
  const isHidden = isMasked(person.tin) || isMasked(person.account ?? '')
  // The request is made by id, so a row that has none yet can't ask.
  if (!person.id || !isHidden) return null
  if (!isOpen)
    return (
      <p className="mt-3">
        <LinkButton onClick={() => setOpen(true)}>Show {what}</LinkButton>
      </p>
    )
  const show = () =>
    save(
      () => rpc('legacy:apiPayReveal', person.id, reason.trim()),
      numbers => {
        // Closed and emptied only on success. After a failure the form stays open with the reason
        // and the error, and Cancel keeps the typed reason for the next opening.
        setOpen(false)
        setReason('')
        onShown(inWords(numbers))
      },
    )
  return (
    <form
      className="mt-3 grid gap-3 rounded-lg border border-line p-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault()
        // The same test that enables the button, repeated so that the request depends on the
        // reason and not on how the submit came about.
        if (isReason(reason)) void show()
      }}
    >
      <Field label={`Why do you need the full ${what}?`}>
        <FormInput autoFocus placeholder="Filing their TDS return" value={reason} onChange={setReason} />
      </Field>
      <FormError error={error} />
      <div className="flex flex-wrap items-center gap-2">
        <Button size="sm" type="submit" disabled={busy || !isReason(reason)}>
          {busy ? 'Showing…' : 'Show'}
        </Button>
        <Button size="sm" variant="ghost" onClick={() => setOpen(false)}>
          Cancel
        </Button>
        <span className="text-compact text-muted">Your name, the time and your reason are logged.</span>
      </div>
    </form>
  )
}

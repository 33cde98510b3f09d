/*
 * Puts a review on the person's attendance record with an optional note. It warns the reviewer
 * when no reply has come in yet but does not stop them. The form closes once the shared action
 * reports success and otherwise stays open with the note intact.
 */
import { useState } from 'react'
import { givenName } from '../../../../model/names'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { ActionForm, type ActionProps } from './action-form'
import { useReviewAction } from './use-review-action'

export function RecordForm(props: ActionProps) {
  const { review, onClose } = props
  const { busy, act } = useReviewAction(props)
  // May stay empty: unlike the question and dismissal forms, this one has no minimum length.
  const [note, setNote] = useState('')
  const who = givenName(review.name)
  const send = async () => {
    // act resolves to a falsy value when the step fails, and by then it has already asked for the
    // review to be read again.
    if (
      await act(`Added to ${who}'s record`, () =>
        rpc('time.reviews.record', review.id, note.trim(), review.rev),
      )
    )
      onClose()
  }
  return (
    <ActionForm title={`Add to ${who}'s attendance record`} onClose={onClose}>
      {!review.repliedAt && (
        <p className="text-muted text-sm">They haven't replied yet. They can still add their side later.</p>
      )}
      <Field
        label="Note (optional)"
        hint={`${who} is told and can add their side. It can back a warning later.`}
      >
        <FormTextArea
          autoFocus
          rows={2}
          value={note}
          onChange={setNote}
          maxLength={500}
          placeholder="For example: talked it through; second time this month"
        />
      </Field>
      <Button disabled={busy} onClick={send} className="justify-self-end">
        {busy ? 'Adding…' : 'Add to record'}
      </Button>
    </ActionForm>
  )
}

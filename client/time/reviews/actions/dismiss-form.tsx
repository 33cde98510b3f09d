/*
 * Closes a review with a reason picked from fixed choices and a note. The note is optional except
 * for 'other', where it has to explain the case. A refused call leaves the form open with its
 * contents.
 */
import { useState } from 'react'
import { DISMISS_REASONS, type DismissCode } from '../../../../model/time/reviews'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { ChoiceChips } from '../../../ui/choice-chips'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { ActionForm, type ActionProps } from './action-form'
import { useReviewAction } from './use-review-action'

export function DismissForm(props: ActionProps) {
  const { review, onClose } = props
  const { busy, act } = useReviewAction(props)
  // Empty until a reason is picked; the note field stays hidden till then.
  const [code, setCode] = useState<DismissCode | ''>('')
  const [note, setNote] = useState('')
  // 'other' needs 4 characters after trimming, so "ok " does not pass; another code is enough by
  // itself.
  const isReady = code && (code !== 'other' || note.trim().length >= 4)
  const send = async () => {
    // Checking code first also rules out the empty string for the types, so the call only ever
    // gets a real code. The review's rev is sent along with it.
    if (
      code &&
      (await act('Dismissed', () => rpc('time.reviews.dismiss', review.id, code, note.trim(), review.rev)))
    )
      onClose()
  }
  return (
    <ActionForm title="Dismiss this review" onClose={onClose}>
      <ChoiceChips label="Why it's fine" options={DISMISS_REASONS} value={code} onChange={setCode} />
      {code && (
        <Field label={code === 'other' ? 'What happened' : 'Note (optional)'}>
          <FormTextArea
            rows={2}
            value={note}
            onChange={setNote}
            maxLength={300}
            placeholder={code === 'other' ? "Say why it's fine" : 'Anything worth keeping with it'}
          />
        </Field>
      )}
      <Button disabled={busy || !isReady} onClick={send} className="justify-self-end">
        {busy ? 'Dismissing…' : 'Dismiss'}
      </Button>
    </ActionForm>
  )
}

/*
 * Lets a reviewer send a question to the person a review is about. The text starts from the
 * earlier question or a suggested one, goes out through the shared review action, and the form
 * closes only when that succeeds.
 */
import { useState } from 'react'
import { givenName } from '../../../../model/names'
import type { CheckInReview } from '../../../../model/time/reviews'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { ActionForm, type ActionProps } from './action-form'
import { useReviewAction } from './use-review-action'

export function AskForm(props: ActionProps) {
  const { review, onClose } = props
  const { busy, act } = useReviewAction(props)
  // Read once on mount, so a review reloaded after a refused call does not overwrite what has been
  // typed.
  const [text, setText] = useState(review.ask || firstQuestion(review))
  const who = givenName(review.name)
  const send = async () => {
    if (await act(`Sent to ${who}`, () => rpc('time.reviews.ask', review.id, text.trim()))) onClose()
  }
  return (
    <ActionForm title="Ask for an explanation" onClose={onClose}>
      <Field label="Your question" hint="They'll see it in My work and get a notification. No email.">
        <FormTextArea autoFocus value={text} onChange={setText} maxLength={500} />
      </Field>
      <Button disabled={busy || text.trim().length < 4} onClick={send} className="justify-self-end">
        {busy ? 'Sending…' : `Send to ${who}`}
      </Button>
    </ActionForm>
  )
}

/**
 * Uses the first 'in' entry of the timeline. If its time reads 10:42, the question ends "when you
 * checked in at 10:42?"; without a check-in it asks about the start of the day.
 */
function firstQuestion({ timeline }: CheckInReview) {
  const came = timeline.find(({ kind }) => kind === 'in')?.at
  return `Can you tell me where you were ${came ? `when you checked in at ${came}` : 'at the start of the day'}?`
}

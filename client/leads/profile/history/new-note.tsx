/*
 * Lets the reader write a note in place of a link. One state value holds both whether the form is
 * open and what is in it, and saving closes the form before the service has answered.
 */
import { useState } from 'react'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormTextArea } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { useLeaveGuard } from '../../../ui/leave-guard'

/** Opens in place; a note that couldn't be saved comes back into it. */
export function NewNote({ onSave }: { onSave(text: string): Promise<boolean> }) {
  // Undefined is closed, an empty string is open with nothing typed; testing for falsiness would
  // mix up the two.
  const [text, setText] = useState<string>()
  // Must run before the early return below, as hooks need the same order on every render. Blanks
  // alone don't count as unsaved text.
  useLeaveGuard(Boolean(text?.trim()))
  if (text === undefined)
    return (
      <p data-tour="lead-note" className="mt-3 text-sm">
        <LinkButton onClick={() => setText('')}>+ Add a note</LinkButton>
      </p>
    )

  const note = text.trim()
  const save = async () => {
    // Closed at once, since the note already appears in the history; if onSave resolves to false,
    // the trimmed text reopens the form.
    setText(undefined)
    if (!(await onSave(note))) setText(note)
  }
  return (
    <div className="mt-3 grid gap-3">
      <Field label="New note">
        <FormTextArea
          autoFocus
          value={text}
          onChange={setText}
          maxLength={1000}
          placeholder="What they said, what you agreed, what to do next"
        />
      </Field>
      <div className="flex justify-end gap-2">
        <Button variant="outline" onClick={() => setText(undefined)}>
          Cancel
        </Button>
        <Button disabled={!note} onClick={() => void save()}>
          Save note
        </Button>
      </div>
    </div>
  )
}

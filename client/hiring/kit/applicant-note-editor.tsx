/*
 * Edits a note in two languages, folded into a single link while there is none. The texts belong
 * to the caller; the editor itself keeps only whether it is open. Each change hands back both
 * texts, the edited one new and the other as it was.
 */
import { useState } from 'react'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'

interface ApplicantNoteEditorProps {
  /**
   * May be undefined but not left out, so a caller can't forget either language. The defaults turn
   * undefined into an empty text, which is what `onChange` then passes on.
   */
  intro: string | undefined
  introBn: string | undefined
  onChange(intro: string, introBn: string): void
  placeholder?: string
  where?: string
}

/** What applicants read before they start, in two languages. */
export function ApplicantNoteEditor({
  intro = '',
  introBn = '',
  onChange,
  where = 'this step',
  placeholder = 'e.g. Imagine you work for a shop that sells skincare online. Use only the facts in each question.',
}: ApplicantNoteEditorProps) {
  // A note in either language opens the fields. This is read at the first render only, so emptying
  // both texts later doesn't fold the fields away under the writer.
  const [isOpen, setOpen] = useState(Boolean(intro || introBn))
  if (!isOpen)
    return (
      <p className="text-sm">
        <LinkButton onClick={() => setOpen(true)}>Add a note for applicants</LinkButton>
      </p>
    )
  return (
    <div className="grid gap-3">
      <Field label="Note for applicants" optional>
        <FormTextArea
          rows={3}
          maxLength={400}
          value={intro}
          placeholder={placeholder}
          onChange={text => onChange(text, introBn)}
        />
      </Field>
      <Field
        label="In Bangla"
        optional
        hint={`Shown at the top of ${where}, before they start. Leave empty for none.`}
      >
        <FormTextArea
          rows={2}
          maxLength={600}
          lang="bn"
          value={introBn}
          onChange={text => onChange(intro, text)}
        />
      </Field>
    </div>
  )
}

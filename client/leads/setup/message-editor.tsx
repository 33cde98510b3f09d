/*
 * Lets somebody reword one message, or the pair of sign-offs, on a screen of its own. The text is
 * held here while it is typed and leaves only through onDone, so closing gives nothing back. Both
 * cases share the two fields of EditedMessage, and isSigns decides their labels, their lengths and
 * whether they may be empty. Saving to the server is left to whoever opened the editor.
 */
import { useState } from 'react'
import { lowerFirst } from '../../../model/words'
import { useBackLayer } from '../../ui/back-layer'
import { Disclosure } from '../../ui/form/disclosure'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { FILL_INS } from '../messages/compose-lead-message'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'

/** Of the sign-offs, the first is for WhatsApp and the second for emails. */
export interface EditedMessage {
  subject: string
  body: string
}

interface MessageEditorProps {
  title: string
  backTo: string
  isSigns: boolean
  /**
   * Read only when the editor mounts. A different value passed later doesn't change what is being
   * typed.
   */
  first: EditedMessage
  /** the wording that every company begins with */
  usual: EditedMessage | undefined
  onDone(edited: EditedMessage): void
  onClose(): void
}

export function MessageEditor({ title, backTo, isSigns, first, usual, onDone, onClose }: MessageEditorProps) {
  // Both fields sit in one state, so going back to the starting wording replaces them together.
  // That link is left out when there is no usual wording.
  const [{ subject, body }, setEdited] = useState(first)
  useBackLayer(true, onClose)
  // Merges into the latest state, so typing in one field keeps the other.
  const type = (fields: Partial<EditedMessage>) => setEdited(now => ({ ...now, ...fields }))
  // Spaces and line breaks alone count as empty and block Done. Sign-offs may be left empty, and
  // so may the subject of an email.
  const isEmpty = !isSigns && !body.trim()
  return (
    <SetupScreen title={title} back={{ to: backTo, go: onClose }}>
      <SetupForm
        label="Done"
        blocked={isEmpty ? 'A message can’t be empty.' : undefined}
        onSave={() => onDone({ subject, body })}
        onCancel={onClose}
      >
        <SetupCard>
          {isSigns ? (
            <>
              <Field label="WhatsApp sign-off">
                <FormTextArea
                  rows={4}
                  maxLength={500}
                  value={subject}
                  onChange={text => type({ subject: text })}
                />
              </Field>
              <Field label="Email sign-off">
                <FormTextArea rows={6} maxLength={800} value={body} onChange={text => type({ body: text })} />
              </Field>
            </>
          ) : (
            <>
              <Field label="Email subject">
                <FormInput maxLength={140} value={subject} onChange={text => type({ subject: text })} />
              </Field>
              <Field label="Message" hint="Used for WhatsApp and email. The sign-off is added below it.">
                <FormTextArea
                  rows={12}
                  maxLength={3000}
                  value={body}
                  onChange={text => type({ body: text })}
                />
              </Field>
            </>
          )}
          <FillInsHelp />
          {usual && (
            <p className="text-sm">
              <LinkButton onClick={() => setEdited(usual)}>Back to the starting wording</LinkButton>
            </p>
          )}
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}

/**
 * The names come straight from the keys of FILL_INS, so a fill-in added there is listed here as
 * well. The outer braces in the template are literal: a key "my title" shows as {my title}.
 */
const FillInsHelp = () => (
  <Disclosure
    title={
      <>
        <span className="group-aria-expanded:hidden">Fill-ins you can use</span>
        <span className="hidden group-aria-expanded:inline">Hide fill-ins</span>
      </>
    }
  >
    <div className="grid gap-2 rounded-md bg-surface p-3 text-compact">
      <ul className="grid gap-1">
        {Object.entries(FILL_INS).map(([name, meaning]) => (
          <li key={name}>
            <code>{`{${name}}`}</code> {lowerFirst(meaning)}
          </li>
        ))}
      </ul>
      <p>
        Text in [square brackets] is left out when a fill-in inside it is empty, e.g.{' '}
        <code>{'[, {my title}]'}</code>. Add a “|” for what to say instead:{' '}
        <code>{'[, {my title}| from us]'}</code>.
      </p>
    </div>
  </Disclosure>
)

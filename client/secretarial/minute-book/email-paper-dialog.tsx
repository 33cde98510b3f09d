/*
 * Sends one paper of the book by email to ticked people and typed addresses. The usual recipients
 * come from the book view and the paper's title, and start ticked where an address is known. On
 * sending, both sources are merged into one list of names and addresses for `cosec.send`, then the
 * book is reloaded and the dialog closed. A note above the form tells when signatures are still
 * open or refused.
 */
import { useState } from 'react'
import { joinNames } from '../../../model/names'
import type { BookPaper } from '../../../model/secretarial/book'
import { pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { TickList } from '../../ui/pickers/tick-list'
import { toastEmailed } from '../../ui/toast-emailed'
import { useBook } from '../use-book'
import { typedAddresses, usualRecipients } from './recipients'

interface EmailPaperDialogProps {
  paper: BookPaper
  open: boolean
  onClose(): void
}

export const EmailPaperDialog = ({ paper, open, onClose }: EmailPaperDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Email it"
    desc={`${paper.title}, with the PDF attached.${paper.sentTo && ` Sent before: ${paper.sentTo}.`}`}
  >
    <EmailForm paper={paper} onClose={onClose} />
  </FormModal>
)

function EmailForm({ paper, onClose }: Omit<EmailPaperDialogProps, 'open'>) {
  const { view, reload } = useBook()
  const people = usualRecipients(view, paper.title)
  // The initializer runs once per mount, so a reload of the book doesn't reset what the user has
  // ticked. Only ids are kept: the name and address are looked up again when sending.
  const [chosen, setChosen] = useState(() => people.filter(({ email }) => email).map(({ id }) => id))
  const [others, setOthers] = useState('')
  const [message, setMessage] = useState('')
  const saving = useSaving()

  const send = () => {
    // The address is tested here as well as in the starting ticks, because `people` is worked out
    // anew at each render and an id in `chosen` may have lost its address since. The default
    // `email = ''` only satisfies the type, as the filter has already dropped empty ones.
    const known = people
      .filter(({ id, email }) => email && chosen.includes(id))
      .map(({ name, email = '' }) => ({ name, email }))
    // Typed addresses are split at spaces, commas and semicolons. They go out with an empty name,
    // since nothing here links them to a person in the book.
    const typed = typedAddresses(others).map(email => ({ name: '', email }))
    return saving.save(
      () => rpc('cosec.send', paper.id, [...known, ...typed], message.trim()),
      ({ sent }) => {
        // The toast names what the server answered in `sent`, not what the form asked for.
        toastEmailed(`Emailed to ${sent}.`)
        void reload()
        onClose()
      },
    )
  }
  return (
    <DialogForm
      {...saving}
      label="Send"
      busyLabel="Sending…"
      disabled={!chosen.length && !others.trim()}
      onSave={send}
      onClose={onClose}
    >
      {paper.signing && <UnsignedNote {...paper.signing} />}
      {people.length > 0 && (
        <TickList
          items={people}
          keyOf={({ id }) => id}
          textOf={({ name, email = '' }) => `${name} ${email}`}
          isPicked={({ id }) => chosen.includes(id)}
          whyNot={({ email }) => (email ? undefined : 'No email in the book')}
          onToggle={({ id }) =>
            setChosen(chosen.includes(id) ? chosen.filter(other => other !== id) : [...chosen, id])
          }
          searchLabel="Find a person"
          nobody={search => `Nobody matches “${search}”.`}
          className="max-h-64"
        >
          {({ name, email }) => (
            <span className="min-w-0">
              <span className="block truncate">{name}</span>
              <span className="block truncate text-compact text-muted">
                {email || 'No email in the book'}
              </span>
            </span>
          )}
        </TickList>
      )}
      <Field label="Others" optional hint="Email addresses, separated by commas.">
        <FormInput value={others} onChange={setOthers} placeholder="manager.motijheel@bank.example" />
      </Field>
      <Field label="Message" optional>
        <FormTextArea value={message} onChange={setMessage} maxLength={600} />
      </Field>
    </DialogForm>
  )
}

/**
 * It informs and doesn't hold the sending back. `declined` has ids that `view.name` turns into
 * names, while `left` is joined as it stands. A refusal is tested first, so it wins over
 * signatures that are merely outstanding; if no name comes out of it, the note says "Somebody".
 */
function UnsignedNote({ status, left, declined = [] }: NonNullable<BookPaper['signing']>) {
  const { view } = useBook()
  if (status === 'declined')
    return (
      <NoteBox>
        {joinNames(declined.map(view.name)) || 'Somebody'} won't sign it: it goes out without that signature.
      </NoteBox>
    )
  // With nobody left to sign there is nothing to warn about, whatever the status says.
  if (!left.length) return null
  return (
    <NoteBox>
      {joinNames(left)} {pluralWord(left.length, "hasn't", "haven't")} signed it yet: it goes out as it is
      now.
    </NoteBox>
  )
}

/*
 * Sends a file with a title, a message and a kind to a chosen audience. SendFile loads the
 * possible recipients first, and SendFileForm then keeps the typed values in one object and the
 * file beside it. The audience is checked against the recipients to get the number on the button.
 * On sending, saveWithFile passes the file's content to the call, and after success the dialog
 * shows a message, closes and tells its parent.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  type FileSend,
  isAmong,
  LONGEST_SENT_NOTE,
  LONGEST_SENT_TITLE,
  type Recipients,
  SENT_KINDS,
  type SendAudience,
  type SentKind,
} from '../../../model/letters/sending'
import { plural, pluralWord } from '../../../model/words'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { LoadingBlock } from '../../ui/form/loading-block'
import { useSaving } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { ErrorState } from '../../ui/states'
import { AudienceChoice } from './audience-choice'

interface SendFileDialogProps {
  open: boolean
  onClose(): void
  onSent(): void
}

export const SendFileDialog = ({ open, onClose, onSent }: SendFileDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    wide
    title="Send a file"
    desc="A policy, a notice or a form. They get it in My documents, with a bell and an email."
  >
    <SendFile onClose={onClose} onSent={onSent} />
  </FormModal>
)

/**
 * The form is mounted only once the recipients are there, so it can count on them from its first
 * render and needs no loading state of its own.
 */
function SendFile(props: Omit<SendFileDialogProps, 'open'>) {
  const { data, error, reload } = useLoaded(() => rpc('docs.recipients'), [], { live: false })
  if (data) return <SendFileForm {...props} recipients={data} />
  return error ? <ErrorState compact error={error} retry={reload} /> : <LoadingBlock />
}

const KINDS = Object.entries(SENT_KINDS) as [SentKind, string][]
/**
 * needsAck is true because the kind starts as a policy. It follows the same rule as a change of
 * kind, which sets needsAck anew, on for a policy and off for the rest, even when it was switched
 * by hand before.
 */
const EMPTY: Omit<FileSend, 'file'> = {
  title: '',
  note: '',
  kind: 'policy',
  needsAck: true,
  audience: { everyone: true },
}

function SendFileForm({
  recipients,
  onClose,
  onSent,
}: Omit<SendFileDialogProps, 'open'> & { recipients: Recipients }) {
  const [sending, setSending] = useState(EMPTY)
  const [file, setFile] = useState<File>()
  const { busy, error, save } = useSaving()
  // Merges into the latest state, not the one of this render, so two changes in a row do not undo
  // each other.
  const set = (changes: Partial<typeof EMPTY>) => setSending(was => ({ ...was, ...changes }))
  const { title, note, kind, needsAck, audience } = sending
  // Goes over people, not teams, so someone in two chosen teams counts once. At 0 the form cannot
  // be sent.
  const count = recipients.people.filter(person => isAmong(audience, person)).length

  const choose = (chosen: File) => {
    setFile(chosen)
    // A title already there is kept, also one taken from an earlier file. Only the last ending is
    // cut off: "Leave policy.v2.pdf" gives "Leave policy.v2". The slice is needed because an
    // input's maxLength limits typing, not a value set from code.
    if (!title.trim()) set({ title: chosen.name.replace(/\.[^.]+$/, '').slice(0, LONGEST_SENT_TITLE) })
  }
  // Takes the file as an argument because the state may still be undefined; onSave passes it on
  // only when there is one.
  const send = (chosen: File) =>
    save(
      () => saveWithFile(chosen, content => rpc('docs.send', { ...sending, file: content })),
      ({ sent, refs }) => {
        // The number comes from the reply, not from the count on the button, so it tells what was
        // really sent.
        toast.success(`Sent to ${plural(sent, 'person', 'people')}. Reference ${refs[0]}.`)
        onClose()
        onSent()
      },
    )
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!file || !count || !title.trim()}
      label={count ? `Send to ${count} ${pluralWord(count, 'person', 'people')}` : 'Send'}
      busyLabel="Sending…"
      onSave={() => file && send(file)}
      onClose={onClose}
    >
      <FileChoice
        file={file}
        onChoose={choose}
        accept={TYPES}
        placeholder="Choose a file (PDF, Word, Excel or a photo, up to 15 MB)"
      />
      <ChoicePills
        label="Kind"
        items={KINDS}
        value={kind}
        onChange={next => set({ kind: next, needsAck: next === 'policy' })}
      />
      <AudienceChoice
        recipients={recipients}
        audience={audience}
        onChange={(next: SendAudience) => set({ audience: next })}
      />
      <Field label="Title" hint="What they see in their list.">
        <FormInput
          value={title}
          maxLength={LONGEST_SENT_TITLE}
          placeholder="Leave policy 2026"
          onChange={next => set({ title: next })}
        />
      </Field>
      <Field label="Message" optional>
        <FormInput
          value={note}
          maxLength={LONGEST_SENT_NOTE}
          placeholder="Please read before Thursday."
          onChange={next => set({ note: next })}
        />
      </Field>
      <ToggleRow
        label="Ask them to confirm they've read it"
        hint="You see who confirmed, and can remind the rest."
        on={needsAck}
        onChange={on => set({ needsAck: on })}
      />
    </DialogForm>
  )
}

/**
 * Read when the form renders, after the whole module has run, so it can stand below its use.
 */
const TYPES = '.pdf,.png,.jpg,.jpeg,.webp,.gif,.doc,.docx,.xls,.xlsx,.csv,.txt'

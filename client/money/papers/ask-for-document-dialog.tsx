/*
 * Asks chosen people to upload a missing document. The dialog opens when it is given a gap, and
 * AskForm starts with the people named in that gap already ticked. Sending passes the gap's key,
 * the ticked ids and the trimmed note to acc.docs.ask; its reply picks the message, after which
 * the dialog closes and the caller is told.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentGap } from '../../../model/money/papers'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { Avatar } from '../../ui/avatar'
import { DialogFor } from '../../ui/dialog-for'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { TickList } from '../../ui/pickers/tick-list'
import { useEntryOptions } from '../kit/use-entry-options'

interface AskForDocumentDialogProps {
  /** nothing while it's closed */
  paper: DocumentGap | undefined
  onClose(): void
  /**
   * Called after onClose once the request is answered, also when the people had already been
   * asked. Cancelling calls onClose alone.
   */
  onDone(): void
}

export const AskForDocumentDialog = ({ paper, onClose, onDone }: AskForDocumentDialogProps) => (
  <DialogFor value={paper}>
    {(shown, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        title="Ask for this document"
        desc={`${shown.title}. It waits in their Documents until they upload it; it comes into Money by itself.`}
      >
        <AskForm paper={shown} onClose={onClose} onDone={onDone} />
      </FormModal>
    )}
  </DialogFor>
)

function AskForm({ paper, onClose, onDone }: { paper: DocumentGap; onClose(): void; onDone(): void }) {
  const { key, who, holder_only } = paper
  const { data: options } = useEntryOptions()
  const { user } = useApp()
  // Undefined until the options have loaded; the person asking is left out.
  const others = options?.people.filter(({ id }) => id !== user.id)
  // For a holder-only document the choice stays with the people in the gap. Otherwise it widens to
  // everyone else once the options are in, with the gap's own people standing in until then.
  const people = holder_only ? who : (others ?? who)
  // Set once, on mounting, so options that load later don't disturb the ticks. If the gap names
  // nobody, this starts empty and Ask stays disabled until someone is ticked.
  const [picked, setPicked] = useState(who.map(({ id }) => id))
  const [note, setNote] = useState('')
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      label="Ask"
      busyLabel="Asking…"
      disabled={!picked.length}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.docs.ask', key, { people: picked, note: note.trim() }),
          ({ asked }) => {
            // A falsy asked isn't treated as an error: it only changes the wording.
            toast.success(asked ? 'Asked.' : 'Already asked.')
            onClose()
            onDone()
          },
        )
      }
    >
      {holder_only && (
        <NoteBox>
          A director's own account: only its holder is asked, unless they've agreed to their statements being
          stored.
        </NoteBox>
      )}
      <fieldset className="grid gap-1.5">
        <legend className="mb-1.5 font-medium text-compact">Who</legend>
        <TickList
          items={people}
          keyOf={({ id }) => id}
          textOf={({ name }) => name}
          isPicked={({ id }) => picked.includes(id)}
          onToggle={({ id }) => setPicked(toggled(picked, id))}
          disabled={saving.busy}
          searchLabel="Find someone"
          nobody={typed => `Nobody matches “${typed}”.`}
          className="max-h-48"
        >
          {({ id, name }) => (
            <>
              <Avatar id={id} name={name} size={24} />
              {name}
            </>
          )}
        </TickList>
      </fieldset>
      <Field label="Note" optional>
        <FormTextArea rows={2} maxLength={600} value={note} onChange={setNote} />
      </Field>
    </DialogForm>
  )
}

/*
 * Corrects a logged call or rewrites a note, in one modal that picks its form by whether the entry
 * carries a call. Both forms copy the entry into local state, send the change through useSaving,
 * and on success close, confirm with a toast and have the caller reload. The history on screen is
 * not patched here, so it shows the change only after that reload.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { OUTCOMES, type Outcome } from '../../../../model/leads/call-log'
import type { Lead } from '../../../../model/leads/lead'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormSelect, FormTextArea } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'
import { outcomeWords } from '../../words/where-it-stands'
import type { TimelineEntry } from './timeline'

interface EntryFixDialogProps extends FixProps {
  open: boolean
}

/**
 * What both forms need; whether the modal is open concerns only the wrapper.
 */
interface FixProps {
  lead: Lead
  entry: TimelineEntry
  onClose(): void
  onSaved(): Promise<void>
}

/** What was logged or written wrongly; that it was changed is told. */
export const EntryFixDialog = ({ open, ...props }: EntryFixDialogProps) => (
  <FormModal
    open={open}
    onClose={props.onClose}
    size="md"
    title={props.entry.call ? `Correct call ${props.entry.call.k}` : 'Edit note'}
    desc={props.entry.call ? 'Its time stays as logged.' : 'Nobody is notified again.'}
  >
    {props.entry.call ? <FixCall {...props} call={props.entry.call} /> : <FixNote {...props} />}
  </FormModal>
)

function FixNote({ lead, entry, onClose, onSaved }: FixProps) {
  // Taken from the entry once, on mounting; later changes to the entry don't overwrite what is
  // being typed.
  const [text, setText] = useState(entry.detail)
  const saving = useSaving()
  // The entry menu opens this only for entries with a call or a note id, and those with a call go
  // to the other form, so the id is there and the empty fallback just satisfies the type.
  const save = () =>
    saving.save(
      () => rpc('leads.note.edit', lead.id, entry.note ?? '', text.trim()),
      () => {
        onClose()
        toast('Note saved, marked edited.')
        void onSaved()
      },
    )
  return (
    <DialogForm {...saving} disabled={!text.trim()} onSave={save} onClose={onClose}>
      <Field label="Note">
        <FormTextArea value={text} onChange={setText} maxLength={1000} />
      </Field>
    </DialogForm>
  )
}

/**
 * Object.entries types its keys as plain strings, so the cast brings the outcome ids back.
 */
const ALL = Object.entries(OUTCOMES) as [Outcome, string][]

function FixCall({ lead, call, onClose, onSaved }: FixProps & { call: NonNullable<TimelineEntry['call']> }) {
  // The timeline keeps an outcome as its text, while the service takes its id, so the id is looked
  // up by exact text. A text that matches no outcome leaves the choice empty.
  const [outcome, setOutcome] = useState(ALL.find(([, text]) => text === call.outcome)?.[0] ?? '')
  const [note, setNote] = useState(call.note)
  const saving = useSaving()
  // An empty choice is left out of the request instead of being sent as a blank outcome. The note
  // is sent even when empty, so clearing the field reaches the service; a note entry, by contrast,
  // can't be saved blank.
  const save = () =>
    saving.save(
      () =>
        rpc('leads.call.correct', lead.id, call.k, {
          ...(outcome && { outcome: outcome as Outcome }),
          note: note.trim(),
        }),
      () => {
        onClose()
        toast('Call corrected. The history says what it was.')
        void onSaved()
      },
    )
  return (
    <DialogForm {...saving} onSave={save} onClose={onClose}>
      <Field label="What happened">
        <FormSelect
          value={outcome}
          onChange={value => setOutcome(value as Outcome | '')}
          options={ALL.map(([id, text]) => [id, outcomeWords(text)])}
        />
      </Field>
      <Field label="Note on the call">
        <FormTextArea value={note} onChange={setNote} maxLength={1000} />
      </Field>
    </DialogForm>
  )
}

/*
 * Takes a pasted reply in a side panel, sends it to the service and closes once the lists are
 * fresh. The text is passed on untouched; trimming serves just to keep the button off while there
 * is nothing but blanks.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { saved } from '../data/save'
import { PanelForm } from '../overlays/panel-form'
import { PASTE_TOUR } from '../panel-tours'

interface PasteAnswerSheetProps {
  /** shows what was added, before the form goes */
  onFound(): Promise<unknown>
  onClose(): void
}

/** Takes what the assistant found out of its reply. */
export function PasteAnswerSheet({ onFound, onClose }: PasteAnswerSheetProps) {
  const [answer, setAnswer] = useState('')
  const saving = useSaving()
  return (
    <PanelForm
      title="Paste Claude’s answer"
      desc="Its whole reply, exactly as it is. What has an official source and isn't tracked yet is listed to decide."
      tour={PASTE_TOUR}
      {...saving}
      label="Import the answer"
      busyLabel="Importing…"
      stepTour="chat-go"
      disabled={!answer.trim()}
      onClose={onClose}
      onSave={() =>
        saving.save(
          async () => {
            // The order matters: the import must be finished before saved reloads the compliance
            // store, and onFound then refreshes the caller's list. If one of them fails, the steps
            // after it don't run.
            const imported = await saved(rpc('legacy:apiKxAiImport', answer))
            await onFound()
            // Handed on for its counts, which the next function puts into the message, such as 3
            // of 5 added.
            return imported
          },
          ({ found, passed }) => {
            toast.success(`${passed} of ${found} added for review.`)
            onClose()
          },
        )
      }
    >
      <div className="grid gap-4 pt-4">
        <Field label="Claude’s answer">
          <FormTextArea
            rows={10}
            data-tour="chat-area"
            placeholder="Paste Claude's whole reply, exactly as it is."
            value={answer}
            onChange={setAnswer}
          />
        </Field>
      </div>
    </PanelForm>
  )
}

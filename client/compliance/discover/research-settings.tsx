/*
 * Edits the same two research texts in a modal, with the frame and the form as separate parts. The
 * form starts from the research state, sends both texts together, and closes after the compliance
 * store has been reloaded.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ResearchState } from '../../../model/compliance/suggestion'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { saved } from '../data/save'

/**
 * The frame alone needs open; the form takes the rest.
 */
interface ResearchSettingsProps {
  ai: ResearchState
  open: boolean
  onClose(): void
}

/** What research is told of the company. */
export const ResearchSettings = ({ ai, open, onClose }: ResearchSettingsProps) => (
  <FormModal open={open} onClose={onClose} wide title="Research settings">
    <SettingsForm ai={ai} onClose={onClose} />
  </FormModal>
)

/**
 * Holds the entries itself, so they last as long as the modal keeps the form mounted and not as
 * long as the frame around it.
 */
function SettingsForm({ ai, onClose }: Omit<ResearchSettingsProps, 'open'>) {
  // Taken from ai once, on mounting; a later change of ai doesn't reach the entries. An emptied
  // text is sent as an empty one, since the form doesn't ask for a value.
  const [profile, setProfile] = useState(ai.profile)
  const [autoNote, setAutoNote] = useState(ai.autoNote)
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      label="Save settings"
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => saved(rpc('legacy:apiKxAiSettings', { profile, autoNote })),
          () => {
            // By now the save and the reload have both gone through; a failure of either skips
            // this message and the closing.
            toast.success('Settings saved. The research brief is updated.')
            onClose()
          },
        )
      }
    >
      <Field
        label="What Claude should know about the company"
        hint="What you sell and to whom, stage, team, revenue, plans for the next year. Registration numbers are never included in the brief."
      >
        <FormTextArea
          rows={8}
          maxLength={4000}
          placeholder="What you sell and to whom, stage, team, plans"
          value={profile}
          onChange={setProfile}
        />
      </Field>
      <Field
        label="Automatic research (shown on this page)"
        hint="The schedule itself is a scheduled task in your Claude account. Change or pause it there."
      >
        <FormInput maxLength={200} value={autoNote} onChange={setAutoNote} />
      </Field>
    </DialogForm>
  )
}

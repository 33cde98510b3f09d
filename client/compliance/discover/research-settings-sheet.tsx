/*
 * Edits the company profile and the note on automatic research in a side panel, and saves both in
 * one call. The entries start from the research state passed in and are local until saved; closing
 * without saving drops them. After a save the compliance store is reloaded, then the panel closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ResearchState } from '../../../model/compliance/suggestion'
import { rpc } from '../../core/rpc'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { saved } from '../data/save'
import { OfficialLink } from '../kit/section-label'
import { PanelForm } from '../overlays/panel-form'
import { RESEARCH_SETTINGS_TOUR } from '../panel-tours'

/**
 * The research bar mounts this sheet when settings are chosen, which is why there is no open flag.
 */
interface ResearchSettingsSheetProps {
  ai: ResearchState
  onClose(): void
}

/** What research is told of the company. */
export function ResearchSettingsSheet({ ai, onClose }: ResearchSettingsSheetProps) {
  // Read from ai just on mounting. A reload of the store while the sheet is open doesn't overwrite
  // what is being typed, but a save then sends both entries as they stand here, over anything
  // saved in the meantime.
  const [profile, setProfile] = useState(ai.profile)
  const [autoNote, setAutoNote] = useState(ai.autoNote)
  const saving = useSaving()
  return (
    <PanelForm
      title="Research settings"
      tour={RESEARCH_SETTINGS_TOUR}
      {...saving}
      disabled={false}
      label="Save settings"
      busyLabel="Saving…"
      stepTour="set-save"
      info={<OfficialLink href="https://claude.ai">Open Claude</OfficialLink>}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => saved(rpc('legacy:apiKxAiSettings', { profile, autoNote })),
          () => {
            // Comes after saved has reloaded the store, so whatever opens next from it has the new
            // texts.
            toast.success('Settings saved. The research brief is updated.')
            onClose()
          },
        )
      }
    >
      <div className="grid gap-4 pt-4">
        <Field
          label="What Claude should know about the company"
          hint="What you sell and to whom, stage, team, revenue, plans for the next year. Registration numbers are never included in the brief."
        >
          <FormTextArea
            rows={8}
            data-tour="set-profile"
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
          <FormInput data-tour="set-auto" maxLength={200} value={autoNote} onChange={setAutoNote} />
        </Field>
      </div>
    </PanelForm>
  )
}

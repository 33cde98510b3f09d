/*
 * Creates or edits a campaign in a dialog. Whoever shows it decides by one value whether it is
 * open, and for which campaign; the fields then keep their own copy of what is typed until it is
 * saved. The server's answer goes to the caller, which decides what comes next.
 */
import { useState } from 'react'
import { addDays } from '../../../model/dates'
import type { CampaignSave, SocialCampaign } from '../../../model/social/methods'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { localDay } from '../kit/times'

interface CampaignFormProps {
  /** the one to edit, or a new one; nothing closes it */
  campaign: SocialCampaign | 'new' | undefined
  /**
   * Has to take the campaign value away, since that is what closes the dialog.
   */
  onClose(): void
  /** leads on; the form waits for it */
  onSaved(campaign: SocialCampaign): void | Promise<void>
}

export const CampaignForm = ({ campaign, onClose, onSaved }: CampaignFormProps) => (
  <DialogFor value={campaign}>
    {(edited, open) => (
      <FormModal
        wide
        open={open}
        onClose={onClose}
        title={edited === 'new' ? 'New campaign' : 'Edit campaign'}
        desc="Give it a name and say what it's for: Vexo plans the posts from that."
      >
        <CampaignFields campaign={edited} onClose={onClose} onSaved={onSaved} />
      </FormModal>
    )}
  </DialogFor>
)

function CampaignFields({
  campaign,
  onClose,
  onSaved,
}: CampaignFormProps & { campaign: SocialCampaign | 'new' }) {
  // Read once, when the fields first appear: a campaign prop that changes later doesn't overwrite
  // what has been typed.
  const [written, setWritten] = useState(() => (campaign === 'new' ? fromTomorrow() : campaign))
  const change = (part: Partial<CampaignSave>) => setWritten({ ...written, ...part })
  const saving = useSaving()
  // An edited campaign also carries counts and other values, so the five that can be saved are
  // picked out here. A new one has no id, which also makes the button say "Create campaign".
  const { id, name, goal, startsOn, endsOn } = written
  return (
    <DialogForm
      {...saving}
      label={id ? 'Save' : 'Create campaign'}
      disabled={!name.trim()}
      onClose={onClose}
      onSave={() =>
        saving.save(
          async () => onSaved(await rpc('social.campaign.save', { id, name, goal, startsOn, endsOn })),
          () => {},
        )
      }
    >
      <Field label="Name">
        <FormInput
          value={name}
          maxLength={120}
          placeholder="e.g. Eid offer, product launch"
          onChange={name => change({ name })}
        />
      </Field>
      <Field label="What it's for">
        <FormTextArea
          rows={4}
          value={goal}
          maxLength={2000}
          placeholder="The offer, who it's for, key facts (prices, dates, links), the tone. Vexo uses exactly these facts."
          onChange={goal => change({ goal })}
        />
      </Field>
      <div className="grid grid-cols-2 gap-4">
        <Field label="Starts">
          <DateInput value={startsOn} onChange={startsOn => change({ startsOn })} />
        </Field>
        <Field label="Ends">
          <DateInput value={endsOn} min={startsOn} onChange={endsOn => change({ endsOn })} />
        </Field>
      </div>
    </DialogForm>
  )
}

/**
 * Proposes thirty days, counting both ends: on 10 December the campaign starts on 11 December and
 * ends on 9 January. Both dates can be changed before saving.
 */
function fromTomorrow(): CampaignSave {
  const today = localDay(new Date())
  return { name: '', goal: '', startsOn: addDays(today, 1), endsOn: addDays(today, 30) }
}

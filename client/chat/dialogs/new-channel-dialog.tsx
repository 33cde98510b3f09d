/*
 * Collects a name, a purpose, who can read it and the first members of a new channel, and creates
 * it with a single request. The form holds all of this in its own state and sends nothing before
 * it's submitted. When the service has made the channel, its id goes to onMade, so whoever shows
 * the dialog decides how to open it.
 */
import { Hash } from 'lucide-react'
import { useState } from 'react'
import type { ChatBoot } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { Optional } from '../../ui/form/optional'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { PeoplePicker } from './people-picker'

interface NewChannelDialogProps {
  open: boolean
  boot: ChatBoot
  /**
   * Serves both the modal and the form inside it, so the two ways out end in the same place.
   */
  onClose(): void
  /** with the channel to open */
  onMade(channel: string): void
}

/**
 * Takes only open for itself; onClose stays in rest because the form needs it as well.
 */
export const NewChannelDialog = ({ open, ...rest }: NewChannelDialogProps) => (
  <FormModal
    open={open}
    onClose={rest.onClose}
    title="New channel"
    desc="For a topic, a project or a team. Departments already have their own."
  >
    <NewChannelForm {...rest} />
  </FormModal>
)

/**
 * Saving takes two functions, the request and what to do with its answer. The second picks the id
 * out of the new channel and hands it on, so closing the dialog or moving to the channel is up to
 * onMade.
 */
function NewChannelForm({ boot, onClose, onMade }: Omit<NewChannelDialogProps, 'open'>) {
  // Spaces alone don't count as a name: "   " trims to nothing and keeps the create button
  // disabled.
  const [name, setName] = useState('')
  const [about, setAbout] = useState('')
  // A channel is public unless somebody picks otherwise. Both cards read this one value, so
  // exactly one of them is on.
  const [isPrivate, setPrivate] = useState(false)
  // The ids of those picked, replaced as a whole by the picker. Adding people is optional, and
  // with nobody picked an empty list is sent.
  const [members, setMembers] = useState<string[]>([])
  const { busy, error, save } = useSaving()
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!name.trim()}
      label="Create channel"
      busyLabel="Creating…"
      onSave={() =>
        save(
          () => rpc('chat.channel.create', { name, about, private: isPrivate, members }),
          ({ id }) => onMade(id),
        )
      }
      onClose={onClose}
    >
      <div className="relative">
        <Field label="Name">
          <FormInput
            autoFocus
            maxLength={60}
            placeholder="e.g. Launch plan"
            value={name}
            onChange={setName}
            className="pl-9"
          />
        </Field>
        <Hash
          aria-hidden="true"
          className="pointer-events-none absolute bottom-3.5 left-3 size-4 text-faint sm:bottom-3"
        />
      </div>
      <Field label="What it's for" optional>
        <FormInput maxLength={250} value={about} onChange={setAbout} />
      </Field>
      <div role="radiogroup" aria-label="Who can read it" className="grid gap-2 sm:grid-cols-2">
        <RadioCard
          on={!isPrivate}
          onClick={() => setPrivate(false)}
          title="Public"
          desc="Anyone in the company can find and join it"
        />
        <RadioCard
          on={isPrivate}
          onClick={() => setPrivate(true)}
          title="Private"
          desc="Only the people you add can read it"
        />
      </div>
      <fieldset className="grid grid-cols-1 gap-1.5">
        <legend className="mb-1.5 font-medium text-compact">
          Add people
          <Optional />
        </legend>
        <PeoplePicker addOnly boot={boot} picked={members} onPick={setMembers} />
      </fieldset>
    </DialogForm>
  )
}

/*
 * Shows a channel's description and, for those who manage it, swaps it for a form to edit it. The
 * form works on its own copies of name and description and saves them through the `change` it is
 * given, which also reports whether that worked. Channels with `auto` set keep their name: it can
 * be neither seen in the form nor sent.
 */
import { Pencil } from 'lucide-react'
import { useState } from 'react'
import type { ChatChannel } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { OutsideText } from '../../ui/outside-text'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { ChangeChannel } from './use-channel-change'

interface ChannelAboutProps {
  channel: ChatChannel
  busy: boolean
  change: ChangeChannel
}

export function ChannelAbout(props: ChannelAboutProps) {
  const { about, auto, canManage, archived } = props.channel
  // Only the pencil sets this, and the pencil is there only for managers of a channel that isn't
  // archived.
  const [isEditing, setEditing] = useState(false)
  // The form is mounted anew for each edit, so it starts from the channel's present values, and
  // cancelling drops whatever was typed.
  if (isEditing) return <AboutForm {...props} onClose={() => setEditing(false)} />
  return (
    <section className="flex items-start gap-2">
      <div className="min-w-0 grow text-sm">
        <p className={about ? 'wrap-anywhere whitespace-pre-wrap' : 'text-muted'}>
          {about ? <OutsideText>{about}</OutsideText> : 'No description yet.'}
        </p>
        {auto === 'dept' && (
          <p className="mt-1.5 text-compact text-muted">
            People join and leave this channel with the department (Roles and access › Departments).
          </p>
        )}
      </div>
      {canManage && !archived && (
        <button
          type="button"
          aria-label="Edit"
          title="Edit"
          onClick={() => setEditing(true)}
          className={`${ICON_BUTTON} -my-2 -mr-2`}
        >
          <Pencil aria-hidden="true" />
        </button>
      )}
    </section>
  )
}

function AboutForm({ channel, busy, change, onClose }: ChannelAboutProps & { onClose(): void }) {
  const { id, auto } = channel
  // Also filled for a channel with `auto`, where no field shows it, because the Save button checks
  // the name in every case.
  const [name, setName] = useState(channel.name)
  const [about, setAbout] = useState(channel.about)

  // The form closes only after a success; otherwise it stays open with the text still in it.
  async function save() {
    // The name is left out of the call where `auto` is set: such a channel sends { id, about },
    // any other { id, about, name }.
    const isSaved = await change(
      'about',
      () => rpc('chat.channel.update', { id, about, ...(!auto && { name }) }),
      'Saved.',
    )
    if (isSaved) onClose()
  }

  return (
    <form
      data-vexo-outside=""
      className="grid gap-3"
      onSubmit={event => {
        // Without this the browser would submit the form and load the page again.
        event.preventDefault()
        void save()
      }}
    >
      {!auto && (
        <Field label="Name">
          <FormInput maxLength={60} value={name} onChange={setName} />
        </Field>
      )}
      <Field label="About">
        <FormTextArea
          rows={2}
          maxLength={250}
          placeholder="What it's for"
          value={about}
          onChange={setAbout}
        />
      </Field>
      <div className="flex justify-end gap-2">
        <Button variant="outline" size="sm" onClick={onClose}>
          Cancel
        </Button>
        <Button type="submit" size="sm" disabled={busy || !name.trim()}>
          Save
        </Button>
      </div>
    </form>
  )
}

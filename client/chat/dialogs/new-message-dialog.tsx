/*
 * Opens a conversation with the people picked and hands its id to `onMade`. The form keeps the
 * picked ids, the picker shows and changes them, and saving sends them in one call. What
 * `boot.me.groups` says decides both the wording and whether a second pick joins the first or
 * replaces it.
 */
import { useState } from 'react'
import type { ChatBoot, ChatPerson } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { PeoplePicker } from './people-picker'

interface NewMessageDialogProps {
  open: boolean
  boot: ChatBoot
  onClose(): void
  /** with the conversation to open */
  onMade(channel: string): void
}

/** Starts a conversation with one person, or for managers with a few. */
export const NewMessageDialog = ({ open, ...rest }: NewMessageDialogProps) => (
  <FormModal
    open={open}
    onClose={rest.onClose}
    title="New message"
    desc={
      rest.boot.me.groups
        ? 'Pick one person, or a few below your role for a small group. Only you and them can read it.'
        : 'Pick who to message. Only you and them can read it.'
    }
    guard={false}
  >
    <NewMessageForm {...rest} />
  </FormModal>
)

function NewMessageForm({ boot, onClose, onMade }: Omit<NewMessageDialogProps, 'open'>) {
  // Ids in the order of picking, sent to the service as they stand. While it is empty the form is
  // disabled.
  const [picked, setPicked] = useState<string[]>([])
  const { busy, error, save } = useSaving()
  const { groups } = boot.me
  // The picked person who is not addable, if there is one. Once Owner is picked, Admin gets a
  // reason and can't be ticked, while Owner gets none and can be unticked again, which frees
  // Admin. Without `groups` this is false, so nobody gets a reason and a pick can move freely from
  // one person to the next.
  const above = groups && boot.people.find(({ id, addable }) => !addable && picked.includes(id))

  /** A group has one such person at most: whoever it was started for. */
  const whyNot = ({ id, addable }: ChatPerson) =>
    above && !addable && id !== above.id ? 'Added to groups by someone above them' : undefined

  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!picked.length}
      label={picked.length > 1 ? `Message ${picked.length} people` : 'Message'}
      busyLabel="Opening…"
      onSave={() =>
        save(
          () => rpc('chat.dm.open', picked),
          ({ id }) => onMade(id),
        )
      }
      onClose={onClose}
    >
      <PeoplePicker
        autoFocus
        boot={boot}
        picked={picked}
        onPick={setPicked}
        single={!groups}
        whyNot={whyNot}
      />
    </DialogForm>
  )
}

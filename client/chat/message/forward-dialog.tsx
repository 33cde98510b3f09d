/*
 * Lets somebody pick a conversation and sends a copy of a message there. The dialog is open for as
 * long as message is set, so the caller closes it by clearing message in onClose. The text of the
 * copy comes from forwardedText, which names the source and mentions the files without sending
 * them. Records do go along, as references by type and id.
 */
import { Forward, Hash, Lock, Megaphone, UserRound } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { type ChatBoot, type ChatChannel, type ChatMessage, mayPost } from '../../../model/chat/chat'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import {
  CommandDialog,
  CommandEmpty,
  CommandGroup,
  CommandInput,
  CommandItem,
  CommandList,
} from '../../ui/command'
import { channelTitle } from '../data/titles'

interface ForwardDialogProps {
  /** closed without one */
  message: ChatMessage | undefined
  /** where it was written */
  channel: ChatChannel
  boot: ChatBoot
  onClose(): void
}

export function ForwardDialog({ message, channel, boot, onClose }: ForwardDialogProps) {
  const [isSending, setSending] = useState(false)

  const send = async (to: ChatChannel) => {
    // Sending takes a while and the list stays on screen, so a second choice made meanwhile is
    // dropped.
    if (!message || isSending) return
    setSending(true)
    try {
      // A new message as far as the service is told: it has its own clientId, quotes nothing and
      // belongs to no thread, and the mentions of the original are not passed on.
      await rpc('chat.send', {
        ...{ channelId: to.id, clientId: uuid(), body: forwardedText(message, channel) },
        cards: message.cards.map(({ type, id }) => ({ type, id })),
        ...{ files: [], secs: {}, dims: {}, mentions: [] },
        ...{ quoteId: null, parentId: null, alsoChannel: false },
      })
      toast.success(`Forwarded to ${channelTitle(to, boot.people)}`)
      // Only success closes the dialog; after an error it stays open so that another try is
      // possible.
      onClose()
    } catch (error) {
      toast.error(errorOr(error, "Couldn't forward it"))
    } finally {
      setSending(false)
    }
  }
  // Leaves out the conversation that the message is in and those where its reader may not post.
  // The highest lastId comes first, which puts the latest conversations on top.
  const places = boot.channels
    .filter(place => place.id !== channel.id && mayPost(place, boot.me.admin))
    .sort((one, other) => other.lastId - one.lastId)
  return (
    <CommandDialog
      title="Forward the message"
      description="Pick a conversation."
      open={Boolean(message)}
      onOpenChange={open => !open && onClose()}
    >
      <CommandInput placeholder="Forward to…" aria-label="Forward to" />
      <CommandList>
        <CommandEmpty>No conversation by that name.</CommandEmpty>
        <CommandGroup heading="Your conversations">
          {places.map(place => {
            const Icon = iconOf(place)
            const title = channelTitle(place, boot.people)
            // The value tells items apart in the command list. Two conversations can share a
            // title, so the id is added to it.
            return (
              <CommandItem
                key={place.id}
                value={`${title} ${place.id}`}
                disabled={isSending}
                onSelect={() => void send(place)}
              >
                <Icon aria-hidden="true" />
                <span className="min-w-0 grow truncate">{title}</span>
                <Forward aria-hidden="true" />
              </CommandItem>
            )
          })}
        </CommandGroup>
      </CommandList>
    </CommandDialog>
  )
}

function iconOf({ kind, auto, private: isPrivate }: ChatChannel) {
  // Direct messages are settled first, so the lock is only ever shown for channels.
  if (kind === 'dm') return UserRound
  if (auto === 'announce') return Megaphone
  return isPrivate ? Lock : Hash
}

/** Its files stay where they are; a line tells of them. */
export function forwardedText({ author, body, files }: ChatMessage, from: ChatChannel) {
  // A leading # is removed before one is added: both 'Design' and '#Design' become '#Design'.
  const source = from.kind === 'dm' ? 'a direct message' : `#${from.name.replace(/^#/, '')}`
  const [file, ...others] = files
  const what = others.length ? `${files.length} files` : `File: ${file?.name}`
  // Without files there is no first file, so note is undefined and the odd text that what then
  // holds is never used.
  const note = file && `(${what}, shared in ${source})`
  // The filter drops an empty body or a missing note, which would otherwise leave blank lines.
  return [`Forwarded from ${source}, ${author}:`, body, note].filter(Boolean).join('\n').trim()
}

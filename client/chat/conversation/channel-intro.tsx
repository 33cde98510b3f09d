/*
 * Heads a conversation with its kind, its title and a sentence on who can read it. The sentence
 * comes from `description`, which goes from the most particular case to the most general and takes
 * the first that fits.
 */
import type { ChatBoot, ChatChannel } from '../../../model/chat/chat'
import { OutsideText } from '../../ui/outside-text'
import { partnerOf } from '../data/titles'
import { ConversationIcon } from '../lists/conversation-icon'
import { ConversationTitle } from '../lists/conversation-title'

/** Above the first message: what this is, and who can read it. */
export function ChannelIntro({ channel, boot }: { channel: ChatChannel; boot: ChatBoot }) {
  return (
    <div className="mb-2 px-4 pt-6">
      <p className="flex items-center gap-1.5 text-muted text-xs">
        <ConversationIcon channel={channel} className="size-3.5" />
        {channel.kind === 'dm' ? 'Direct message' : channel.private ? 'Private channel' : 'Channel'}
      </p>
      <h2 className="mt-1 font-semibold text-lg">
        <ConversationTitle channel={channel} people={boot.people} />
      </h2>
      <p className="mt-1 max-w-[60ch] text-muted text-sm">{description(channel, boot)}</p>
    </div>
  )
}

/**
 * The order of the checks matters, as a later case would also fit many an earlier one.
 */
function description(channel: ChatChannel, boot: ChatBoot) {
  const { kind, auto, name, about } = channel
  const partner = partnerOf(channel, boot)
  // Comes before the check on the kind, so a conversation with one partner names them.
  if (partner)
    return `This is the start of your messages with ${partner.name}. Only the two of you can read them.`
  // Reached only by direct messages without a single partner.
  if (kind === 'dm') return 'Only the people in this conversation can read it.'
  if (auto === 'general') return 'Everyone in the company is here. Say hello, share news, ask anything.'
  if (auto === 'announce')
    return 'News for everyone. Owners and People admins post here; anyone can reply in a thread.'
  // Stands before the check for private channels, so that a department's channel tells how people
  // get into it.
  if (auto === 'dept')
    return (
      <>
        Everyone in <OutsideText>{name}</OutsideText> is here, and joins automatically when they join the
        department. Only its members can read it.
      </>
    )
  // A private channel says so even if it has a description; only public ones show theirs here.
  if (channel.private) return 'A private channel: only its members can read it.'
  return about ? (
    <OutsideText>{about}</OutsideText>
  ) : (
    'A public channel: anyone in the company can read and join it.'
  )
}

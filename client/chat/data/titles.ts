import type { ChatBoot, ChatChannel, ChatPerson } from '../../../model/chat/chat'
import { findById } from '../../core/find-by-id'

type People = Pick<ChatPerson, 'id' | 'name'>[]

/** A direct message is called by who else is in it. */
export function channelTitle({ kind, name, others }: ChatChannel, people: People) {
  if (kind === 'channel') return name
  const names = others.map(id => findById(people, id)?.name ?? 'Former member')
  return names.join(', ') || 'Just you'
}

/** The other one, where a direct message is between two. */
export const partnerOf = ({ kind, others }: ChatChannel, { people }: ChatBoot) =>
  kind === 'dm' && others.length === 1 ? findById(people, others[0] ?? '') : undefined

/** "#General", or "my direct messages with Rafi Islam": how the assistant is told of a conversation. */
export const askedPlace = (channel: ChatChannel, people: People) =>
  `${channel.kind === 'dm' ? 'my direct messages with ' : '#'}${channelTitle(channel, people)}`

/** "#General", or "with Rafi Islam" */
export const placeText = (channel: ChatChannel | undefined, { people }: ChatBoot) =>
  channel ? (channel.kind === 'dm' ? `with ${channelTitle(channel, people)}` : `#${channel.name}`) : ''

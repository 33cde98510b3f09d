import type { ChatChannel, ChatMessage, ChatPerson } from '../../../model/chat/chat'
import { isSameName } from '../../../model/names'
import { refuse } from '../../kernel/refusal'
import type { Work } from '../../kernel/skill'

export async function conversationCalled({ ask, page }: Work, where: string): Promise<ChatChannel> {
  const { channels } = await ask('chat.boot')
  const people = await ask('chat.people')
  const wanted = where.replace(/^(#|my direct messages with |the )/i, '').trim()
  const open = channels.find(({ id }) => id === page.params.c)
  if (wanted === 'this') return open ?? refuse('Open a conversation first, or say its name.', 'notfound')
  const found = channels.filter(channel => isSameName(titleOf(channel, people), wanted))
  // two may be called alike: the one that lies open is meant
  return (
    found.find(({ id }) => id === page.params.c) ??
    found[0] ??
    refuse(`You have no conversation called ${wanted}.`, 'notfound')
  )
}

export const titleOf = ({ kind, name, others }: ChatChannel, people: ChatPerson[]) =>
  kind === 'channel'
    ? name
    : others.map(id => people.find(person => person.id === id)?.name ?? 'Former member').join(', ')

/** The direct messages of the person with this one alone. */
export const directWith = (channels: ChatChannel[], personId: string) =>
  channels.find(({ kind, others }) => kind === 'dm' && others.join() === personId)

/** So many are read back. */
const PAGES = 3

export async function latestMessages({ ask }: Work, channel: string) {
  const messages: ChatMessage[] = []
  for (let page = 0; page < PAGES; page++) {
    const before = messages[0]?.id
    const found = await ask('chat.messages', channel, before ? { before } : {})
    messages.unshift(...found.messages)
    if (!found.older) break
  }
  return messages.filter(({ kind, deleted }) => kind === 'text' && !deleted)
}

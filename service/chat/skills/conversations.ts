/*
 * Turns what somebody says about a conversation into the channel itself, and reads recent messages
 * back. Matching and the options offered in doubt use the same title, so a picked label names a
 * conversation in the very words that are searched.
 */
import type { ChatChannel, ChatMessage, ChatPerson } from '../../../model/chat/chat'
import { refuse } from '../../kernel/refusal'
import { Unclear, type Work } from '../../kernel/skill'

export async function conversationCalled({ ask, page, called }: Work, where: string): Promise<ChatChannel> {
  const { channels } = await ask('chat.boot')
  const people = await ask('chat.people')
  // At most one beginning and one ending are cut: “the shipment chat” leaves “shipment”.
  const wanted = where.replace(/^(#|my direct messages with |the )|\s(?:chat|channel|group)$/gi, '').trim()
  const open = channels.find(({ id }) => id === page.params.c)
  if (wanted === 'this') return open ?? refuse('Open a conversation first, or say its name.', 'notfound')
  const nameOf = (channel: ChatChannel) => titleOf(channel, people)
  const found = called(channels, nameOf, wanted)
  // two may be called alike: the one that lies open is meant
  const [meant] = found.filter(({ id }) => id === page.params.c)
  const [only, ...others] = found
  if (meant) return meant
  // Several hits pass as one only where their titles are equal; otherwise the person is asked.
  if (only && others.every(one => nameOf(one) === nameOf(only))) return only
  throw new Unclear('where', {
    question: only
      ? 'Which conversation?'
      : `I can't find a conversation called “${wanted}”. Which one is it?`,
    options: (only ? found : channels).slice(0, 8).map(one => ({ label: nameOf(one) })),
  })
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
    // The oldest message held so far is the cursor, so each page has to go in front.
    const before = messages[0]?.id
    const found = await ask('chat.messages', channel, before ? { before } : {})
    messages.unshift(...found.messages)
    if (!found.older) break
  }
  // Dropped only now, because a deleted message may still be the cursor for the next page.
  return messages.filter(({ kind, deleted }) => kind === 'text' && !deleted)
}

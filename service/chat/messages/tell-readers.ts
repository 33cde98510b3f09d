import type { ChangeCall } from '../../kernel/call'
import type { Conversation } from '../conversations/channel-records'
import type { Message } from './message-records'
import { messageForAll } from './seen-messages'
import { readersOf, readsQuote } from './who-reads'

/** Brings a message as it is now to the open pages of whoever reads it; what it quotes may be closed to some of them. */
export function tellReaders(
  call: ChangeCall,
  conversation: Conversation,
  t: 'chat.message' | 'chat.update',
  message: Message,
) {
  const whole = messageForAll(call, message)
  const readers = readersOf(call, conversation, message)
  const others = conversation.privateUpTo
    ? readers.filter(person => !readsQuote(call, conversation, message, person))
    : []
  const channelId = conversation.id
  call.send(others.length ? readers.filter(person => !others.includes(person)) : readers, {
    ...{ t, channelId, message: whole },
  })
  if (others.length) call.send(others, { t, channelId, message: { ...whole, quote: null } })
}

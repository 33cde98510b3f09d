import type { ChangeCall } from '../../kernel/call'
import type { Conversation } from '../conversations/channel-records'
import { type Message, Messages } from './message-records'
import { messageForAll } from './seen-messages'
import { readersOf } from './who-reads'

/** Brings a message as it is now to the open pages of whoever reads it; what it quotes may be closed to some of them. */
export function tellReaders(
  call: ChangeCall,
  conversation: Conversation,
  t: 'chat.message' | 'chat.update',
  message: Message,
) {
  const channelId = conversation.id
  const whole = messageForAll(call, message)
  const quoted = message.quote ? call.records(Messages).get(String(message.quote)) : undefined
  const readers = readersOf(call, conversation, message)
  const seeing = new Set(quoted ? readersOf(call, conversation, quoted) : readers)
  const others = readers.filter(person => !seeing.has(person))
  call.send(
    readers.filter(person => seeing.has(person)),
    { t, channelId, message: whole },
  )
  if (others.length) call.send(others, { t, channelId, message: { ...whole, quote: null } })
}

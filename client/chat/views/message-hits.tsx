/*
 * Puts messages into a virtual list, with the message id as the key of each row. A row looks up
 * its channel in `boot` to name the place, while a press uses the message's own channelId, so it
 * doesn't depend on that lookup finding anything.
 */
import type { ChatBoot, ChatMessage } from '../../../model/chat/chat'
import { VirtualList } from '../../ui/virtual-list'
import { placeText } from '../data/titles'
import { ChatHitRow, type OpenMessage, targetOf } from './chat-hit-row'

interface MessageHitsProps {
  messages: ChatMessage[]
  boot: ChatBoot
  onOpen: OpenMessage
}

/** Messages of many conversations, each with where it was written. */
export const MessageHits = ({ messages, boot, onOpen }: MessageHitsProps) => (
  <VirtualList
    animate={false}
    divided
    items={messages}
    keyOf={({ id }) => String(id)}
    estimate={76}
    render={message => (
      <ChatHitRow
        message={message}
        place={placeText(
          boot.channels.find(({ id }) => id === message.channelId),
          boot,
        )}
        boot={boot}
        onOpen={() => onOpen(message.channelId, targetOf(message))}
      />
    )}
  />
)

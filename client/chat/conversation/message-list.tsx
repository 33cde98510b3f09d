/*
 * Turns a flat list of messages into sections by day, each a run of MessageRow under a label that
 * sticks while scrolling. What depends on the whole list, such as the first new message, is worked
 * out once before the rows are drawn, and each row is compared with it.
 */
import type { ChatBoot, ChatChannel, ChatMessage } from '../../../model/chat/chat'
import { mayPost } from '../../../model/chat/chat'
import { continuesGroup } from '../data/merge-message'
import { messageDayLabel } from '../data/times'
import type { MessageActions } from '../message/message-actions'
import { MessageRow } from '../message/message-row'
import { type ReceiptMarks, tickState } from '../message/receipts'

interface MessageListProps {
  messages: ChatMessage[]
  channel: ChatChannel
  boot: ChatBoot
  members: string[] | undefined
  receipts: ReceiptMarks | undefined
  /** the last message that the reader knew */
  newAfter: number | undefined
  /** a message that they were led to */
  found: number | undefined
  actions: MessageActions
}

/** What was said, day by day. */
export function MessageList(props: MessageListProps) {
  const { messages, channel, boot, members = [], receipts, newAfter, found, actions } = props
  const { me, people } = boot
  const others = members.filter(id => id !== me.id)
  // Their own messages are never new to them. With newAfter 1, their own 2 and Rafi's 3, the "New"
  // line stands above 3. A newAfter of 0 still counts; only undefined means that there is no line.
  const firstNew =
    newAfter === undefined
      ? undefined
      : messages.find(({ id, authorId }) => id > newAfter && authorId !== me.id)
  // Passes over system messages at the end, so isStop falls on one that somebody wrote, or on
  // none.
  const stop = messages.findLast(({ kind }) => kind !== 'system')
  const canPost = channel.member && !channel.archived
  const canPin = mayPost(channel, me.admin)

  // The first row of a day and the first new one always start a group of their own, as a heading
  // or line stands above them. Rows are keyed by clientId where there is one, so a row stays the
  // same when its message gets another id.
  return daysOf(messages).map(([day, ofDay]) => (
    <section key={day} aria-label={day} className="relative">
      <p className="sticky top-1 z-[1] my-2 flex justify-center">
        <span className="rounded-full border border-line bg-background px-3 py-0.5 font-medium text-muted text-xs">
          {day}
        </span>
      </p>
      {ofDay.map((message, place) => (
        <div key={message.clientId || message.id}>
          {message === firstNew && (
            <p id="chat-new" className="flex items-center gap-2 px-4 py-1 font-medium text-bad text-xs">
              <span className="h-px grow bg-bad/40" />
              New
            </p>
          )}
          <MessageRow
            m={message}
            cont={place > 0 && message !== firstNew && continuesGroup(ofDay[place - 1], message)}
            people={people}
            me={me.id}
            admin={me.admin && channel.kind === 'channel'}
            canPost={canPost}
            canPin={canPin}
            isStop={message === stop}
            highlight={message.id === found}
            a={actions}
            ticks={channel.member ? tickState(message, me.id, receipts, others) : undefined}
          />
        </div>
      ))}
    </section>
  ))
}

/**
 * A Map keeps the order in which its keys were added, so the days follow the messages. The label
 * is the key: two messages with the same label share a section.
 */
function daysOf(messages: ChatMessage[]) {
  const days = new Map<string, ChatMessage[]>()
  for (const message of messages) {
    const day = messageDayLabel(message.at)
    const known = days.get(day)
    if (known) known.push(message)
    else days.set(day, [message])
  }
  return [...days]
}

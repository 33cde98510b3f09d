/*
 * Draws one message as a row that leads to it when pressed. A single button holds the author, the
 * place and the time, and its `after` layer is stretched over the whole row, so a press beside the
 * words counts too. Links in the text and attached files are lifted above that layer with `z-10`
 * and keep their own presses. The row knows nothing of its destination: it calls `onOpen`, and the
 * list around it works out where to go with `targetOf`.
 */
import type { ReactNode } from 'react'
import type { ChatBoot, ChatMessage } from '../../../model/chat/chat'
import { Avatar } from '../../ui/avatar'
import { MessageFiles } from '../../ui/files/message-files'
import { OutsideText } from '../../ui/outside-text'
import { messageDayLabel, messageTimeLabel } from '../data/times'
import { MessageText } from '../message/message-text'

/** Where a list of messages leads: to a message in its conversation, or to the thread that it stands in. */
export type OpenMessage = (channel: string, target: { message?: number; thread?: number }) => void

/**
 * A reply leads to the thread of its parent, and its own id is dropped: id 7 with parentId 5 gives
 * { thread: 5 }, while id 7 without a parent gives { message: 7 }.
 */
export const targetOf = ({ id, parentId }: ChatMessage) => (parentId ? { thread: parentId } : { message: id })

interface ChatHitRowProps {
  message: ChatMessage
  /** where it was written */
  place: string
  boot: ChatBoot
  onOpen(): void
  /** at its end */
  action?: ReactNode
}

/** One message outside its conversation; all of it leads there, but for its links and files. */
export const ChatHitRow = ({ message, place, boot, onOpen, action }: ChatHitRowProps) => (
  <div className="relative flex gap-3 px-5 py-3 transition-colors hover:bg-hover max-md:px-4">
    <Avatar id={message.authorId} name={message.author} size={28} />
    <div className="min-w-0 grow">
      <button
        type="button"
        onClick={onOpen}
        className="no-hit flex w-full items-baseline gap-x-2 text-left max-md:flex-wrap outline-none after:absolute after:inset-0 after:rounded-sm focus-visible:after:outline-2 focus-visible:after:outline-violet focus-visible:after:-outline-offset-2"
      >
        <span className="max-w-[60%] shrink-0 truncate font-semibold text-sm max-md:max-w-[70%]">
          {message.author}
        </span>
        <OutsideText className="min-w-0 grow truncate text-compact text-faint max-md:order-last max-md:basis-full">
          {place}
        </OutsideText>
        <span className="num ml-auto shrink-0 text-faint text-xs">{whenLabel(message.at)}</span>
      </button>
      <Content message={message} boot={boot} />
    </div>
    {action}
  </div>
)

/**
 * Shows the time for a message of today and the day alone for any other.
 */
function whenLabel(at: string) {
  const day = messageDayLabel(at)
  return day === 'Today' ? messageTimeLabel(at) : day
}

/**
 * Shows the first of three that exists: the text, a file, or the title of a card. A message with
 * both text and files shows its text alone.
 */
function Content({
  message: { body, mentions, files, cards },
  boot,
}: Pick<ChatHitRowProps, 'message' | 'boot'>) {
  if (body)
    return (
      <div className="mt-0.5 line-clamp-3 text-sm [&_a]:relative [&_a]:z-10">
        <MessageText text={body} mentions={mentions} people={boot.people} me={boot.me.id} />
      </div>
    )
  if (files.length)
    return (
      <div className="relative z-10 mt-1.5 w-fit max-w-full">
        <MessageFiles files={files.slice(0, 1)} />
      </div>
    )
  // Without any card the paragraph stays empty instead of failing.
  return <p className="mt-0.5 truncate text-sm">{cards[0]?.title}</p>
}

/*
 * Draws the inside of a message, from the quote on top down to the shared records. Calls get a
 * card in place of their text, and a deleted message is reduced to one line. Nothing here holds
 * state: clicks go out through the actions in a, and an action that is absent disables or removes
 * its control.
 */
import { Phone, Reply } from 'lucide-react'
import type { ChatMessage, ChatPerson, MessageQuote } from '../../../model/chat/chat'
import { plainText } from '../../../model/chat/message-text'
import { givenName } from '../../../model/names'
import { Button } from '../../ui/button'
import { MessageFiles } from '../../ui/files/message-files'
import { OutsideText } from '../../ui/outside-text'
import type { MessageActions } from './message-actions'
import { EditedMark, MessageText } from './message-text'
import { RecordCard } from './record-card'

interface MessageContentProps {
  m: ChatMessage
  people: Pick<ChatPerson, 'id' | 'name'>[]
  me: string
  inThread: boolean
  a: MessageActions
}

/** What a message says: its quote, text, files and records. */
export function MessageContent({ m, people, me, inThread, a }: MessageContentProps) {
  const { kind, body, mentions, edited, deleted, quote, files, cards, parentId, alsoChannel } = m
  // Returns before anything else is drawn, so a quote, files or records still present in the data
  // don't show.
  if (deleted) return <p className="text-muted text-sm italic">This message was deleted.</p>
  // An edited message without text still gets its mark, because MessageText, which is handed the
  // edited flag otherwise, isn't drawn then. The thread link is for replies that were also posted
  // to the channel, and is left out inside the thread itself, where it would lead nowhere new.
  return (
    <>
      {quote && <Quote quote={quote} onJump={a.jump} />}
      {kind === 'call' ? (
        <CallCard m={m} me={me} />
      ) : body ? (
        <MessageText text={body} mentions={mentions} people={people} me={me} edited={edited} />
      ) : (
        edited && <EditedMark />
      )}
      {parentId && alsoChannel && !inThread && a.thread && (
        <button
          type="button"
          onClick={() => a.thread?.(m)}
          className="text-muted text-xs hover:text-foreground hover:underline"
        >
          Replied in a thread · see it
        </button>
      )}
      <MessageFiles files={files} />
      {cards.map(card => (
        <RecordCard key={`${card.type}:${card.id}`} c={card} onOpen={a.openCard} onDecide={a.decide} />
      ))}
    </>
  )
}

/**
 * Without onJump the quote is still readable, but its button is disabled.
 */
function Quote({ quote, onJump }: { quote: MessageQuote; onJump: MessageActions['jump'] }) {
  const { id, author, body, deleted, files } = quote
  // Deletion is checked first, so the old text of a deleted message never shows. A quote whose
  // plain text is empty is described by what it carried: files if there were any, otherwise a
  // record.
  const text = deleted ? 'Message deleted' : plainText(body) || (files ? 'a file' : 'a shared record')
  return (
    <button
      type="button"
      disabled={!onJump}
      onClick={() => onJump?.(id)}
      className="flex max-w-full gap-2 rounded-md border-line-strong border-l-2 py-0.5 pr-2 pl-2.5 text-left text-compact text-muted enabled:hover:bg-hover disabled:cursor-default"
    >
      <Reply className="mt-0.5 size-3.5 shrink-0" aria-hidden="true" />
      <span className="line-clamp-2 min-w-0 wrap-anywhere">
        <b className="font-medium text-foreground">{author}</b> <OutsideText>{text}</OutsideText>
      </span>
    </button>
  )
}

/**
 * The body of a call is not shown as text; it is only searched for the link to join.
 */
function CallCard({ m: { author, authorId, body }, me }: { m: ChatMessage; me: string }) {
  // Takes the first https link, up to the next white space. If the body has none, link is
  // undefined, and the card says who started the call without an address or a Join button.
  const link = /https:\/\/\S+/.exec(body)?.[0]
  return (
    <div className="flex w-full max-w-[420px] items-center gap-3 rounded-lg border border-line bg-card p-3 text-sm">
      <span className="grid size-9 shrink-0 place-items-center rounded-full bg-good-soft text-good">
        <Phone className="size-4" aria-hidden="true" />
      </span>
      <span className="min-w-0 grow">
        <span className="block font-medium">
          {authorId === me ? 'You' : givenName(author)} started a call
        </span>
        {link && <span className="block truncate text-muted text-xs">{link.slice('https://'.length)}</span>}
      </span>
      {link && (
        <Button asChild size="sm">
          <a href={link} target="_blank" rel="noopener noreferrer">
            Join
          </a>
        </Button>
      )}
    </div>
  )
}

/*
 * Draws one conversation as a tall row: a face or an icon, the title and time, then the last
 * message and its badges. All that is seen is hidden from screen readers, which get one sentence
 * from `rowName` instead, so anything added to the row has to be added there too. Messages are
 * fetched as soon as a finger goes down, ahead of the click that opens them.
 */
import { BellOff } from 'lucide-react'
import { memo } from 'react'
import type { ChatChannel, ChatPerson, MessagePreview } from '../../../model/chat/chat'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { prefetchMessages } from '../data/chat-store'
import { AwayDot } from './away-dot'
import { ConversationIcon } from './conversation-icon'
import { UnreadBadge } from './conversation-row'
import { listTimeLabel } from './list-time-label'
import { hasNews, isLoud, isMuted } from './listed-conversations'

/**
 * `memo` compares these props one by one and by identity, so an object or function made anew on
 * each render would have the row drawn again each time.
 */
interface PhoneRowProps {
  channel: ChatChannel
  /**
   * Worked out by the list, because a row that took the whole `boot` would be drawn again on every
   * change to it.
   */
  title: string
  /** the other one, where it is between two */
  partner: ChatPerson | undefined
  /** whoever reads it */
  me: string
  onOpen(channel: string): void
}

/** Drawn again only when its own conversation changes: a message that comes in touches one row of many. */
export const ConversationPhoneRow = memo(({ channel, title, partner, me, onOpen }: PhoneRowProps) => {
  const { id, kind, last, unread, mentions } = channel
  // Makes the title bold. The time needs `isLoud` as well to be coloured, so news in a quiet
  // conversation shows in the title alone.
  const isNew = hasNews(channel)
  return (
    <button
      type="button"
      onPointerDown={() => prefetchMessages(id)}
      onClick={() => onOpen(id)}
      className="no-hit -outline-offset-2 flex w-full items-center gap-3 px-4 py-2.5 text-left active:bg-hover"
    >
      <span className="sr-only">{rowName(channel, title, partner?.away)}</span>
      <span aria-hidden="true" className="relative shrink-0">
        {partner ? (
          <Avatar id={partner.id} name={partner.name} size={48} />
        ) : (
          <span className={mergeClasses('grid size-12 place-items-center', tileOf(channel))}>
            <ConversationIcon channel={channel} className="size-5" />
          </span>
        )}
        {partner?.away && <AwayDot className="size-3" />}
      </span>
      <span aria-hidden="true" className="min-w-0 grow">
        <span className="flex items-baseline gap-2">
          <span className="min-w-0 grow truncate">
            <span className={mergeClasses('text-reading', isNew ? 'font-semibold' : 'font-medium')}>
              {title}
            </span>
            {partner?.title && <span className="ml-1.5 text-faint text-xs">{partner.title}</span>}
          </span>
          {last && (
            <span
              className={mergeClasses(
                'num shrink-0 text-xs',
                isNew && isLoud(channel) ? 'font-semibold text-violet-ink' : 'text-faint',
              )}
            >
              {listTimeLabel(last.at)}
            </span>
          )}
        </span>
        <span className="flex h-5 items-center gap-1.5">
          <span
            className={mergeClasses(
              'min-w-0 grow truncate text-compact text-muted',
              last?.deleted && 'italic',
            )}
          >
            {last ? <LastMessage last={last} channel={channel} me={me} /> : invitationOf(channel)}
          </span>
          {isMuted(channel) && <BellOff className="size-3.5 shrink-0 text-faint" />}
          {kind === 'channel' && mentions > 0 && (
            <span className="grid size-[18px] shrink-0 place-items-center rounded-full bg-violet font-semibold text-2xs text-on-violet">
              @
            </span>
          )}
          {unread > 0 && <UnreadBadge channel={channel} />}
        </span>
      </span>
    </button>
  )
})

interface LastMessageProps {
  last: MessagePreview
  channel: ChatChannel
  me: string
}

function LastMessage({ last, channel, me }: LastMessageProps) {
  // Without an author the text stands alone, with no colon before it.
  const author = authorOf(last, channel, me)
  return (
    <>
      {author && <span className={hasNews(channel) ? 'font-medium' : undefined}>{author}: </span>}
      {last.text || ' '}
    </>
  )
}

/** Nobody has to be told who wrote where there are only two. */
function authorOf({ by, author, kind, deleted }: MessagePreview, channel: ChatChannel, me: string) {
  // Goes before the check for one's own messages, so a deleted message of the reader's isn't
  // introduced with "You" either.
  if (kind === 'system' || deleted) return ''
  // Goes before the check for two people, so that the reader's own last message says "You" there
  // as well.
  if (by === me) return 'You'
  // A direct conversation with one other person names nobody, one with three others gives the
  // first name. A missing author is passed on as it is, and the name is then left out.
  return channel.kind === 'dm' && channel.others.length === 1 ? '' : author && firstName(author)
}

/**
 * An empty `about` counts as none, hence `||` and not `??`.
 */
const invitationOf = ({ kind, about }: ChatChannel) =>
  kind === 'dm' ? 'Say hello' : about || 'No messages yet'

/**
 * Checks in the same order as the icon does, so colour and icon agree. Privacy changes only the
 * icon, not the tile.
 */
function tileOf({ kind, auto }: ChatChannel) {
  if (kind === 'dm') return 'rounded-full bg-surface text-muted'
  return auto === 'announce'
    ? 'rounded-lg bg-rose-soft text-rose'
    : 'rounded-lg bg-violet-soft text-violet-ink'
}

/** "Launch plan, 3 unread, 1 mention, muted" */
function rowName(channel: ChatChannel, title: string, isAway = false) {
  const { kind, unread, mentions } = channel
  // Parts that don't apply are false and get filtered out before joining. With news but an unread
  // count of 0 and two mentions, `unread || mentions` makes it "2 unread". Mentions are named for
  // channels only, like the @ sign in the row.
  return [
    title,
    isAway && 'on leave today',
    hasNews(channel) && `${unread || mentions} unread`,
    kind === 'channel' && mentions > 0 && plural(mentions, 'mention'),
    isMuted(channel) && 'muted',
  ]
    .filter(Boolean)
    .join(', ')
}

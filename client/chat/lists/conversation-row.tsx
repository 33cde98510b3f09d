/*
 * Draws one conversation as a low row of the sidebar, with the partner's face or an icon, the
 * title and a single badge. Unlike the phone's row its text is read out as it stands, and hidden
 * words are added only where a badge would say too little. The unread badge is shared with the
 * phone's row.
 */
import type { ChatBoot, ChatChannel } from '../../../model/chat/chat'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { CountBadge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { prefetchMessages } from '../data/chat-store'
import { partnerOf } from '../data/titles'
import { AwayDot } from './away-dot'
import { ConversationIcon } from './conversation-icon'
import { ConversationTitle } from './conversation-title'
import { isLoud } from './listed-conversations'

interface ConversationRowProps {
  channel: ChatChannel
  boot: ChatBoot
  isCurrent: boolean
  onOpen(channel: string): void
}

export function ConversationRow({ channel, boot, isCurrent, onOpen }: ConversationRowProps) {
  const { id, unread } = channel
  // Where there is no single partner, as in a channel, the icon takes the place of the face.
  const partner = partnerOf(channel, boot)
  // Runs on hover and on focus, so that messages are fetched early for keyboard users too.
  const warm = () => prefetchMessages(id)
  return (
    <button
      type="button"
      aria-current={isCurrent ? 'page' : undefined}
      onPointerEnter={warm}
      onFocus={warm}
      onClick={() => onOpen(id)}
      className={mergeClasses(
        'flex h-8 w-full items-center gap-2 rounded-md px-2 text-left text-sm transition-colors hover:bg-hover',
        isCurrent && 'bg-violet-soft hover:bg-violet-soft',
      )}
    >
      {partner ? (
        <span className="relative shrink-0">
          <Avatar id={partner.id} name={partner.name} size={18} />
          {partner.away && <AwayDot className="size-2" />}
        </span>
      ) : (
        <ConversationIcon
          channel={channel}
          className={mergeClasses('mx-px size-4 shrink-0', !unread && 'text-faint')}
        />
      )}
      <span className="min-w-0 grow truncate">
        <span className={unread ? 'font-medium' : undefined}>
          <ConversationTitle channel={channel} people={boot.people} />
        </span>
        {partner?.title && <span className="ml-1.5 text-faint text-xs">{partner.title}</span>}
      </span>
      <NewsBadge channel={channel} />
    </button>
  )
}

function NewsBadge({ channel }: { channel: ChatChannel }) {
  const { unread, mentions } = channel
  if (mentions)
    return (
      <span className="num flex h-[18px] shrink-0 items-center rounded-full bg-violet px-1.5 font-semibold text-2xs text-on-violet">
        <span aria-hidden="true">@{mentions}</span>
        <span className="sr-only">{plural(mentions, 'mention')}</span>
      </span>
    )
  // Returns before the badge, so a row without news has neither a count of 0 nor a hidden "0
  // unread".
  if (!unread) return null
  return (
    <>
      <UnreadBadge channel={channel} />
      <span className="sr-only">{unread} unread</span>
    </>
  )
}

/** Strong only where its reader wants to hear of every message. */
export const UnreadBadge = ({ channel }: { channel: ChatChannel }) => (
  <span aria-hidden="true" className="flex shrink-0">
    <CountBadge n={channel.unread} className={isLoud(channel) ? '' : 'bg-surface text-muted'} />
  </span>
)

/*
 * Draws the bar above an open conversation: who or what it is, a line about it, and the steps that
 * act on it. What it shows comes from the channel and boot props; only the back button reads the
 * chat store itself. The title and the info button both lead to onDetails, while a pinned message
 * goes up through onJump, because the list that has to scroll belongs to the parent.
 */
import { BellOff, ChevronLeft, Info, Star } from 'lucide-react'
import type { ChatBoot, ChatChannel } from '../../../model/chat/chat'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { OutsideText } from '../../ui/outside-text'
import { useChat, waitingIn } from '../data/chat-store'
import { askedPlace, partnerOf } from '../data/titles'
import { CatchUpButton } from '../drafting/catch-up-button'
import { ConversationIcon } from '../lists/conversation-icon'
import { ConversationTitle } from '../lists/conversation-title'
import { CallButton } from './call-button'
import { PinnedButton } from './pinned-button'

interface ConversationHeaderProps {
  channel: ChatChannel
  boot: ChatBoot
  canCall: boolean
  onBack(): void
  onDetails(): void
  onJump(message: number): void
}

export function ConversationHeader(props: ConversationHeaderProps) {
  const { channel, boot, canCall, onBack, onDetails, onJump } = props
  const { id, starred, notify } = channel
  // Decides between a face and an icon: with a partner the avatar stands for the conversation, and
  // without one, as in a channel or a direct message between several, the icon does.
  const partner = partnerOf(channel, boot)
  return (
    <header className="@container flex h-14 shrink-0 items-center gap-1 border-line border-b pr-2 pl-4 max-[768px]:pl-1">
      <BackToList onBack={onBack} />
      {partner ? (
        <Avatar id={partner.id} name={partner.name} size={32} />
      ) : (
        <span className="grid size-8 shrink-0 place-items-center rounded-md bg-surface">
          <ConversationIcon channel={channel} className="size-4 text-muted" />
        </span>
      )}
      <button
        type="button"
        onClick={onDetails}
        className="no-hit min-w-0 grow rounded-md px-2 py-1 text-left hover:bg-hover"
      >
        <span className="flex items-center gap-1.5">
          <span className="truncate font-semibold text-sm">
            <ConversationTitle channel={channel} people={boot.people} />
          </span>
          {starred && <Star aria-label="Starred" className="size-3.5 shrink-0 fill-current text-warn" />}
          {notify === 'none' && <BellOff aria-label="Muted" className="size-3.5 shrink-0 text-faint" />}
        </span>
        <span className="block truncate text-muted text-xs">{subtitle(channel, boot)}</span>
      </button>
      {channel.member && <CatchUpButton target={`chat:${id}`} where={askedPlace(channel, boot.people)} />}
      <PinnedButton channel={id} onJump={onJump} />
      {canCall && <CallButton channel={id} meet={boot.meet} />}
      <Button
        variant="ghost"
        size="icon"
        aria-label="Details"
        title="Details, people and notifications"
        onClick={onDetails}
      >
        <Info />
      </Button>
    </header>
  )
}

/**
 * Shown below 768px only, where the list and the conversation don't fit side by side. The number
 * on the button stops at 99, so 120 waiting reads "99+", but the spoken label still says 120.
 */
function BackToList({ onBack }: { onBack(): void }) {
  const waiting = waitingIn(useChat())
  return (
    <Button
      variant="ghost"
      aria-label={`Back to conversations${waiting ? `, ${waiting} waiting` : ''}`}
      onClick={onBack}
      className="h-10 gap-0.5 px-1.5 min-[768px]:hidden"
    >
      <ChevronLeft className="size-5!" />
      {waiting > 0 && <span className="num text-violet-ink text-xs">{waiting > 99 ? '99+' : waiting}</span>}
    </Button>
  )
}

/**
 * The order of the cases matters: a partner comes first, so the second case is left with direct
 * messages that have none. There the reader is added to others: three others read "4 people". A
 * channel without a description falls back to its member count.
 */
function subtitle(channel: ChatChannel, boot: ChatBoot) {
  const { kind, others, about, members } = channel
  const partner = partnerOf(channel, boot)
  // An empty title counts as none, so the line then starts with "Direct message".
  if (partner) return `${partner.title || 'Direct message'}${partner.away ? ' · on leave today' : ''}`
  if (kind === 'dm') return `${others.length + 1} people`
  return about ? <OutsideText>{about}</OutsideText> : plural(members, 'member')
}

/*
 * Picks the icon for a conversation from its kind, its `auto` value and whether it is private. The
 * icon is hidden from screen readers, so its surroundings must name the conversation.
 */
import { Hash, Lock, Megaphone, MessageCircle } from 'lucide-react'
import type { ChatChannel } from '../../../model/chat/chat'

type Shown = Pick<ChatChannel, 'kind' | 'auto' | 'private'>

/** Stands for a conversation that has no face. */
export function ConversationIcon({ channel, className }: { channel: Shown; className?: string }) {
  const Icon = iconOf(channel)
  return <Icon aria-hidden="true" className={className} />
}

function iconOf({ kind, auto, private: isPrivate }: Shown) {
  if (kind === 'dm') return MessageCircle
  // Comes before the check for privacy, so a private announcement channel still gets the
  // megaphone.
  if (auto === 'announce') return Megaphone
  return isPrivate ? Lock : Hash
}

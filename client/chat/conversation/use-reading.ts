import { useEffect, useRef } from 'react'
import type { ChatChannel } from '../../../model/chat/chat'
import { patchChannel, setActiveChannel } from '../data/chat-store'
import { tellRead } from '../data/tell-read'

/** Tells how far somebody has read, while they really look at the conversation. */
export function useReading(channel: ChatChannel, { isAway }: { isAway: boolean }) {
  const marked = useRef(0)
  const { id, member, lastRead, unread, mentions } = channel

  useEffect(() => {
    setActiveChannel(isAway ? '' : id)
    return () => setActiveChannel('')
  }, [id, isAway])

  const markRead = (upTo: number) => {
    if (!member || upTo <= 0 || isAway || document.hidden) return
    // an edit may name them in what they read before
    if (upTo <= marked.current && !mentions) return
    if (upTo <= lastRead && !unread && !mentions) return
    marked.current = upTo
    patchChannel(id, { unread: 0, mentions: 0, lastRead: upTo })
    tellRead(channel, upTo, () => {
      // the next message, or the next look, tells it again
      marked.current = 0
    })
  }

  return {
    markRead,
    /** Whoever reads further up hears of what comes as if they were elsewhere. */
    look: (isAtEnd: boolean) => setActiveChannel(isAtEnd && !isAway ? id : ''),
  }
}

import { useEffect, useState } from 'react'
import type { ChatMessage } from '../../../model/chat/chat'
import { onChatEvent } from '../data/chat-store'

/** A list of messages without those that are deleted while somebody looks at it. */
export function useUndeleted(messages: ChatMessage[] | undefined) {
  const [deleted, setDeleted] = useState<number[]>([])
  useEffect(
    () =>
      onChatEvent(event => {
        if (event.t === 'chat.delete') setDeleted(ids => [...ids, event.id])
      }),
    [],
  )
  return messages?.filter(({ id }) => !deleted.includes(id))
}

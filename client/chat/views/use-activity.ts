/*
 * Holds the activity of one tab and lets entries be marked as read before the service has
 * confirmed it. What was read from the service is never changed: the ids in `seen` are laid over
 * it on each render, so a later answer that still calls them unread doesn't undo the marking.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import type { ChatActivityItem } from '../../../model/chat/chat'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { onChatEvent, reloadChat } from '../data/chat-store'

export type ActivityTab = 'unread' | 'all'

const TELLING = ['chat.message', 'chat.read', 'chat.delete', 'chat.channels', 'resync']

/** What concerns its reader, read again whenever somebody writes or it is seen on another device. */
export function useActivity(tab: ActivityTab) {
  const { data, error, reload } = useLoaded(
    async () => ({ tab, items: await rpc('chat.activity', { view: tab }) }),
    [tab],
    { live: false },
  )
  // The listener is set up once, yet calls the `reload` of the latest render and so reads the tab
  // that is open now.
  const again = useEffectEvent(reload)
  useEffect(() => onChatEvent(({ t }) => void (TELLING.includes(t) && again())), [])

  // an answer that was on its way while somebody marked something would bring it back
  const [seen, setSeen] = useState<ReadonlySet<string>>(new Set())
  // The answer carries the tab it was read for, so entries of the former tab are not shown under
  // the new one. A marked entry leaves 'unread' but stays in 'all', shown as read.
  const items =
    data?.tab === tab
      ? data.items
          .map(item => (seen.has(item.id) ? { ...item, read: true } : item))
          .filter(({ read }) => tab === 'all' || !read)
      : undefined

  // Entries already read are skipped, and with none left nothing is sent. The ids go into `seen`
  // before the request and are taken out again when it fails, which brings the entries back.
  async function markRead(some: ChatActivityItem[]) {
    const ids = some.filter(({ read }) => !read).map(({ id }) => id)
    if (!ids.length) return
    setSeen(before => new Set([...before, ...ids]))
    try {
      await rpc('chat.activity.mark', ids, { read: true })
      await reloadChat()
    } catch (failure) {
      setSeen(before => new Set([...before].filter(id => !ids.includes(id))))
      toast.error(errorOrRetry(failure))
    }
  }
  return { items, error, reload, markRead }
}

import { useEffect } from 'react'
import { setPageBadge } from '../core/own-badges'
import { useChat, waitingIn } from './data/chat-store'
import { ChatDraftBridge } from './drafting/chat-draft-bridge'

/** Hears of messages on every page: counts what waits, and tells the device's home screen. */
export function ChatWatcher() {
  const waiting = waitingIn(useChat())
  useEffect(() => {
    setPageBadge('chat', waiting)
    // not every device has a place for it
    if (waiting) navigator.setAppBadge?.(waiting).catch(() => {})
    else navigator.clearAppBadge?.().catch(() => {})
  }, [waiting])
  useEffect(() => () => setPageBadge('chat', 0), [])
  return <ChatDraftBridge />
}

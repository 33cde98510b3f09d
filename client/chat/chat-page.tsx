/*
 * Chooses what the chat page shows: the chat, a wait, an error with a retry, or a notice that
 * messages are private while the boot has viewAs set.
 */
import './chat.css'
import './tour'
import { useEffect } from 'react'
import { CHATS } from '../../model/chat/rights'
import { useAuth } from '../core/auth'
import type { PageProps } from '../core/client-module'
import { listenNow } from '../core/live'
import { Loading } from '../ui/loading'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { EmptyState, ErrorState } from '../ui/states'
import { ChatLayout } from './chat-layout'
import { reloadChat, useChat } from './data/chat-store'

/**
 * Two components, because a hook can't be skipped within one: with viewAs set, OwnChat isn't
 * mounted and useChat is never called from here.
 */
export function ChatPage(props: PageProps) {
  if (!useAuth()?.boot.viewAs) return <OwnChat {...props} />
  return (
    <Page>
      <PageHeader title="Chat" />
      <EmptyState title="Messages are private" body={CHATS.personal} />
    </Page>
  )
}

function OwnChat({ params }: PageProps) {
  const { boot, error } = useChat()
  useEffect(listenNow, [])
  // Checked before the error, so a loaded chat stays on screen even with an error beside it.
  if (boot) return <ChatLayout boot={boot} params={params} />
  if (!error) return <Loading label="Loading chat" className="h-full" />
  return (
    <Page>
      <PageHeader title="Chat" />
      <ErrorState title="Chat didn't load" error={error} retry={reloadChat} />
    </Page>
  )
}

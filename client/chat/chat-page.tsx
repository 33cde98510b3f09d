import './chat.css'
import './tour'
import { useEffect } from 'react'
import { CHATS } from '../../model/chat/rights'
import { useAuth } from '../core/auth'
import type { PageProps } from '../core/client-module'
import { listenNow } from '../core/live'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { Spinner } from '../ui/spinner'
import { EmptyState, ErrorState } from '../ui/states'
import { ChatLayout } from './chat-layout'
import { reloadChat, useChat } from './data/chat-store'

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
  if (boot) return <ChatLayout boot={boot} params={params} />
  if (!error)
    return (
      <div role="status" aria-label="Loading chat" className="grid h-full place-items-center text-muted">
        <Spinner className="size-5" />
      </div>
    )
  return (
    <Page>
      <PageHeader title="Chat" />
      <ErrorState title="Chat didn't load" error={error} retry={reloadChat} />
    </Page>
  )
}

/*
 * Reads the saved messages and lists them, without those deleted in the meantime. Loading or
 * failure, an empty list and a filled one are told apart by `messages` alone: undefined, no
 * entries, or some.
 */
import type { ChatBoot } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import type { OpenMessage } from './chat-hit-row'
import { ChatViewHeader } from './chat-view-header'
import { MessageHits } from './message-hits'
import { useUndeleted } from './use-undeleted'
import { EmptyView, ViewList } from './view-list'

interface SavedViewProps {
  boot: ChatBoot
  onOpen: OpenMessage
  onBack(): void
}

/** What somebody keeps to come back to. */
export function SavedView({ boot, onOpen, onBack }: SavedViewProps) {
  const { data, error, reload } = useLoaded(() => rpc('chat.saved'), [], { live: false })
  // Stays undefined until an answer is there, because `useUndeleted` passes undefined through; an
  // empty array here instead would claim that nothing is saved while it still loads. Deleting the
  // last message brings up the empty text without another read.
  const messages = useUndeleted(data)
  return (
    <section aria-label="Saved" className="flex h-full min-w-0 grow flex-col">
      <ChatViewHeader title="Saved" text="Messages you saved for later" onBack={onBack} />
      <ViewList>
        {!messages && (
          <div className="p-5">
            <NotLoaded error={error} retry={reload} label="Loading saved messages" />
          </div>
        )}
        {messages?.length === 0 && (
          <EmptyView text="Nothing saved yet. Use ⋯ › Save for later on any message." />
        )}
        <MessageHits messages={messages ?? []} boot={boot} onOpen={onOpen} />
      </ViewList>
    </section>
  )
}

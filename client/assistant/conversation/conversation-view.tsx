/*
 * Shows the messages in one scroll region, or the welcome while there are none. ConversationView
 * takes the assistant from the context and draws nothing without one; Conversation hands its state
 * on to the messages and leaves scrolling to useFollowEnd, whose refs and handlers go onto the
 * region and the list. What people do in a reply comes back through the handlers given to each
 * ReplyView.
 */
import './conversation.css'
import type { PageTarget } from '../../../model/assistant/conversation'
import { useInsertIntoChat } from '../../chat'
import { getChatTarget } from '../../core/chat-target'
import { useLatest } from '../../core/use-latest'
import { useVexo, type Vexo } from '../../core/vexo'
import { ScrollRegion } from '../../ui/scroll-region'
import { useIsDesktop } from '../../ui/use-media'
import { PanelWelcome } from '../panel/panel-welcome'
import { PersonBubble } from './person-bubble'
import { ReplyView } from './reply-view'
import { useFollowEnd } from './use-follow-end'

interface ConversationViewProps {
  /** opens where something can be seen */
  onShow(target: PageTarget): void
}

/** What was said so far, the newest in view; a new conversation begins with the welcome. */
export function ConversationView({ onShow }: ConversationViewProps) {
  const vexo = useVexo()
  return vexo && <Conversation vexo={vexo} onShow={onShow} />
}

/**
 * Apart from ConversationView, so that its hooks run only once there is an assistant.
 */
function Conversation({ vexo, onShow }: ConversationViewProps & { vexo: Vexo }) {
  const { msgs, confirms, running, page } = vexo
  const { scroller, list, ...heard } = useFollowEnd(msgs, confirms, running)
  const show = useLatest(onShow)
  // The assistant may hand out another function with each render; going through useLatest keeps
  // that from drawing old replies again while a new one grows.
  const answer = useLatest(vexo.answer)
  const reply = useLatest(vexo.reply)
  const insert = useInsertIntoChat()
  const isBeside = useIsDesktop()
  const putInChat = useLatest((text: string) => {
    insert(text)
    // on a small screen the panel covers the message box
    if (!isBeside) vexo.setOpen(false)
  })
  // Without an open chat there is no message box to fill, so replies get no onPutInChat then.
  const chatHere = page.page === 'chat' && Boolean(getChatTarget())
  return (
    <ScrollRegion
      ref={scroller}
      {...heard}
      aria-label="Conversation"
      aria-live="off"
      className="-outline-offset-2 flex min-h-0 grow flex-col overflow-x-hidden overscroll-contain px-4 pt-4 [overflow-anchor:none]"
    >
      {msgs.length === 0 ? (
        <PanelWelcome />
      ) : (
        <div ref={list} className="mx-auto w-full max-w-[720px] space-y-5 pb-2">
          {msgs.map((message, place) => (
            <div key={message.id} className="vexo-message">
              {message.who === 'person' ? (
                <PersonBubble {...message} />
              ) : (
                <ReplyView
                  reply={message}
                  isLast={place === msgs.length - 1}
                  confirms={confirms}
                  running={running}
                  onShow={show}
                  onAnswer={answer}
                  onReply={reply}
                  onPutInChat={chatHere ? putInChat : undefined}
                />
              )}
            </div>
          ))}
        </div>
      )}
    </ScrollRegion>
  )
}

/*
 * Ties one conversation together: useConversation holds the messages, useMessageScroll the place
 * in them, and useReading tells how far they were read. Arrivals, scrolling and coming back from
 * the list all meet here, since each may mark messages as read or add to the count on the button
 * that leads down. Scrolling to something just loaded waits for the next frame, when its element
 * exists. The opening place, by contrast, is found once, in a layout effect before the browser
 * paints.
 */
import { ArrowDown } from 'lucide-react'
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import {
  type ChatBoot,
  type ChatChannel,
  type ChatMessage,
  MOST_WITH_RECEIPTS,
  mayPost,
} from '../../../model/chat/chat'
import { messagePreview } from '../../../model/chat/message-text'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import type { MessageDraft } from '../composer/message-draft'
import { ForwardDialog } from '../message/forward-dialog'
import { MessageInfoDialog } from '../message/message-info-dialog'
import { useMessageActions } from '../message/use-message-actions'
import { ChannelIntro } from './channel-intro'
import { ConversationFooter } from './conversation-footer'
import { ConversationHeader } from './conversation-header'
import { MessageList } from './message-list'
import { ChatTypingLine, useTyping } from './typing'
import { lastStored, useConversation } from './use-conversation'
import { useMessageScroll } from './use-message-scroll'
import { useReading } from './use-reading'

interface ConversationViewProps {
  channel: ChatChannel
  boot: ChatBoot
  /** a message to open at */
  focusId: number | undefined
  /** the list covers it, on a phone */
  isAway: boolean
  onBack(): void
  /** closes the thread without a message */
  onThread(message?: ChatMessage): void
  onDetails(): void
}

/** One conversation: what was said, and where the reader says something. */
export function ConversationView(props: ConversationViewProps) {
  const { channel, boot, focusId, isAway, onBack, onThread, onDetails } = props
  const { id, member, archived } = channel
  const [quote, setQuote] = useState<ChatMessage>()
  const [info, setInfo] = useState<ChatMessage>()
  const [forwarded, setForwarded] = useState<ChatMessage>()
  // Counts what came in while the reader was further up. It goes back to 0 when they reach the
  // end, press the button or send something.
  const [arrived, setArrived] = useState(0)
  // The latest arrival, kept for the hidden status line, so that a screen reader speaks it
  // wherever the list is scrolled to.
  const [heard, setHeard] = useState<ChatMessage>()
  // Takes focusId at mount only; after that, jump is what moves the highlight.
  const [found, setFound] = useState(focusId)
  // where the reader had got to as they came
  const [newAfter] = useState(() => (channel.unread || channel.mentions ? channel.lastRead : undefined))

  const conversation = useConversation({
    ...{ channel, boot, focusId, newAfter },
    // It uses scroll, which is declared further down, so it must not be called while this render
    // is still under way.
    onArrived(message) {
      setHeard(message)
      if (!scroll.isAtEnd.current) setArrived(count => count + 1)
    },
  })
  const { messages, isDetached, older, error, members } = conversation
  const last = lastStored(messages)
  const { markRead, look } = useReading(channel, { isAway })
  // Before the messages are loaded there is nothing that could have been read, so only the count
  // is cleared then.
  const readHere = () => {
    setArrived(0)
    if (messages) markRead(last)
  }
  const scroll = useMessageScroll({
    first: messages?.[0]?.id,
    isDetached,
    onTop: conversation.loadOlder,
    onBottom: conversation.loadNewer,
    // Each report goes to look, but only one from the end counts as reading.
    onScrolled(isAtEnd) {
      look(isAtEnd)
      if (isAtEnd) readHere()
    },
  })

  useOpeningPlace({ isThere: Boolean(messages) && !isAway, focusId, scroll })
  // An effect event, so that it sees the current scroll place without the effect below running
  // again for it. Somebody who is further up has not seen the newest message, and nothing is
  // marked for them.
  const readNewest = useEffectEvent((newest: number) => scroll.isAtEnd.current && markRead(newest))
  useEffect(() => {
    // Runs when a message is added, when the reader comes back from the list, and when the loaded
    // part reaches the newest message again. While detached, last is only the end of an older
    // stretch.
    if (!isAway && !isDetached) readNewest(last)
  }, [last, isAway, isDetached])
  const { mentions } = channel
  const readAgain = useEffectEvent(() => !isAway && !isDetached && readHere())
  // an edit may name them in what they are looking at
  useEffect(() => {
    // An edit adds no message, so last can stay the same and the effect above would not run. A
    // change in mentions has to trigger the reading itself.
    if (mentions && scroll.isAtEnd.current) readAgain()
  }, [mentions, scroll.isAtEnd])

  // While detached, the newest messages are fetched before the scroll. isDetached keeps the value
  // it had at the press, so after such a fetch the list jumps instead of gliding through messages
  // that were just swapped in.
  const toNewest = async () => {
    setArrived(0)
    if (isDetached) await conversation.jumpToNewest()
    requestAnimationFrame(() => scroll.toEnd({ smooth: !isDetached }))
  }
  // A message that isn't loaded is fetched around first; if that brings nothing, the list and the
  // highlight stay as they were. It glides to a message that was already here and jumps to one
  // that had to be fetched.
  const jump = async (message: number) => {
    const isHere = messages?.some(one => one.id === message)
    if (!isHere && !(await conversation.jumpTo(message))) return
    // Cleared first so that a second jump to the same message lights it up again: 7, undefined, 7
    // is a change, while 7 set over 7 is none.
    setFound(undefined)
    requestAnimationFrame(() => {
      scroll.toElement(`m-${message}`, { smooth: isHere })
      setFound(message)
    })
  }
  // Doesn't wait for the service: the list goes to the end on the next frame, while the message is
  // still on its way.
  const send = (draft: MessageDraft) => {
    setArrived(0)
    void conversation.send(draft)
    requestAnimationFrame(() => scroll.toEnd({ smooth: true }))
  }

  // One answer for three things: whether the header offers a call, whether a message can be
  // quoted, and so whether the footer can be given a quote.
  const canPost = mayPost(channel, boot.me.admin)
  // An action passed as undefined is one the reader doesn't have here. Forwarding needs
  // membership, and the receipts dialog also needs a channel of at most MOST_WITH_RECEIPTS
  // members.
  const actions = useMessageActions(conversation.setMessages, {
    openThread: onThread,
    quote: canPost ? setQuote : undefined,
    forward: member ? setForwarded : undefined,
    info: member && channel.members <= MOST_WITH_RECEIPTS ? setInfo : undefined,
    jump,
    resend: conversation.resend,
    discard: conversation.discard,
  })
  const typing = useTyping(id)

  return (
    <section aria-label="Conversation" className="flex h-full min-w-0 grow flex-col">
      <ConversationHeader
        channel={channel}
        boot={boot}
        canCall={canPost}
        onBack={onBack}
        onDetails={onDetails}
        onJump={jump}
      />
      <div className="relative min-h-0 grow">
        <div
          ref={scroll.area}
          onScroll={scroll.onScroll}
          data-chat-list=""
          className="quiet-scroll h-full overflow-y-auto overscroll-contain [overflow-anchor:none]"
        >
          <div className="mx-auto flex min-h-full max-w-[880px] flex-col justify-end pt-4 pb-2">
            {messages ? (
              <>
                {older ? (
                  <Waiting label="Loading earlier messages" />
                ) : (
                  <ChannelIntro channel={channel} boot={boot} />
                )}
                <MessageList
                  messages={messages}
                  channel={channel}
                  boot={boot}
                  members={members}
                  receipts={conversation.receipts}
                  newAfter={newAfter}
                  found={found}
                  actions={actions}
                />
                {isDetached && <Waiting label="Loading later messages" />}
              </>
            ) : error ? (
              <ErrorState error={error} retry={conversation.retry} compact />
            ) : (
              <Waiting label="Loading the conversation" />
            )}
          </div>
        </div>
        {(arrived > 0 || isDetached || scroll.isFarAway) && (
          <Button
            variant="outline"
            size="sm"
            onClick={toNewest}
            className="-translate-x-1/2 absolute bottom-3 left-1/2 rounded-full bg-card shadow-float"
          >
            <ArrowDown />
            {arrived ? plural(arrived, 'new message') : 'Jump to the latest'}
          </Button>
        )}
      </div>
      <p role="status" className="sr-only">
        {heard && (
          <span key={heard.id}>
            {heard.author}: {messagePreview(heard).text}
          </span>
        )}
      </p>
      <div className="mx-auto h-6 w-full max-w-[880px] shrink-0 px-4">
        <ChatTypingLine people={typing} />
      </div>
      <ConversationFooter
        channel={channel}
        boot={boot}
        members={members}
        quote={quote}
        onQuoteClear={() => setQuote(undefined)}
        onSend={send}
        onTyping={() => void rpc('chat.typing', id, null).catch(() => {})}
        onEditLast={() => {
          // The reader's newest text message that still stands. With their own text 4, their own
          // deleted 5 and somebody else's 6, it finds 4. Ids that aren't above zero are passed
          // over.
          const own = messages?.findLast(
            one => one.authorId === boot.me.id && one.kind === 'text' && !one.deleted && one.id > 0,
          )
          if (!own) return
          scroll.toElement(`m-${own.id}`, { smooth: true })
          toast('Use ⋯ › Edit on the message to change it.')
        }}
        isArchived={archived}
      />
      <MessageInfoDialog message={info} channel={channel} boot={boot} onClose={() => setInfo(undefined)} />
      <ForwardDialog
        message={forwarded}
        channel={channel}
        boot={boot}
        onClose={() => setForwarded(undefined)}
      />
    </section>
  )
}

const Waiting = ({ label }: { label: string }) => (
  <div role="status" aria-label={label} className="grid place-items-center py-6 text-muted">
    <Spinner />
  </div>
)

interface Opening {
  /** loaded, and not behind the list: what isn't shown can't be scrolled */
  isThere: boolean
  focusId: number | undefined
  scroll: ReturnType<typeof useMessageScroll>
}

/** At the message that somebody was led to, at what is new to them, or at the end. */
function useOpeningPlace({ isThere, focusId, scroll }: Opening) {
  // Kept in a ref, as changing it must not cause another render. It lasts as long as the component
  // is mounted, and so does the one chance to place the reader.
  const isPlaced = useRef(false)
  useLayoutEffect(() => {
    // The effect has no dependencies and runs after every render, so it catches the first one in
    // which the messages are both drawn and visible.
    if (!isThere || isPlaced.current) return
    // From here on, later renders leave the reader where they are, also when they go back to the
    // list and return.
    isPlaced.current = true
    // Only one target is tried. If message 12 was asked for and isn't in the list, the reader
    // lands at the end, not at the "New" line. The end also serves when nothing is new.
    const isShown = focusId ? scroll.toElement(`m-${focusId}`) : scroll.toElement('chat-new')
    if (!isShown) scroll.toEnd()
    // a short conversation is read without scrolling
    requestAnimationFrame(scroll.onScroll)
  })
}

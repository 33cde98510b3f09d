/*
 * Shows one message and its answers in a side panel, with a composer below them. The messages come
 * from useThread; the scroll hook asks it for older answers near the top, and row actions change
 * the first message and the answers through separate setters. Sending hands over the draft with
 * the state of the checkbox, then scrolls to the end. Typing is heard and reported under the id of
 * the root, which keeps it apart from typing in the channel itself.
 */
import { useId, useState } from 'react'
import { type ChatBoot, type ChatChannel, type ChatMessage, mayPost } from '../../../model/chat/chat'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Checkbox } from '../../ui/checkbox'
import { OutsideText } from '../../ui/outside-text'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import { ChatComposer } from '../composer/chat-composer'
import type { MessageDraft } from '../composer/message-draft'
import { askedPlace, channelTitle } from '../data/titles'
import { MessageRow } from '../message/message-row'
import { useMessageActions } from '../message/use-message-actions'
import { SidePanel } from './side-panel'
import { ChatTypingLine, useTyping } from './typing'
import { useMessageScroll } from './use-message-scroll'
import { useThread } from './use-thread'

/**
 * In milliseconds, so five minutes.
 */
const SAME_GROUP = 300_000

interface ThreadPanelProps {
  root: number
  channel: ChatChannel
  boot: ChatBoot
  onClose(): void
}

/** The answers to one message. */
export function ThreadPanel({ root, channel, boot, onClose }: ThreadPanelProps) {
  const { id, kind, name, member, archived } = channel
  const { me, people } = boot
  const forAllId = useId()
  const [isForAll, setForAll] = useState(false)
  const thread = useThread({ root, channel, me, onClose })
  const { first, replies, error } = thread
  const typing = useTyping(id, root)
  // The hook gets the id of the first answer, not of the root: the root stays the same when older
  // answers are put in front, and the reader's place would not be held.
  const scroll = useMessageScroll({
    first: replies[0]?.id,
    isDetached: false,
    onTop: () => void thread.loadOlder(),
    onBottom() {},
    onScrolled() {},
  })
  const send = (draft: MessageDraft) => {
    void thread.send(draft, isForAll)
    // toEnd measures the height of the list, so it waits a frame for the new answer to be
    // rendered.
    requestAnimationFrame(() => scroll.toEnd({ smooth: true }))
  }

  const canPost = member && !archived
  // Being an admin counts in channels only; in a direct message `admin` is false for everybody.
  const row = {
    ...{ people, me: me.id, admin: me.admin && kind === 'channel', canPost, inThread: true },
    canPin: mayPost(channel, me.admin),
  }
  const ofFirst = useMessageActions(thread.setFirst, { resend: () => {} })
  const ofReplies = useMessageActions(thread.setReplies, { resend: thread.resend, discard: thread.discard })
  // While older answers aren't loaded, the list is too short to count, so the number kept on the
  // first message is shown. Once all are here they are counted without the deleted ones: three
  // loaded, one of them deleted, gives "2 replies".
  const answered = thread.older ? (first?.replies ?? 0) : replies.filter(({ deleted }) => !deleted).length

  return (
    <SidePanel
      title="Thread"
      sub={kind === 'dm' ? channelTitle(channel, people) : `#${name}`}
      onClose={onClose}
    >
      <div
        ref={scroll.area}
        onScroll={scroll.onScroll}
        data-chat-list=""
        className="quiet-scroll min-h-0 grow overflow-y-auto py-3 [overflow-anchor:none]"
      >
        <div>
          {first && (
            <>
              <MessageRow {...row} m={first} cont={false} isStop={!replies.length} a={ofFirst} />
              <p className="my-2 flex items-center gap-2 px-4 text-muted text-xs">
                {plural(answered, 'reply', 'replies')}
                <span className="h-px grow bg-line" />
              </p>
              {replies.map((reply, place) => (
                <MessageRow
                  key={reply.clientId || reply.id}
                  {...row}
                  m={reply}
                  cont={followsAtOnce(replies[place - 1], reply)}
                  isStop={place === replies.length - 1}
                  a={ofReplies}
                />
              ))}
            </>
          )}
          {!first && !error && (
            <div
              role="status"
              aria-label="Loading the thread"
              className="grid place-items-center py-8 text-muted"
            >
              <Spinner />
            </div>
          )}
          {error && <ErrorState error={error} retry={thread.reload} compact />}
        </div>
      </div>
      <div className="flex min-h-7 shrink-0 items-center gap-2 px-4">
        <ChatTypingLine people={typing} />
        {kind === 'channel' && mayPost(channel, me.admin) && (
          <label htmlFor={forAllId} className="ml-auto flex shrink-0 items-center gap-2 text-muted text-xs">
            <Checkbox id={forAllId} checked={isForAll} onCheckedChange={on => setForAll(on === true)} />
            <span>
              Also send to <OutsideText>#{name}</OutsideText>
            </span>
          </label>
        )}
      </div>
      {canPost && (
        <div className="shrink-0 px-3 pb-[calc(12px+var(--above-tabs,0px)+var(--below-tabs,0px))]">
          <ChatComposer
            target={`thread:${root}`}
            placeholder="Reply in thread…"
            where={`a thread in ${askedPlace(channel, people)}`}
            compact
            people={people}
            members={thread.members}
            canMentionAll={false}
            onSend={send}
            onTyping={() => void rpc('chat.typing', id, root).catch(() => {})}
          />
        </div>
      )}
    </SidePanel>
  )
}

/**
 * Each answer is measured against the one just before it, so a run can last longer than five
 * minutes: answers at 0, 4 and 8 minutes belong together, one at 13 starts anew. The first answer
 * has none before it; the authors then don't match, and the time isn't looked at.
 */
const followsAtOnce = (before: ChatMessage | undefined, reply: ChatMessage) =>
  before?.authorId === reply.authorId && Date.parse(reply.at) - Date.parse(before.at) < SAME_GROUP

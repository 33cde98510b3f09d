/*
 * Draws one reply from top to bottom: the trail of its run, the text, sources, actions, cards to
 * confirm, questions and an error. It keeps no state: data comes in through the props, and what
 * the user chooses goes back up through the callbacks. Redrawing is limited by `isSameReply`,
 * which looks at the confirm cards apart from the other props.
 */
import { CircleAlert } from 'lucide-react'
import { memo } from 'react'
import type { PageTarget, VexoConfirm, VexoReply } from '../../../model/assistant/conversation'
import { ActionCards } from './action-cards'
import { ConfirmCards } from './confirms/confirm-cards'
import { PutInChatButton } from './put-in-chat-button'
import { QuestionsCard } from './questions/questions-card'
import { SourceList } from './source-list'
import { ReplyText } from './text/reply-text'
import { RunTrail } from './trail/run-trail'

interface ReplyViewProps {
  reply: VexoReply
  /**
   * Only the last reply shows a typing caret, and only its questions can be live; an older ask is
   * still drawn, but with `live` false.
   */
  isLast: boolean
  confirms: Record<string, VexoConfirm>
  /** a run goes on */
  running: boolean
  onShow(target: PageTarget): void
  onAnswer(confirms: string[], yes: boolean): void
  onReply(ask: string, answers: string[]): void
  /** where an open chat can take what was written */
  onPutInChat?: (text: string) => void
}

/** One answer of the assistant, with all that its run produced. */
export const ReplyView = memo(function ReplyView(props: ReplyViewProps) {
  const { reply, isLast, confirms, running, onShow, onPutInChat } = props
  // A reply may come without sources; the empty list makes `SourceList` draw nothing.
  const { text, done, sources = [], ask, error } = reply
  return (
    <div className="space-y-3">
      <RunTrail reply={reply} confirms={confirms} />
      {text && <ReplyText text={text} typing={!done && isLast} links={reply.links} onOpen={onShow} />}
      {done && text && !ask && onPutInChat && <PutInChatButton text={text} onPut={onPutInChat} />}
      <SourceList sources={sources} />
      <ActionCards acts={reply.acts} isOver={done} onShow={onShow} />
      <ConfirmCards ids={reply.confirms} confirms={confirms} onAnswer={props.onAnswer} busy={running} />
      {ask && (
        <QuestionsCard
          key={ask.id}
          ask={ask}
          live={isLast && done}
          busy={running}
          onSend={answers => props.onReply(ask.id, answers)}
        />
      )}
      {error && (
        <p className="wrap-anywhere flex gap-2 rounded-md bg-bad-soft px-3 py-2 text-bad text-compact">
          <CircleAlert aria-hidden="true" className="mt-px size-4 shrink-0" />
          {error}
        </p>
      )}
    </div>
  )
}, isSameReply)

/** Another reply's cards change without this one. */
function isSameReply(before: ReplyViewProps, now: ReplyViewProps) {
  // The record of cards is shared, so its identity says little about this reply. If the reply
  // names card `a` and only card `b` was replaced, the record is new but `a` is the same object,
  // and the redraw is skipped.
  const { confirms: cardsBefore, ...restBefore } = before
  const { confirms: cardsNow, ...restNow } = now
  // Everything is compared by identity: a reply or card changed in place would not be redrawn, and
  // a callback made anew on each render would undo the memo.
  return (
    (Object.keys(restNow) as (keyof typeof restNow)[]).every(key => restBefore[key] === restNow[key]) &&
    now.reply.confirms.every(id => cardsBefore[id] === cardsNow[id])
  )
}

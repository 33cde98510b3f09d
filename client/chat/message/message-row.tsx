/*
 * Draws one message of a conversation, either as a plain line for system messages or as a full row
 * with author, content, reactions, thread summary and ticks. `WrittenRow` gets its nearness, menu
 * state and focus handling from `useRowTools`, and passes the same menu setter to the toolbar and
 * the reactions. It keeps only whether the message is being edited and whether it was first drawn
 * while sending. Everything else comes from the message, and changes go out through the actions in
 * `a`.
 */
import { Pin } from 'lucide-react'
import { memo, useState } from 'react'
import type { ChatMessage } from '../../../model/chat/chat'
import { Avatar } from '../../ui/avatar'
import { mergeClasses } from '../../ui/merge-classes'
import { VexoMark } from '../../ui/vexo-mark'
import { messageDayLabel, messageTimeLabel } from '../data/times'
import { EditBox } from './edit-box'
import type { MessageActions, TickState } from './message-actions'
import { MessageContent } from './message-content'
import { MessageReactions } from './message-reactions'
import type { MessageRowProps } from './message-row-props'
import './message-row.css'
import { MessageToolbar } from './message-toolbar'
import { moveRowFocus } from './move-row-focus'
import { TICK_LABELS, Ticks } from './ticks'
import { useRowTools } from './use-row-tools'

/**
 * `memo` compares props by identity, so a changed message has to arrive as a new object, and `a`
 * and `people` should keep theirs between renders. System messages branch off here, before the
 * hooks of `WrittenRow` run.
 */
export const MessageRow = memo((props: MessageRowProps) =>
  props.m.kind === 'system' ? <SystemLine m={props.m} /> : <WrittenRow {...props} />,
)
// The arrow function handed straight to `memo` has no name, so React's tools need this one.
MessageRow.displayName = 'MessageRow'

const SystemLine = ({ m: { author, body, at } }: { m: ChatMessage }) => (
  <p className="py-1 pr-4 pl-15 text-muted text-xs">
    {author} {body} · {messageTimeLabel(at)}
  </p>
)

function WrittenRow(props: MessageRowProps) {
  const { m, cont, people, me, inThread = false, isStop, highlight, a, ticks } = props
  const { id, author, authorId, at, local, deleted, mentions, mentionAll } = m
  const { isNear, rowProps, isMenuOpen, setMenuOpen, putAway, focusRow } = useRowTools()
  // If the message is deleted while this is true, the row shows the deleted content instead of the
  // box.
  const [isEditing, setEditing] = useState(false)
  // State without a setter keeps the value of the first render. The class for a rising message
  // therefore stays when `local` changes after sending, and a row first drawn from stored messages
  // never gets it.
  const [wasSentHere] = useState(local === 'sending')
  const mine = authorId === me
  // One's own and deleted messages are never marked, even when they name everybody.
  const callsMe = !mine && !deleted && (mentions.includes(me) || mentionAll)
  const time = messageTimeLabel(at)

  // `said-` plus the id links the row to its content as a description; while the edit box is open
  // that element isn't there. The toolbar needs somebody near and a message that is neither
  // deleted, being edited nor local, so a failed one offers only what `NotSent` has. Reactions are
  // likewise locked while `local` is set.
  return (
    <div
      {...rowProps}
      id={`m-${id}`}
      data-mid={id}
      data-local={local}
      role="group"
      aria-label={`${author}, ${time}`}
      aria-describedby={`said-${id}`}
      // keys go from message to message, and from there to its tools
      tabIndex={isStop ? 0 : -1}
      onKeyDown={moveRowFocus}
      className={mergeClasses(
        'vkx-message relative flex gap-3 px-4 py-1 outline-offset-[-2px] data-tapped:bg-hover',
        !cont && 'mt-2',
        (ticks || m.pinned) && 'pr-10',
        callsMe
          ? 'bg-violet-soft/60 shadow-[inset_3px_0_0_var(--violet)]'
          : '[@media(hover:hover)]:hover:bg-hover',
        wasSentHere && 'vkx-message-rises',
        highlight && 'vkx-message-found',
      )}
    >
      <div className="w-8 shrink-0">
        {cont ? <GutterTime time={time} /> : <Avatar id={authorId} name={author} className="mt-0.5" />}
      </div>

      <div
        className={mergeClasses(
          'grid min-w-0 grow grid-cols-1 justify-items-start gap-1 text-reading',
          local === 'sending' && 'vkx-message-sending',
        )}
      >
        {!cont && <AuthorLine m={m} time={time} />}
        {isEditing && !deleted ? (
          <EditBox
            m={m}
            people={people}
            onSave={a.edit}
            onClose={() => {
              // Closing the box removes the field that has the focus, so the focus is given to the
              // row, and arrow keys can go on from there.
              setEditing(false)
              focusRow()
            }}
          />
        ) : (
          <div id={`said-${id}`} className="contents">
            <MessageContent m={m} people={people} me={me} inThread={inThread} a={a} />
          </div>
        )}
        {local === 'failed' && <NotSent m={m} a={a} />}
        <MessageReactions
          m={m}
          canReact={props.canPost && !local}
          canAdd={isNear}
          onReact={a.react}
          onOpenChange={setMenuOpen}
        />
        {!inThread && m.replies > 0 && a.thread && <ThreadSummary m={m} onOpen={a.thread} />}
      </div>

      {m.pinned && (
        <span
          role="img"
          aria-label="Pinned"
          title="Pinned"
          className="vkx-message-pin absolute top-1.5 right-3 text-faint"
        >
          <Pin className="size-3.5" aria-hidden="true" />
        </span>
      )}
      {ticks && <OwnTicks m={m} state={ticks} onInfo={a.info} />}
      {isNear && !deleted && !isEditing && !local && (
        <MessageToolbar
          {...props}
          inThread={inThread}
          isOpen={isMenuOpen}
          onOpenChange={setMenuOpen}
          onUse={putAway}
          onEdit={() => setEditing(true)}
          focusRow={focusRow}
        />
      )}
    </div>
  )
}

/** While somebody is at a row that has no line for it. */
const GutterTime = ({ time }: { time: string }) => (
  <span className="vkx-message-near num -ml-3 block whitespace-nowrap pt-1 text-right text-[10px] text-faint leading-4">
    {time.replace(' ', '')}
  </span>
)

/**
 * Shows the time alone; the day is in the tooltip. Rows with `cont` leave this line out and have
 * `GutterTime` instead.
 */
const AuthorLine = ({ m: { author, at, vexo }, time }: { m: ChatMessage; time: string }) => (
  <p className="flex min-w-0 max-w-full items-baseline gap-2">
    <b className="truncate font-semibold text-sm">{author}</b>
    <time dateTime={at} title={`${messageDayLabel(at)}, ${time}`} className="num shrink-0 text-muted text-xs">
      {time}
    </time>
    {vexo && (
      <span
        title="Drafted with Vexo, sent by them"
        className="flex min-w-0 items-center gap-1 self-center text-faint text-xs"
      >
        <VexoMark size={11} />
        <span className="truncate">drafted with Vexo</span>
      </span>
    )}
  </p>
)

/**
 * Retry is there for each failed message, Delete only where the conversation passes a `discard`.
 */
const NotSent = ({ m, a: { retry, discard } }: { m: ChatMessage; a: MessageActions }) => (
  <p role="status" className="flex items-center gap-1.5 text-bad text-xs">
    Not sent ·
    <button type="button" className="font-medium underline" onClick={() => retry(m)}>
      Retry
    </button>
    {discard && (
      <>
        ·
        <button type="button" className="font-medium underline" onClick={() => discard(m)}>
          Delete
        </button>
      </>
    )}
  </p>
)

/**
 * Drawn only outside a thread, for messages with replies, and only where there is an action to
 * open one.
 */
function ThreadSummary({ m, onOpen }: { m: ChatMessage; onOpen(message: ChatMessage): void }) {
  const { replies, lastReplyAt } = m
  // Without a last reply this stays empty and the button shows the count alone. A reply from today
  // shows its time, an older one its day.
  const day = lastReplyAt && messageDayLabel(lastReplyAt)
  return (
    <button
      type="button"
      onClick={() => onOpen(m)}
      className="num flex items-center gap-2 rounded-md py-0.5 text-xs hover:underline"
    >
      <span className="font-medium text-violet-ink">
        {replies} {replies === 1 ? 'reply' : 'replies'}
      </span>
      {lastReplyAt && (
        <span className="text-muted">{day === 'Today' ? messageTimeLabel(lastReplyAt) : day}</span>
      )}
    </button>
  )
}

interface OwnTicksProps {
  m: ChatMessage
  state: TickState
  onInfo: MessageActions['info']
}

/**
 * Turns the ticks into a button for the message info, but only once the message has left: while
 * sending or after a failure there are no receipts to show, so the ticks stay plain.
 */
function OwnTicks({ m, state, onInfo }: OwnTicksProps) {
  // Used for both forms, so the ticks don't move when they become a button.
  const place = 'absolute right-3 bottom-1.5'
  if (!onInfo || state === 'sending' || state === 'failed') return <Ticks state={state} className={place} />
  return (
    <button
      type="button"
      // its menu has it as well
      tabIndex={-1}
      aria-label={`Message info: ${TICK_LABELS[state]}`}
      onClick={() => onInfo(m)}
      className={mergeClasses(place, 'coarse:absolute rounded-sm')}
    >
      <Ticks state={state} />
    </button>
  )
}

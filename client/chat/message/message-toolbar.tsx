/*
 * Draws the small toolbar over a message row: quick reactions, the reaction picker, thread, Vexo,
 * quote and the menu with the rest. Each button calls an action from `a` with the message, and is
 * left out where the reader may not post or the action isn't given. The picker and the menu report
 * to the same `onOpenChange`, and the row hands the result back as `isOpen`.
 */
import { MessageSquareText, MoreHorizontal, Reply, SmilePlus } from 'lucide-react'
import type { ComponentProps } from 'react'
import { QUICK_REACTIONS } from '../../../model/chat/chat'
import { useVexo, useVexoReady } from '../../core/vexo'
import { mergeClasses } from '../../ui/merge-classes'
import { VexoMark } from '../../ui/vexo-mark'
import { messageAsAttachment } from './message-as-attachment'
import { MessageMenu } from './message-menu'
import type { MessageRowProps } from './message-row-props'
import { moveToolFocus } from './move-row-focus'
import { ReactionPicker } from './reaction-picker'

interface MessageToolbarProps
  extends Omit<MessageRowProps, 'cont' | 'people' | 'isStop' | 'highlight' | 'ticks'> {
  /**
   * Optional for a row but required here, so the row has to pass on its settled value.
   */
  inThread: boolean
  /** one of its menus is */
  isOpen: boolean
  onOpenChange(open: boolean): void
  /** once anything in it was pressed */
  onUse(): void
  onEdit(): void
  /**
   * Used twice: by the toolbar's key handling and by the menu when it closes.
   */
  focusRow(): void
}

/** What can be done with a message, over the corner of its row. */
export function MessageToolbar(props: MessageToolbarProps) {
  const { m, canPost, inThread, a, isOpen, onOpenChange, onUse } = props
  const { thread, quote } = a
  const vexo = useVexo()
  const isVexoReady = useVexoReady()
  // `onUse` listens in the capture phase, so it runs before the pressed button's own handler.
  // `data-open` becomes undefined rather than false when closed, which removes the attribute, so a
  // style can ask for its mere presence. A quick reaction toggles: if the reader already gave that
  // emoji it sends false, otherwise true. The picker only ever adds.
  return (
    <div
      role="toolbar"
      aria-label="Message actions"
      data-open={isOpen || undefined}
      onClickCapture={onUse}
      onKeyDown={event => moveToolFocus(event, props.focusRow)}
      className="vkx-message-near absolute -top-4 right-3 coarse:-top-10 z-10 flex rounded-lg border border-line bg-card p-0.5 shadow-raised"
    >
      {canPost && (
        <>
          {QUICK_REACTIONS.map(emoji => (
            <Tool
              key={emoji}
              aria-label={`React ${emoji}`}
              onClick={() =>
                a.react(m, emoji, !m.reactions.some(given => given.emoji === emoji && given.mine))
              }
            >
              {emoji}
            </Tool>
          ))}
          <ReactionPicker onPick={emoji => a.react(m, emoji, true)} onOpenChange={onOpenChange}>
            <Tool aria-label="More reactions" title="More reactions">
              <SmilePlus aria-hidden="true" />
            </Tool>
          </ReactionPicker>
        </>
      )}
      {!inThread && thread && (
        <Tool aria-label="Reply in thread" title="Reply in thread" onClick={() => thread(m)}>
          <MessageSquareText aria-hidden="true" />
        </Tool>
      )}
      {isVexoReady && (
        <Tool
          aria-label="Ask Vexo about this message"
          title="Ask Vexo about this"
          onClick={() => vexo?.attach(messageAsAttachment(m))}
        >
          <VexoMark size={14} />
        </Tool>
      )}
      {canPost && quote && (
        <Tool aria-label="Quote and reply" title="Quote and reply" onClick={() => quote(m)}>
          <Reply aria-hidden="true" />
        </Tool>
      )}
      <MessageMenu {...props}>
        <Tool aria-label="More" title="More">
          <MoreHorizontal aria-hidden="true" />
        </Tool>
      </MessageMenu>
    </div>
  )
}

/**
 * The buttons are out of the tab order, as the toolbar's key handler moves between them. `rest`
 * has to be spread onto the button because the picker and the menu wrap a `Tool` as their trigger,
 * and what a trigger needs, such as handlers and `data-state`, arrives as props. `className` comes
 * after it, so a passed class is merged with the basic ones instead of replacing them.
 */
const Tool = ({ className, ...rest }: ComponentProps<'button'>) => (
  <button
    type="button"
    tabIndex={-1}
    {...rest}
    className={mergeClasses(
      'no-hit grid size-7 place-items-center rounded-md text-sm hover:bg-hover data-[state=open]:bg-hover coarse:size-10 coarse:text-lg [&_svg]:size-4 [&_svg]:text-muted',
      className,
    )}
  />
)

/*
 * Draws the reactions given to a message as toggle buttons, followed by a button that opens the
 * picker for another one. It keeps no state: a press is handed to `onReact` with the wanted
 * result, and the new counts come back through `m`.
 */
import { SmilePlus } from 'lucide-react'
import type { ChatMessage, Reaction } from '../../../model/chat/chat'
import { mergeClasses } from '../../ui/merge-classes'
import type { MessageActions } from './message-actions'
import { ReactionPicker } from './reaction-picker'

interface MessageReactionsProps {
  m: ChatMessage
  /**
   * When false, the chips still show their counts but can't be pressed, and the add button is
   * gone.
   */
  canReact: boolean
  /** offers others than those that were given */
  canAdd: boolean
  onReact: MessageActions['react']
  onOpenChange(open: boolean): void
}

/**
 * Shared by the reaction chips and the add button, so that they line up at one height.
 */
const CHIP =
  'num flex h-6 items-center gap-1 rounded-full border border-line px-2 text-xs coarse:h-8 coarse:px-2.5'

/**
 * Pressing a chip asks for the opposite of `mine`: one the reader already gave sends false and is
 * taken back, another sends true. The picker always sends true.
 */
export function MessageReactions({ m, canReact, canAdd, onReact, onOpenChange }: MessageReactionsProps) {
  // With no reactions there is no add button here either; the first one has to be given from
  // elsewhere, such as the row's toolbar.
  if (!m.reactions.length || m.deleted) return null
  return (
    <div className="flex flex-wrap items-center gap-1">
      {m.reactions.map(({ emoji, n, mine, names }) => (
        <button
          key={emoji}
          type="button"
          title={names.join(', ')}
          aria-label={`${emoji} ${n}`}
          aria-pressed={mine}
          disabled={!canReact}
          onClick={() => onReact(m, emoji as Reaction, !mine)}
          className={mergeClasses(
            CHIP,
            mine ? 'border-violet bg-violet-soft' : 'bg-card enabled:hover:bg-hover',
          )}
        >
          {emoji} {n}
        </button>
      ))}
      {canReact && canAdd && (
        <ReactionPicker onPick={emoji => onReact(m, emoji, true)} onOpenChange={onOpenChange}>
          <button
            type="button"
            aria-label="Add a reaction"
            title="Add a reaction"
            className={mergeClasses(CHIP, 'vkx-message-near bg-card text-muted hover:bg-hover')}
          >
            <SmilePlus className="size-3.5" aria-hidden="true" />
          </button>
        </ReactionPicker>
      )}
    </div>
  )
}

/*
 * Edits a message in place, on a draft of its own that reaches the message only through onSave.
 * The keyboard and the Save button share one save function, which trims the draft, finds its
 * mentions and closes the box once onSave reports success. When it reports failure, the box stays
 * open with the draft.
 */
import { type KeyboardEvent, useState } from 'react'
import type { ChatMessage, ChatPerson } from '../../../model/chat/chat'
import { mentionIds } from '../../../model/chat/message-text'
import { Button } from '../../ui/button'
import { TextArea } from '../../ui/input'
import type { MessageActions } from './message-actions'
import { isTouch } from './use-row-tools'

interface EditBoxProps {
  m: ChatMessage
  people: Pick<ChatPerson, 'id' | 'name'>[]
  onSave: MessageActions['edit']
  onClose(): void
}

const MOST_ROWS = 8

/** In place of a message's text; what wasn't saved stays in it. */
export function EditBox({ m, people, onSave, onClose }: EditBoxProps) {
  // The body is read only on mounting: if the message changes meanwhile, the draft stays as typed.
  const [text, setText] = useState(m.body)
  const [isSaving, setSaving] = useState(false)

  const save = async () => {
    const typed = text.trim()
    // The disabled button doesn't stop the Enter key, so a second save is refused here.
    if (isSaving) return
    // With nothing changed but outer spaces, the box closes without a request.
    if (typed === m.body.trim()) return onClose()
    setSaving(true)
    const isSaved = await onSave(m, typed, mentionIds(typed, people))
    setSaving(false)
    if (isSaved) onClose()
  }
  const pressKey = (event: KeyboardEvent) => {
    // During composition, Enter and Escape belong to the input method, where they accept or drop a
    // candidate.
    if (event.nativeEvent.isComposing) return
    if (event.key === 'Escape') {
      // Keeps handlers further out from acting on the same Escape.
      event.stopPropagation()
      onClose()
    }
    // On touch devices Enter starts a new line, as Shift+Enter does elsewhere.
    if (event.key === 'Enter' && !event.shiftKey && !isTouch()) {
      event.preventDefault()
      void save()
    }
  }
  return (
    <div className="grid w-full gap-2 py-1">
      <TextArea
        autoFocus
        aria-label="Edit message"
        rows={Math.min(MOST_ROWS, text.split('\n').length + 1)}
        value={text}
        onChange={event => setText(event.target.value)}
        onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
        onKeyDown={pressKey}
        className="min-h-0"
      />
      <span className="flex items-center justify-end gap-2">
        <span className="mr-auto text-muted text-xs max-sm:hidden">Esc to cancel · Enter to save</span>
        <Button size="sm" variant="ghost" onClick={onClose}>
          Cancel
        </Button>
        <Button size="sm" disabled={isSaving} onClick={() => void save()}>
          Save
        </Button>
      </span>
    </div>
  )
}

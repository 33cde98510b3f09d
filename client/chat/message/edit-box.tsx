import { type KeyboardEvent, useState } from 'react'
import type { ChatMessage, ChatPerson } from '../../../model/chat/chat'
import { mentionIds } from '../../../model/chat/message-text'
import { givenName } from '../../../model/names'
import { Button } from '../../ui/button'
import { TextArea } from '../../ui/input'
import type { MessageActions } from './message-actions'
import { isTouch } from './use-row-tools'

type People = Pick<ChatPerson, 'id' | 'name'>[]

interface EditBoxProps {
  m: ChatMessage
  people: People
  onSave: MessageActions['edit']
  onClose(): void
}

/** In place of a message's text; what wasn't saved stays in it. */
export function EditBox({ m, people, onSave, onClose }: EditBoxProps) {
  const [text, setText] = useState(m.body)
  const [isSaving, setSaving] = useState(false)

  const save = async () => {
    const typed = text.trim()
    if (isSaving) return
    if (typed === m.body.trim()) return onClose()
    setSaving(true)
    const isSaved = await onSave(m, typed, namedIn(typed, people, m.mentions))
    setSaving(false)
    if (isSaved) onClose()
  }
  const pressKey = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return
    if (event.key === 'Escape') {
      event.stopPropagation()
      onClose()
    }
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
        value={text}
        onChange={event => setText(event.target.value)}
        onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
        onKeyDown={pressKey}
        className="field-sizing-content max-h-48 min-h-14"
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

/** Of several who are called the same, it stays the one who was meant before. */
function namedIn(text: string, people: People, before: string[]) {
  const ids = new Set(mentionIds(text, people))
  const named = people.filter(({ id }) => ids.has(id))
  const meant = named.filter(({ id }) => before.includes(id)).map(({ name }) => givenName(name))
  return named
    .filter(({ id, name }) => before.includes(id) || !meant.includes(givenName(name)))
    .map(({ id }) => id)
}

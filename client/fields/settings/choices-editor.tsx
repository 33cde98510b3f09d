/*
 * Edits the list of choices of a field: adding from a text box, removing, and reordering by drag.
 * The list itself belongs to the parent; each change builds a new array and passes it to onChange,
 * and the chips follow when it comes back as options. Only the text being typed and its error are
 * kept here. Pasted lines are first turned into a list with commas, so that typing and pasting
 * both go through withChoices.
 */
import { closestCenter, DndContext } from '@dnd-kit/core'
import { arrayMove, rectSortingStrategy, SortableContext, useSortable } from '@dnd-kit/sortable'
import { GripVertical, X } from 'lucide-react'
import { useId, useState } from 'react'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { InfoTip } from '../../ui/info-tip'
import { announcements, useSortSensors } from '../../ui/sorting'
import { typeInto } from '../../ui/type-into'
import { withChoices } from './field-drafts'

interface ChoicesEditorProps {
  /**
   * The choices have to differ from each other: the text of each is its React key, its drag id and
   * what Remove filters by.
   */
  options: string[]
  onChange(options: string[]): void
}

export function ChoicesEditor({ options, onChange }: ChoicesEditorProps) {
  const [text, setText] = useState('')
  const [error, setError] = useState('')
  const id = useId()
  const sensors = useSortSensors(4)

  const add = () => {
    const added = withChoices(options, text)
    setError(added.error)
    // On a refusal the text stays in the box to be corrected; it is emptied only once the choices
    // are passed on.
    if (!added.options) return
    onChange(added.options)
    setText('')
  }
  // A drop outside any chip has no target and changes nothing. Otherwise the dragged choice takes
  // the target's place: in S, M, L, dropping L on S gives L, S, M.
  return (
    <div className="grid gap-2">
      <div className="flex items-center gap-1">
        <label htmlFor={id} className="font-medium text-compact">
          Choices
        </label>
        <InfoTip label="About choices">
          Drag a choice to change the order. Paste a list with commas to add several.
        </InfoTip>
      </div>
      <DndContext
        sensors={sensors}
        collisionDetection={closestCenter}
        accessibility={{ announcements: announcements(String) }}
        onDragEnd={({ active, over }) =>
          over &&
          onChange(arrayMove(options, options.indexOf(String(active.id)), options.indexOf(String(over.id))))
        }
      >
        <SortableContext items={options} strategy={rectSortingStrategy}>
          {options.length > 0 && (
            <ul className="flex flex-wrap gap-1.5">
              {options.map(choice => (
                <ChoiceChip
                  key={choice}
                  choice={choice}
                  onRemove={() => onChange(options.filter(other => other !== choice))}
                />
              ))}
            </ul>
          )}
        </SortableContext>
      </DndContext>
      <div className="flex gap-2">
        <FormInput
          id={id}
          value={text}
          maxLength={300}
          placeholder={options.length ? 'Add another choice' : 'Type a choice and press Enter'}
          aria-describedby={error ? `${id}-error` : undefined}
          onChange={typed => {
            setText(typed)
            // The message was about the text before this change.
            setError('')
          }}
          onPaste={event => {
            const pasted = event.clipboardData.getData('text')
            // Without a line break inside, the browser pastes as usual. Trimming comes first, so a
            // single cell copied with its closing line break counts as one line.
            if (!/[\n\r]/.test(pasted.trim())) return
            // such as a column of a table: the field would run its lines together
            event.preventDefault()
            // "M\r\nL\r\n" becomes "M, L". Blank lines and the spaces around a break are taken in
            // with it, so they add no further commas.
            typeInto(event.currentTarget, pasted.trim().replaceAll(/\s*[\n\r]+\s*/g, ', '))
          }}
          onKeyDown={event => {
            // During composition, as with Japanese input, Enter confirms the characters and must
            // not add a half-written choice.
            if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
            // Enter in an input would otherwise submit a form around it.
            event.preventDefault()
            add()
          }}
        />
        <Button variant="outline" className="h-11 sm:h-10" disabled={!text.trim()} onClick={add}>
          Add
        </Button>
      </div>
      {error && (
        <p id={`${id}-error`} role="alert" className="text-bad text-compact">
          {error}
        </p>
      )}
    </div>
  )
}

function ChoiceChip({ choice, onRemove }: { choice: string; onRemove(): void }) {
  // The list item is what moves, but the drag listeners go on the grip alone, so that pressing
  // Remove does not start a drag.
  const { setNodeRef, setActivatorNodeRef, attributes, listeners, transform, transition, isDragging } =
    useSortable({ id: choice })
  // Only the shift is applied. The transform also carries a scale, which would stretch chips of
  // different widths while they change places.
  return (
    <li
      ref={setNodeRef}
      style={{ translate: transform ? `${transform.x}px ${transform.y}px` : undefined, transition }}
      className={`flex h-8 items-center rounded-full border border-line-strong bg-card text-compact max-sm:h-10 ${isDragging ? 'z-10 shadow-float' : ''}`}
    >
      <button
        {...attributes}
        {...listeners}
        ref={setActivatorNodeRef}
        type="button"
        aria-label={`Drag ${choice} to reorder`}
        className="no-hit grid h-full w-7 cursor-grab touch-none place-items-center rounded-l-full text-faint hover:text-foreground"
      >
        <GripVertical className="size-3.5" aria-hidden="true" />
      </button>
      <span className="max-w-[180px] truncate">{choice}</span>
      <button
        type="button"
        aria-label={`Remove ${choice}`}
        onClick={onRemove}
        className="no-hit grid h-full w-8 place-items-center rounded-r-full text-faint hover:text-foreground"
      >
        <X className="size-3.5" aria-hidden="true" />
      </button>
    </li>
  )
}

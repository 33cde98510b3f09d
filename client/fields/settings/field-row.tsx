/*
 * Draws one field as a row with two buttons side by side: a grip that drags it and a wide one that
 * selects it. Selection and mistakes come from the shared editor, while the position during a drag
 * comes from the sortable hook, which knows the row by its field id. RowContent is separate and
 * takes nothing but the field, so it can also be drawn outside a sortable list.
 */
import { useSortable } from '@dnd-kit/sortable'
import { GripVertical, List } from 'lucide-react'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import type { DraftField } from './field-drafts'
import { FieldTypeIcon } from './field-type-icon'
import { useFieldsEditor } from './use-fields-editor'

export function FieldRow({ field }: { field: DraftField }) {
  const { selected, mistakes, select } = useFieldsEditor()
  // The node ref goes on the whole row, but the activator ref and listeners go on the grip alone,
  // so the row moves as one piece while a click on the rest still selects. Only the y part of the
  // transform is used, which keeps a row from sliding sideways.
  const { setNodeRef, setActivatorNodeRef, attributes, listeners, transform, transition, isDragging } =
    useSortable({ id: field.id })
  // Without a selection this compares undefined with an id, so no row is marked.
  const isSelected = selected?.id === field.id
  return (
    <div
      ref={setNodeRef}
      style={{ translate: transform ? `0 ${transform.y}px` : undefined, transition }}
      className={mergeClasses(
        'flex h-11 items-center rounded-md border border-transparent transition-colors hover:bg-hover',
        isSelected && 'bg-surface hover:bg-surface',
        mistakes[field.id] && 'border-bad',
        isDragging && 'opacity-30',
      )}
    >
      <button
        {...attributes}
        {...listeners}
        ref={setActivatorNodeRef}
        type="button"
        aria-label={`Drag ${field.label || 'field'} to move it`}
        className="no-hit grid h-full w-9 shrink-0 cursor-grab touch-none place-items-center rounded-md text-faint hover:text-foreground"
      >
        <GripVertical className="size-4" aria-hidden="true" />
      </button>
      <button
        type="button"
        aria-current={isSelected || undefined}
        onClick={() => select(field.id)}
        className="no-hit h-full min-w-0 grow rounded-md"
      >
        <RowContent field={field} />
      </button>
    </div>
  )
}

/** What a row shows, also while it is lifted. */
export function RowContent({ field: { type, label, listed, required, fresh } }: { field: DraftField }) {
  return (
    <span className="flex w-full items-center gap-2.5 pr-3 text-left text-sm">
      <FieldTypeIcon type={type} />
      <span className={mergeClasses('min-w-0 truncate', !label && 'text-muted italic')}>
        {label || 'Name this field'}
      </span>
      {required && (
        <span title="Required" className="text-bad">
          <span aria-hidden="true">*</span>
          <span className="sr-only">required</span>
        </span>
      )}
      <span className="grow" />
      {listed && (
        <span title="Shows on the leads list" className="text-muted">
          <List className="size-4" aria-hidden="true" />
          <span className="sr-only">shows on the leads list</span>
        </span>
      )}
      {fresh && <Badge className="h-5 px-1.5 text-2xs">New</Badge>}
    </span>
  )
}

import { closestCorners, DndContext, DragOverlay, type UniqueIdentifier, useDroppable } from '@dnd-kit/core'
import { arrayMove, SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Plus } from 'lucide-react'
import { useReducedMotion } from 'motion/react'
import { type ReactNode, useState } from 'react'
import { inUse, MAX_ACTIVE_FIELDS } from '../../../model/fields/limits'
import { Button } from '../../ui/button'
import { Disclosure } from '../../ui/form/disclosure'
import { mergeClasses } from '../../ui/merge-classes'
import { type DraftField, movedToSection } from './field-drafts'
import { FieldRow, RowContent } from './field-row'
import { FieldTypeIcon } from './field-type-icon'
import { NewSectionForm } from './new-section-form'
import { announcements, useSortSensors } from './sorting'
import { useFieldsEditor } from './use-fields-editor'

const DROP = { duration: 180, easing: 'cubic-bezier(.22, 1, .36, 1)' }

/** The fields in their sections, to choose one or to drag it elsewhere. */
export function FieldList() {
  const { entity, draft, pick, reorder } = useFieldsEditor()
  const { fields, sections } = draft
  const active = inUse(fields)
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const still = useReducedMotion()
  const sensors = useSortSensors(5)

  const fieldOf = (id?: UniqueIdentifier) => active.find(field => field.id === id)
  const nameOf = (id: UniqueIdentifier) => fieldOf(id)?.label || sectionOfBox(id) || 'the field'
  const lifted = fieldOf(dragged)

  /** Whether what a field is over lies in another section, which it then enters at once. */
  const enterSection = (id: UniqueIdentifier, over: UniqueIdentifier) => {
    const section = sectionOfBox(over) ?? fieldOf(over)?.section
    if (!section || section === fieldOf(id)?.section) return false
    reorder(movedToSection(fields, String(id), section, fieldOf(over)?.id))
    return true
  }

  return (
    <section data-tour="cf-list" aria-labelledby="fields-in-use" className="min-w-0">
      <div className="mb-3 flex items-baseline gap-3">
        <h2 id="fields-in-use" className="font-semibold text-base">
          {entity === 'person' ? 'On every person' : 'On every lead'}
        </h2>
        <span className="num ml-auto text-compact text-muted">
          {active.length} of {MAX_ACTIVE_FIELDS}
        </span>
      </div>
      <DndContext
        sensors={sensors}
        collisionDetection={closestCorners}
        accessibility={{ announcements: announcements(nameOf) }}
        onDragStart={({ active }) => setDragged(active.id)}
        onDragOver={({ active, over }) => over && enterSection(active.id, over.id)}
        onDragEnd={({ active, over }) => {
          setDragged(undefined)
          // a quick drop can come before the way there was noticed
          if (!over || enterSection(active.id, over.id)) return
          const [from = -1, to = -1] = [active.id, over.id].map(id =>
            fields.findIndex(field => field.id === id),
          )
          if (from !== to && to >= 0) reorder(arrayMove(fields, from, to))
        }}
        onDragCancel={() => setDragged(undefined)}
      >
        <div className="grid gap-3">
          {sections.map(section => {
            const own = active.filter(field => field.section === section)
            return (
              <SectionBox key={section} name={section} count={own.length} lifted={lifted}>
                <SortableContext items={own} strategy={verticalListSortingStrategy}>
                  {own.map(field => (
                    <FieldRow key={field.id} field={field} />
                  ))}
                </SortableContext>
              </SectionBox>
            )
          })}
        </div>
        <DragOverlay dropAnimation={still ? null : DROP}>
          {lifted && (
            <div className="flex h-11 w-[280px] items-center rounded-md border border-line bg-card pl-9 shadow-float">
              <RowContent field={lifted} />
            </div>
          )}
        </DragOverlay>
      </DndContext>
      <Button
        variant="outline"
        className="mt-3 h-11 w-full border-dashed text-muted"
        onClick={() => pick('add')}
      >
        <Plus />
        Add a field
      </Button>
      <NewSection />
      <ArchivedFields />
    </section>
  )
}

const BOX = 'section:'
const sectionOfBox = (id: UniqueIdentifier) =>
  String(id).startsWith(BOX) ? String(id).slice(BOX.length) : undefined

interface SectionBoxProps {
  name: string
  count: number
  /** the field that is being dragged; it enters a section as soon as it is over it */
  lifted?: DraftField
  children: ReactNode
}

function SectionBox({ name, count, lifted, children }: SectionBoxProps) {
  const { setNodeRef } = useDroppable({ id: BOX + name })
  return (
    <section
      ref={setNodeRef}
      aria-label={name}
      className={mergeClasses(
        'rounded-lg border border-line bg-card p-1.5 transition-colors',
        lifted?.section === name && 'border-violet bg-violet-soft',
      )}
    >
      <h3 className="flex items-center gap-2 px-2 pt-1 pb-1.5 font-medium text-compact text-muted">
        {name}
        <span className="num ml-auto text-faint">{count || ''}</span>
      </h3>
      {count ? (
        children
      ) : (
        <p className="grid h-11 place-items-center rounded-md border border-line-strong border-dashed text-compact text-muted">
          {lifted ? 'Drop here' : 'No fields yet'}
        </p>
      )}
    </section>
  )
}

function NewSection() {
  const { addSection } = useFieldsEditor()
  const [naming, setNaming] = useState(false)
  return (
    <div className="mt-2">
      {naming ? (
        <NewSectionForm
          placeholder="Section name, e.g. Family"
          onAdd={addSection}
          onClose={() => setNaming(false)}
        />
      ) : (
        <Button variant="ghost" className="text-muted" onClick={() => setNaming(true)}>
          <Plus />
          New section
        </Button>
      )}
    </div>
  )
}

function ArchivedFields() {
  const { draft, restore } = useFieldsEditor()
  const archived = draft.fields.filter(field => field.archived)
  if (!archived.length) return null
  return (
    <Disclosure
      className="mt-3"
      title={
        <>
          Archived <span className="num text-faint">{archived.length}</span>
        </>
      }
    >
      <ul>
        {archived.map(field => (
          <li key={field.id} className="flex items-center gap-2.5 py-1.5 text-sm">
            <FieldTypeIcon type={field.type} muted />
            <span className="min-w-0 grow truncate text-muted">{field.label || 'Name this field'}</span>
            <Button
              variant="outline"
              size="sm"
              aria-label={`Restore ${field.label}`}
              onClick={() => restore(field)}
            >
              Restore
            </Button>
          </li>
        ))}
      </ul>
      <p className="mt-1 text-muted text-xs">Archived fields keep their values.</p>
    </Disclosure>
  )
}

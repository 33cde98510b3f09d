/*
 * Shows the fields in use, grouped by section, and lets them be chosen or dragged. The draft holds
 * one flat array of fields and an array of section names; each box filters its own fields out of
 * the first. useFieldDrag supplies the handlers for the drag context and the lifted field, which
 * the boxes use for their highlight and the overlay draws at the pointer. Adding a field or a
 * section goes through the shared editor state.
 */
import { DndContext, DragOverlay, useDroppable } from '@dnd-kit/core'
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Plus } from 'lucide-react'
import { useReducedMotion } from 'motion/react'
import { type ReactNode, useState } from 'react'
import { inUse, MAX_ACTIVE_FIELDS } from '../../../model/fields/limits'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { ArchivedFields } from './archived-fields'
import type { DraftField } from './field-drafts'
import { FieldRow, RowContent } from './field-row'
import { NewSectionForm } from './new-section-form'
import { boxOf, useFieldDrag } from './use-field-drag'
import { useFieldsEditor } from './use-fields-editor'

/**
 * The duration is in milliseconds. People who prefer reduced motion get no drop animation at all,
 * as null is passed instead.
 */
const DROP = { duration: 180, easing: 'cubic-bezier(.22, 1, .36, 1)' }

/** The fields in their sections, to choose one or to drag it elsewhere. */
export function FieldList() {
  const { entity, draft, pick } = useFieldsEditor()
  // Archived fields are left out here, so they neither appear in the sections nor count towards
  // the maximum shown in the heading.
  const active = inUse(draft.fields)
  // lifted is undefined when nothing is dragged, which leaves the overlay empty and the boxes
  // without a highlight.
  const { lifted, context } = useFieldDrag()
  const still = useReducedMotion()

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
      <DndContext {...context}>
        <div className="grid gap-3">
          {draft.sections.map(section => {
            // filter keeps the order of the flat array, so a place within a section is simply the
            // relative order there. With a in About, c in Work and b in About, the About box shows
            // a, b. SortableContext needs its items in the same order as the rows, hence one array
            // for both.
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

interface SectionBoxProps {
  name: string
  /**
   * Passed separately because children is a SortableContext element even when it has no rows, so
   * it can't tell whether the section is empty.
   */
  count: number
  /** the field that is being dragged; it enters a section as soon as it is over it */
  lifted?: DraftField
  children: ReactNode
}

function SectionBox({ name, count, lifted, children }: SectionBoxProps) {
  // The whole box is a drop target, not just its rows; otherwise an empty section, having no rows,
  // could never receive a field. The hook needs the DndContext above it, so SectionBox can't be
  // used outside the list's context.
  const { setNodeRef } = useDroppable({ id: boxOf(name) })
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

/**
 * A new section starts empty, and isChanged compares only fields, so adding one doesn't make the
 * draft count as changed. It lasts beyond a save only if a field in use was put into it;
 * draftAfterSave drops it otherwise.
 */
function NewSection() {
  const { addSection } = useFieldsEditor()
  // Kept here and not in the draft: the button and the name form replace each other, and closing
  // the form returns to the button.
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

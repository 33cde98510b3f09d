import { closestCorners, type DndContextProps, type UniqueIdentifier } from '@dnd-kit/core'
import { arrayMove } from '@dnd-kit/sortable'
import { useState } from 'react'
import { announcements, useSortSensors } from '../../ui/sorting'
import { movedToSection } from './field-drafts'
import { useFieldsEditor } from './use-fields-editor'

const BOX = 'section:'
/** What a section's box is called while something is dragged. */
export const boxOf = (section: string) => BOX + section
const sectionOfBox = (id: UniqueIdentifier) =>
  String(id).startsWith(BOX) ? String(id).slice(BOX.length) : undefined

/** Moves fields within their section and into others; a dragged one enters a section as soon as it is over it. */
export function useFieldDrag() {
  const { draft, reorder } = useFieldsEditor()
  const { fields } = draft
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const fieldOf = (id?: UniqueIdentifier) => fields.find(field => field.id === id)

  /** Whether what a field is over lies in another section than its own. */
  const enterSection = (id: UniqueIdentifier, over: UniqueIdentifier) => {
    const section = sectionOfBox(over) ?? fieldOf(over)?.section
    if (!section || section === fieldOf(id)?.section) return false
    reorder(movedToSection(fields, String(id), section, fieldOf(over)?.id))
    return true
  }
  const context: DndContextProps = {
    sensors: useSortSensors(5),
    collisionDetection: closestCorners,
    accessibility: {
      announcements: announcements(id => fieldOf(id)?.label || sectionOfBox(id) || 'the field'),
    },
    onDragStart: ({ active }) => setDragged(active.id),
    onDragOver: ({ active, over }) => void (over && enterSection(active.id, over.id)),
    onDragEnd({ active, over }) {
      setDragged(undefined)
      // a quick drop can come before the way there was noticed
      if (!over || enterSection(active.id, over.id)) return
      const [from = -1, to = -1] = [active.id, over.id].map(id => fields.findIndex(field => field.id === id))
      if (from !== to && to >= 0) reorder(arrayMove(fields, from, to))
    },
    onDragCancel: () => setDragged(undefined),
  }
  return { lifted: fieldOf(dragged), context }
}

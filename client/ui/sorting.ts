import {
  type Announcements,
  type KeyboardCoordinateGetter,
  KeyboardSensor,
  PointerSensor,
  type UniqueIdentifier,
  useSensor,
  useSensors,
} from '@dnd-kit/core'
import { sortableKeyboardCoordinates } from '@dnd-kit/sortable'

/**
 * Dragging begins once the pointer has moved a little, so that a click stays a click; the arrow keys move it too, from one
 * place of a list to the next unless told otherwise.
 */
export const useSortSensors = (
  distance: number,
  coordinateGetter: KeyboardCoordinateGetter = sortableKeyboardCoordinates,
) =>
  useSensors(
    useSensor(PointerSensor, { activationConstraint: { distance } }),
    useSensor(KeyboardSensor, { coordinateGetter }),
  )

/** What a screen reader says while something is dragged. */
export function announcements(nameOf: (id: UniqueIdentifier) => string): Announcements {
  return {
    onDragStart: ({ active }) => `Picked up ${nameOf(active.id)}.`,
    onDragOver: ({ active, over }) => (over ? `${nameOf(active.id)} is over ${nameOf(over.id)}.` : undefined),
    onDragEnd: ({ active }) => `${nameOf(active.id)} was dropped.`,
    onDragCancel: ({ active }) => `Dragging ${nameOf(active.id)} was cancelled.`,
  }
}

/** How what was dragged settles. */
export const DROP = { duration: 180, easing: 'cubic-bezier(.22, 1, .36, 1)' }

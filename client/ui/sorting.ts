import {
  type Announcements,
  type KeyboardCoordinateGetter,
  KeyboardSensor,
  PointerSensor,
  type UniqueIdentifier,
  useSensor,
  useSensors,
} from '@dnd-kit/core'
import { sortableKeyboardCoordinates, useSortable } from '@dnd-kit/sortable'
import { CSS } from '@dnd-kit/utilities'
import { type HTMLAttributes, useMemo } from 'react'

/**
 * Dragging begins once the pointer has moved a little, so that a click stays a click; the arrow keys move it too, from one
 * place of a list to the next unless told otherwise.
 */
export function useSortSensors(
  distance: number,
  coordinateGetter: KeyboardCoordinateGetter = sortableKeyboardCoordinates,
) {
  // with other options at each draw, everything that can be dragged would be drawn anew with it
  const pointer = useMemo(() => ({ activationConstraint: { distance } }), [distance])
  const keyboard = useMemo(() => ({ coordinateGetter }), [coordinateGetter])
  return useSensors(useSensor(PointerSensor, pointer), useSensor(KeyboardSensor, keyboard))
}

/** One of what people put in order: what its element takes, and what makes a button its handle. */
export function useSorted(sorted: Parameters<typeof useSortable>[0]) {
  const { setNodeRef, attributes, listeners, transform, transition, isDragging, isOver } = useSortable(sorted)
  const handle: HTMLAttributes<Element> = { ...attributes, ...listeners }
  return {
    item: { ref: setNodeRef, style: { transform: CSS.Translate.toString(transform), transition } },
    handle,
    isDragging,
    isOver,
  }
}

/** What a screen reader says while something is dragged. */
export function announcements(nameOf: (id: UniqueIdentifier) => string): Announcements {
  return {
    onDragStart: ({ active }) => `Picked up ${nameOf(active.id)}.`,
    // it begins over itself, which would drown that it was picked up
    onDragOver: ({ active, over }) =>
      over && over.id !== active.id ? `${nameOf(active.id)} is over ${nameOf(over.id)}.` : undefined,
    onDragEnd: ({ active, over }) =>
      `${nameOf(active.id)} was dropped${over && over.id !== active.id ? ` on ${nameOf(over.id)}` : ''}.`,
    onDragCancel: ({ active }) => `Dragging ${nameOf(active.id)} was cancelled.`,
  }
}

/** The same list for as long as it holds the same ids: with another one, everything in it is drawn anew. */
export function useSameIds(ids: string[]) {
  const text = JSON.stringify(ids)
  return useMemo(() => JSON.parse(text) as string[], [text])
}

/** How what was dragged settles. */
export const DROP = { duration: 180, easing: 'cubic-bezier(.22, 1, .36, 1)' }

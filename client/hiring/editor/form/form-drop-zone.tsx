/*
 * Shows the questions as a list, or a dashed box that can be dropped on when there are none.
 */
import { useDroppable } from '@dnd-kit/core'
import type { ReactNode } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'

/** The list itself takes what is dropped while it holds nothing. */
export function FormDropZone({ isEmpty, children }: { isEmpty: boolean; children: ReactNode }) {
  // Disabled once there are questions, so that the zone does not compete with the cards as a
  // target for the drop.
  const { setNodeRef, isOver } = useDroppable({ id: 'form', disabled: !isEmpty })
  if (isEmpty)
    return (
      <p
        ref={setNodeRef}
        className={mergeClasses(
          'rounded-lg border border-line-strong border-dashed px-4 py-8 text-center text-muted text-sm',
          isOver && 'bg-violet-soft',
        )}
      >
        Add the questions you need before the steps: CV, experience, area.
      </p>
    )
  return <ol className="grid grid-cols-1 gap-2">{children}</ol>
}

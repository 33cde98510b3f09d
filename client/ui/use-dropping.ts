/*
 * Gives an element the handlers that take files dragged onto it and hand them on as an array.
 */
import { type DragEvent, useState } from 'react'

/** Files can be dropped on what has `on`; `isOver` while somebody holds some over it. */
export function useDropping(onFiles: (files: File[]) => void, disabled = false) {
  const [isOver, setOver] = useState(false)
  if (disabled) return { isOver: false, on: {} }
  return {
    isOver,
    on: {
      onDragOver(event: DragEvent) {
        if (!event.dataTransfer.types.includes('Files')) return
        // A browser refuses the drop unless dragover is cancelled; dragged text has returned by
        // now.
        event.preventDefault()
        setOver(true)
      },
      onDragLeave({ currentTarget, relatedTarget }: DragEvent) {
        // Moving onto a child sends dragleave too, but then `relatedTarget` lies inside and the
        // mark stays.
        if (!currentTarget.contains(relatedTarget as Node | null)) setOver(false)
      },
      onDrop(event: DragEvent) {
        setOver(false)
        const { files } = event.dataTransfer
        if (!files.length) return
        event.preventDefault()
        onFiles([...files])
      },
    },
  }
}

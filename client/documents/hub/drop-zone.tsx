/*
 * Listens on the whole document for dragged files, shows a hint while they are over the page and
 * hands the dropped ones to onDrop.
 */
import { useEffect, useEffectEvent, useState } from 'react'

/** Takes files that are dropped anywhere on the page. */
export function DropZone({ onDrop }: { onDrop(files: File[]): void }) {
  const [isOver, setOver] = useState(false)
  // Lets the listeners, which are added once, call the latest onDrop without being added again on
  // each render.
  const take = useEffectEvent(onDrop)
  useEffect(() => {
    const leaving = new AbortController()
    const on = (type: 'dragover' | 'dragleave' | 'drop', hear: (event: DragEvent) => void) =>
      document.addEventListener(type, hear, { signal: leaving.signal })
    on('dragover', event => {
      if (!event.dataTransfer?.types.includes('Files')) return
      // Without this the browser refuses the drop, and no drop event comes.
      event.preventDefault()
      setOver(true)
    })
    // Moving between elements names the one entered. Only a drag that leaves the window has none,
    // so the hint does not flicker.
    on('dragleave', ({ relatedTarget }) => relatedTarget || setOver(false))
    on('drop', event => {
      setOver(false)
      if (!event.dataTransfer?.files.length) return
      // Keeps the browser from opening the file in place of the app.
      event.preventDefault()
      take([...event.dataTransfer.files])
    })
    // One abort removes all three listeners.
    return () => leaving.abort()
  }, [])
  return (
    isOver && (
      <div className="pointer-events-none fixed inset-3 z-40 grid place-items-center rounded-xl border-2 border-violet border-dashed bg-background/80">
        <p className="font-semibold text-base">Drop to add. Each file is read and sorted for you.</p>
      </div>
    )
  )
}

import { useEffect, useLayoutEffect, useRef } from 'react'
import { toast } from 'sonner'

type Take = (file: File) => void

/** What the buttons on screen do with a file that is dropped on them, or anywhere on their row. */
const takers = new WeakMap<Element, Take>()

const BUTTON = '[data-kx-up]'
/** Goes on a row or box whose first button takes what is dropped on it. */
export const dropZone = { 'data-kx-drop': '' }

export function useTakesDrops(take: Take) {
  const button = useRef<HTMLButtonElement>(null)
  useLayoutEffect(() => {
    if (button.current) takers.set(button.current, take)
  })
  return { ref: button, 'data-kx-up': '' }
}

/** While it is there, files can be dropped on the places for them. */
export function useFileDrops() {
  useEffect(() => {
    const ended = new AbortController()
    let over: Element | undefined
    const mark = (zone?: Element) => {
      over?.classList.remove('kx-dz')
      zone?.classList.add('kx-dz')
      over = zone
    }
    const hear = (type: 'dragover' | 'dragleave' | 'drop', heard: (event: DragEvent) => void) =>
      document.addEventListener(type, heard, { signal: ended.signal })

    hear('dragover', event => {
      // a message box takes files by itself
      if (event.defaultPrevented || !hasFiles(event)) return mark()
      event.preventDefault()
      const place = placeOf(event)
      if (event.dataTransfer) event.dataTransfer.dropEffect = place ? 'copy' : 'none'
      if (place?.zone !== over) mark(place?.zone)
    })
    // out of the window
    hear('dragleave', event => !event.relatedTarget && mark())
    hear('drop', event => {
      mark()
      if (event.defaultPrevented || !hasFiles(event)) return
      event.preventDefault()
      const [file, ...more] = event.dataTransfer?.files ?? []
      const take = placeOf(event)?.take
      if (take && more.length) toast.error('Drop one file at a time.')
      else if (file) take?.(file)
    })
    return () => {
      mark()
      ended.abort()
    }
  }, [])
}

const hasFiles = ({ dataTransfer }: DragEvent) => dataTransfer?.types.includes('Files')

function placeOf({ target }: DragEvent) {
  const zone = target instanceof Element ? target.closest(`[data-kx-drop], ${BUTTON}`) : null
  const button = zone?.matches(BUTTON) ? zone : zone?.querySelector(BUTTON)
  const take = button && !button.matches(':disabled') ? takers.get(button) : undefined
  return zone && take ? { zone, take } : undefined
}

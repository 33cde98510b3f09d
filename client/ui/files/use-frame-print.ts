import { useRef } from 'react'
import { useWindowKeys } from '../use-window-keys'

/** The `ref` of a frame that shows a file: Ctrl+P prints all of it, not the page around it with the part that is in view. */
export function useFramePrint() {
  const frame = useRef<HTMLIFrameElement>(null)
  useWindowKeys(event => {
    const isPrint = event.key.toLowerCase() === 'p' && (event.ctrlKey || event.metaKey) && !event.shiftKey
    if (!isPrint) return
    event.preventDefault()
    frame.current?.contentWindow?.print()
  })
  return frame
}

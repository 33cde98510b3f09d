import './word.css'
import { useEffect, useRef } from 'react'
import { useLoaded } from '../../../core/use-loaded'
import { FileLoading } from '../file-loading'
import { FileNote } from '../file-note'
import type { OfficeFile } from './office-file'
import { renderWord, type WordPages } from './render-word'

/** Pages look like paper, whatever the app's theme. */
export function WordView({ blob }: OfficeFile) {
  const { data: pages, error } = useLoaded(() => renderWord(blob), [blob], { live: false })
  if (error !== undefined)
    return <FileNote role="alert">This Word file couldn't be shown here. Download it to open it.</FileNote>
  if (!pages) return <FileLoading>Laying out the pages…</FileLoading>
  return <Paper pages={pages} />
}

const MARGINS = 24

function Paper({ pages: { node, isLaidOut } }: { pages: WordPages }) {
  const frame = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const view = frame.current
    if (!view) return
    view.replaceChildren(node)
    if (!isLaidOut) return
    node.style.zoom = '1'
    const widest = Math.max(...[...node.querySelectorAll<HTMLElement>('.docx')].map(page => page.offsetWidth))
    const fit = new ResizeObserver(() => {
      node.style.zoom = String(Math.min(1, view.clientWidth / (widest + MARGINS)))
    })
    fit.observe(view)
    return () => fit.disconnect()
  }, [node, isLaidOut])
  return <div ref={frame} className="vkx-paper min-w-0" />
}

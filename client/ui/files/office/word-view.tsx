import { useLoaded } from '../../../core/use-loaded'
import { OutsideFrame } from '../outside-frame'
import { ViewerBusy } from '../viewer-busy'
import { ViewerNote } from '../viewer-note'
import type { OfficeFile } from './office-file'
import { renderWord, type WordPages } from './render-word'

/** Pages look like paper, whatever the app's theme. */
export function WordView({ name, blob }: OfficeFile) {
  const { data: pages, error } = useLoaded(() => renderWord(blob), [blob], { live: false })
  if (error !== undefined)
    return (
      <ViewerNote role="alert">This Word file couldn't be shown here. Download it to open it.</ViewerNote>
    )
  if (!pages) return <ViewerBusy>Laying out the pages…</ViewerBusy>
  return <OutsideFrame title={name} content={pages.node} onShown={frame => fitPages(pages, frame)} />
}

const MARGINS = 24

/** Makes pages that are wider than their frame as small as it needs, for as long as they are shown. */
function fitPages({ node, isLaidOut }: WordPages, frame: HTMLIFrameElement) {
  if (!isLaidOut) return
  const view = node.ownerDocument.documentElement
  const widest = Math.max(...[...node.querySelectorAll<HTMLElement>('.docx')].map(page => page.offsetWidth))
  new ResizeObserver(() => {
    node.style.zoom = String(Math.min(1, view.clientWidth / (widest + MARGINS)))
  }).observe(frame)
}

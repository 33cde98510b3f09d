/*
 * Draws a PDF into an element that React keeps but gives no children, so that drawPdf can fill it
 * by hand. The state only steers what stands below: a busy line, a failure, or how many pages were
 * left out.
 */
import { useEffect, useRef, useState } from 'react'
import { plural } from '../../../model/words'
import { drawPdf } from './draw-pdf'
import { ViewerBusy } from './viewer-busy'
import { ViewerNote } from './viewer-note'

/** A document for browsers that can't show one themselves, as those of phones. */
export function PdfPages({ blob, name }: { blob: Blob; name: string }) {
  const pages = useRef<HTMLDivElement>(null)
  const [state, setState] = useState<'drawing' | 'failed' | { pagesLeft: number }>('drawing')

  useEffect(() => {
    const leaving = new AbortController()
    // Held for the cleanup, when the ref may already be empty.
    const into = pages.current as HTMLDivElement
    drawPdf(blob, { name, into, signal: leaving.signal }).then(
      pagesLeft => setState({ pagesLeft }),
      () => !leaving.signal.aborted && setState('failed'),
    )
    return () => {
      // The drawing is told to stop before its pages go, so that the next one starts in an empty
      // element.
      leaving.abort()
      into.replaceChildren()
    }
  }, [blob, name])

  return (
    <>
      <div ref={pages} className="flex flex-col gap-3 p-3 empty:hidden" />
      {state === 'drawing' && <ViewerBusy>Drawing the pages…</ViewerBusy>}
      {state === 'failed' && (
        <ViewerNote role="alert">This PDF couldn't be drawn here. Download it to open it.</ViewerNote>
      )}
      {typeof state === 'object' && state.pagesLeft > 0 && (
        <ViewerNote>{plural(state.pagesLeft, 'more page')}. Download to see the whole file.</ViewerNote>
      )}
    </>
  )
}

/*
 * Draws a PDF's pages as canvases into an element, in order, up to a fixed number. One function,
 * stop, destroys the loading task and serves three cases: the reader leaves, a page takes too
 * long, or the work ends.
 */
import type { PDFPageProxy } from 'pdfjs-dist'

const MOST_PAGES = 40
const MARGINS = 24
/** Phones draw nothing larger. */
const MOST_DOTS = 16_000_000
/** A small file can hold a page that is never done. */
const LONGEST_PAGE = 30_000

interface PdfPlace {
  name: string
  into: HTMLElement
  signal: AbortSignal
}

/** Draws one page after the other, so that the first shows early; answers how many are left out. */
export async function drawPdf(blob: Blob, { name, into, signal }: PdfPlace) {
  const [{ openPdf }, data] = await Promise.all([import('./open-pdf'), blob.arrayBuffer()])
  // A listener added to a signal that has already aborted never fires, so this is checked first.
  signal.throwIfAborted()
  const opening = openPdf(data)
  const stop = () => void opening.destroy()
  signal.addEventListener('abort', stop)
  try {
    const pdf = await opening.promise
    const count = Math.min(pdf.numPages, MOST_PAGES)
    // Never below 280, even when the element has no parent or a very narrow one.
    const width = Math.max(280, (into.parentElement?.clientWidth ?? 0) - MARGINS)
    for (let number = 1; number <= count; number++) {
      const tooLong = setTimeout(stop, LONGEST_PAGE)
      const canvas = await drawPage(await pdf.getPage(number), width).finally(() => clearTimeout(tooLong))
      // Keeps a page that finished after the reader left out of the element.
      signal.throwIfAborted()
      canvas.setAttribute('role', 'img')
      canvas.setAttribute('aria-label', `${name}, page ${number} of ${pdf.numPages}`)
      canvas.dataset.paper = canvas.width > canvas.height ? 'wide' : 'tall'
      into.append(canvas)
    }
    return pdf.numPages - count
  } finally {
    stop()
  }
}

async function drawPage(page: PDFPageProxy, width: number) {
  const ratio = Math.min(devicePixelRatio, 2)
  const own = page.getViewport({ scale: 1 })
  // A page of 600 by 900,000 gives about 0.172, so a canvas of 103 by 154,919, just under the
  // limit. Width and height shrink alike, so the page keeps its shape.
  const largest = Math.sqrt(MOST_DOTS / (own.width * own.height))
  const scale = Math.min((width / own.width) * ratio, largest)
  const viewport = page.getViewport({ scale })
  const canvas = document.createElement('canvas')
  canvas.width = Math.floor(viewport.width)
  canvas.height = Math.floor(viewport.height)
  canvas.className = 'w-full rounded-sm bg-white shadow-raised'
  await page.render({ canvas, viewport }).promise
  page.cleanup()
  return canvas
}

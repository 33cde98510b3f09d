// The build for older browsers: phones that can't show a document themselves often lag behind.
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import workerUrl from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'

GlobalWorkerOptions.workerSrc = workerUrl

export const openPdf = (data: ArrayBuffer) => getDocument({ data, BinaryDataFactory: Extras })

/** What only some documents need: Asian character sets, symbol fonts, and decoders for scans. */
const EXTRAS = import.meta.glob<string>(
  [
    '../../../node_modules/pdfjs-dist/cmaps/*.bcmap',
    '../../../node_modules/pdfjs-dist/standard_fonts/Foxit{Symbol,Dingbats}.pfb',
    '../../../node_modules/pdfjs-dist/wasm/{jbig2,openjpeg}.wasm',
  ],
  { eager: true, query: '?url&no-inline', import: 'default' },
)

class Extras {
  async fetch({ filename }: { filename: string }) {
    const url = Object.entries(EXTRAS).find(([path]) => path.endsWith(`/${filename}`))?.[1]
    if (!url) throw new Error(`No document should need ${filename}`)
    const response = await fetch(url)
    return new Uint8Array(await response.arrayBuffer())
  }
}

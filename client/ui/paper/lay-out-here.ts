import { create, type Font } from 'fontkit'
import { layOut } from '../../../model/papers/lay-out'
import { type Face, faceFile } from '../../../model/papers/look'
import type { Page } from '../../../model/papers/page'
import type { Paper } from '../../../model/papers/paper'

/** The files that the service writes its PDFs with. */
const FILES = import.meta.glob<string>(
  [
    '../../../node_modules/@fontsource/*/files/*-{latin,latin-ext,bengali}-{400,500,600,700}-{normal,italic}.woff',
    '!**/noto-sans-bengali-latin*',
  ],
  { eager: true, query: '?url&no-inline', import: 'default' },
)

const opened = new Map<Face, Font>()

/** Lays a paper out with the fonts that it needs, which are fetched when the first paper asks for them. */
export async function layOutHere(paper: Paper): Promise<Page[]> {
  const missing = new Set<Face>()
  const pages = layOut(paper, face => {
    const font = opened.get(face)
    if (!font) missing.add(face)
    return font ?? STAND_IN
  })
  if (!missing.size) return pages
  await Promise.all([...missing].map(openFont))
  return layOutHere(paper)
}

/** Measures until the font is there: the look of a text doesn't depend on where its lines end. */
const STAND_IN = {
  unitsPerEm: 2,
  layout: (text: string) => ({ advanceWidth: text.length }),
} as unknown as Font

async function openFont(face: Face) {
  const url = Object.entries(FILES).find(([path]) => path.endsWith(faceFile(face)))?.[1]
  if (!url) throw new Error(`No font file for ${face}`)
  const response = await fetch(url)
  if (!response.ok) throw new Error(`Font ${face} didn't come: ${response.status}`)
  const bytes = await response.arrayBuffer()
  document.fonts.add(await new FontFace(face, bytes).load())
  opened.set(face, create(new Uint8Array(bytes)) as Font)
}

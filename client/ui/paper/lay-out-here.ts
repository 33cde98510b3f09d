import { layOut } from '../../../model/papers/lay-out'
import { layOutToRead } from '../../../model/papers/lay-out-to-read'
import { type Face, faceFile } from '../../../model/papers/look'
import type { Page } from '../../../model/papers/page'
import type { Paper } from '../../../model/papers/paper'
import { measureText } from './measure-text'

/** The files that the service writes its PDFs with. */
const FILES = import.meta.glob<string>(
  [
    '../../../node_modules/@fontsource/*/files/*-{latin,latin-ext,greek,cyrillic,vietnamese,bengali}-{400,500,600,700}-{normal,italic}.woff',
    '!**/noto-sans-bengali-latin*',
  ],
  { eager: true, query: '?url&no-inline', import: 'default' },
)

const opened = new Map<Face, string>()

/** With the address of each one's file. */
export const openedFonts = () => [...opened]

/** Lays a paper out with the fonts that it needs; they are fetched when the first paper asks for them. */
export async function layOutHere(paper: Paper, isToRead = false): Promise<Page[]> {
  const missing = new Set<Face>()
  const pages = (isToRead ? layOutToRead : layOut)(paper, (text, face, hasEvenFigures) => {
    if (opened.has(face)) return measureText(text, face, hasEvenFigures)
    missing.add(face)
    return text.length / 2
  })
  if (!missing.size) return pages
  await Promise.all([...missing].map(openFont))
  return layOutHere(paper, isToRead)
}

async function openFont(face: Face) {
  const url = Object.entries(FILES).find(([path]) => path.endsWith(faceFile(face)))?.[1]
  if (!url) throw new Error(`No font file for ${face}`)
  document.fonts.add(await new FontFace(face, `url("${url}")`).load())
  opened.set(face, url)
}

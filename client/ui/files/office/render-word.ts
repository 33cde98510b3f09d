import { foldOffice, unfoldOffice } from '../../../../model/kernel/office-files'
import { sumOf } from '../../../../model/numbers'
import WORD_CSS from './word.css?inline'
import { fixWordFonts } from './word-fonts'

export interface WordPages {
  node: HTMLElement
  /** in pages as Word would print them; else as one plain text */
  isLaidOut: boolean
}

export async function renderWord(sent: Blob): Promise<WordPages> {
  const file = soundDocument(new Uint8Array(await sent.arrayBuffer()))
  // of a document without a window: whatever it links to isn't loaded
  const node = document.implementation.createHTMLDocument().createElement('div')
  const isLaidOut = await layOut(file, node).catch(() => false)
  if (!isLaidOut) node.innerHTML = await plainDocument(file)
  await sanitizeRendered(node)
  if (isLaidOut) fixWordFonts(node)
  // last, to stand over those of the pages
  node.insertAdjacentHTML('beforeend', `<style>${WORD_CSS}</style>`)
  return { node, isLaidOut }
}

const LARGEST = 100 * 1024 * 1024
const MOST_MARKS = 1_000_000

/** Fails for a small file that unfolds to more than a page can draw. */
function soundDocument(content: Uint8Array) {
  const parts = unfoldOffice(content, LARGEST)
  if (sumOf(Object.values(parts), marksIn) > MOST_MARKS) throw new Error('A Word file is too long.')
  return new Blob([foldOffice(parts)])
}

function marksIn(text: Uint8Array) {
  let marks = 0
  for (const letter of text) if (letter === OPENS) marks++
  return marks
}

const OPENS = '<'.charCodeAt(0)

async function layOut(file: Blob, into: HTMLElement) {
  const { renderAsync } = await import('docx-preview')
  await renderAsync(file, into, into, {
    inWrapper: true,
    breakPages: true,
    useBase64URL: true,
    renderComments: false,
    renderChanges: false,
    renderAltChunks: false,
    experimental: false,
  })
  return into.querySelector('section.docx') !== null
}

async function plainDocument(file: Blob) {
  const { default: mammoth } = await import('mammoth')
  const { value } = await mammoth.convertToHtml({ arrayBuffer: await file.arrayBuffer() })
  return `<article class="vkx-plain-doc">${value}</article>`
}

const FORBIDDEN = 'form input button textarea select iframe frame object embed link meta base'.split(' ')

/** A file from outside can hold anything: only what is to be read stays, and its links leave the app alone. */
async function sanitizeRendered(node: HTMLElement) {
  const { default: purify } = await import('dompurify')
  purify.sanitize(node, { IN_PLACE: true, FORBID_TAGS: FORBIDDEN })
  for (const link of node.querySelectorAll<HTMLAnchorElement>('a[href]:not([href^="#"])')) {
    link.target = '_blank'
    link.rel = 'noopener noreferrer'
  }
}

import { mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { strFromU8 } from 'fflate'
import { type Cell, cellText } from '../../../model/kernel/cell-text'
import { soundWorkbook, unfoldOffice } from '../../../model/kernel/office-files'
import { normalForm } from '../../../model/normal-form'
import { openPicture } from '../../kernel/files/open-picture'
import { isBroken, isLocked, pagesOf, phrasesOf, type Word } from '../../kernel/pdf/read-pdf'
import { runTool } from '../../kernel/run-tool'

interface ReadText {
  /** nothing where the file says nothing, or where it is a scan and this machine reads none */
  text: string
  /** a picture: letters may be wrong */
  scanned: boolean
}

/** Longer ones are read as far as this: what a paper is stands at its beginning. */
const LONGEST = 400_000
const LARGEST_UNFOLDED = 100 * 1024 * 1024
/** They hold more than the longest text. */
const READ_PAGES = 500
const SCANNED_PAGES = 12
/** Of an A4 page at 200 dots an inch. A page may say that it is as large as a field. */
const LONG_SIDE = 2340
/** With less, a PDF holds pictures of its pages. */
const LEAST_TEXT = 40
const TOOL = { timeout: 120_000, maxBuffer: 32 * 1024 * 1024 }

/** The words in a file, whatever its form. Scans need the tools that docs/running.md names. */
export async function readText(
  content: Buffer,
  { mime, name }: { mime: string; name: string },
): Promise<ReadText> {
  const text = await textOf(content, mime, name)
  if (typeof text !== 'string') return { text: tidy(text.scanned), scanned: true }
  return { text: tidy(text), scanned: false }
}

async function textOf(content: Buffer, mime: string, name: string): Promise<string | { scanned: string }> {
  if (mime.startsWith('text/')) return plainText(content)
  if (mime === 'application/pdf') return pdfText(content)
  if (mime.startsWith('image/')) return { scanned: readsScans ? await inFolder(content, recognise) : '' }
  if (/wordprocessingml|docx$/.test(mime + name)) return wordText(content)
  if (/spreadsheetml|xlsx$/.test(mime + name)) {
    return (await readWorkbook(content))
      .flatMap(({ data }) => data.map(row => (row as Cell[]).map(cellText).filter(Boolean).join('\t')))
      .join('\n')
  }
  return ''
}

const WORD_BODY = /^word\/document\d*\.xml$/
const WORD_TEXT = /<w:t(?:\s[^<>]*)?>([^<]*)|<w:(tab|br|cr)\s*\/>|<\/w:p>/g

/** Its marks are passed over, not made a tree: small files unfold to millions of them, and a tree would fill the memory. */
function wordText(content: Buffer) {
  const [body] = Object.values(unfoldOffice(content, LARGEST_UNFOLDED, name => WORD_BODY.test(name)))
  if (!body) throw new Error('A Word file has no text.')
  let text = ''
  for (const [, words, gap] of strFromU8(body).matchAll(WORD_TEXT)) {
    text += words === undefined ? (gap === 'tab' ? '\t' : '\n') : withoutEntities(words)
    if (text.length > LONGEST) break
  }
  return text
}

const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }

const withoutEntities = (text: string) =>
  text.replaceAll(/&(?:#(x?[\da-f]+)|(\w+));/gi, (whole, number, name) =>
    number ? String.fromCodePoint(Number(number.replace(/^x/i, '0x'))) : (ENTITIES[name] ?? whole),
  )

/** The cells of each sheet of an Excel file, as far as anybody looks at them. */
export async function readWorkbook(content: Buffer) {
  const { default: read } = await import('read-excel-file/node')
  const sheets = await read(
    Buffer.from(soundWorkbook(content, { bytes: LARGEST_UNFOLDED, cells: MOST_CELLS, rows: MOST_ROWS })),
  )
  checkLetters(sheets.map(({ data }) => data))
  return sheets
}

/** A text stands in the file once, however many cells show it: written out, a small file would fill the memory. */
function checkLetters(sheets: unknown[][][]) {
  let letters = 0
  for (const rows of sheets)
    for (const row of rows) for (const cell of row) if (typeof cell === 'string') letters += cell.length
  if (letters > LARGEST_UNFOLDED) throw new Error('A spreadsheet repeats too much text.')
}

const MOST_CELLS = 10_000_000
/** One more than a bank statement may have, and more than the longest text. */
const MOST_ROWS = 50_001

/** Older programs here write their tables in the encoding of Windows. */
function plainText(content: Buffer) {
  if (content[0] === 0xff && content[1] === 0xfe) return content.toString('utf16le')
  const text = content.toString('utf8')
  return text.includes('\uFFFD') ? content.toString('latin1') : text
}

async function pdfText(content: Buffer) {
  const text = await writtenText(content).catch(error => {
    if (isLocked(error) || isBroken(error)) return undefined
    throw error
  })
  if (text === undefined) return ''
  const isScan = text.replaceAll(/\s/g, '').length < LEAST_TEXT
  if (isScan) return { scanned: readsScans ? await scannedText(content) : '' }
  return (/\p{Script=Bengali}/u.test(text) && (await banglaText(content))) || text
}

export async function writtenText(content: Buffer) {
  const pages: string[] = []
  let length = 0
  for await (const lines of pagesOf(content)) {
    const page = lines.map(lineText).join('\n')
    pages.push(page)
    length += page.length
    if (length > LONGEST || pages.length === READ_PAGES) break
  }
  return pages.join('\n\f')
}

const lineText = (line: Word[]) =>
  phrasesOf(line)
    .map(({ text }) => text)
    .join('  ')

/** Bangla letters aren't drawn in the order in which they are written, which a PDF may say; this program heeds it. */
const banglaText = (content: Buffer) =>
  inFolder(content, file =>
    runTool('pdftotext', ['-layout', '-enc', 'UTF-8', '-l', String(READ_PAGES), file, '-'], TOOL).catch(
      () => '',
    ),
  )

const scannedText = (content: Buffer) =>
  inFolder(content, async (file, folder) => {
    const pages = join(folder, 'page')
    const size = ['-scale-to', String(LONG_SIDE), '-l', String(SCANNED_PAGES)]
    await runTool('pdftoppm', ['-gray', '-png', ...size, file, pages], TOOL)
    const pictures = (await readdir(folder)).filter(name => name.startsWith('page')).sort()
    const texts: string[] = []
    // one after the other: a machine that reads scans still has a company to serve
    for (const picture of pictures) texts.push(await recognise(join(folder, picture)))
    return texts.join('\n\f')
  })

/** The width of a page at 200 dots an inch, at which most letters are read best. */
const WIDTH = 1700

/**
 * The line above Bangla letters makes large headings look like ruled lines, which are passed over: they are read from a
 * smaller copy, and stand first.
 */
async function recognise(picture: string) {
  const text = await recogniseAt(picture, WIDTH)
  const small = await recogniseAt(picture, WIDTH / 2)
  const headings = small
    .split('\n')
    .filter(line => /\p{Script=Bengali}{3}/u.test(line) && !text.includes(line.trim()))
  return [...headings.slice(0, MOST_HEADINGS), text].join('\n')
}

const MOST_HEADINGS = 6

async function recogniseAt(picture: string, width: number) {
  const copy = `${picture}-${width}.png`
  // photos lie on their side, and are larger than their letters need
  await openPicture(await readFile(picture))
    .rotate()
    .resize({ width, withoutEnlargement: true })
    .greyscale()
    .png()
    .toFile(copy)
  return runTool('tesseract', [copy, '-', '-l', 'eng+ben'], {
    ...TOOL,
    env: { ...process.env, OMP_THREAD_LIMIT: '1' },
  })
}

/** The tools take files: nothing of what somebody sent reaches their command line. */
async function inFolder<Text>(content: Buffer, read: (file: string, folder: string) => Promise<Text>) {
  const folder = await mkdtemp(join(tmpdir(), 'vkx-read-'))
  try {
    const file = join(folder, 'file')
    await writeFile(file, content, { mode: 0o600 })
    return await read(file, folder)
  } finally {
    await rm(folder, { recursive: true, force: true })
  }
}

const tidy = (text: string) =>
  normalForm(text)
    .replaceAll(/[^\P{C}\n\t\f\u200c\u200d]/gu, '')
    .slice(0, LONGEST)

const prints = (tool: string, option: string) => runTool(tool, [option], TOOL)

/** Whether this machine has what scans are read with, in both languages: looked up once, before anybody asks. */
export const readsScans = await Promise.all([
  prints('tesseract', '--list-langs'),
  prints('pdftoppm', '-v'),
]).then(
  ([languages]) => /^ben$/m.test(languages) && /^eng$/m.test(languages),
  () => false,
)

/** For those who wonder why a paper isn't read. */
export const unreadKinds = readsScans
  ? ''
  : "Scans aren't read on this service, only named and filed by hand."

import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate'
import { sumOf } from '../numbers'

/** What an office file may unfold to, so that whatever reads it has the memory and the time. */
export interface OfficeLimits {
  bytes: number
  /** of all sheets together, empty ones as well */
  cells: number
  /** of each sheet; what stands below isn't read, as of a hundred thousand rows the reader never comes to an end */
  rows: number
}

/**
 * Office files are ZIPs, and a small one can unfold to more than a machine holds, whatever it says of its sizes. Here
 * each part is unfolded as far as it says and no further.
 */
export function unfoldOffice(content: Uint8Array, most: number, isWanted = (_name: string) => true) {
  let size = 0
  return unzipSync(content, {
    filter({ name, originalSize }) {
      if (!isWanted(name)) return false
      size += originalSize
      if (size > most) throw new Error('An office file unfolds to too much.')
      return true
    },
  })
}

/** The same file with the sizes that it says, for readers that unfold all there is. */
export const foldOffice = (parts: Record<string, Uint8Array>) => zipSync(parts, { level: 0 })

/** The first rows of a spreadsheet, for a reader that takes in all it gets; fails where even they are too much. */
export function soundWorkbook(content: Uint8Array, { bytes, cells, rows }: OfficeLimits) {
  const parts = Object.entries(unfoldOffice(content, bytes, name => !BESIDE_CELLS.test(name))).map(
    ([name, part]) => [name, firstRows(strFromU8(part, true), rows)] as const,
  )
  const extent = sumOf(parts, ([, text]) => {
    if (hasEndless(text)) throw new Error('A spreadsheet holds a piece without an end.')
    return extentOf(text)
  })
  if (extent > cells) throw new Error('A spreadsheet is too large.')
  return foldOffice(Object.fromEntries(parts.map(([name, text]) => [name, strToU8(text, true)])))
}

const ROW = /<(?:\w+:)?row\b/g
const LAST_ROW_ENDS = /<\/(?:\w+:)?sheetData\s*>/g

function firstRows(part: string, most: number) {
  let count = 0
  for (const { index } of part.matchAll(ROW)) {
    if (++count <= most) continue
    LAST_ROW_ENDS.lastIndex = index
    const end = LAST_ROW_ENDS.exec(part)
    return end ? part.slice(0, index) + part.slice(end.index) : part
  }
  return part
}

/** Pictures, queries, programs and what add-ins keep: none of it stands in a cell, and its pieces may be long. */
const BESIDE_CELLS = /^(customXml|docProps|xl\/(media|drawings|embeddings|model|webextensions))\/|\.bin$/i

/**
 * What reads a spreadsheet takes it in steps, and begins a tag, text or comment anew with each until it ends. A cell holds
 * 32,767 letters, of up to six signs each; tags have some hundred.
 */
const LONGEST_TEXT = 200_000
const LONGEST_TAG = 20_000

function hasEndless(part: string) {
  for (let at = 0; at < part.length; ) {
    const tag = part.indexOf('<', at)
    const begins = tag < 0 ? part.length : tag
    if (begins - at > LONGEST_TEXT) return true
    if (tag < 0) return false
    const ends = part.indexOf(endOf(part, tag), tag)
    if ((ends < 0 ? part.length : ends) - tag > LONGEST_TAG) return true
    if (ends < 0) return false
    at = ends + 1
  }
  return false
}

function endOf(part: string, tag: number) {
  const kind = part[tag + 1]
  if (kind === '?') return '?>'
  if (kind !== '!') return '>'
  return part.startsWith('<!--', tag) ? '-->' : part.startsWith('<![CDATA[', tag) ? ']]>' : '>'
}

const ADDRESS = /<(?:\w+:)?row\b|(?<![\w:])r\s*=\s*["']([^"']*)/g

/** Every cell up to the last one is laid out, empty or not: a single value in the far corner would take all memory. */
function extentOf(part: string) {
  let [rows, lastRow, lastColumn] = [0, 0, 1]
  for (const [, address] of part.matchAll(ADDRESS)) {
    if (address === undefined) rows++
    else {
      if (address.includes('&')) throw new Error('A spreadsheet hides where its cells are.')
      const letters = /^\D*/.exec(address)?.[0] ?? ''
      const row = Number(address.slice(letters.length))
      if (!row) continue
      lastRow = Math.max(lastRow, row)
      lastColumn = Math.max(lastColumn, columnNumber(letters))
    }
  }
  return Math.max(rows, lastRow) * lastColumn
}

const columnNumber = (letters: string) =>
  [...letters].reduce((number, letter) => number * 26 + letter.charCodeAt(0) - 64, 0)

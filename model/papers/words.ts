import { MONTH_NAMES } from '../dates'
import { type Face, facesOf, type Look, sameLook } from './look'
import type { Run } from './paper'
import { inPrintedSigns } from './printable'

/** How wide a text is in a font, as a part of its size. */
export type Measure = (text: string, face: Face, hasEvenFigures?: boolean) => number

/** What no line break may part; a word may change its look half-way. */
export interface Word {
  parts: Part[]
  width: number
  /** that follows it unless the line ends */
  space?: number
  /** wider than the font's */
  hasGap?: boolean
  endsLine?: boolean
}

/** Letters of one font. */
export interface Part {
  text: string
  width: number
  face: Face
  size: number
  /** between its letters; those of Bengali hang together */
  spread: number
  look: Look
}

/** A text as words, none of them wider than a line. */
export function wordsOf(runs: Run[], look: Look, room: number, measure: Measure): Word[] {
  const words: Word[] = []
  let open: Word | undefined
  const word = () => {
    if (!open) {
      open = { parts: [], width: 0 }
      words.push(open)
    }
    return open
  }
  for (const run of runs) {
    const own = { ...look, ...run.look }
    const text = inPrintedSigns(own.isUpper ? run.text.toUpperCase() : run.text).replaceAll(
      INSEPARABLE,
      NO_BREAK,
    )
    for (const [place, piece] of text.split(BETWEEN_WORDS).entries()) {
      const isBetween = place % 2 === 1
      if (!isBetween) {
        for (const part of partsOf(piece, own, measure)) {
          word().parts.push(part)
          word().width += part.width
        }
        continue
      }
      if (piece === '\n') word().endsLine = true
      // a line doesn't begin with a space
      else if (piece && open) open.space = spaceAfter(open, own, measure)
      open = undefined
    }
    if (run.gap && open) {
      Object.assign(open, { space: run.gap, hasGap: true })
      open = undefined
    }
  }
  return words.flatMap(word => (word.width > room ? brokenUp(word, room, measure) : word))
}

const NO_BREAK = '\u00a0'
/** The spaces in "5 January", "BDT 85,000", "Tk 85,000" and "+880 2 5550 0101"; looks back no further than a phone number. */
const INSEPARABLE = new RegExp(
  ` (?:(?=(?:${MONTH_NAMES.join('|')})\\b)(?<=\\d )|(?=\\d)(?<=\\b(?:BDT|Tk) |\\+\\d[\\d ]{0,24} ))`,
  'g',
)

/** A new line, spaces, or nothing: "full-time" may be parted, "2026-27" and "HR-কে" not. */
const BETWEEN_WORDS = /(\n|[^\S\n\u00a0\u202f]+|(?<=\p{L}{2}[-–—/])(?=\p{L}{3}))/u

/** Between words that look alike it is drawn with the first one's font, which may not be that of Latin letters. */
function spaceAfter({ parts }: Word, look: Look, measure: Measure) {
  const last = parts.at(-1)
  if (last && sameLook(last.look, look))
    return measure(' ', last.face, look.hasEvenFigures) * last.size + last.spread
  return partsOf(' ', look, measure)[0]?.width ?? 0
}

function partsOf(text: string, look: Look, measure: Measure): Part[] {
  // for whoever searches or copies it, it is a space like others
  return facesOf(text.replaceAll(NO_BREAK, ' '), look).map(({ text, face, scale }) => {
    const size = look.size * scale
    const spread = scale === 1 ? (look.spread ?? 0) * size : 0
    const width = measure(text, face, look.hasEvenFigures) * size + spread * text.length
    return { text, face, size, spread, look, width }
  })
}

/** A web address may be longer than a line. */
function brokenUp(word: Word, room: number, measure: Measure): Word[] {
  const pieces: Word[] = [{ parts: [], width: 0 }]
  for (const { text, look } of word.parts)
    for (const letter of lettersOf(text))
      for (const part of partsOf(letter, look, measure)) {
        let last = pieces.at(-1) as Word
        if (last.width + part.width > room && last.parts.length) {
          last = { parts: [], width: 0 }
          pieces.push(last)
        }
        last.parts.push(part)
        last.width += part.width
      }
  const { space, hasGap, endsLine } = word
  return pieces.with(-1, { ...(pieces.at(-1) as Word), space, hasGap, endsLine })
}

/** A letter with all that is written on, under and around it; in Bengali also what it is joined to. */
export const lettersOf = (text: string): string[] => text.match(/(?:.\u09bc?\u09cd\u200d?)*.\p{M}*/gsu) ?? []

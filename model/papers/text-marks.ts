/*
 * Turns the runs of a paragraph into lines of placed marks. `wordsOf` and `linesOf` make words and
 * break them into lines; each line is then joined into pieces, drawn around a baseline at 0, and
 * moved to its alignment and its height within the line. Places count from the line's own upper
 * left corner, so whoever stacks the lines has to move them.
 */
import { linesOf, lineWidth } from './lines'
import { type Look, sameLook } from './look'
import { type Mark, moved, type TextMark } from './page'
import type { Run } from './paper'
import { type Measure, type Part, type Word, wordsOf } from './words'

export interface Line {
  height: number
  marks: Mark[]
}

/** A paragraph as lines of a width. */
export function textLines(runs: Run[], look: Look, width: number, measure: Measure): Line[] {
  const lines = linesOf(wordsOf(runs, look, width, measure), width)
  // A text without words still gives one empty line, so it keeps its height.
  return (lines.length ? lines : [[]]).map((line, place) =>
    drawLine(line, look, width, place === lines.length - 1 || !!line.at(-1)?.endsLine),
  )
}

function drawLine(line: Word[], look: Look, width: number, isLast: boolean): Line {
  // The paragraph's own look counts too, so a line of nothing but smaller letters doesn't become
  // lower.
  const looks = [...new Set([look, ...line.flatMap(word => word.parts.map(part => part.look))])]
  const height = Math.max(...looks.map(({ size, lead }) => size * lead))
  const size = Math.max(...looks.map(({ size }) => size))
  const left = width - lineWidth(line)
  const spaces = line.slice(0, -1).filter(word => word.space !== undefined).length
  // With 12 points left and 4 spaces, each space grows by 3; a line without spaces stays as it is.
  const stretch = look.align === 'justify' && !isLast && spaces ? left / spaces : 0
  const indent = look.align === 'right' ? left : look.align === 'center' ? left / 2 : 0
  const marks = piecesOf(line, stretch).flatMap(drawPiece)
  return { height, marks: moved(marks, indent, baseline(height, size)) }
}

/** Letters stand as if a line were as high as those of Inter, whatever font they are of. */
const ASCENT = 0.969
const DESCENT = 0.241
/**
 * Size 10 in a line of 15 gives (15 - 12.1) / 2 + 9.69, so its letters stand 11.14 below the top.
 */
const baseline = (height: number, size: number) => (height - (ASCENT + DESCENT) * size) / 2 + ASCENT * size

interface Piece extends Part {
  x: number
  stretch: number
}

/** Neighbours that look alike are one text: that's how people select them, and how programs read them. */
function piecesOf(line: Word[], stretch: number) {
  const pieces: Piece[] = []
  let x = 0
  for (const [place, word] of line.entries()) {
    for (const part of word.parts) {
      // After a gap a new piece begins, as joined text would have no place for it.
      const last = line[place - 1]?.hasGap && part === word.parts[0] ? undefined : pieces.at(-1)
      if (last?.face === part.face && last.size === part.size && sameLook(last.look, part.look)) {
        last.text += part.text
        // This takes in the space between: a piece from 0, joined by a part 8 wide at 15, becomes
        // 23 wide.
        last.width = x + part.width - last.x
      } else pieces.push({ ...part, x, stretch })
      x += part.width
    }
    if (place === line.length - 1 || word.space === undefined) continue
    const last = pieces.at(-1)
    // Only the text gets the space now. The width follows once another part joins, so an underline
    // doesn't run on past the last letter.
    if (last) last.text += ' '
    x += word.space + stretch
  }
  return pieces
}

/** Around a line that begins at 0 and stands on 0. */
function drawPiece({ text, x, width, face, size, spread, stretch, look }: Piece): Mark[] {
  const { ink, fill, hasEvenFigures, isUnderlined, isStruck } = look
  const mark: TextMark = {
    kind: 'text',
    text,
    x,
    y: 0,
    width,
    face,
    size,
    ink,
    ...(spread && { spread }),
    ...(stretch && { stretch }),
    ...(hasEvenFigures && { hasEvenFigures }),
  }
  const line = (y: number): Mark => ({ kind: 'box', x, y, width, height: look.size * 0.06, fill: ink })
  return [
    ...(fill ? [behind(fill, x, width, look.size)] : []),
    mark,
    ...(isUnderlined ? [line(look.size * 0.15)] : []),
    ...(isStruck ? [line(look.size * -0.28)] : []),
  ]
}

/**
 * For size 10 it reaches from 10 above the baseline to 3 below, and 2 out on either side, without
 * moving the neighbours.
 */
const behind = (fill: string, x: number, width: number, size: number): Mark => ({
  kind: 'box',
  x: x - size * 0.2,
  y: -size,
  width: width + size * 0.4,
  height: size * 1.3,
  fill,
  radius: size * 0.25,
})

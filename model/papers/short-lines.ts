import { lineWidth } from './lines'
import type { Look } from './look'
import type { Run, TextBlock } from './paper'
import { type Line, textLines } from './text-marks'
import { type Measure, wordsOf } from './words'

/** The lines of a text, as few and as small as its block asks for. */
export function shortLines(
  { runs, least, most = Number.POSITIVE_INFINITY, tellsMore }: TextBlock,
  look: Look,
  width: number,
  measure: Measure,
) {
  const own = least ? { ...look, size: sizeForOneLine(runs, look, width, least, measure) } : look
  const linesOf = (some: Run[]) => textLines(some, own, width, measure)
  const lines = linesOf(runs)
  if (lines.length <= most) return lines
  return (tellsMore && cutShort(runs, linesOf, most)) || lines.slice(0, most)
}

function sizeForOneLine(runs: Run[], look: Look, width: number, least: number, measure: Measure) {
  const natural = lineWidth(wordsOf(runs, look, Number.POSITIVE_INFINITY, measure))
  // a hair smaller than what would just fit
  return Math.max(least, Math.min(look.size, (look.size * width * 0.999) / natural))
}

/** Without as many of the last words as have no room; nothing where not even the first has. */
function cutShort(runs: Run[], linesOf: (runs: Run[]) => Line[], most: number) {
  const last = runs.at(-1) as Run
  const words = last.text.split(' ')
  while (words.length > 1) {
    words.pop()
    const lines = linesOf([...runs.slice(0, -1), { ...last, text: `${words.join(' ')}…` }])
    if (lines.length <= most) return lines
  }
  return undefined
}

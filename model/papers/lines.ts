import type { Word } from './words'

/**
 * Words in lines of a width: as few as they need, and of those the evenest, looked at as a whole. Filling one line after
 * the other would leave some short and others full.
 */
export function linesOf(words: Word[], width: number): Word[][] {
  const lines: Word[][] = []
  let from = 0
  for (const [place, word] of words.entries()) {
    if (!word.endsLine && place < words.length - 1) continue
    lines.push(...evenLines(words.slice(from, place + 1), width))
    from = place + 1
  }
  return lines
}

/** What the lines from a word on cost, and where the first of them ends. */
interface Rest {
  cost: number
  end: number
}

/** More than all unevenness of a paragraph together. */
const LINE = 1e6
const LONE_WORD = 0.05

function evenLines(words: Word[], width: number) {
  const rests: Rest[] = []
  rests[words.length] = { cost: 0, end: words.length }
  for (let start = words.length - 1; start >= 0; start--) rests[start] = bestRest(words, start, width, rests)
  const lines: Word[][] = []
  for (let start = 0; start < words.length; ) {
    const { end } = rests[start] as Rest
    lines.push(words.slice(start, end))
    start = end
  }
  return lines
}

function bestRest(words: Word[], start: number, width: number, rests: Rest[]): Rest {
  let best: Rest = { cost: Number.POSITIVE_INFINITY, end: start + 1 }
  let filled = 0
  for (let end = start + 1; end <= words.length; end++) {
    const word = words[end - 1] as Word
    filled += word.width
    if (filled > width + 0.01 && end > start + 1) break
    const isLast = end === words.length
    const unevenness = isLast ? (end === start + 1 && start ? LONE_WORD : 0) : (1 - filled / width) ** 2
    const cost = LINE + unevenness + (rests[end] as Rest).cost
    if (cost < best.cost) best = { cost, end }
    filled += word.space ?? 0
  }
  return best
}

/** How wide a line is without the space after its last word. */
export const lineWidth = (line: Word[]) =>
  line.reduce((sum, word, place) => sum + word.width + (place < line.length - 1 ? (word.space ?? 0) : 0), 0)

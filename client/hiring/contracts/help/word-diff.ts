type Mark = 'kept' | 'removed' | 'added'
type DiffSegment = [mark: Mark, text: string]

/** Comparing more pairs of words and blanks takes too long to wait for. */
const MOST_PAIRS = 40_000

/** Which words of a text went and came, on the way to another. */
export function wordDiff(before: string, after: string): DiffSegment[] {
  const [old, now] = [tokensOf(before), tokensOf(after)]
  if (old.length * now.length > MOST_PAIRS)
    return [
      ['removed', before],
      ['added', after],
    ]
  const common = commonLengths(old, now)
  const length = (i: number, j: number) => common[i]?.[j] ?? 0
  const segments: DiffSegment[] = []
  const put = (mark: Mark, text = '') => {
    const last = segments.at(-1)
    if (last?.[0] === mark) last[1] += text
    else segments.push([mark, text])
  }
  let [i, j] = [0, 0]
  while (i < old.length || j < now.length) {
    if (i < old.length && old[i] === now[j]) {
      put('kept', old[i++])
      j++
    } else if (j >= now.length || (i < old.length && length(i + 1, j) >= length(i, j + 1)))
      put('removed', old[i++])
    else put('added', now[j++])
  }
  return segments
}

const tokensOf = (text: string): string[] => text.match(/\s+|\S+/g) ?? []

/** How much the rests have in common, from each word on. */
function commonLengths(old: string[], now: string[]) {
  const lengths = Array.from({ length: old.length + 1 }, () => new Uint16Array(now.length + 1))
  for (let i = old.length - 1; i >= 0; i--)
    for (let j = now.length - 1; j >= 0; j--) {
      const [row, next] = [lengths[i] as Uint16Array, lengths[i + 1] as Uint16Array]
      row[j] = old[i] === now[j] ? (next[j + 1] ?? 0) + 1 : Math.max(next[j] ?? 0, row[j + 1] ?? 0)
    }
  return lengths
}

import { groupBy } from '../../../model/group-by'

const partsOf = (text: string) => text.toUpperCase().match(/\p{L}+|\p{N}+/gu) ?? []

/** "INV-0042" is named by "inv 0042" and "INV0042", and not by "INV00421". */
export function isNamedIn(text: string, ref: string) {
  const parts = partsOf(ref)
  if (parts.join('').length < 3) return false
  const apart = '[^\\p{L}\\p{N}]*'
  return new RegExp(`(?<![\\p{L}\\p{N}])${parts.join(apart)}(?![\\p{L}\\p{N}])`, 'u').test(text.toUpperCase())
}

/** Finds what a text names among thousands without trying each of them. */
export function namedAmong<Item extends { number: string }>(items: Item[]) {
  const byParts = groupBy(items, ({ number }) => partsOf(number).join())
  const most = Math.max(0, ...items.map(({ number }) => partsOf(number).length))
  return (text: string) => {
    const parts = partsOf(text)
    const runs = parts.flatMap((_part, at) =>
      Array.from({ length: Math.min(most, parts.length - at) }, (_each, more) =>
        parts.slice(at, at + more + 1).join(),
      ),
    )
    return [...new Set(runs)]
      .flatMap(run => byParts.get(run) ?? [])
      .filter(({ number }) => isNamedIn(text, number))
  }
}

import { groupBy } from '../../../model/group-by'
import { remembered } from '../../../model/remembered'

/** Each line of a bank is held against invoices and the people of two months. */
const partsOf = remembered((text: string): string[] => text.toUpperCase().match(/\p{L}+|\p{N}+/gu) ?? [])

/** "INV-0042" is named by "inv 0042" and "INV0042", and not by "INV00421". */
export function isNamedIn(text: string, ref: string) {
  const parts = partsOf(ref)
  if (parts.join('').length < 3) return false
  const apart = '[^\\p{L}\\p{N}]*'
  return new RegExp(`(?<![\\p{L}\\p{N}])${parts.join(apart)}(?![\\p{L}\\p{N}])`, 'u').test(text.toUpperCase())
}

/** Finds what a text names among thousands without trying each of them. */
export function namedAmong<Item extends { number: string }>(items: readonly Item[]) {
  const byParts = groupBy(items, ({ number }) => partsOf(number).join())
  const most = Math.max(0, ...items.map(({ number }) => partsOf(number).length))
  return (text: string) => {
    const parts = partsOf(text)
    const found = new Set<Item>()
    for (const at of parts.keys())
      for (let end = at + 1; end <= Math.min(at + most, parts.length); end++)
        for (const item of byParts.get(parts.slice(at, end).join()) ?? []) found.add(item)
    return [...found].filter(({ number }) => isNamedIn(text, number))
  }
}

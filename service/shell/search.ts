/*
 * Searches the modules that the caller may list for a text and answers with one group of hits for
 * each, in the order of SEARCH_KINDS. If no group has a hit, the search runs a second time with
 * the ordinals written the other way.
 */
import { todayBd } from '../../model/dates'
import { withOrdinalsOtherwise } from '../../model/ordinals'
import { MOST_COUNTED, SEARCH_KINDS, type SearchGroup, type SearchKind } from '../../model/shell/search'
import type { ReadCall } from '../kernel/call'
import { mayCall } from '../kernel/rights'

interface Wanted {
  limit?: number | undefined
  only?: SearchKind | SearchKind[] | undefined
}

/** Finds what modules hold by every word of a text, as far as the caller may see it. */
export function searchAll(call: ReadCall, text: string, wanted: Wanted = {}): { groups: SearchGroup[] } {
  const groups = groupsWith(call, text, wanted)
  // “6th floor” finds “Open the sixth floor”
  const otherwise = groups.length ? undefined : withOrdinalsOtherwise(text)
  return { groups: otherwise ? groupsWith(call, otherwise, wanted) : groups }
}

function groupsWith(call: ReadCall, text: string, { limit = 5, only }: Wanted): SearchGroup[] {
  // One kind or a list of them both become a list; undefined lets every kind through.
  const kinds = only && [only].flat()
  const groups = call.modules.search
    .filter(({ key }) => kinds?.includes(key) ?? true)
    .filter(({ listedBy }) => mayCall(call, call.me, listedBy))
    .sort((one, other) => SEARCH_KINDS.indexOf(one.key) - SEARCH_KINDS.indexOf(other.key))
    .map(({ key, label, kind, among, withCode, last, day, hit }) => {
      const near = day ? { by: day, day: todayBd(call.now) } : undefined
      const { items, total } = call
        .seen(kind)
        .best(text, { among: among(call), last, near, limit, counted: MOST_COUNTED + 1 })
      // A record that the text names by its code goes first and isn't shown twice. With a limit of
      // 5 and five other hits, it and the first four remain.
      const coded = withCode?.(call, text)
      const others = items.filter(({ id }) => id !== coded?.id)
      const found = coded ? [coded, ...others].slice(0, limit) : items
      return {
        key,
        label,
        total: Math.min(MOST_COUNTED + 1, coded && others.length === items.length ? total + 1 : total),
        items: found.map(record => hit(call, record)),
      }
    })
  // Empty groups go, so searchAll can tell by the length that nothing was found.
  return groups.filter(({ total }) => total)
}

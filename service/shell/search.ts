import { SEARCH_KINDS, type SearchGroup } from '../../model/shell/search'
import type { ReadCall } from '../kernel/call'
import { mayCall } from '../kernel/rights'

/** Finds what modules hold by every word of a text, as far as the caller may see it. */
export function searchAll(call: ReadCall, text: string, { limit = 5 } = {}): { groups: SearchGroup[] } {
  const groups = call.modules.list
    .flatMap(({ search }) => (search && mayCall(call, call.me, search.listedBy) ? search : []))
    .sort((one, other) => SEARCH_KINDS.indexOf(one.key) - SEARCH_KINDS.indexOf(other.key))
    .map(({ key, label, kind, among, last, hit }) => {
      const { items, total } = call.records(kind).best(text, { among: among(call), last, limit })
      return { key, label, total, items: items.map(record => hit(call, record)) }
    })
  return { groups: groups.filter(({ total }) => total) }
}

import { phoneHas } from '../../model/phone'
import { SEARCH_KINDS, type SearchGroup } from '../../model/shell/search'
import { normText } from '../../model/words'
import type { ReadCall } from '../kernel/call'
import type { Findable, SearchSource } from '../kernel/module'
import { hasRights } from '../kernel/rights'

/** Finds what modules hold by every word of a text, as far as the caller may see it. */
export function searchAll(call: ReadCall, text: string, { limit = 5 } = {}): { groups: SearchGroup[] } {
  const typed = normText(text)
  if (!typed) return { groups: [] }
  const groups = call.modules.list
    .flatMap(({ search }) => (search && maySearch(call, search) ? search : []))
    .sort((one, other) => SEARCH_KINDS.indexOf(one.key) - SEARCH_KINDS.indexOf(other.key))
    .map(({ key, label, records }) => {
      const found = findIn(records(call), typed)
      return { key, label, total: found.length, items: found.slice(0, limit).map(({ hit }) => hit) }
    })
  return { groups: groups.filter(({ total }) => total) }
}

function maySearch({ modules, me }: ReadCall, { listedBy }: SearchSource) {
  const method = modules.methods.get(listedBy)
  return method !== undefined && method.kind !== 'outer' && hasRights(me, listedBy, method)
}

/** Those whose titles begin as typed come first, then those in which a word does. */
function findIn(records: Findable[], typed: string) {
  const words = typed.split(/\s+/).map(word => ({ word, digits: phoneDigits(word) }))
  const ranks: [Findable[], Findable[], Findable[]] = [[], [], []]
  for (const record of records) {
    const { hit, texts = [], phones = [] } = record
    const title = normText(hit.title)
    const all = [title, hit.key ?? '', ...texts].join('\n').toLowerCase()
    const isFound = words.every(
      ({ word, digits }) => all.includes(word) || (digits && phones.some(phone => phoneHas(phone, digits))),
    )
    if (isFound) ranks[title.startsWith(typed) ? 0 : title.includes(` ${typed}`) ? 1 : 2].push(record)
  }
  return ranks.flat()
}

/** The digits of what may be a part of a phone number; fewer than three would find nearly everybody. */
function phoneDigits(word: string) {
  const digits = /^[+(]?\d[\d()-]*$/.test(word) ? word.replaceAll(/\D/g, '') : ''
  return digits.length < 3 ? '' : digits
}

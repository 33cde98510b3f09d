import type { Clock } from '../days/named-days'
import { daysIn, withDaysSpelled } from '../days/read-days'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "How much casual leave do I have?", "রবি সোম দুইদিন নিব, বোনের বিয়া", "take Sunday, my sister gets married": leave of that kind */
export function withLeaveOfKind(text: string, clock: Clock, before: Use | undefined) {
  if (before?.skill !== 'leave_left' || (before.values.who ?? 'me') !== 'me') return text
  const {
    days,
    daysInBangla = days,
    why = '',
  } = TAKES_DAYS.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  const [first] = daysInBangla ? daysIn(withDaysSpelled(daysInBangla), clock) : []
  if (!daysInBangla || !first || first.at > 3) return text
  const kind = KIND.exec(text)?.[0] ?? String(before.values.kind ?? '')
  return `I need ${kind ? `${kind.replace(/ leave$/i, '')} ` : ''}leave ${daysInBangla}${why && ` because ${why}`}`
}

/** "How many sick days do I have?", "11 tarikh ekta casual nite chai" */
const KIND = writtenSo('(?<![\\p{L}\\p{M}])(?:casual|sick|earned|ক্যাজুয়াল|নৈমিত্তিক|সিক|অর্জিত)(?![\\p{L}\\p{M}])')
const TAKES_DAYS = [
  writtenSo(
    "^(?:(?:ok(?:ay)?|then|so|and)[\\s,]+)*(?:i['’]?(?:ll| will| want to| would like to) )?take (?<days>[^,;.?]{3,40}?)(?: off)?(?:[,;.] (?:because |as |since )?(?<why>[^?]{3,}?))?[\\s.!]*$",
  ),
  writtenSo(
    '^(?:(?:tah?ole|ok|ami|তাহলে|ওকে|আমি)[\\s,]+)*(?<daysInBangla>[^,;.?]{3,40}?)(?: (?:dui|tin|char|দুই|তিন|চার|[\\d০-৯]+) ?(?:din|দিন))? (?:n[ie]bo|nite chai|ন(?:ি|ে)ব(?:ো)?|নিতে চাই)(?:[,;।.] ?(?<why>[^?]{3,}?))?[\\s.!।]*$',
  ),
]

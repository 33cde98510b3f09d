import { leftAlone } from '../../../model/outreach/never-again'
import type { Request } from './reading/read-request'
import { writtenSo } from './reading/written-so'

/**
 * "Don't pay Jahanara this month", "don't count Sumi as late": nobody has to ask for that, so that doing nothing doesn't keep it from
 * happening. Whoever says so learns that it does, and where it is changed.
 */
export function goesOnAnyway({ text, people, groups }: Request) {
  if (LATE.test(text))
    return 'I changed nothing: who is late or absent goes by the check-ins and the planned hours, so it stays as it is counted. If a check-in is wrong, it is corrected in Attendance.'
  if (leftAlone(text))
    return 'I noted nothing, so they may still be called or written to. An owner or admin can stop that for good: the list of whom not to contact is in Outreach.'
  const isOfSome = people.length > 0 || groups.length > 0
  if ((isOfSome && PAY.test(text)) || PART_OF_PAY.test(text))
    return 'I changed nothing: each salary, and the tax on it, goes on as it is set in Salary. Whoever does the salaries can change it there, on the sheet of that month, before it is approved.'
  return undefined
}

const NOT = "(?:do not|don'?t|never) "
/** what stands before “না”, but for “don't approve it”, “don't send it” and “don't raise it” */
const [GIVE, COUNT] = [
  '(?:di(?:y?o|y?en|ben)|kat(?:o|en|ben)|kaito|kaiten|দিও|দিয়েন|দিবেন|দেবেন|কাটো|কেটো|কাটবেন|কাইটেন)',
  '(?:dh?or(?:o|en|ben)|dhoiren|kor(?:o|en|ben)|di(?:y?o|y?en|ben)|ধরো|ধোরো|ধরবেন|ধইরেন|করো|কোরো|করবেন|দিও|দিয়েন|দিবেন|দেবেন)',
]
const BY_HAND =
  '(?!.*(?:approv|onumod|slip|bara|barhiye|pathi|অনুমোদ|স্লিপ|বাড়|পাঠি|জানি|(?:advance|loan|অগ্রিম|লোন)))'
const PARTS = 'tax|tds|overtime|bonus|allowance|commission|ট্যাক্স|টিডিএস|ওভারটাইম|বোনাস'

const PAY = writtenSo(
  `${NOT}(?:pay(?!\\p{L})|(?:give|count|include|add) .{0,80}?(?:salary|wages|pay)(?!\\p{L}))|^${BY_HAND}.{0,200}?(?:beton|salary|বেতন|স্যালারি).{0,80}? ${GIVE} (?:na|না)`,
)
const PART_OF_PAY = writtenSo(
  `${NOT}(?:pay|give|deduct|cut|keep|withhold|take|count|include|add) .{0,80}?(?:${PARTS}|from .{2,40} (?:salary|pay|wages))(?!\\p{L})|^${BY_HAND}.{0,200}?(?:${PARTS}).{0,80}? ${GIVE} (?:na|না)`,
)
const LATE = writtenSo(
  `${NOT}(?:count|mark|treat|consider|record|put|show) .{0,80}?(?:late|absent)(?!\\p{L})|(?:late|absent|deri|লেট|দেরি|অনুপস্থিত|অ্যাবসেন্ট).{0,80}? ${COUNT} (?:na|না)`,
)

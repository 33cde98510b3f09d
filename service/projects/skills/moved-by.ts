import { latinDigits } from '../../../model/bangla-digits'
import { writtenSo } from '../../assistant'

const COUNT = '(?:[\\d০-৯]{1,2}|an?(?:other)?|one|two|three|ek|dui|tin|এক|দুই|তিন)'
const LENGTH = `${COUNT} ?(?:more |extra )?(?:days?|din|দিন|weeks?|sh?opt(?:aho?|a)?|সপ্তাহ)(?![\\p{L}\\p{M}])`

/** "3 din", "2 more days", "another week" */
export const MORE_DAYS = writtenSo(`(?<![\\p{L}\\p{M}\\p{N}])${LENGTH}`)

/** "Bring it forward by 2 days", "2 din age ano", "৩ দিন এগিয়ে আনো" */
export const SOONER = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:forward|earlier|sooner|prepone|aa?ge|[ae]g[ai]y?[ei]|agao|agan|আগে|এগিয়ে|আগিয়ে|আগায়ে|আগাও|আগান)(?![\\p{L}\\p{M}])',
)

export function daysMore(said = '') {
  const few = [/^(?:two|dui|দুই)/iu, /^(?:three|tin|তিন)/iu].findIndex(word => word.test(said))
  const count = Number.parseInt(latinDigits(said), 10) || (said ? Math.max(few + 2, 1) : 0)
  return count * (/week|sh?opt|সপ্তাহ/iu.test(said) ? 7 : 1)
}

/** "Push my costing back two days", "PRO-9 er deadline 3 din barao": what is to be done later or sooner, and by how much */
export function movedBy(text: string) {
  if (OF_OTHERS.test(text)) return undefined
  // "…, the buyer hasn't answered" only says why
  const wish = text.replace(/(?<=\S)[,;।] [^,;:?]{5,200}$/u, '')
  const said = [text, wish].flatMap(said => MOVED.map(form => form.exec(said)?.groups)).find(Boolean)
  const { item = '', more } = said ?? {}
  const [sooner] = SOONER.exec(text.replace(item, '')) ?? []
  const bare = item.replace(WHOSE, '').replace(ITS_DAY, '').trim()
  return bare && more ? { item: bare, more, ...(sooner && { sooner }) } : undefined
}

/** These have days of their own. */
const OF_OTHERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:leave|chh?uti\\p{L}*|shifts?|interviews?|meetings?|trainings?|courses?|invoices?|bills?|payments?|loans?|advance|contracts?|probation|trial|offers?|jobs?|notices?|holidays?|calls?|follow[ -]?ups?|salar(?:y|ies)|beton|everything|all',
  '|ছুটি[\\p{L}\\p{M}]*|শিফট|ইন্টারভিউ|মিটিং|ট্রেনিং|ইনভয়েস|বিল|লোন|চুক্তি|বেতন|সব)(?![\\p{L}\\p{M}])',
)

const MOVED = [
  writtenSo(
    '^(?:(?:please|pls|can you|could you) )*(?:push|move|shift|delay|postpone|prepone|defer|extend|put|bring)(?: (?:back|off|forward|out))? (?<item>[^,:?]{2,80}?)',
    `(?: (?:back|off|forward|out))?(?: (?:by|for))? (?<more>${LENGTH})(?: (?:back|forward|later|earlier|sooner|please|pls))*[\\s.!]*$`,
  ),
  writtenSo(
    `^(?<item>[^,:?]{2,100}?)(?: ?(?:ta|টা))?(?: ?(?:ke|কে)| (?:e|te|er jonn?o|এ|এর জন্য))?(?: (?:aro?|আরও?|আরো))? (?<more>${LENGTH}) `,
    '(?:(?:pore|aa?ge|পরে|আগে) (?:kor|an|n|d|কর|আন|ন|দ)|p[ie]chh?|পিছ|পেছ|bar[ai]|বাড়|agao|agan|[ae]g[ai]y?[ei]|besh?i (?=d)|আগা|এগি|আগি|বেশি (?=দ))[\\p{L}\\p{M}]*(?: [adnআদন][\\p{L}\\p{M}]+)?[\\s.!।]*$',
  ),
]

/** "Rakib's packing list", "nadia ke costing" */
const WHOSE = writtenSo("^(?:(?:my|the|amar|আমার) |\\p{L}+['’]s (?=\\p{L})|\\p{L}+ ke (?=\\p{L}))+")
/** "PRO-9 er deadline", "the due date of PRO-9" */
const ITS_DAY = writtenSo(
  "^(?:the )?(?:deadline|(?:due )?date) (?:of|for) (?:the )?|(?:['’]s| ?er|r| এর|ের|র)? (?:deadline|(?:due |last |sh?esh )?(?:date|tarikh)|ডেডলাইন|(?:শেষ )?(?:তারিখ|ডেট))$",
)

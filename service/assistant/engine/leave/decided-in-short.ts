import type { Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Ok to shirins sick leave, tell her …", "no to selinas leave, tell her …", "lipis leave ok and remind me …": an order like any other, so that
 * it is never left out beside what follows it.
 */
export const withLeaveDecided = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: leaveDecided(said.text) } : said,
  ),
})

export function leaveDecided(text: string) {
  const said = comparable(text).trim()
  const only = DECIDES_ONLY.exec(said)?.[0]
  if (only) return `${only} it${said.slice(only.length)}`
  for (const [decides, forms] of DECISIONS) {
    const { whom, leave = whom && `${whom}'s leave`, theirs = leave, rest } = forms.exec(said)?.groups ?? {}
    if (theirs) return `${decides} ${theirs}${rest}`
  }
  const { theirs, refused, rest } = (IN_BANGLA.exec(said) ?? REFUSED_WITH_WHY.exec(said))?.groups ?? {}
  if (!theirs) return text
  const [approves, declines] = /[\u0980-\u09ff]/.test(theirs)
    ? ['মঞ্জুর করো আর', 'রিজেক্ট করো,']
    : ['approve koro ar', 'reject koro,']
  return `${theirs} ${refused ? declines : approves} ${rest}`
}

/** "Approve, and tell Nadia to take over": what was just spoken of */
const DECIDES_ONLY = writtenSo(
  '^(?:(?:ok|yes|then|please|pls)[\\s,]+)*(?:approve|accept|decline|reject|refuse)(?=(?:\\s*[,;.]\\s*(?:(?:and|then|also) )*| (?:and|then) )(?:please )?(?:tell|ask|inform|message|msg|text|let|remind) \\S)',
)

const THEIRS =
  "(?!(?:my|the|all|our|any|no|whose|what|which|is|was|did|does|has)(?!\\p{L}))\\p{L}[\\p{L}'’]*(?: [\\p{L}'’]+){0,2}? leave"
const REST =
  '(?<rest>\\s*(?:[,;.]|\\s(?=and\\s))\\s*(?:and )?(?:(?:please|pls|also) )*(?:remind me|(?:tell|ask|inform|message|msg|text|let) \\S+) \\S.*)$'
const DECISIONS: [string, RegExp][] = [
  [
    'approve',
    writtenSo(
      `^(?:(?:ok(?:ay)?|yes|fine)(?: (?:to|for|with))? (?<leave>${THEIRS})|(?<theirs>${THEIRS})(?: is)? (?:ok(?:ay)?|fine|good|alright)(?: (?:with|by) me)?)${REST}`,
    ),
  ],
  [
    'decline',
    writtenSo(
      `^(?:no leave for (?<whom>\\p{L}+)|(?:no|not ok(?:ay)?)(?: (?:to|for|with))? (?<leave>${THEIRS})|(?<theirs>${THEIRS})(?: is)? (?:no|not (?:ok(?:ay)?|fine|possible|approved)))${REST}`,
    ),
  ],
]

/** "Babul er 8 tarikher chuti ta deya jabe na, oi din cutting er chap": why is what he reads. */
const REFUSED_WITH_WHY = writtenSo(
  '^(?<theirs>(?!(?:amar|amader|amake|kar|kake|ke|kon|আমার|আমাদের|আমাকে|কার|কাকে|কে|কোন) )[\\p{L}\\p{M}]{3,}(?: [\\p{L}\\p{M}\\p{N}]+){0,4}? (?:chh?uti|ছুটি)(?: ?(?:ta|টা))?) ',
  '(?<refused>(?:ekhon |ebar |এখন |এবার )?(?:d(?:ewa|eya|eoa|ea) (?:jabe|jachh?e) na|d(?:io|iyo|iy?en|iben|ibo|ebo) na|দেওয়া (?:যাবে|যাচ্ছে) না|দ(?:িও|িয়ো|িয়েন|েবেন|িবেন|িবো?|েবো?) না))',
  '\\s*[,;.।]\\s*(?:karon |কারণ )?(?<rest>(?!.*(?:ke|কে) (?:bol|jana|বল|জানা))(?!.*(?<![\\p{L}\\p{M}])(?:keno|ki|কেন|কি|কী)(?![\\p{L}\\p{M}]))[^?]+)$',
)

/** "Selinar chuti ok, oke bolo …", "ইমরানের ছুটি দিয়ে দাও আর আমাকে … মনে করিয়ে দিও" */
const IN_BANGLA = writtenSo(
  '^(?<theirs>(?!(?:amar|amader|kar|ke|kon|আমার|আমাদের|কার|কে|কোন) )[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+){0,2}? (?:chh?uti|ছুটি)(?: ?(?:ta|টা))?) (?:',
  '(?:ok(?:ay)?|thik a(?:ch?h?|s)e|di(?:ye|ya) (?:d(?:ao|en|in)|dilam)|dilam|d(?:ao|en|in)|ওকে|ঠিক আছে|দিয়ে (?:দ(?:াও|েন|িন)|দিলাম)|দিলাম|দ(?:াও|েন|িন))',
  '|(?<refused>(?:ekhon |ebar |এখন |এবার )?(?:hobe na|dib?o na|debo na|d(?:ewa|eya|eoa) jabe na|হবে না|দিবো? না|দেবো? না|দেওয়া যাবে না)))',
  '(?:\\s*[,;.।]\\s*(?:(?:ar|r|ebong|আর|এবং) )?|\\s(?:ar|r|ebong|আর|এবং) )',
  '(?<rest>[^,;.।]*(?:ke|কে) (?:.* )?(?:bol|jana|mone kor|বল|জানা|মনে কর)[\\p{L}\\p{M}]*.*',
  // with why, and nothing more for them to read: "…, ১৫ তারিখে নিতে বলো" is told in its own words
  '|[^,;.।]+[,;.।] [^,;.।]*(?:ke|কে) (?:bol|jana|বল|জানা)[\\p{L}\\p{M}]*[\\s.!।]*)$',
)

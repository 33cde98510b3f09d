import { writtenSo } from '../../assistant'
import { wordOf } from '../../kernel/skill'
import { type CallAgain, dayBehindName, withoutCallAgain } from './call-again'
import { type CallOutcome, ONLY_OUTCOME, outcomeIn, saysOutcome } from './call-outcome'

export interface CallTold extends CallAgain {
  /** nothing where they are only “her” or “them” */
  lead?: string
  /** nothing where it isn't sure: then it is asked */
  outcome?: CallOutcome
  note?: string
}

/**
 * What somebody tells of a call, with or without commas: a call that was logged can't be undone here, so whatever is neither the
 * lead, what came of it nor when to call again is its note.
 */
export function callTold(typed: string): CallTold | undefined {
  const text = typed.replace(LOG_FIRST, '')
  // a whole letter is no call that somebody tells of, and is slow to take apart
  if (text.length > LONGEST_TOLD || TELLS_THEM.test(text) || IS_CLOSED.test(text)) return undefined
  const called = leadCalled(text.trim())
  if (!called) return undefined
  const { again, rest } = withoutCallAgain(called.told.replace(LOGGED_BEHIND, ''))
  const outcome = outcomeIn(rest, again !== undefined)
  const note = noteIn(rest, outcome === 'call back')
  return {
    ...(!IS_SHORT_FOR_ONE.test(called.lead) && { lead: called.lead }),
    ...(outcome && { outcome }),
    ...again,
    ...(note && { note }),
  }
}

export const LONGEST_TOLD = 1000
/** "Log a call: spoke to Ananda, he wants the catalogue" */
const LOG_FIRST =
  /^(?:please |pls )?(?:log|note|record|enter) (?:(?:a|my|the|this) )?(?:phone )?call(?:[:;.,] ?| -+ | (?=(?:(?:i|we|just) )*(?:spoke|talked|called|phoned|rang)(?!\p{L})))(?=\S+ \S)/iu
/** "Tania called, tell her the sample is ready" wants her to hear that. */
const TELLS_THEM = /[,.;] (?:(?:and|so|please|pls) )*(?:tell|let|inform|ask) (?:him|her|them)(?!\p{L})/iu

/** "The school is closed, call them on Monday": nobody called yet. */
const IS_CLOSED =
  /^(?!.*(?:phone|number|mobile))[^,;.]{2,60} (?:is|are) (?:closed|away|off|on leave|on holiday)(?: (?:today|now))?[,;.] /iu

/** What can only be a call with a lead: “I called Rubel, he wants a day off” may be about a colleague. */
export function surelyOfLead(typed: string): CallTold | undefined {
  const text = typed.replace(LOG_FIRST, '')
  const told = callTold(text)
  if (!told?.lead) return undefined
  const called = CALLED.exec(text)
  const isInBangla = CALLED_IN_BANGLA.test(text)
  // “1200 tk gari bhara disi, likhe rakho” is no call
  const isLogged = called?.groups?.isLead || ((called || isInBangla) && LOGGED_BEHIND.test(text))
  // "Tania said they're busy till the end of the month, push it to 1 March"
  const isPutOff = !called && told.day !== undefined && SAID_SO.test(text)
  const isCalled =
    isPutOff || (called ? told.day || saysOutcome(text) || BUYS.test(text) : isInBangla && told.outcome)
  return LOGGED_FIRST.test(text) || isLogged || isCalled ? told : undefined
}

const SAID_SO = writtenSo(
  '^[^,;:.]{2,40}? (?:said|says|told (?:me|us)|bol(?:se|lo|len|ech?h?e)|বল(?:ছে|েছে|ল|লেন|েছেন))(?![\\p{L}\\p{M}]).*[,;.] ',
)

/** "I called Nasrin, …", and not only “Nasrin doesn't answer” */
export const isCallMade = (text: string) =>
  !CALLED_BEFORE.test(text) &&
  [LOG_FIRST, LOGGED_FIRST, CALLED, CALLED_IN_BANGLA].some(form => form.test(text))

/** "Called her, no answer", "oke phone disi, dhore nai": right after a lead was told, it is with them */
export function callWithThem(text: string): CallTold | undefined {
  if (text.length > LONGEST_TOLD || /\?\s*$/.test(text)) return undefined
  const { lead = '' } = (CALLED_IN_BANGLA.exec(text) ?? CALLED.exec(text))?.groups ?? {}
  const told = THEM.test(lead) ? callTold(text) : undefined
  // what came of it may still have to be asked
  return (told?.outcome || told?.note) && !told.lead ? told : undefined
}
const THEM = /^(?:her|him|them)$/i

/** "Not answering after 3 tries", "3 bar call dilam": those were made before, and are logged with each */
export const CALLED_BEFORE = writtenSo(
  '(?<![\\p{L}\\p{M}\\p{N}])(?:(?:[2-9২-৯]|\\d\\d|two|three|four|five|six|many|several|so many) (?:times|tries|calls|attempts)|(?:[2-9২-৯]|dui|tin|char|pa[cn]ch|onek|koyek|দুই|তিন|চার|পাঁচ|অনেক|কয়েক) ?(?:bar|বার))(?![\\p{L}\\p{M}])',
)

/** "She wants 200 polo shirts", "needs a quotation": what only customers want; a colleague wants 2 days off. */
export const BUYS =
  /(?<!\p{L})(?:wants?|wanted|needs?|ask(?:s|ed) for|will (?:take|buy|order)) (?:(?:about|around|an?|the|some|to see|our) )*(?:\d{2,}(?! ?(?:days?|hours?|minutes?|taka|tk)(?!\p{L})) \p{L}|(?:samples?|quotations?|quotes?|price(?:s| list)?|discounts?|catalogues?)(?!\p{L}))/iu

/** Without what only says what came of the call, or that the lead is to be closed. */
export function noteIn(told: string, isWhole = false) {
  let note = ''
  const parts = told.split(PARTS)
  for (const [place, part] of parts.entries()) {
    const left = place % 2 ? '' : (isWhole ? part : part.trim().replace(ONLY_OUTCOME, '')).trim()
    if (left && !CLOSES.test(left) && !PICKED_UP.test(left))
      note += `${note && (parts[place - 1] ?? ' ')}${left}`
  }
  return note
}

/** "He did pick up" is no news beside what came of it. */
const PICKED_UP = writtenSo(
  '^(?:(?:s?he|they|but|and|actually|uni|o|tini|উনি|তিনি|ও) )*(?:did |has |have )?(?:(?:pick(?:ed)?(?: up)?|answer(?:ed)?|receive[ds]?)(?: (?:the|my|his|her) (?:phone|call)| it| up)*',
  '|(?:(?:phone|call|ফোন|কল) )?(?:dho?r(?:se|chh?e|e[cs]h?h?e)|ধর(?:ছে|েছে|েছেন|ছেন|সে))(?: (?:to|তো))?)[\\s.!।]*$',
)

const TITLE = '(?:md|mst|mrs?|ms|dr|mohd|engr)'
/** "Md. Harun-or-Rashid" is one name */
export const LEAD = `(?<lead>(?:${TITLE}\\. ?)?(?:[^,.:;।–-]|(?<=\\p{L})-(?=\\p{L})){2,60}?)`
const BETWEEN = `[,:;।–]\\s*|(?<!(?<!\\p{L})${TITLE})\\.(?:\\s+|$)|\\s+-+\\s+|-\\s+`
const PARTS = new RegExp(`(${BETWEEN})`, 'iu')

/** "Note call Tania on Sunday" is to be remembered, and logs none. */
const LOGS =
  '(?:please |pls )?(?:(?:log|note|record|enter)(?: down)? (?:that )?(?:(?:i|we)(?: have| just)? called|(?:(?:a|my|the) )?(?:phone )?call (?:to|with))|(?:log|enter) (?:(?:a|my|the) )?call) (?:the lead )?'
const SPOKE =
  "(?:(?:i|we|just|have|now|got)(?:['’]ve)? )*(?:called|phoned|rang|(?:spoke|talked|spoken) (?:to|with)|off the phone with|had a call with|(?:(?:done|finished)(?: with)? (?:(?:the|my) )?call|call (?:is )?(?:done|finished|over)) with) (?<isLead>the lead )?"
const IN_BANGLA =
  ' ?(?:(?:ke|k|re|কে|রে) (?:(?:ekta|abar|ajke?|একটা|আবার|আজ(?:কে)?) )?(?:call|phone|কল|ফোন) (?:(?:korsi|kor[e]?chh?i|di[sc]h?i|diyechh?i)(?:lam)?|korlam|dilam|(?:করেছি|করছি|করসি|দিয়েছি|দিছি|দিসি)(?:লাম)?|করলাম|দিলাম)|(?:er|r|এর|ের|র) (?:sh?athe|sh?ange|সাথে|সঙ্গে) (?:(?:phone|call)e? |ফোনে |কলে )?(?:kotha|কথা) (?:ho[iy]\\S*|holo|bol\\S+|হ\\S+|বল\\S+))'

/** What can't be part of a name, with which they begin to tell what came of the call. */
const TELLS = wordOf(
  "called|phoned|missed|no|not|none|never|nobody|didn['’]?t|did|is|isn['’]?t|was|wasn['’]?t|are|s?he|s?he['’]s|they|it|and|but|says?|said|told|wants?|wanted|needs?|asked|asks|will|would|wont|won['’]t",
  "interest(?:ed)?|uninterested|busy|switched|phone|number|line|wrong|cut|hung|call|try|again|later|now|maybe|today|just|yesterday|twice|picked|answered|doesn['’]?t|don['’]?t|has|had|keeps|still|refused|unreachable",
  'bol\\S+|agrohi|dho?r\\S+|raji|chay|pore|abar|aj(?:ke)?|lagbe|uni|o|phone?e|kete|ভুল|ফোন|নম্বর|ধর\\S*|ব্যস্ত|আগ্রহী|রাজি|বল\\S+|চায়|পরে|আবার|আজ(?:কে)?|উনি|তিনি|কেটে|কল',
)
const FROM = ' (?:from|at|of) (?<firm>[^,.:;–-]{2,60}?)'
const GOES_ON = `\\s*(?:${BETWEEN})|\\s+(?=${TELLS})`
const ends = (how: string) => `(?:${FROM})?(?:${how})(?<told>[^]*)$`
export const ENDS = ends(`${GOES_ON}|$`)
const LOGGED_FIRST = writtenSo(`^${LOGS}${LEAD}${ENDS}`)
const CALLED = writtenSo(`^${SPOKE}${LEAD}${ENDS}`)
const CALLED_IN_BANGLA = writtenSo(
  `^(?:(?:ami|aj(?:ke)?|আমি|আজ(?:কে)?) )*${LEAD}${IN_BANGLA}(?![\\p{L}\\p{M}])(?<told>[^]*)$`,
)
/** "Nasrin busy, call again on Sunday" */
const JUST_TOLD = writtenSo(`^(?:the lead )?${LEAD}${ends(GOES_ON)}`)

function leadCalled(text: string) {
  const { lead, told, firm } =
    [CALLED_IN_BANGLA, LOGGED_FIRST, CALLED, JUST_TOLD].map(form => form.exec(text)?.groups).find(Boolean) ??
    {}
  // “interested, call next week” names nobody
  if (!lead || told === undefined || saysOutcome(lead)) return undefined
  // "nur jahan apa robibar phone dite bolse"
  const day = dayBehindName(lead)
  return {
    lead:
      firm && ANYBODY.test(lead) ? firm : (day ? lead.slice(0, day) : lead).replace(BEHIND_NAME, '').trim(),
    told: day ? `${lead.slice(day)} ${told.trim()}` : told.replace(JUST_CALLED, ''),
  }
}
/** "The lady from Savar Ideal School": only the business tells who that is */
const ANYBODY =
  /^(?:(?:the|an?|some) )?(?:lady|woman|man|guy|gentleman|person|people|boss|owner|manager|buyer|customer|client|somebody|someone|headmaster|principal|madam|sir)$/iu
/** "Harun er number bhul", "Harun’s phone is off", "নূর লিডকে কল করেছি" */
const BEHIND_NAME = writtenSo(
  "(?: (?:(?:\\d+|two|three|four|five|many|several) (?:times|tries)|(?:\\d+|dui|tin|char|onek|koyek) ?bar|(?:lead|লিড)(?: ?(?:ta|টা))?|er|r|ke|k|এর|কে)|['’]s)$",
)
/** "Tania called no ans": that it was a call is no part of the note */
const JUST_CALLED = writtenSo(
  '^[\\s,.:;।–-]*(?:(?:called(?: me)?(?: back)?|phoned|again(?=,)|today|just now|now(?=[,.])|aj(?:ke)?|আজ(?:কে)?)(?![\\p{L}\\p{M}])[\\s,.:;।–-]*)*',
)
const IS_SHORT_FOR_ONE =
  /^(?:her|him|them|it|that|this|nobody|no ?one|keu|কেউ|(?:the )?lead|take|onake|unake|তাকে|উনাকে)$/iu

/** "He did not pick up, log it", "…, note rakho" */
const LOGGED = [
  '(?:please |pls )?(?:log|note|save|record)(?: down)?(?: (?:it|this|that|(?:a|the|my) call))+',
  '(?:(?:eta|eita|call(?: ?ta)?|এটা|কল(?:টা)?) )?(?:note|log|mark|likhe|tuke|নোট|লগ|মার্ক|লিখে|টুকে)(?: (?:kore|করে))? (?:rakh|kor|d|রাখ|কর|দ)[\\p{L}\\p{M}]+',
]
export const LOGGED_BEHIND = writtenSo(`[\\s,.;।]*${wordOf(...LOGGED)}[\\s.!।]*$`)

/** "Nur Jahan didn't pick up, close the lead", "… lead ta bondho koro" */
export const CLOSES = writtenSo(
  wordOf(
    'clos(?:e|ing) (?:it|this|that|the lead|(?:his|her|their) lead|(?:him|her|them))',
    '(?:mark|set|put) (?:it|this|that|him|her|them|the lead) (?:as |to )?lost',
    '(?:(?:lead|লিড) ?(?:ta|টা)? )?(?:lost|লস্ট) (?:(?:kore|করে) )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]*',
    '(?:lead|লিড) ?(?:ta|টা|ti|টি)? ?(?:bondho|bond|band|close|off|ba?ad|বন্ধ|ক্লোজ|অফ|বাদ) (?:kor|kore|d|কর|করে|দ)[\\p{L}\\p{M}]*',
  ),
)

import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { everyone } from '../../../people'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable, saysLittle, type Word, wordsOf } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { isFreeText } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isAskedIn } from './asked-of-others'

/** "Ekta msg dao" beside whom it is for: words of the wish, of which nobody could read anything. */
export function saysNothing(text: string) {
  const words = wordsOf(comparable(text))
  const tells = ({ typed }: Word) => ANSWERS.test(typed)
  // "Ask him when"
  if ([ONLY_ASKS, ONLY_THEN, ONLY_NOT_THEM, ONLY_WHOM].some(one => one.test(text.trim()))) return true
  return (
    !SAYS_ALL.test(text) &&
    words.every(word => !tells(word) && (saysLittle(word) || OF_WRITING.test(word.typed)))
  )
}

/** "Tell her it's done", "Rafi ke bolo ami korbo" are short, and say all. */
const ANSWERS = new RegExp(
  [
    '^(?:yes|yeah|yep|sure|ji|haan|ok|okay|sorry|done|will|is|are|was|were|had|did|হ্যাঁ|জি',
    '|(?:ho|kor|di|ni|g|a|pa|thak|dekh)\\w*(?:[cs]h*[ei]n?|bo|lam)',
    '|.{2,}বো?|.+(?:লাম|ছি|ছেন?))$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
const ONLY_ASKS = /^(?:when|what|where|who|which|how|why(?: not)?|kobe|kokhon|keno|কবে|কখন|কেন)[\s.?!]*$/iu
/** "The cash box is off", "ask Rafiqul why", "… to look into it": with what it is about, that says all */
const SAYS_OF_TOPIC =
  /^(?:why|keno|কেন)[\s.?!।]*$|^(?:to )?(?:check|look|see|do|take|get|have)(?: (?:into|at|after|on|up|over|a look at))* (?:it|this|that)(?!\p{L})/iu
/** "Tell her to be there that morning" says more than what stands behind “that”. */
const ONLY_THEN = /^(?:morning|afternoon|evening|night|week|month)[\s.!]*$/i
/** "Not her, tell Moriom", "tell Jahanara to come at 7 and tell Shirin not to" */
const ONLY_NOT_THEM = /^(?:no[, ]+)?not (?:him|her|them|you|to)[\s.!?]*$/i
/** "Tader supervisor der janao" */
const ONLY_WHOM = writtenSo('^(?:[\\p{L}\\p{M}]+ )?[\\p{L}\\p{M}]+ ?(?:der|দের)(?:ke|কে)?$')
/** "I will", "to see me", "that's all for today", "to send me the list", "to send it today" */
const SAYS_ALL =
  /^(?:that['’]?s \S|(?:that )?(?:they|s?he|you) (?:should|must|can|has to|have to|needs? to) \S|(?:to )?(?:send|give|bring|check|read) (?:me |us )?(?:the |an? |this |that )?(?:lists?(?!\p{L})|(?:it|them|that) \S)|(?:i|we|ami|amra|আমি|আমরা) \S|(?:to )?(?:come (?:and )?)?see (?:me|us)(?!\p{L}))/iu

const OF_WRITING = new RegExp(
  '^(?:abar|e[ck]?bar|আবার|একবার|honestly|openly|clearly|frankly|politely|nicely|gently|directly|messages?|msg|sms|texts?|reminders?|remind|notices?|notes?|write|send|(?:patha|jan[aiy]|likh|lekh|bol|mone|koriye|koray).*|(?:মেসেজ|ম্যাসেজ|রিমাইন্ডার|নোটিশ|পাঠা|জানা|জানি|লিখ|লেখ|বল|মনে|করিয়ে).*)$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** Whatever others are to read has to say something: else they are asked what. */
export function withTextAsked(skills: Skill[], use: Use, typed = '', isName = (_: string) => false): Use {
  const skill = skills.find(({ name }) => name === use.skill)
  if (!skill || !writesToOthers(skill)) return use
  // "Approve Salma's leave and tell her manager" is for neither her nor anybody who is named
  const { role } = OF_SOMEBODY.exec(typed)?.groups ?? {}
  if (role && String(use.values.what).toLowerCase().startsWith(role.toLowerCase()))
    return { ...use, values: {} }
  const isEmpty = (name: string, value: unknown) =>
    slotsOf(skill).some(
      ([slot, one]) =>
        slot === name &&
        // the question before it may be as short as it likes
        slot !== 'topic' &&
        isFreeText(one) &&
        ((saysNothing(String(value)) && !(use.values.topic && SAYS_OF_TOPIC.test(String(value)))) ||
          (skill.by === 'notices.save' && ONLY_WHEN.test(String(value))) ||
          (one.question && isName(String(value))) ||
          // a question may be what the message is about
          (slot !== 'topic' &&
            TELLS.test(typed) &&
            !isAskedIn(typed, String(value)) &&
            (TO_FIND_OUT.test(String(value)) ||
              FACT_ALONE.test(String(value).trim()) ||
              ONLY_ABOUT.test(String(value)))) ||
          (INFORMS_IN_BANGLA.test(comparable(typed).trim()) &&
            TO_FIND_OUT_IN_BANGLA.test(comparable(String(value)))) ||
          (!REMINDS.test(typed) && ONLY_ABOUT_IN_BANGLA.test(String(value)))),
    )
  const values = Object.entries(use.values).filter(([name, value]) => !isEmpty(name, value))
  return { ...use, values: Object.fromEntries(values) }
}

/** "Approve it, and tell her and Habib": he is no message. */
export function isOnlyName(call: ReadCall, text: string) {
  const typed = text.toLowerCase().replace(/^(?:and|ar|আর) |[\s.!।]+$/g, '')
  const [one, ...others] = typed.length > 3 ? peopleNamed(call, typed).people : []
  return one !== undefined && !others.length && everyone(call).nameOf(one.id).toLowerCase().startsWith(typed)
}

const OF_SOMEBODY =
  /(?<!\p{L})(?:tell|inform|ask|remind|message) (?:her|his|their) (?<role>manager|boss|supervisor|deputy|assistant|colleagues?|team|husband|wife|family|leader)(?!\p{L})/iu

/** "Tell Nusrat what Sumi earns", "let him know who is late", "tell them why": nobody wants just those words sent. */
const TELLS = /^(?:(?:please|pls) )?(?:tell|inform|let)\s[^:]*$/i
export const TO_FIND_OUT =
  /^(?:whether|what|how (?:much|many|long|far|often|(?:the|my|our|his|her|their)(?= \S+ [^\s,]+))|how(?= [^,;?]+ (?:stands?|goes|is going|is doing|are doing|looks?)[\s.!]*$)|who|whom|whose|where|when|which)(?!['’]?s?\s(?:is|are|was|were|am|do|does|did|has|have|can|could|will|would|should)\s(?:it|the|my|your|you|we|i)(?!\p{L}))\s[^,;?]+(?:, (?:and )?(?:what|how|who|when|where|which|why) [^,;?]+)*$|^(?:why|how|what|who|when|where)[\s.!?]*$|^why (?!(?:is|are|was|were|am|do|does|did|has|have|can|could|will|would|should|not|don['’]?t|didn['’]?t|isn['’]?t)(?!\p{L}))[^,;:?]+$/iu
const WHOSE = "(?:the|my|our|his|her|their|your|(?:[\\p{L}\\p{M}]+ ){0,2}[\\p{L}\\p{M}]+['’]s)"
const NO_VERB =
  '(?!(?:is|are|was|were|has|have|had|will|can|must|should|may|goes|comes|changes|changed|moved|starts|ends)(?!\\p{L}))'
/** "Golam Mostafa's number", "the date of the audit", "her hours on Saturday": only what it is called; “the buyer wants his price” says it all */
export const FACT_ALONE = writtenSo(
  `^${WHOSE} (?:${NO_VERB}(?!(?:the|my|our|his|her|their|your) )[\\p{L}\\p{M}-]+ ){0,3}?(?:numbers?|phone|mobile|address|e-?mail|dates?|day|deadline|time|hours|schedule|shift|balance|leave|(?:next )?holidays?|salary|pay|grade|price|costs?|amount|totals?|targets?|status|results?|birthday)`,
  `(?: (?:of|for|on|in|at|with|from)(?: ${NO_VERB}[\\p{L}\\p{M}\\p{N}'’-]+(?<!ed)){1,4})?[\\s.!]*$`,
)
/** "Mahmud ke janao Nakshi r koto baki", "আয়েশাকে জানাও কত লাভ হয়েছে": with “jigges koro”, just that is asked. */
const INFORMS_IN_BANGLA = writtenSo(
  '^(?!ama|আমা)[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|re|কে|রে) (?:ektu |একটু )?(?:jana(?:o|n|ben)|jani[yi]?e d(?:ao|en|in)|জানা(?:ও|ন|বেন)|জানিয়ে দ(?:াও|েন|িন))(?! (?:je|যে)(?![\\p{L}\\p{M}]))(?![\\p{L}\\p{M}])',
)
export const TO_FIND_OUT_IN_BANGLA = writtenSo(
  '^(?:[^\\s,;:.।]+ ){0,12}?(?:ko[iy]?to|kobe|kokhon|kotha[iy]|ko[iy]ta|ko[iy]jon|keno|kemon|kon(?:ta|gul[ao])?|ke ke|kara|কেমন|কত|কবে|কখন|কোথায়|কয়টা|কয়জন|কেন|কোন(?:টা|গুল[োা])?|কে কে|কারা)(?![\\p{L}\\p{M}])[^,;:।]*$|^[^,;:।]+ (?:ki ?na|কি ?না)[^\\p{L}\\p{M}]*$',
)
/** "Tell Mahmud about Azad Rahman": what of him? With a day or an hour, it says when something is. */
const ONLY_ABOUT = /^about (?![^,;:]*(?:\d|day(?!\p{L})|tomorrow|tonight))[^,;:]+$/iu
const ONLY_ABOUT_IN_BANGLA = writtenSo(
  '^(?:(?!\\d)\\S+ ){1,12}?(?:kotha|bepare|bishoye|কথা|ব্যাপারে|বিষয়ে)(?: ?ta| ?টা)?[^\\p{L}\\p{N}]*$',
)
export const REMINDS = writtenSo('(?<!\\p{L})remind|mone kor|মনে কর')

/** "Tell everybody tomorrow", "sobaike kal janao": nobody would post that day alone. */
const ONLY_WHEN = writtenSo(
  '^(?:(?:on|at|by|this|next|in the) )*(?:today|tomorrow|tonight|(?:aj|kal)(?:ke)?|porshu|(?:আজ|কাল)(?:কে)?|পরশু|[a-z]{3,6}day|[a-z]{3,6}bare?|[\\p{L}\\p{M}]{2,6}বারে?|[\\d:.]+ ?(?:[ap]m|tay|টায়)?)(?: (?:morning|afternoon|evening|night|sh?okale|bikale|rate|সকালে|বিকালে|রাতে))?[\\s.!।]*$',
)

export const writesToOthers = ({ by }: Skill) => WRITES.has(by)
const WRITES = new Set(['chat.send', 'notices.save'])

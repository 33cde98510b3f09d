import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { withDaysPutRight } from '../days/days-put-right'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import { isKnownWord } from '../learned'
import { groupNamed } from '../names/groups-named'
import { peopleNamed } from '../names/people-named'
import { POLITE } from '../reading/ke-bolo'
import { comparable, wordsOf } from '../reading/read-words'
import { indexOf } from '../reading/skill-index'
import { writtenSo } from '../reading/written-so'
import { withSlipsRight } from './slips-put-right'

/** How an order to write to somebody begins in English. */
export const TELLS = String.raw`(?:(?:please|pls|ok|okay|now|and|so|then|vexo|(?:can|could) you)[\s,]+)*(?<verb>remind|tell|message|msg|text|inform|notify|ask|let(?=.{1,80} know\b)|write to|send(?=.* (?:message|msg|text|reminder)\b)(?: an? \w+ to)?)`

/**
 * "Tell them to see me, except Nadia", "nadia chara sobaike bolo …": who gets no message, and the order without them. Everything else
 * reads only that, so that nobody who is left out is written to, or named in what others read.
 */
export function notWrittenTo(call: ReadCall, said: string) {
  const leftOut = new Set<string>()
  const isToHold = isToldSomebody(said) || [OF_LEAVE, OF_TASK, OF_NOTICE].some(one => one.test(said))
  // “who is off tomorrow, sorry, Saturday” asks about one day
  const typed = isToHold ? withSlipsRight(call, said) : withDaysPutRight(call, said)
  const order = comparable(typed).trim()
  const start = TO_WHOM.exec(order)?.[0].length ?? (isToldInBangla(order) ? 0 : undefined)
  if (start === undefined) return { text: typed, leftOut }
  const isToOne = TO_ONE.test(order)
  const without = (text: string, pattern: RegExp) =>
    text.replace(pattern, (all: string, ...found: unknown[]) => {
      const { names = '', not } = found.at(-1) as Record<string, string | undefined>
      const before = text.slice(start, found.at(-3) as number)
      // "… that everybody may go except Nadia", "… to call Priya, not Nadia": that is what they are to read
      const isRead = ABOUT_ALL.test(before) || isToOne || (not && endsInName(call, before))
      const out = isRead ? undefined : whoIsNamed(call, names)
      for (const id of out?.ids ?? []) leftOut.add(id)
      return out ? out.before : all
    })
  const text = without(without(order, LEFT_OUT), LEFT_OUT_IN_BANGLA)
    .replaceAll(/\s+(?=:)/g, '')
    .replaceAll(/\s+/g, ' ')
    .trim()
  return { text: leftOut.size ? text : typed, leftOut }
}

/** What is put right there would be read as the reason. */
const OF_LEAVE = writtenSo('(?<![\\p{L}\\p{M}])(?:leave|days? off|chh?uti|ছুটি)(?![\\p{L}\\p{M}])')
/** And there it would be another task */
const OF_TASK = writtenSo(
  '^(?:(?:please|pls) )?(?:remind me|(?:add|make|create|give) (?=.*(?:task|item|to-?do|reminder)))|(?<![\\p{L}\\p{M}])(?:ekta|notun|একটা|নতুন) (?:kaj|task|কাজ|টাস্ক)|mone kor[ai]|মনে কর',
)

const OF_NOTICE = writtenSo(
  '^(?:(?:please|pls) )?(?:(?:post|put up|put out|write|send|draft|make|give) (?:an? |the )?(?:new )?)?(?:notice|notish|নোটিশ)(?![\\p{L}\\p{M}])',
)

export const isToldSomebody = (typed: string) => {
  const order = comparable(typed).trim()
  return TO_WHOM.test(order) || isToldInBangla(order)
}

/** "Tell them to come, except the new ones": somebody is left out, and nobody can tell who. */
export const leavesOutSomebody = (call: ReadCall, typed: string) => {
  const order = comparable(typed).trim()
  if (isToldInBangla(order) && LEFT_OUT_AT_END.test(order)) return true
  const out = /\b(?:except|excluding|apart from|other than|but not)(?: for)? (.+)$/is.exec(order)
  const before = order.slice(TO_WHOM.exec(order)?.[0].length, out?.index)
  return (
    out !== null && !/\b(?:all|any|every|no)/i.test(before) && !daysIn(out[1] ?? '', clockOf(call)).length
  )
}

/** "…, operator der bade" */
const LEFT_OUT_AT_END = writtenSo(
  '[,;।–-]\\s*(?:(?:but|kintu|কিন্তু) )?(?:[\\p{L}\\p{M}]+ ){1,4}(?:chh?ara|bad[ey]?|ছাড়া|বাদে)[\\s.!।]*$',
)

export const LEFT_OUT_WHO =
  'I sent nothing, as I can’t tell who is to be left out. Write their names as they stand in People.'
export const NOT_WITHOUT =
  'I can’t leave anybody out there, so I prepared nothing. Name those who should get it, or choose them in Notices.'

/** Whether a message would go to one of those. */
export const isFor = (call: ReadCall, { values }: Use, people: Set<string>) =>
  typeof values.who === 'string' && peopleNamed(call, values.who).people.some(({ id }) => people.has(id))

/** Those whom a text ends in, and what stands before: of "… dekha korte, nadia" only she is named. */
function whoIsNamed(call: ReadCall, text: string) {
  const names = text.split(AND)
  const each = names.map(name => idsOf(call, name))
  const first = each.findLastIndex(ids => !ids.length) + 1
  if (first === names.length) return undefined
  return { ids: each.slice(first).flat(), before: first ? `${names.slice(0, first).join(', ')} ` : '' }
}

/** Of somebody, or of all in a group; nothing where it is a common word. */
export function idsOf(call: ReadCall, name: string) {
  const { people, isSure } = peopleNamed(call, name)
  const isWord = wordsOf(name).some(word => isKnownWord(indexOf(call.modules.skills), word))
  const named = isSure || !isWord ? people.map(({ id }) => id) : []
  return named.length ? named : (groupNamed(call, name)?.people() ?? [])
}

/** "… to call Priya, not Nadia", but not "tell Priya, not Nadia" */
const endsInName = (call: ReadCall, text: string) => {
  const [last, ...before] = wordsOf(text).reverse()
  const isName = (one = '') => peopleNamed(call, one).isSure && peopleNamed(call, one).people.length > 0
  return isName(last?.typed) && !before.every(({ typed }) => isName(typed) || /^(?:and|n)$/.test(typed))
}

export const AND = /\s*(?:,|(?<![\p{L}\p{M}])(?:and|or|n|ar|o|ebong|আর|ও|এবং)(?![\p{L}\p{M}])|&)\s*/iu
const NAME = String.raw`(?!(?:who|to|that|know|for)\b)[\p{L}\p{M}]+`
const JOINED = String.raw`(?:\s*(?:,|&)\s*|\s+(?:and|or|n|ar|o|ebong|আর|ও|এবং)\s+)`

const TO_WHOM = new RegExp(
  String.raw`^${TELLS} (?!me\b|for\b)(?:(?:all|the|those|only|of) )*(?:(?:them|these|those|every ?(?:one|body)|any ?(?:one|body)|all|people|staff|workers|operators|employees)\b)?`,
  'is',
)
/** "Tell Priya to call the merchandisers, but not Rakib"; the managers are several */
const TO_ONE = new RegExp(
  String.raw`^${TELLS} (?!them |every|any|all |an? |the \p{L}+s )[\p{L}\p{M}]+(?: (?!and |n )[\p{L}\p{M}]+)? (?:to|that) `,
  'isu',
)
/** "Sobaike bolo", "taderke msg dao", "nadia ar priya ke janao", wherever it stands; "amake bolo ke ke late" asks something. */
const isToldInBangla = (order: string) =>
  READERS_IN_BANGLA.test(order) && TELLS_IN_BANGLA.test(order) && !ASKS_IN_BANGLA.test(order)
const [READERS_IN_BANGLA, TELLS_IN_BANGLA, ASKS_IN_BANGLA] = [
  '(?:(?<=\\S ?)(?:ke|কে)|(?<!\\S)(?:(?:ta|o|e)der|(?:তা|ও|এ)দের))\\s',
  '(?<!\\S)(?:bol(?:o|en|un)|bole d\\S+|jana[on]|jan[aiy]+e? d\\S+|likh\\S+|(?:msg|message|sms|reminder|মেসেজ|ম্যাসেজ) \\S+|mone kor\\S+|বলো|বলেন|বলুন|বলে দ\\S+|জানাও|জানান|জানিয়ে দ\\S+|লেখো|লেখেন|মনে কর\\S+)(?:[\\s.,:!।]|$)',
  '(?<!\\S)(?:amake|amk|আমাকে|ke ke|কে কে)(?!\\S)',
].map(one => new RegExp(one.normalize('NFKC'), 'iu')) as [RegExp, RegExp, RegExp]

const ABOUT_ALL =
  /(?<![\p{L}\p{M}])(?:(?:every|any|no) ?(?:one|body)|all of (?:us|you|them)|(?:we|you|they) (?:can |may |must )?all|sh?obai|সবাই)(?![\p{L}\p{M}]| ?ke\b)/iu

const LEFT_OUT = new RegExp(
  String.raw`[\s,;(–-]+(?:(?:but |and )?(?:except(?:ing)?|excluding|minus|apart from|aside from|other than|besides|without|leave out|leaving out)|but(?! not\b)|(?<not>(?:but |and |(?<=[,;(–-]\s*))not))(?: (?:for|to|tell|the))* (?<names>${NAME}(?: ${NAME})?(?:${JOINED}${NAME}(?: ${NAME})?){0,5}?)(?: (?:please|pls))?\)?(?:,(?= ))?(?=[\s.!]*$|\s*:|\s(?:to|that|who|know|about)\b)`,
  'giu',
)

const LEFT_OUT_IN_BANGLA = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:(?:kintu|but|কিন্তু) )?(?<names>[\\p{L}\\p{M}]+?(?:${JOINED}[\\p{L}\\p{M}]+?){0,5}?)(?: ${POLITE})?(?: ?(?:ke|কে|der(?: ?ke)?|দের(?:কে)?))?(?: (?:chh?ara|bad[ey]?(?: diye)?|ছাড়া|বাদে|বাদ দিয়ে)(?: (?:baki|বাকি))?| ?(?:ke|কে) (?:na|না)(?=[\\s.!।]*(?:$|:)))(?![\\p{L}\\p{M}])[\\s,]*`.normalize(
    'NFKC',
  ),
  'giu',
)

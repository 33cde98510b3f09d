import type { ReadCall } from '../../../kernel/call'
import { lastTold } from '../after-answer/points-told'
import { MODDHE } from '../days/day-words'
import type { Turn } from '../engine'
import { keyToldIn } from '../names/item-named'
import { peopleNamed } from '../names/people-named'
import { asks, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Ekta task banao Rubeler jonno, …", "কাজ: …, রুবেলের জন্য": as in “Rubel er jonno ekta kaj banao: …”, where a colleague is named.
 * What is bought or looked for “Rubeler jonno” he only gets.
 */
export function withDoerFirst(call: ReadCall, { messages }: Turn, text: string) {
  const lines = asLinesToSort(call, text)
  if (lines) return lines
  for (const form of FORMS) {
    const { who, jonno, what = '', until, by = until ?? '' } = form.exec(text)?.groups ?? {}
    if (until && !isOfRecordTold(messages, what)) continue
    if (!who || (jonno && ONLY_GETS.test(what)) || wordsOf(text).some(isAsked)) continue
    if (peopleNamed(call, who).people.length)
      return `${who} er jonno ekta kaj banao: ${what}${by.replace(/^:/, ',')}`
  }
  return text
}

/** "Fire licence ta renew korar kaj ta Mizanur ke dao, robibar er moddhe", where no such work is there: as in “Mizanur er jonno ekta kaj banao: …” */
export function asNewWork(call: ReadCall, text: string) {
  const { who = '', what = '', until = '' } = GIVEN_BY_THEN.exec(text)?.groups ?? {}
  return who && peopleNamed(call, who).people.length
    ? `${who} er jonno ekta kaj banao: ${what}${until}`
    : undefined
}

/** "Give the bank lines to Sharmin, by Sunday": they wait in Money, and are no work item yet */
function asLinesToSort(call: ReadCall, text: string) {
  const { who, until } = LINES_GIVEN.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  return who && peopleNamed(call, who).people.length
    ? `${who} er jonno ekta kaj banao: sort the bank lines, ${until}`
    : undefined
}

/** Else it may be a work item that is there already. */
const isOfRecordTold = (messages: Turn['messages'], what: string) =>
  !keyToldIn(messages) &&
  Array.from(lastTold(messages).matchAll(/\[([^\]]+)\]/g)).some(([, name = '']) =>
    what.toLowerCase().startsWith(name.toLowerCase()),
  )

const isAsked = (word: ReturnType<typeof wordsOf>[number]) => asks(word) && !/^(?:ke|কে)$/.test(word.typed)

const TASK = '(?:task|kaj|to-?do|টাস্ক|কাজ)(?: ?(?:ta|টা))?'
const NEW = '(?:(?:ekta|akta|notun|new|add|একটা|নতুন) )'
const ORDER =
  '(?: (?:(?:add|create|make|jog|অ্যাড|যোগ) )?(?:d(?:ao|aw|en|in)|bana(?:o|n)|kor(?:o|en|un)|(?:baniye|kore|বানিয়ে|করে) [dদ]\\S+|দাও|দেন|দিন|বানাও|বানান|করো|করেন|করুন))'
const WHO = '(?<who>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)??)'
const FOR = '(?: ?e?r| ?এর|ের|র)? (?:jonn?[eo]|জন্যে?)'
const TO_WHOM = `${WHO} ?(?:ke|কে)`
const TO_DO = '(?<what>[^,;:?]{3,120}?(?:a|ano|া|ানো))'
const BY = `(?<by>[,:]? (?:[^,;:?]{3,40}(?:${MODDHE}|ag[ea]i?|আগেই?)|(?:aa?j|kal|p[ao]rshu|আজ|কাল|পরশু)(?:ke|কে)?))?[\\s.!।]*$`
const GIVEN = `^(?<what>[^,;:?]{3,80}?(?:a|ano|া|ানো))(?:r|র) (?:kaj|কাজ) ?(?:ta|টা) ${WHO} ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|aw|en|in)|দাও|দেন|দিন)(?<until>,? [^,;:?]{3,40}(?:${MODDHE}|ag[ea]i?|আগেই?))[\\s.!।]*$`
const GIVEN_BY_THEN = writtenSo(GIVEN)
const BANK_LINES =
  '(?:(?:the|all|those|these|open|left|other|baki|বাকি) )*(?:bank|ব্যাংক)(?: ?er|ের)? (?:(?:baki|বাকি) )?(?:lines|line ?gul[ao]|লাইন ?গুল[োা])'
const GIVES_BY = `(?:d(?:ao|aw|en|in)|দাও|দেন|দিন),? (?<until>[^,;:?]{3,40}(?:${MODDHE}|ag[ea]i?|আগেই?))`
const LINES_GIVEN = [
  `^${BANK_LINES} ${TO_WHOM} ${GIVES_BY}[\\s.!।]*$`,
  `^${TO_WHOM} ${BANK_LINES} ${GIVES_BY}[\\s.!।]*$`,
  `^(?:please |pls )?(?:give|hand|assign|pass) ${BANK_LINES} to ${WHO},? (?<until>(?:by|due|until|till|before) [^,;:?]{3,30}?)[\\s.!]*$`,
].map(form => writtenSo(form))
const FORMS = [
  // what stands behind a colon or a comma is all that is to be done
  `^(?:${NEW}+${TASK}${ORDER}?|${TASK}${ORDER}|${TASK}(?=:))\\s*[:,]?\\s*${WHO}(?:${FOR}\\s*[:,]| ?(?:ke|কে))\\s*(?<what>\\S.+)$`,
  `^(?:${NEW}+${TASK}${ORDER}?|${TASK}${ORDER}|${TASK}(?=:))\\s*[:,]?\\s*${WHO}(?<jonno>${FOR}) (?<what>\\S.+)$`,
  `^${NEW}*${TASK}${ORDER}?\\s*:\\s*(?<what>\\S.*?)\\s*[,;]\\s*${WHO}${FOR}[\\s.!।]*$`,
  // "Rubel er jonno ekta kaj add koro, …", "Farhana ke ekta kaj dao je …"
  `^${WHO}(?:${FOR}| ?(?:ke|কে)) ${NEW}*${TASK}${ORDER}?(?:\\s*[:,]| (?:je|যে)(?= ))\\s*(?<what>\\S.+)$`,
  // "eta renew korar kaj ta Farhana ke den, 10 january er moddhe", said of a licence
  GIVEN,
  // "budget er draft bananor ekta task dao Rafiqul ke, 7 tarikher moddhe", wherever he stands
  `^${TO_DO}(?:r|র) ${NEW}+${TASK}${ORDER} ${TO_WHOM}${BY}`,
  `^${TO_DO}(?:r|র) ${NEW}+${TASK} ${TO_WHOM}${ORDER}${BY}`,
  `^${TO_WHOM} ${TO_DO}(?:r|র) ${NEW}+${TASK}(?:${ORDER}|(?=: ))${BY}`,
].map(form => writtenSo(form))

const ONLY_GETS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:kin|khuj|khu?nj|khoj|gift|upohar|cake|replacement|bodli|কিন|খুঁজ|খোঁজ|উপহার|গিফট|কেক|বদলি)',
)

/*
 * Rewrites a sentence about a record named by its key into a plain order such as “give … to …” or
 * “make … due …”, dropping the reason behind it. asKeyedWish first tries the text as a list of
 * records with their states, then the sentence forms in order, and returns it as typed if neither
 * fits.
 */
import { CODE } from './record-codes'
import { writtenSo } from './written-so'

const KEY = `(?<key>${CODE})(?: ?(?:ta|ti|টা|টি))?`
/**
 * One or two words. The lookaheads keep “it” or “hold” from passing for a name, and leave “korbe”
 * to the form: in “mer-8 priya korbe” only “priya” is taken.
 */
const WHO =
  '(?<who>(?!(?:it|this|that|them|the|my|on|in|for|done|review|progress|hold)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]{2,20}(?: (?!(?:ta|er|ke|korbe)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]{2,20})?)'
const DAY =
  '(?<day>(?:next |this )?(?:(?:mon|tues|wednes|thurs|fri|satur|sun)day|tomorrow|today)|(?:the )?\\d{1,2}(?:st|nd|rd|th)|\\d{1,2} \\p{L}{3,9})'
const DATE = '(?<date>[\\d০-৯]{1,2})(?: ?(?:tarikh|তারিখ))?'
/** Why stands behind it, and is no second wish. */
const REASON =
  '(?:\\s*[,;–-]\\s*| (?=(?:because|as|since|coz|karon|কারণ) ))(?!\\s|(?:and|then|but|also|not|ar|আর|tell|ask|make|move|give|mark|add|remind|write|set|due|by)(?![\\p{L}\\p{M}]))[^:?]{3,80}$'
const WHY = `(?:[\\s.!।]*$|${REASON})`
const FIRST = '^(?:(?:please|pls|can you|ok|and) )*'

/**
 * The first form that fits wins. Plain “give … to …” needs a reason behind it, so without one it
 * stays as typed, while “back to” is rewritten either way.
 */
const FORMS = [
  `${FIRST}(?:make|set|put|move) ${KEY} (?:to |for |on )?${DAY}${WHY}`,
  `${FIRST}(?:put|place|keep) ${KEY} (?:under|with) ${WHO}${WHY}`,
  `${FIRST}(?:give|hand|pass|assign|move|transfer) ${KEY} (?:back |over )?to ${WHO}${REASON}`,
  `${FIRST}(?:give|hand|pass|assign) ${KEY} back to ${WHO}${WHY}`,
  `${FIRST}let ${WHO} (?:take|do|have|handle|finish) ${KEY}${WHY}`,
  `${FIRST}${KEY} (?:[\\p{L}\\p{M}]+ ?(?:er|r|এর|ের|র) (?:bodole|jaygay|বদলে|জায়গায়) )?${WHO} (?:korbe|korben|dekhbe|dekhben|nibe|niben|করবেন?|দেখবেন?|নিবেন?)(?:[,;]? [\\p{L}\\p{M}]+ (?:na|noy|না|নয়))?[\\s.!।]*$`,
  `${FIRST}${KEY} ?(?:e?r|এর|ের|র) (?:tarikh|date|deadline|due date|তারিখ|ডেট|ডেডলাইন) ${DATE} (?:(?:kore|করে) )?(?:k[ou]r(?:o|en|un)|d(?:ao|en|in)|কর(?:ো|েন|ুন)|দ(?:াও|েন|িন))${WHY}`,
].map(form => writtenSo(form))

/** "Give MER-9 back to Imran, I'm on leave next week": who takes what is named by its key, or by when it is due. */
export const KEYED = new RegExp(`^(?=.*${CODE}).{5,200}$`, 'isu')

export function asKeyedWish(typed: string) {
  const each = eachStanding(typed)
  if (each) return each
  const { key, who, day, date } = FORMS.map(form => form.exec(typed)?.groups).find(Boolean) ?? {}
  if (key && who) return `give ${key} to ${who}`
  return key && (day || date) ? `make ${key} due ${day ?? `${date} tarikh`}` : typed
}

/** "MER-5 done, MER-9 on hold": each of them is a wish. */
function eachStanding(typed: string) {
  const found = typed
    .replace(/[\s.!।]+$/u, '')
    .split(/\s*[,;.।]\s*(?:and |ar |আর )?|\s(?:and|ar|আর)\s/iu)
    .map(part => STANDS.exec(part.trim())?.groups)
  // One part that names no state spoils the list: “mer-9 on hold, the mill is closed” gives two
  // parts, the second unmatched, so nothing is marked. A single part is no list either.
  return found.length > 1 && found.every(Boolean)
    ? found.map(one => `mark ${one?.key} ${one?.stands}`).join(', ')
    : undefined
}
const STANDS = writtenSo(
  `^${KEY} (?:is )?(?:now )?(?<stands>done|finished|completed?|in progress|started|on hold|blocked|waiting|cancell?ed|sh?esh|শেষ)$`,
)

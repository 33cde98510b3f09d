import { MONTH_ABBR } from '../../../../model/dates'
import type { Request } from './read-request'
import { asks, denies, type Word } from './read-words'
import { isAmong, type Span } from './spans'
import { writtenSo } from './written-so'

/**
 * Whether what stands before a word leaves a sentence a wish to have it done. "Karim wanted to", "never" or "I had to" turn it
 * around, as does whatever else isn't known here.
 */
export function isWishFrom({ words, days }: Request, first: Word) {
  const before = words.slice(0, words.indexOf(first)).filter(word => !isAmong(days, word))
  return LEADS_TO_WISH.test(before.map(({ typed }) => `${typed} `).join(''))
}

/**
 * In Bangla what is wanted stands at the end: "rubel er chuti approve koro", "salary certificate lagbe". "Approve kora
 * hoyeche" tells that it was done.
 */
export function isWishAtEnd(
  { words, days }: Request,
  verb: Word,
  { isBangla, taken }: { isBangla: boolean; taken: Span[] },
) {
  const after = words.slice(words.indexOf(verb) + 1).filter(word => !isAmong([...days, ...taken], word))
  // "rubel er bill approve koro", whichever words the skill is asked for with
  if (DO_SO.test(after.map(({ typed }) => typed).join(' '))) return true
  if (!isBangla && !WANTS.test(verb.typed)) return false
  return (
    after.every(({ typed }) => DO_IT.test(typed) || KINDLY.test(typed)) &&
    (!DOING.test(verb.typed) || after.some(({ typed }) => DO_IT.test(typed)))
  )
}

const WANTS = /^(?:chai|lagbe|dorkar|চাই|লাগবে|দরকার)$/
const DO_SO =
  /^(?:kor(?:o|en|un)|করো|করেন|করুন|(?:kore|করে) (?:dao|den|din|দাও|দেন|দিন))(?: (?:please|pls|bhai|vai|apa|sir|ভাই|আপা|স্যার))*$/
/** "kore" alone is no wish, "kore dao" is one */
const DOING = /^(?:kor[aei]|করা|করে|করি)$/
const DO_IT = /^(?:dao|deo|dio|den|din|দাও|দিও|দেন|দিন)$/
const KINDLY = /^(?:please|pls|plz|to|bhai|vai|apa|apu|sir|ভাই|আপা|স্যার|ami|আমি|je|যে)$/

const POLITE =
  'hey|hi|hello|sorry|ok|okay|so|and|then|also|now|vexo|please|pls|plz|kindly|just|really|actually|go ahead and'
const ASKS_FOR_IT = '(?:can|could|would|will) (?:you|u)'
const WANTS_IT = '(?:i|we) (?:would )?(?:want|need|like|wanna)(?: (?:you|u))?(?: to)?'
const LEADS_TO_WISH = new RegExp(
  `^(?:(?:${POLITE}|${ASKS_FOR_IT}|${WANTS_IT}|lets?|i(?: a?m| was)?|we|ami|amar|amake|ekta|আমি|আমার|আমাকে|একটা|give(?: all| some)?(?: of)?(?: my)?|take|make|put|need|an?|the) )*$`,
)

/** "Pay the electricity bill", "fire Rubel": no question about bills or people, whether it can be done here or not. */
export const tellsToChange = (request: Pick<Request, 'text'>) =>
  CHANGES.test(request.text) || tellsToChangeInBangla(request)

export const tellsToChangeInBangla = ({ text }: Pick<Request, 'text'>) =>
  CHANGES_IN_BANGLA.test(text) || WANTS_TO_DO.test(text) || MAKES_IT_THEN.test(text)

/** "Last date 15 january koro sobar jonno", "meeting ta 4 tay koren" */
const MAKES_IT_THEN = writtenSo(
  `(?<![\\p{L}\\p{M}\\d])(?:[\\d০-৯]{1,2} ?(?:${MONTH_ABBR.join('|')}|জানু|ফেব|মার্চ|এপ্রিল|মে|জুন|জুলাই|আগস্ট|সেপ্ট|অক্টো|নভে|ডিসে|tarikh|তারিখ|tay?|টায়)[\\p{L}\\p{M}]*|(?:sh?oni|robi|sh?om|mongol|budh|brihosh?poti|sh?ukro|শনি|রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র)(?:bar|বার)) (?:e |te |এ )?(?:kor(?:o|en|un)|করো|করেন|করুন|(?:kore|করে) (?:dao|den|din|দাও|দেন|দিন))(?! (?:ki|na|কি|না)(?![\\p{L}\\p{M}]))(?![\\p{L}\\p{M}])`,
)

/** "Notun job post dite chai" wants to write one, not to see them. */
const WANTS_TO_DO = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:dite|likhte|pathate|janate|banate|khulte|দিতে|লিখতে|পাঠাতে|জানাতে|বানাতে|খুলতে) (?:chai|চাই)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Tax return joma diye dao"; whoever wants to be shown or told something says so just like that. */
const CHANGES_IN_BANGLA = new RegExp(
  '(?<![\\p{L}\\p{M}])(?!dekh|jan|bujh|bol|দেখ|জান|বুঝ|বল)(?:[a-z]+iye|kore|[\u0980-\u09ff]+িয়ে|করে) (?:dao|daw|den|din|দাও|দেন|দিন)[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

const CHANGES = new RegExp(
  `^(?:(?:${POLITE}|${ASKS_FOR_IT}|${WANTS_IT})[\\s,]+)*(?:pay(?! (?:slip|sheet|roll|raise|rise|scale|grade|day)s?\\b)(?! (?:per|by|in|for|at) (?:departments?|teams?|sections?|months?|grades?|persons?|jobs?)\\b)|transfer|withdraw|send|publish|delete|remove|erase|fire(?! (?:licen[cs]e|safety|drill|training|alarm|extinguisher|certificate|service|doors?|exit))|sack|dismiss|hire|buy|order(?= \\d)|reduce|increase|raise|double|move|cancel|change|reject|decline|refuse|approve|close(?! to\\b)|reopen|invite|schedule|assign|promote|give|put(?! in\\b)|enter|make|create|add|stop|set|update|fix|correct|merge|rename|write(?= (?:him|her|them) ))(?! (?:me|us|of|kor\\w*)\\b)\\s`,
  'i',
)

/** "… unless Karim is back": nobody here can wait for that. What is to be written down may say it. */
export const hasCondition = ({ words, quotes, text }: Request) =>
  words.some(
    word =>
      /^(if|unless|except|jodi|যদি|chara|ছাড়া)$/.test(word.typed) &&
      !isAmong(quotes, word) &&
      !text.slice(0, word.at).includes(':') &&
      !TELLS_THAT.test(text.slice(0, word.at)) &&
      !(TELLS_ALL_THAT.test(text.slice(0, word.at)) && OF_READERS.test(text.slice(word.at))),
  )
/** What somebody is told or has to find out is no condition: "remind me on Sunday to check if the needles came". */
const TELLS_THAT =
  /(?:^|\s)(?:(?:tell|inform|notify|remind|know|notice)\s[^,;.]*\bthat|to (?:check|see|look|find out|ask(?: \p{L}+)?)) $/iu
/** "Post a notice that nobody enters unless they wear a mask": whoever reads it keeps to that. */
const TELLS_ALL_THAT = /(?<=\s)notice that /i
const OF_READERS = /^(?:if|unless) (?:they|you)(?!\p{L})/iu

/** "Give Tanvir leave unless …", "tanvir ke chuti dao na", "kobe …", "… bolechilo": an order by its form, and yet none. */
export const isNoOrder = (request: Request) => isOthersOrOpen(request) || request.words.some(denies)

/** Asked about, on a condition, or what somebody else said: whatever else stands in it, none of that is to be done now. */
export const isOthersOrOpen = (request: Request) =>
  request.isQuestion ||
  hasCondition(request) ||
  SAID_BEFORE.test(request.text) ||
  request.words.some(word => asks(word) && !/^(?:ke|কে)$/.test(word.typed))
const SAID_BEFORE = /(?<![\p{L}\p{M}])(?:bol(?:e?ch?h?|s)[ei]|বলেছ|বলছ)/iu

import { SHORT_WEEKDAY } from '../../../model/weekdays-said'
import { UNMISTAKABLE_MONTH } from '../../assistant'
import { dayAtEnd } from './due-in-message'
import { OF_ANY_BUYER } from './note-to-self'

/**
 * "Robibar bank e jete mone koriye dio", "amake kal sokale mone koriye dio courier er kotha": the day may stand anywhere, and what
 * is left is to be done.
 */
export function reminderInBangla(text: string) {
  const reminds = FOR_ME.test(text) ? REMINDS_ME : REMINDS
  if (!reminds.test(text) || OTHERS.test(text)) return undefined
  const said = text.replace(reminds, ' ').replace(COMMA_LEFT, ' ').replaceAll(TO_ME, ' ')
  // "ektu mone koriye dio kal" doesn't say of what
  return { ...(withDayApart(said) ?? { day: DAY.exec(said)?.[1] }), ...(FOR_ME.test(text) && { who: 'me' }) }
}

/**
 * "১৪ নাম্বার মেশিনের মোটর নষ্ট, একটা কাজ খুলে রাখো", "Notun ekta task dao amake, shombarer moddhe sheet pathate hobe": one half asks for an
 * item, and the other is what stands on it. So it is behind a colon: "task: call the bank".
 */
export function itemBesideWish(text: string) {
  const named = itemInTheirName(text) ?? itemNoted(text)
  if (named) return named
  const { what } = TO_DO_BEFORE.exec(text)?.groups ?? {}
  if (what) return dayAtEnd(what)
  const { mine, by = '' } = AMONG_MY_TASKS.exec(text)?.groups ?? {}
  const [, due] = DAY.exec(by) ?? []
  if (mine && !OF_ITEM.test(mine) && (due || !by))
    return { ...dayAtEnd(mine), ...(due && { day: due }), who: 'me' }
  return undefined
}

/**
 * "Fabric booking er jonno ekta task banao nadia r naam e, 5 tarikh er moddhe", "নতুন কাজ লিখে রাখো, স্যাম্পল পাঠানো, আমার নামে": whose name it gets, and what
 * else says neither that nor that it is a task.
 */
function itemInTheirName(text: string) {
  const [wish = ''] = WISH_INSIDE.exec(text) ?? []
  const parts = wish
    ? text
        .replace(wish, ',')
        .split(/[,;।]|:\s/)
        .flatMap(part => part.trim() || [])
    : []
  const whose = parts.find(part => IN_NAME.test(part))
  const { who = '' } = IN_NAME.exec(whose ?? '')?.groups ?? {}
  const what = parts.filter(part => part !== whose).map(part => part.replace(FOR_IT, ''))
  const said = who && withDayApart(what.join(', '))
  return said ? { ...said, who: /^(?:ama|আমা)$/iu.test(who) ? 'me' : who } : undefined
}

/**
 * "Note rakho 2 no cutter er blade change lagbe", "… blade lagbe, likhe rakho". What was spent or done, or is noted of an item or a lead,
 * is written down elsewhere.
 */
function itemNoted(text: string) {
  const { first, last = first } = NOTED.exec(text)?.groups ?? {}
  const isToDo = last && (STILL_TO_DO.test(last) || OF_ANY_BUYER.test(last))
  return isToDo && !(OF_ITEM.test(last) || KEPT_ELSEWHERE.test(last)) ? dayAtEnd(last) : undefined
}

/** "Sixth floor project e ekta notun task: wiring check, Mizan korbe" */
export function itemInProject(text: string) {
  const said =
    INTO_PROJECT.exec(text) ??
    TO_PROJECT.exec(text) ??
    TO_WHICH.exec(text) ??
    ADDED_THERE.exec(text) ??
    TO_CALLED.exec(text)
  const { there, place = there, project = place, what, title = what } = said?.groups ?? {}
  const { doer, whom = doer, taker = whom, who = taker } = said?.groups ?? {}
  if (!project || !title) return undefined
  const dated = dayAtEnd(title)
  return {
    project,
    ...('day' in dated ? dated : (withDayApart(title) ?? { title })),
    ...(who && { who: who.toLowerCase() === 'me' ? 'me' : who }),
  }
}

function withDayApart(said: string) {
  const [whole = '', day] = DAY.exec(said) ?? []
  const title = said
    .replace(whole, ' ')
    .replaceAll(/\s+/g, ' ')
    // what stood between two commas was the day
    .replaceAll(/(?: ?,)+(?= ?(?:,|$))|^[ ,]+/g, '')
    .replace(THAT, '')
    .trim()
  return title ? { title, ...(day && { day }) } : undefined
}

/** "Mone koriye dio je blade order korte hobe" */
const THAT = /^(?:je|j|যে) (?=.*(?:te|তে) (?:hobe|হবে)[\s.!।]*$)/iu

const inWords = (pattern: string) =>
  new RegExp(`(?<!\\S)(?:${pattern})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')

export const REMIND =
  '(?:(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে করিয়ে) (?:d(?:io|eo|ao|en|iyo|iyen|iben)|দিও|দিয়ো|দাও|দেন|দিন|দিয়েন|দিবেন)|mone kora(?:i?o|iyo|n|i?y?en|ben)|মনে করা(?:ও|ইও|ন|বেন))'
const REMINDS_ME = inWords(REMIND)
/** "Amake robibar mone koriye dio Imran er sathe boshte": he is named, and nobody else is to do it. */
const FOR_ME = inWords(`(?:amake|আমাকে)(?: [^\\s,;।]+){0,4} ${REMIND}|${REMIND} (?:amake|আমাকে)`)
/** At the end, behind it a comma, or before what it is about or what is to be done: "… bolechilo" tells of it. */
const REMINDS = inWords(
  `${REMIND}(?=(?: (?:aa?j|kal|আজ|কাল)(?:ke|কে)?)?[.!।]*$|.* (?:kotha|কথা)[.!।]*$|.*(?:te|তে)(?: (?:hobe|হবে))?[.!।]*$| ?[,:;–-] ?[\\p{L}\\p{M}\\d])`,
)
const COMMA_LEFT = /\s{2,}[,:;–-]\s*|^\s+[,:;–-]\s*/u
/** Whom a notice or a filing waits for is another matter, as is what somebody else said. */
const OTHERS = inWords('sh?obai(?:ke)?|jara|tader(?:ke)?|যারা|bolech?h?en?|সবাইকে|সবাই|তাদের|তাদেরকে|বলেছেন?')
const TO_ME = new RegExp(inWords('amake|ektu|please|pls|আমাকে|একটু|প্লিজ'), 'giu')
const WEEKDAYS = `(?:${SHORT_WEEKDAY})(?:bar|বার)`
const ASKED_ITEM =
  '(?:(?:please|ekta|notun|new|amake|ama(?:de)?r(?: jonno)?|একটা|নতুন|আমাকে|আমা(?:দে)?র(?: জন্য)?) )*(?:task|kaj|to-?do|টাস্ক|কাজ)(?: ?(?:ta|টা))? (?:(?:add|make|create|jog|khule|kore|likhe|baniye|যোগ|খুলে|করে|লিখে|বানিয়ে|অ্যাড) )?(?:dao|den|din|rakh[a-z]+|kor[a-z]+|khol[a-z]*|bana[a-z]+|l[ei]kh[a-z]+|দাও|দেন|দিন|রাখ[^\\s,]*|কর[^\\s,]*|ল[েি]খ[^\\s,]*|খোল[^\\s,]*|বানা[^\\s,]*)'
const WISH_INSIDE = inWords(ASKED_ITEM)
/** "Nadia r naam e", "আমার নামে" */
const IN_NAME = new RegExp(
  '^(?<who>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]+?)??) ?(?:e?r|এর|ের|র) (?:na+m|নাম) ?(?:e|এ|ে)[.!।\\s]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
const FOR_IT = new RegExp(' ?(?:er|r|এর|ের|র) (?:jonn?[eo]|জন্য|জন্যে)$'.normalize('NFKC'), 'iu')
const NOTE =
  '(?:(?:ekta|eta|একটা|এটা) )?(?:note?|likhe|নোট|লিখে)(?: (?:kore|করে))? (?:rakh(?:o|en|un|ben)|রাখ(?:ো|েন|ুন|বেন)?)'
const NOTED = new RegExp(
  `^(?:${NOTE}(?: (?:je|যে))?[\\s,:–-]+(?<first>.{3,}?)|(?<last>.{3,}?)(?<!\\s)\\s*[,;।.–-]\\s*${NOTE})[.!।\\s]*$`.normalize(
    'NFKC',
  ),
  'isu',
)
const STILL_TO_DO = inWords('lagbe|hobe|dorkar|as?h?be|লাগবে|হবে|দরকার|আসবে')
const KEPT_ELSEWHERE =
  /(?:sh?athe|sh?ange|সাথে|সঙ্গে) (?:kotha|কথা)|[\d০-৯] ?(?:tk|taka|টাকা)|৳|chh?uti|leave|ছুটি|overtime|ওভারটাইম/iu
const OF_ITEM = /(?<![\p{L}\p{N}-])[a-z][a-z\d]*-\d{1,9}(?![\p{N}-])/iu
/** "Beton sheet check korar task add koro": what is to be done is a noun there, and keeps its last letter for the task. */
const TO_DO_BEFORE = new RegExp(
  '^(?<what>.{3,200}(?:[aeo]|া|ো))(?:r|র) (?:(?:ekta|notun|একটা|নতুন) )*(?:task|to-?do|reminder|টাস্ক|রিমাইন্ডার)(?: ?(?:ta|টা))? (?:add|create|jog|set|যোগ|অ্যাড|সেট) (?:kor|de|di|da|কর|দ)\\S*(?: d\\S+| দ\\S+)?[.!।\\s]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Thanks, put it on my list" is of what was told. */
const ANSWERS =
  "(?:thank|ok|good|great|nice|fine|sure|perfect|right|yes|alright|i see|got it|that|this|it|th?ik|ac+h+a|dhon+obad|ধন্যবাদ|ঠিক|আচ্ছা|ভালো|এটা|ওটা)(?:s|ay|[’'](?:s|ll))?(?![\\p{L}\\p{M}])"
/** "Compressor er service er kaj ta amar task e add koro, shonibar er moddhe shesh korte hobe": what it is stands before whose list. */
const AMONG_MY_TASKS = new RegExp(
  `^(?!${ANSWERS}|(?:[eo]i|sh?ei|এই|ওই|সেই) |[^,;।:]*(?:[?]| (?:ki|kina|কি|কিনা)(?![\\p{L}\\p{M}])))(?<mine>[^,;।:]{5,200}?)(?:(?: ?(?:er|এর)|(?<=[\\u0980-\\u09ff])ের|(?<=[ao]|া|ো)(?:r|র)) (?:kaj|কাজ) ?(?:ta|টা)?)? (?:amar|আমার) (?:task|to-?do|kaj|টাস্ক|কাজ)(?:er|ের)?(?: ?(?:list|লিস্ট))? ?(?:e|te|এ|ে|তে) (?:add|jog|অ্যাড|এড|যোগ) (?:kor(?:o|en|un)|kore (?:d|rakh)[a-z]+|কর(?:ো|েন|ুন)|করে (?:দ|রাখ)[^\\s,;।]*)(?:[,;।.] ?(?<by>[^,;।:]{3,40}?)(?: (?:(?:sh?esh|শেষ) )?(?:kor(?:te|a)|করতে|করা) (?:hobe|lagbe|হবে|লাগবে))?)?[.!।\\s]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
const DOER = '(?:, *(?<who>[\\p{L}\\p{M} ]{2,40}?) (?:korbe|korben|করবে|করবেন|does it|will do it))?[.!।]*$'
const INTO_PROJECT = new RegExp(
  `^(?<project>[^,:]{2,80}?) (?:project|প্রকল্প|প্রজেক্ট) ?(?:e|te|ে|এ) (?:(?<whom>[\\p{L}\\p{M}]{2,30}?)(?: ?(?:er|r|এর|ের|র) (?:jonn?[eo]|জন্যে?)| ?(?:ke|কে)) )?(?:(?:ekta|notun|new|একটা|নতুন) )*(?:task|kaj|টাস্ক|কাজ)(?: [^:,]{2,20})?[:,] *(?<title>.{3,}?)${DOER}`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Add a task in the Nordhem project for Imran, send the samples", "… for Imran in the Nordhem project: …" */
const TO_PROJECT = new RegExp(
  `^(?:please )?(?:add|create|make|put) (?:an? )?(?:new )?(?:task|item|to-?do) (?:for (?<whom>\\p{L}+(?: \\p{L}+)?) )?(?:to|in|into|for|on|under) (?:the )?(?<project>[^,:]{2,80}?) project(?: for (?<taker>\\p{L}+(?: \\p{L}+)??))?(?:\\s*[:,]\\s*(?:to )?| to )(?<title>.{3,}?)${DOER}`,
  'iu',
)
/** "Add to the sixth floor project: order 12 fans, by Thursday" */
const TO_WHICH = new RegExp(
  `^(?:please )?(?:add|put) (?:to|in|into|on) (?:the )?(?<place>[^,:]{2,80}? (?:project|order))\\s*:\\s*(?<title>.{3,}?)${DOER}`,
  'iu',
)
/** "Add an item to Nordhem: book the inspector", "nordhem e ekta kaj add koro: …": the skill knows whether a project is called so, or somebody. */
const NO_PROJECT =
  '(?!(?:[^,:]* )?(?:lists?|team|day|\\p{L}{3,6}day|today|tomorrow|aj|kal|me|it|that|this|there|here|list e|আজ|কাল)(?![\\p{L}\\p{M}]))'
const TO_CALLED = new RegExp(
  [
    `^(?:please )?(?:(?:add|create|make|put) (?:an? )?)?(?:new )?(?:task|item|to-?do) (?:to|in|into|under|on) (?:the )?${NO_PROJECT}(?<place>[^,:]{2,40}?)(?: for (?<taker>\\p{L}+(?: \\p{L}+)??))?\\s*:\\s*(?<title>.{3,}?)${DOER}`,
    `^(?![^:]*(?:na+m|নাম) ?(?:e|এ|ে) )${NO_PROJECT}(?<there>[^,:]{2,40}?)(?: (?:e|te|এ|তে)|(?<=[\\u0980-\\u09ff]{3})(?:ে|তে)) (?:ekta|একটা) (?:notun |নতুন )?(?:task|kaj|টাস্ক|কাজ)(?: [^:,]{2,20})?: *(?<what>.{3,}?)(?:, *(?<doer>[\\p{L}\\p{M} ]{2,40}?) (?:korbe|korben|করবে|করবেন))?[.!।]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "Add a task there: …", "okhane ekta task add koro: …": into the project that they speak of */
const ADDED_THERE = new RegExp(
  `^(?:(?:and|also|please|ar|আর) )*(?:(?:add|create|make|put) (?:an? |another )?(?:new )?(?:task|item|to-?do) (?:to |in |into )?(?<there>there|here|it|that|this)|(?<place>(?:ok|sek|ek)hane|[oe]tate|(?:ও|সে|এ)খানে|[ওএ]টাতে) (?:(?:ar |aro |আরও? )?(?:ekta|notun|একটা|নতুন) )+(?:task|kaj|টাস্ক|কাজ)(?: [^:,]{2,20})?)[:,] *(?<title>.{3,}?)${DOER}`.normalize(
    'NFKC',
  ),
  'iu',
)
const DAY = inWords(
  `((?:(?:agami|আগামী) )?(?:${WEEKDAYS}(?:,? [\\d০-৯]{1,2} ?(?:${UNMISTAKABLE_MONTH}|tarikh|তারিখ)(?:er?|ে|ের|র)?(?![\\p{L}\\p{M}]))?|(?:mon|tues|wednes|thurs|fri|satur|sun)day|aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|আজ(?:কে)?|কাল(?:কে)?|পরশু|[\\d০-৯]{1,2} (?:tarikh|তারিখ)(?:e|ে)?)(?: (?:sh?okal|bikal|dupur|rat|সকাল|বিকাল|বিকেল|দুপুর|রাত)(?:e|ে)?(?! ?[\\d০-৯]))?(?:(?: ?(?:er|এর)|ের)? ?(?:ager|por(?:er)?|আগের|পর(?:ের)?) ?(?:din|দিন))?)(?:(?: ?(?:er|এর)|ের)? (?:mod[a-z]+|maj[a-z]+|মধ্যে|মাঝে))?`,
)

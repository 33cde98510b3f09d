import { KINDS_IN_SHORT } from './usual-kinds'

/** "Ashte parbo na", "jaite parum na", "আসতে পারি নাই": as people say it from Sylhet to Khulna */
export const NOT_COMING = [
  '(?:a(?:sh|s)|je|jai)te (?:par[bv]o|parum|parmu|parte?s+h?i|par(?:te)?ch?h?i|parlam|pari) ?(?:na|nai|ni)',
  'a(?:sh|s)(?:[bv]o|um|mu|tes+h?i|tech?h?i) na',
  '(?:আস|যাই|যে)তে পার(?:বো?|ুম|মু|তেছি|তেসি|ছি|লাম|ি) ?(?:না|নাই|নি)',
  'আস(?:বো?|ুম|মু|তেছি|ছি) না',
].join('|')

/** "My mother died, I need Sunday off", "kal chuti lagbe, jor": why somebody is away, beside what they want. */
export const reasonIn = (text: string) => reasonFrom(text, 0)

/** "Put Sumi on leave tomorrow, fever": only behind that, as what stands before may tell whose leave it is. */
export const reasonBehind = (text: string) => reasonFrom(text, 1)

function reasonFrom(text: string, place: number) {
  if (!place && OF_OTHERS.test(text)) return undefined
  const clauses = text
    .split(BETWEEN)
    .map(clause =>
      withoutDay(clause.trim().replace(/^(?:because|karon|কারণ|for(?= (?:my|our|his|her|their) )) /i, '')),
    )
  const reasons = clauses.filter((clause, at) => at >= place && isReason(clause))
  // "sick, pet betha"
  const first = reasons.find(reason => !IS_SICK.test(reason)) ?? reasons[0]
  const isBeside = (clause: string) =>
    clause !== first && [WISH, KIND, IS_SICK].some(beside => beside.test(clause))
  if (!first || !clauses.some(isBeside)) return undefined
  const after = clauses.findIndex((clause, at) => at > clauses.indexOf(first) && !isReason(clause))
  const last = clauses[after < 0 ? clauses.length - 1 : after - 1] ?? ''
  const begins = text.indexOf(first)
  return text.slice(begins, text.indexOf(last, begins) + last.length)
}

/** "Ami aj jor", "kal amar jor", "I have a fever today", "kal meyer school e jete hobe": why, whenever that is */
export function withoutToday(clause: string) {
  const rest = clause.replace(TODAY_BESIDE, '')
  return isIll(rest) || HAS_TO.test(rest) ? rest : clause
}
/** "Shonibar cheler school e jaite hobe", "Sunday is my brother's wedding", "my landlord comes on Monday": the day is said, and why */
function withoutDay(clause: string) {
  const rest = withoutToday(clause).replace(DAY_BESIDE, '')
  return isIll(rest) || HAS_TO.test(rest) || IS_OF_OURS.test(rest) ? rest : clause
}

/** What they will do then, or what there is */
const THEN = '.{2,}(?:b[ou]|hobe|ache|achhe|jonno|ব|বো|হবে|আছে|জন্য)[\\s.!।]*$'
const HAS_TO = new RegExp(
  `^${THEN}|^(?:i(?:'ll| will| have to| need to| must| am going to|'m going to)|my .+ (?:is|has|gets)) .{3,}`.normalize(
    'NFKC',
  ),
  'iu',
)
const TODAY_BESIDE =
  /^(?:(?:ami|amar|আমি|আমার) )?((?:a?aj|(?:agami ?)?ka?l)(?:ke)?|(?:আজ|(?:আগামী ?)?কাল)(?:কে)?|today|tomorrow) |,? (a?aj(?:ke)?|আজ(?:কে)?|today|tomorrow|tmrw)$/iu

/** "Boner biye", "my brother's wedding" */
const IS_OF_OURS = new RegExp(
  "^(?:[\\p{L}\\p{M}]{2,}(?:r|র)|[\\p{L}\\p{M}]{2,} (?:er|এর)|(?:my|our) \\p{L}+['’]s) [\\p{L}\\p{M}]{3,}(?: [\\p{L}\\p{M}]+)?$".normalize(
    'NFKC',
  ),
  'iu',
)

/** "Ami kal oshustho, ashte parbo na", "I am sick tomorrow, can't come": they are away then, unless that is over */
export const dayBeside = (clause = '') =>
  withoutToday(clause) === clause || WAS.test(clause)
    ? undefined
    : TODAY_BESIDE.exec(clause)?.slice(1).find(Boolean)

export const WAS = /(?:chh?il[oa]m?|ছিল\S*)$|(?<!\p{L})(?:was|had)(?!\p{L})/iu

const IS_SICK = /^(?:sick|ill|unwell)$/i

const isReason = (clause: string) =>
  clause.length > 2 &&
  clause.length <= LONGEST &&
  ![KIND, GREETING, GIVE_IT].some(little => little.test(clause)) &&
  (!SAYS_MORE.test(clause) || ILL_SINCE.test(clause))

const LONGEST = 80
const MONTH = '(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*'
/** "Robibar theke 3 din basay jabo", "my exam is on 5 January" */
export const NAMES_DAYS = new RegExp(
  [
    '\\S(?:bar|বার)(?![\\p{L}\\p{M}])',
    `(?<![\\p{L}\\p{M}])(?:${[
      'theke|থেকে|aj|ajke|আজ|আজকে|(?:agami)?kal(?:ke)?|(?:আগামী)?কাল(?:কে)?|porshu|পরশু|tarikh|তারিখ|sh?optah?o?|সপ্তাহ',
      '(?:to|sun|mon|tues|wednes|thurs|fri|satur)day|tomorrow|tmrw|tmr|(?:this|next) week',
      // “mon kharap” is a reason
      'sat|sun|tue|wed|thu|fri|mon(?=[\\s,.!]*$)',
      `\\d{1,2}(?:st|nd|rd|th)|\\d{1,2} ${MONTH}|${MONTH} \\d{1,2}`,
    ].join('|')})(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const ONE_DAY = `(?:(?:next |this |agami |ei |আগামী |এই )?(?:(?:sun|mon|tues|wednes|thurs|fri|satur)day|(?:robi|sh?om|mong[ao]l|bud?h|b[ri]*h[ao]?sh?poti|sh?ukro?|sh?oni)bar|(?:রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র|শনি)বার)(?:e|ে)?|(?:the )?\\d{1,2}(?:st|nd|rd|th)?(?: (?:of )?${MONTH}| (?:tarikh|তারিখ)(?:e|ে)?)?|${MONTH} \\d{1,2}|[০-৯]{1,2} (?:তারিখে?|[\\p{L}\\p{M}]+))`
const SOME_DAY = `${ONE_DAY}(?: ?(?:to|until|till|theke|থেকে|-|–) ?${ONE_DAY})?`
/** In front of what there is, or behind it */
const DAY_BESIDE = new RegExp(
  `^(?:(?:i|ami|আমি) )?(?:on )?${SOME_DAY}(?: (?:is|its|it['’]s))? (?=\\S+ \\S)|(?<=\\S \\S+) (?:on |from )?${SOME_DAY}$`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * "Kalke ashte parbo na bacchar jor", "I can't come tomorrow my son has fever": nobody types a comma there. In Bangla, whatever stands
 * behind the verb is said apart, but for the days and the place.
 */
export const NEXT_CLAUSE = new RegExp(
  [
    `(?<=${NOT_COMING})\\s(?![^,;.।?!]*(?:${NAMES_DAYS.source}))(?!(?:mone|kaj|office|factory|karkhana|ki|মনে|কাজ|অফিস|ফ্যাক্টরি|কারখানা|কি)[\\p{L}\\p{M}]*(?:\\s|$))(?=\\S)`,
    "(?<=(?:can'?t|cannot|won'?t|not) (?:come|make it)(?: [^,;.?!]{1,40})?)(?<! (?:because|as|since|coz|cuz|cause|and|but|so))\\s(?=(?:my|our) \\S+ (?:is|has|got|had|was|died) |i(?:'m| am|'ve| have| got) )",
    // "I'm sick and can't come"
    "\\s(?:and|so|n)\\s(?=(?:i )?(?:can'?t|cannot|won'?t) (?:come|make it))",
    // "… bacchar jor chuti lagbe"
    `(?<=(?:jw?or|[ao]sh?ustho|b[aey]*tha|kharap|জ্বর|অসুস্থ|ব্যথা|খারাপ))\\s(?=(?:(?:aa?j|kal|আজ|কাল)(?:ke|কে)? )?(?:(?:chh?uti|ছুটি)(?![\\p{L}\\p{M}])|${NOT_COMING}))`,
  ]
    .join('|')
    .normalize('NFKC'),
  'giu',
)

/** "… chuti lagbe meyer school e vorti", "… ছুটি লাগবে বোনের বিয়ে": whose school or wedding it is, unless that tells the days */
const WHOSE = `(?![^,;.।?!]*(?:${NAMES_DAYS.source}))(?!(?:din|দিন|স্যার))[\\p{L}\\p{M}]{2,}(?:[aeiu]r|ের|র) [\\p{L}\\p{M}]`

/** "… chuti lagbe baccha oshustho" */
const WHO_IS_ILL = `(?![^,;.।?!]*(?:${NAMES_DAYS.source}))(?:[\\p{L}\\p{M}]+ ){1,3}(?:jw?or|[ao]sh?ustho|b[aey]*tha|kharap|জ্বর|অসুস্থ|ব্যথা|খারাপ)[\\s.!।]*$`

const FOR_WHAT = '[\\p{L}\\p{M}]+(?:r|র) [\\p{L}\\p{M}]{3,}(?:r|র) (?:jonn?o|জন্য)(?![\\p{L}\\p{M}])'

const BETWEEN = new RegExp(
  [
    // "bank e jete hobe oi din chuti dao"
    '\\s(?=(?:oi|[sh]h?ei|ওই|ঐ|সেই) (?:din|দিন))',
    // "leave 14 to 16 feb going to my village"
    `\\s(?=(?:going (?:to|home|back|out)|visiting|attending|travell?ing|getting married|moving house)(?!\\p{L}))(?<=(?:\\d(?:st|nd|rd|th)?|day|tomorrow| ${MONTH})\\s)`,
    '[,;.।\\n]+|\\s(?:[-–]|so|tai|তাই|and(?= (?:i )?(?:need|want|can|won)))\\s',
    // "… from 14 February for his sister's wedding", "… 14 tarikh theke boner biyer jonno"
    '\\s(?=for (?:my|our|his|her|their) \\p{L})',
    `\\s(?=${FOR_WHAT})|(?<=\\s${FOR_WHAT})\\s`,
    // "chuti lagbe bari jabo": what they will do then, or what there is
    `(?<=(?:chuti|ছুটি|leave|লিভ) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার))\\s(?=${THEN}|${WHOSE}|${WHO_IS_ILL})`,
    NEXT_CLAUSE.source,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const WISH = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:off|leave|stay (?:at )?home|(?<!(?:that|same) )day|chuti|ছুটি|lagbe|chai|dorkar|লাগবে|চাই|দরকার|(?:can'?t|won'?t|cannot|not) (?:come|make it)|${NOT_COMING})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** When it is, how long, or something else that they want */
const SAYS_MORE = new RegExp(
  [
    WISH.source,
    NAMES_DAYS.source,
    '^(?:how|what|when|where|who|why|which|can|could|is|do|does|ki|kobe|koto|কি|কী|কবে|কত) ',
    '[\\d০-৯?]|(?<!\\p{L})(?:half|hap|haf|ordhek)(?!\\p{L})|আধা|অর্ধেক|হাফ|morning|noon|sh?okal|সকাল|bik[ae]l|dupur|বিকাল|বিকেল|দুপুর',
    '(?<![\\p{L}\\p{M}])(?:thank|please|pls|plz|if |only|and |ar |আর |(?:tell|ask|inform|message|remind|let|bolo|বলো) |said|told|bol(?:se|echh?e)|বল(?:ছে|েছে))',
  ].join('|'),
  'iu',
)

/** "Kal theke jor", "I have a fever since Monday": that isn't when they want to be away */
const ILL_SINCE = new RegExp(
  '^(?!.*(?:leave|chuti|ছুটি)).*(?:(?:theke|থেকে|dhore|ধরে) (?:\\S+ ){0,2}?(?:[ao]sh?ustho|jw?or|sick|অসুস্থ|জ্বর)|(?:sick|ill|unwell|fever|ache|pain) since )'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "…, unpaid" */
const KIND = new RegExp(
  `^(?:${Object.entries(KINDS_IN_SHORT)
    .flat(2)
    .flatMap(kind => [kind, kind.replace(/^(?!sick)(.*) leave$/, '$1')])
    .join('|')})$`.normalize('NFKC'),
  'iu',
)

/** "Sir, …" */
const GREETING =
  /^(?:(?:sir|madam|boss|vexo|hi|hey|hello|dear|sorry|ok|salam|as+alamu?|[ao]laikum|bh?ai|vai|apa|স্যার|ভাই|আপা) ?)+$/iu

/** "…, diye dao", "…, den sir", "…, enter it", "…, say no": that is the wish once more, and not why. */
const GIVE_IT = new RegExp(
  [
    '^(?:(?:ektu|eta|ota|take|oke|unake|amake|tahole|taile|doya kore|একটু|এটা|ওটা|তাকে|ওকে|উনাকে|আমাকে|তাহলে|দয়া করে|so|just|kindly) )*(?:',
    '(?:(?:diye|entry|likhe|add|book|record|approve|pass|monjur|kore|দিয়ে|এন্ট্রি|লিখে|অ্যাড|বুক|রেকর্ড|অ্যাপ্রুভ|পাস|মঞ্জুর|করে) )*',
    '(?:d(?:ao|aw|eo|io|en|in|iyen|ien|iben|iyo)|kor(?:o|en|un|ben)|দাও|দিও|দেন|দিন|দিয়েন|দিবেন|দিয়ো|করো|কর|করেন|করুন|করবেন)(?: (?:na|না|to|তো))?',
    '|say (?:no|yes)|(?:decline|reject|refuse)(?: (?:it|that|this))?',
    '|(?:give|enter|add|put|book|record|note|file|log|arrange|do|approve|grant)(?: (?:it|that|this|him|her|me|them))?(?: (?:in|down|now|that|it))?(?: (?:as|under) (?:an? )?(?:\\p{L}+ ?){1,3})?',
    ')(?: (?:sir|madam|boss|vexo|bh?ai|vai|apa|apu|স্যার|ম্যাডাম|ভাই|আপা))?[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Rokeya is sick, need leave tomorrow" is no wish of one's own. */
const OF_OTHERS = /^(?!.*\b(?:i|ami|amar)\b)(?!(?:my|our|the|his|her|it|there) )[\p{L}.]+ (?:is|has|was) /iu

/** Somebody who is ill themselves */
export const isIll = (reason: string) => ILL.test(reason)

/** "Biye ache" is that there is a wedding. */
const BODY = '(?:head|tooth|stomach|belly|tummy|back|ear|neck|chest|leg|body|throat)'

const ILL = new RegExp(
  [
    '^(?:.* (?:theke|থেকে|dhore|ধরে) )?',
    "(?:(?:amar|ami|i(?:'?m| am|'ve| have)?(?: got| feel(?:ing)?)?|having|feeling|my|আমার|আমি) )?(?:(?:an?|bad|high|very|onek|khub|অনেক|খুব) )*",
    '(?:jw?or|[ao]sh?ustho|sick|ill(?!\\p{L})|unwell|fever|flu|জ্বর|অসুস্থ|diarrh?o?ea|vomiting|bomi|food poisoning|ডায়রিয়া|বমি',
    '|(?:matha|মাথা) (?:ghur|ঘুর)|(?:pet|পেট) (?:kharap|খারাপ)',
    '|(?:sh?oril?r?|শরীর)(?:ta|টা)? (?:ta )?(?:(?:onek|khub|ekdom|অনেক|খুব|একদম) )?(?:kharap|(?:bh?alo|valo) (?:na|nai|lagche na)|খারাপ|ভালো? (?:না|নাই|নেই|লাগছে না))|not feeling well',
    `|\\S+ ?(?:(?:onek|khub|অনেক|খুব) )?(?:b[aey]*tha|ব্যা?থা|pain|hurts)|${BODY} ?ache)`,
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

import { comparable } from '../reading/read-words'

/** Whether somebody takes back what they said, rather than answering. */
export const isCorrection = (text: string) => rightIn(comparable(text)) !== ''

/** What is right, of a text that begins with what isn't. */
export function rightIn(text: string) {
  const rest = text.replace(STARRED, '').replace(NOT_THAT, '')
  const right = (rest === text ? rest : rest.replace(WAS_FOR, '').replace(IS_ENOUGH, ''))
    .replace(INSTEAD_OF, '')
    .replace(WHY_THEN, '')
    .replace(AWAY_THEN, '')
    .replace(AWAY_ON_DATE, '')
    .replace(NOT_THAT_DAY, '')
    .replace(NOT_OTHER, '$1')
    .replace(BACK_TO, '')
    .replace(SORRY_BEHIND, '$1')
    .replace(THEN_IS_FINE, '$1')
    .replace(I_MEAN_THEM, '$1')
  return right === text ? '' : right.trim()
}

/** "Wait, who else is off that day?" asks before they decide, and corrects nothing; nor is "thik ache, …" a part of what they want. */
export const withoutPause = (text: string) => text.replace(BEFORE_QUESTION, '').replace(AGREES_FIRST, '')
const AGREES_FIRST = new RegExp(
  '^\\s*(?:(?:ok(?:ay)?(?=[,.!])|ac?c?h?ha|thik (?:ach?h?e|ase)|আচ্ছা|ঠিক আছে|ওকে(?=[,।]))[\\s,.!।]+)+(?=\\S+\\s+\\S)'.normalize(
    'NFKC',
  ),
  'iu',
)

const BEFORE_QUESTION =
  /^\s*(?:(?:wait|hold on|one (?:sec|second|minute|moment)|ek ?min(?:ute?)?|da[rn]r?ao|দাঁড়াও|এক মিনিট)[\s,.!…]+)+(?=(?:who\p{L}*|when|where|which|why|(?:what|how)(?! about)|is|are|does|did|ke|ki|kar|kobe|koto|koyjon|কে|কি|কী|কার|কবে|কত)(?:['’]?s)?(?![\p{L}\p{M}]))/iu

/** "No wait", and nothing more */
export const saysOnlyNo = (text: string) => text.replace(NOT_THAT, '') === ''

/** "Wrong person, it was for Hasina" */
const WAS_FOR = /^(?:(?:that|this|it) )?was (?:meant |only )?for /i

/** "No, until Monday is enough", "na, sombar porjonto dile hobe" */
const IS_ENOUGH = new RegExp(
  "(?<=[^\\s,])[\\s,]+(?:(?:(?:is|['’]s|will be) (?:enough|fine|ok(?:ay)?|better|good)|will do|would do)|(?:di|ho|ni|pai)le?i? (?:hobe|cholbe|hoy|hoibo)|(?:দি|হ|নি|পে)লেই? (?:হবে|চলবে|হয়))[\\s.!।]*$".normalize(
    'NFKC',
  ),
  'iu',
)

/** What people say who made a slip, before what is right or behind it */
export const OOPS = 'so?r+y|sorr?i|oops|ops|actually|i mean(?:t)?|সরি'

const NOT_THAT = new RegExp(
  `^(?:(?:${[
    `no+|nope|na+h?(?: thak| থাক)?|না(?: থাক)?|wait|${OOPS}`,
    "(?:make|change) (?:it|that)(?: to)?|(?:that(?: was|'s) )?(?:the )?wrong (?:one|person|man|name)|my (?:mistake|bad)",
    '(?:[bv]h?ul|ভুল) (?:manush|lok|jon|hoise|hoiche|hoyeche|মানুষ|লোক|জন|হয়েছে|হইছে)(?=[,.!])',
    '(?:wrong|[bv]h?ul|ভুল)(?=[,!])',
    // "na bolo 11 tay"
    '(?<=[\\s,])(?:bol(?:o|en|un)|বল(?:ো|েন|ুন))(?= [\\d০-৯])',
    // "bhul 5.30", "vul hoise, sonibar", but "bhul attendance thik koro" is a wish
    '(?:[bv]h?ul|ভুল)(?: (?:hoise|hoiche|hoyeche|hoye ge[cs]h?e|হয়েছে|হইছে|হয়ে গেছে))?(?=[\\s,.!]+[\\d০-৯]|[,.!] *\\S+[\\s.!।]*$|\\s+\\S+(?:bar|বার)[\\s.!।]*$)',
  ].join('|')})(?:[\\s,.!]+|$))+`.normalize('NFKC'),
  'iu',
)
/** "5:30*", "*sat", as people put right what they typed */
const STARRED = /^\*\s?(?=[^*\n]{1,40}$)|(?<=^[^*\n]{1,40})\*\s*$/u
/** "not today, tomorrow", or "ajke na, kalke" */
const INSTEAD_OF =
  /^(?:not [^,.;]{1,40}(?:[,.;]| but )|(?:[^\s,.;]{1,20} ){1,2}(?:(?:e?r |এর |ের |র )?(?:ta|টা) )?(?:na|noy|না|নয়)[,.;\s])\s*/iu
const DAY = '(?:to?mo?r+o?w|tmrw|tmr|today|(?:mon|tues?|wed(?:nes)?|thu(?:rs)?|fri|sat(?:ur)?|sun)(?:day)?)'
/** "Sorry saturday, tomorrow is friday", "na shonibar, kal to shukrobar": why it is another day names none that is meant. */
const WHY_THEN = new RegExp(
  `(?<=^(?:on )?(?:${DAY}|[\\p{L}\\p{M}]{1,12}(?:bar|বার)))\\s*[,;.!।–-]+\\s*(?:(?:because|cause|as|since|karon|কারণ) )?(?:${DAY}|(?:aa?j|kal|আজ|কাল)(?:ke|কে)?)(?: (?:is|to|তো)|['’]?s)? (?:(?:an?|the|our) )?(?:${DAY}|[\\p{L}\\p{M}]+(?:bar|বার)|off|closed|(?:public )?holiday|weekend|chh?uti|bondho|ছুটি|বন্ধ)[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Monday, she's away sunday" */
const AWAY_THEN = new RegExp(
  `(?<=^(?:on )?(?:${DAY}|[\\p{L}\\p{M}]{1,12}(?:bar|বার)))\\s*[,;.!।–-]+\\s*(?:(?:because|cause|as|since) )?\\p{L}+(?:['’](?:s|m|re)| is| am| are) (?:away|off|busy|out|closed|on leave|travell?ing|not (?:in|here|there|free|available))(?: (?:on )?(?:${DAY}|then|that day))?[\\s.!]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "The 24th, I'm away on the 25th", "24 tarikh koro, 25 e ami thakbo na", "sombar koro, robibar ami nai" */
const AWAY_ON_DATE = new RegExp(
  [
    "(?<=^(?:on )?(?:the )?\\d{1,2}(?:st|nd|rd|th)?)\\s*[,;.!–-]+\\s*(?:(?:because|cause|as|since) )?\\p{L}+(?:['’](?:s|m|re)| is| am| are) (?:away|off|busy|out|closed|on leave|travell?ing|not (?:in|here|there|free|available))(?: (?:on )?[^\\s,.]+(?: \\S+)?)?[\\s.!]*$",
    `(?<=[\\p{L}\\p{M}\\d০-৯])(?: (?:kor(?:o|en|un)|কর(?:ো|েন|ুন)))?\\s*[,;.!।–-]+\\s*(?:(?:karon|কারণ) )?(?:[\\d০-৯]{1,2}(?: ?(?:tarikh|তারিখ))?|[\\p{L}\\p{M}]{1,12}(?:bar|বার)|(?:aa?j|kal|আজ|কাল))(?:ke|কে)?(?: ?(?:e|te|ে|তে|এ))? (?:(?:ami|amra|আমি|আমরা) )?(?:(?:thakb|parb|ashb|থাকব|পারব|আসব)(?:o|ো)? (?:na|না)|nai|নাই|নেই)[\\s.!।]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "Not tmrw sat" */
const NOT_THAT_DAY = new RegExp(`^not ${DAY} (?=(?:on )?${DAY}[\\s.!]*$)`, 'i')
/** "No, back to Nusrat" */
const BACK_TO = /^(?:(?:give|hand|move) (?:it|that) )?back (?=to \p{L})/iu
/** "580 not 850", "line 4 not 3", "7ta 45, 8ta na" */
const NOT_OTHER =
  /^((?:at |\p{L}{2,12} )?[\d০-৯][^,;]{0,12}?),? (?:(?:not|instead of) (?:at |\p{L}{2,12} )?[\d০-৯]\S*(?: ?[ap]m)?|[\d০-৯]\S* (?:na|noy|না|নয়))[\s.!।]*$/iu
/** "6 sorry", "6 tay, sorry", "01711000001 sry", "sat sorry" */
const SORRY_BEHIND = new RegExp(
  `^((?:at )?(?:[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?(?: ?(?:[ap]\\.?m|t[ae]y?|টায়))?|[\\d০-৯+][\\d০-৯.,-]*|${DAY}|\\p{L}+bar|[\\p{L}\\p{M}]+বার))[\\s,.]+(?:${OOPS})[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Moriom i mean" */
const I_MEAN_THEM = /^(\p{L}{3,}(?: \p{L}{3,})?),? i mean(?:t)?[\s.!]*$/iu
/** "Saturday morning is fine actually": in place of the day that stands there */
const THEN_IS_FINE = new RegExp(
  `^((?:on |by )?${DAY}(?: (?:morning|noon|afternoon|evening))?)(?: is|['’]s| will be| would be) (?:fine|ok(?:ay)?|enough|good enough|better)(?: (?:actually|for me|instead|too|as well))*[\\s.!]*$`,
  'iu',
)

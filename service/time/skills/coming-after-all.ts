/** "Kal", "on Sunday", "12 tarikh er" */
const DAY = `(?:${[
  '(?:the day after )?tomorrow|today|(?:on )?(?:sun|mon|tues|wednes|thurs|fri|satur)day',
  '(?:aa?j|ka?l|porshu)(?:ke|ker)?|(?:আজ|কাল|পরশু)(?:কে|কের)?|\\p{L}{3,}bar(?:er?)?|[\\p{L}\\p{M}]{2,}বার(?:ে|ের)?',
  '(?:on )?(?:the )?[\\d০-৯]{1,2}(?:st|nd|rd|th|(?: ?(?:tarikh|তারিখ)(?:er?|ে|ের)?)| \\p{L}{3,9}(?=[ ,.]|$))',
].join('|')})(?![\\p{L}\\p{M}])`
const inText = (form: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}])(?:${form})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')
const NAMED = inText(DAY)

const COMING = inText(
  "i(?:'m| am|'ll| will|'ll be| will be| can)? (?:able to )?(?:come|coming|work|working|be there|be in)|(?:but|and) (?:now )?i can|a(?:sh|s)(?:bo|te par[bv]o)(?! na)|(?:আসবো?|আসতে পারবো?)(?! না)",
)
const SAID_OTHERWISE = inText(
  [
    "i (?:said|told|wrote)\\b.{0,30}(?:can'?t|won'?t|cannot|will not|not be able to) (?:come|make it)",
    '(?:a(?:sh|s)bo|a(?:sh|s)te par[bv]o|আসবো?|আসতে পারবো?) (?:na|না)(?: (?:ta|je))? (?:bol(?:s|chh?|ech?h?)i?[a-z]*|বল(?:সি|ছি|েছি)[\\p{L}\\p{M}]*)',
    '(?:chh?uti|ছুটি) (?:ch[ae][iy]e?|চাই|চেয়ে)(?:s|chh?|ছ|স)(?:i|ি)?(?:lam|লাম)',
  ].join('|'),
)
const DROPPED = inText('bad|batil|cancel|forget|ignore|lagbe na|বাদ|বাতিল|ক্যান্সেল|লাগবে না')
const NOT_NEEDED = inText(
  "(?:chh?uti|ছুটি)(?: ?ta|টা)? (?:ar |আর )?(?:lagbe na|dorkar n(?:ai|ei)|chai na|লাগবে না|দরকার (?:নাই|নেই)|চাই না)(?: (?:ar|আর))?|(?:do not|don'?t|won'?t) need (?:(?:the|my|any) )?(?:leave|day off)|(?:forget|drop|ignore) (?:about )?my (?:leave|day off)",
)
const AFTER_ALL = inText('after all')
/** "Actually I can come", "asole ami ashte parbo" */
const THINKS_BETTER = new RegExp(
  '^[^\\p{L}]*(?:actually|ac?tually|asole|আসলে)(?![\\p{L}\\p{M}])'.normalize('NFKC'),
  'iu',
)
/** Who was ill isn't any more. */
const WELL_AGAIN = inText(
  [
    "i(?:'m| am| feel|'m feeling| am feeling) (?:(?:all|much|a lot|a bit) )?(?:fine|ok|okay|well|better|good|alright|all right)",
    '(?:ek?h[ao]?n |এখন )?(?:[bv]h?alo|sh?ustho|ভালো|সুস্থ) (?:ac?h?h?i|asi|lag(?:c?h?h?e|tese|se)|ho(?:ye|ia) ge\\S+|আছি|লাগ(?:ছে|তেছে|তাছে)|হয়ে গে[\\p{L}\\p{M}]+)',
  ].join('|'),
)
const OTHERWISE = inText("who|when|why|if|jodi|যদি|ke|কে|tell|bolo|বলো|can'?t come after all|late|deri|দেরি")

/** That is for their manager to know. */
const AT_HOUR = inText('at [\\d০-৯]{1,2}|[\\d০-৯:.]+ ?(?:[ap]m|tay?|টায়)')

/** "Kal amar chuti lagbe na"; without a day, nobody knows which */
const ONLY_NOT_NEEDED = new RegExp(
  `^(?:(?:ami|amar|আমি|আমার|i|${DAY}) ?)*${NOT_NEEDED.source}(?: ?${DAY})?[\\s.!।]*$`.normalize('NFKC'),
  'iu',
)

/** "না থাক, ছুটিটা বাতিল করো", "no, cancel my leave": the “no” is about the leave, and forbids nothing */
const NO_CANCEL_IT = new RegExp(
  [
    '^(?:(?:no|na+h?|thak|না|থাক)[\\s,.।]+)+(?:(?:please )?(?:cancel|withdraw) (?:my|the) (?:leave|day off)',
    '|(?:(?:amar|ei|আমার|এই) )*(?:chh?uti|leave|ছুটি) ?(?:ta|টা)? (?:batil|cancel|বাতিল|ক্যান্সেল) (?:kore |করে )?(?:kor(?:o|en|un)|d(?:ao|en|in)|কর(?:ো|েন|ুন)|দ(?:াও|েন|িন)))[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Kal ashbo na bolchilam, ekhon ashte parbo", "I'm coming tomorrow after all": whoever says so needs their leave no more. */
export function comingAfterAll(text: string): { when?: string } | undefined {
  const [when] = NAMED.exec(text) ?? []
  const isComing = COMING.test(text.replace(SAID_OTHERWISE, ''))
  const isSaid =
    (SAID_OTHERWISE.test(text) && (isComing || DROPPED.test(text))) ||
    (isComing &&
      [AFTER_ALL, NOT_NEEDED, THINKS_BETTER, WELL_AGAIN].some(said => said.test(text)) &&
      !AT_HOUR.test(text)) ||
    (when && ONLY_NOT_NEEDED.test(text)) ||
    NO_CANCEL_IT.test(text)
  if (!isSaid || text.includes('?') || OTHERWISE.test(text)) return undefined
  return when ? { when } : {}
}

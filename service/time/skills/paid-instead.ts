const said = (words: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')

const LEAVE = said('leaves?|days? off|chh?uti(?:r|gula|gulo)?|ছুটি(?:র|গুলা|গুলো)?')
/** Maternity leave brings pay while it lasts, which is another question. */
const KEPT = said('earned|annual|unused|leftover|left over|remaining|baki|jomano|orjito|বাকি|জমানো|অর্জিত')
const NOT_TAKEN = said(
  "(?:did|do|does|have|has)(?:n['’]?t| not) (?:take|use|taken|used)(?: it| them| all)?|na (?:nile|niye|katale)|bodole|jomle|না (?:নিলে|নিয়ে|কাটালে)|বদলে|জমলে",
)

export const PAID_INSTEAD = said(
  [
    'encash(?:ed|ment|able)?|cash(?:ed)? (?:it |them )?(?:out|in)|(?:paid|pay) (?:it |them )?out',
    '(?:get|got|give|be|any) (?:(?:me|any|some|the|my) )?(?:money|paid|cash|taka) (?:for|instead|if)',
    'cash (?:my|our|their|your|the)|(?:as|into) (?:money|cash)',
    '(?:taka|poysha|টাকা|পয়সা) (?:(?:ki|কি) )?(?:pab[aeo]?|paibo|(?:p[ao]w?|de[oy]?|ne[oy]?)a jay|dibe|debe|dey|পাব|পাবো|পাইব|(?:পাও|দেও|নেও)য়া যায়|দিবে|দেবে|দেয়)',
  ].join('|'),
)

/** "Do I get money for earned leave I didn't take?", "earned chutir taka pabo?" */
export const asksForPayInstead = (text: string) =>
  PAID_INSTEAD.test(text) && LEAVE.test(text) && (KEPT.test(text) || NOT_TAKEN.test(text))

/** "Na nile ki taka pabo?", right after leave was told of */
export const payInsteadNext = (text: string) =>
  PAID_INSTEAD.test(text) && NOT_TAKEN.test(text)
    ? { skill: 'leave_carried', values: { pay: text } }
    : undefined

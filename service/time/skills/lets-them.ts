/** "Does Hasina want Sunday off?", "give it to her", "diye dao": her leave that was just told, which waits for an answer */
export const letsThem = (text: string, who: unknown) =>
  who && LETS_THEM.test(text) ? { skill: 'leave_approve', values: { who } } : undefined

const LETS_THEM = new RegExp(
  `^(?:(?:ok(?:ay)?|yes|fine|so|then|please|pls|thik a[cs]h?e|accha|tah?ole|taile|ঠিক আছে|আচ্ছা|তাহলে)[\\s,]+)*(?:${[
    'give (?:it|that|this) to (?:her|him|them)',
    '(?:give|grant|let) (?:her|him|them)(?: have)? (?:it|that|this|the (?:leave|day|days))',
    '(?:(?:oke|take|ওকে|তাকে) )?(?:(?:eta|ota|chh?uti(?: ?ta)?|এটা|ওটা|ছুটি(?:টা)?) )?(?:diye|দিয়ে) (?:d(?:ao|en|in)|দ(?:াও|েন|িন))',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Is Babul's leave on Monday approved?" (it waits), "who has to approve it?", "ke korbe?" */
export const whoLetsThem = (text: string, who: unknown) =>
  who && WHO_LETS_THEM.test(text) ? { skill: 'leave_approvers', values: { who } } : undefined

const WHO_LETS_THEM = new RegExp(
  `^(?:${[
    "(?:and |so )?(?:who(?:['’]s| is| has| must| can| will| should| still has)?|whose (?:job|turn) is it)(?: (?:to|going to|supposed to))? (?:approves?|grants?|decides?|answers?|says? yes)(?: (?:it|that|this|to it|on it|about it))?",
    '(?:(?:eta|ota|oita|এটা|ওটা) )?(?:ke|কে) (?:(?:approve|monjur|onumodon|এপ্রুভ|মঞ্জুর|অনুমোদন) )?(?:kor(?:be|ben|e|en)|d(?:ibe|iben|ebe|eben)|কর(?:বে|বেন|ে|েন)|দ(?:িবে|িবেন|েবে|েবেন))',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

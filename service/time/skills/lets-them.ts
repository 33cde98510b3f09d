/** "Does Hasina want Sunday off?", "give it to her", "diye dao": her leave that was just told, which waits for an answer */
export const letsThem = (text: string, who: unknown) =>
  who && LETS_THEM.test(text) ? { skill: 'leave_approve', values: { who } } : undefined

const LETS_THEM = new RegExp(
  `^(?:(?:ok(?:ay)?|yes|fine|then|please|pls|thik a[cs]h?e|accha|ঠিক আছে|আচ্ছা)[\\s,]+)*(?:${[
    'give (?:it|that|this) to (?:her|him|them)',
    '(?:give|grant|let) (?:her|him|them)(?: have)? (?:it|that|this|the (?:leave|day|days))',
    '(?:(?:oke|take|ওকে|তাকে) )?(?:(?:eta|ota|chh?uti(?: ?ta)?|এটা|ওটা|ছুটি(?:টা)?) )?(?:diye|দিয়ে) (?:d(?:ao|en|in)|দ(?:াও|েন|িন))',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

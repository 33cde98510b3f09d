import { dayAtEnd, isDayAlone } from './due-in-message'

/**
 * "Note for tomorrow: order needles", "write down that machine 8 is broken", "add to my list: …": what people note for themselves stands
 * on their list. What a customer wants or said is noted on the lead.
 */
export function noteToSelf(text: string) {
  const { then = '', what } = NOTED_THEN.exec(text)?.groups ?? THEN_IN_BANGLA.exec(text)?.groups ?? {}
  if (what && isDayAlone(then)) return { title: what, day: then, who: 'me' }
  const { own, told = '' } = NOTED.exec(text)?.groups ?? {}
  const said = own ?? (OF_CUSTOMER.test(told) && !OF_ANY_BUYER.test(told) ? '' : told)
  return said ? { ...dayAtEnd(said), who: 'me' } : undefined
}

const NOTE = '(?:(?:make|take|write|add|put) )?(?:an? )?(?:quick )?(?:note|reminder)'
const SAID = '[.!।\\s]*$'
const NOTED_THEN = new RegExp(
  `^(?:please |pls )?${NOTE} for (?<then>[^:]{2,30}): *(?<what>\\S.+?)${SAID}`,
  'isu',
)
/** "Kalker note: sui order korte hobe" */
const THEN_IN_BANGLA = new RegExp(
  `^(?<then>[^:]{2,30}?(?:ke|কে)?) ?(?:er|r|এর|ের|র) (?:ekta |একটা )?(?:note?|নোট) ?: *(?<what>\\S.+?)${SAID}`.normalize(
    'NFKC',
  ),
  'isu',
)
const NOTED = new RegExp(
  `^(?:please |pls )?(?:${[
    `(?:${NOTE} (?:to|for) (?:me|my ?self|self)|(?:add|put|write) (?:it |this )?(?:to|on) my (?:to-?do )?(?:list|to-?dos?)): *(?<own>\\S.+?)`,
    `(?:${NOTE}|(?:write|jot|note) (?:it |this )?down)(?:: *| that )(?<told>\\S.+?)`,
  ].join('|')})${SAID}`,
  'isu',
)
const OF_CUSTOMER =
  /(?<!\p{L})(?:wants?|wanted|needs?|says?|said|asks|asked|agreed|likes?|liked|prefers?|interested|ordered|bought|paid|spent|leave|overtime|tk|taka|s?he|they)(?!\p{L})|৳/iu

/** "The buyer wants samples on Monday": no lead is called so. */
export const OF_ANY_BUYER = new RegExp(
  '^(?:(?:the|our|a) )?(?:(?:buyer|customer|client)(?:s|ra)?|(?:বায়ার|ক্রেতা|কাস্টমার|ক্লায়েন্ট)(?:রা)?)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

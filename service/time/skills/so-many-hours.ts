import { numbersSaid } from '../../../model/numbers-said'
import { plural } from '../../../model/words'

const HOURS = '(?:hours?|hrs?|gh[ao]n?ta|ঘণ্টা|ঘন্টা)'
const NUMBER = '[\\d০-৯]{1,3}(?:[.][\\d০-৯])?'

/** "More than 60 hours", "60 ghontar beshi", "৪২ ঘণ্টার কম" */
export const SO_MANY_HOURS = new RegExp(
  [
    `(?<![\\p{L}\\p{M}])(?:more than|over|above|at least|less than|fewer than|under|below) ${NUMBER} ?${HOURS}(?![\\p{L}\\p{M}])`,
    `(?<![\\p{L}\\p{M}\\p{N}])${NUMBER} ?${HOURS} (?:or (?:more|less)|plus)(?!\\p{L})`,
    `(?<![\\p{L}\\p{M}\\p{N}])${NUMBER} ?${HOURS} ?(?:r|er|র|এর)? ?(?:theke |cheye |থেকে |চেয়ে )?(?:besh?i|upore|kom|বেশি|উপরে|কম)(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Who worked more than 60 hours?", "60 ghontar beshi kaj korse keu?": overtime is counted apart, and “I” asks for one's own. */
export const asksWhoWorkedSoLong = (text: string) =>
  SO_MANY_HOURS.test(text) && WHO.test(text) && WORKED.test(text) && !NOT_THOSE.test(text)

const WHO = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:who|anybody|anyone|any ?one|somebody|how many|which|ke|keu|kara|koyjon|kotojon|jon|কে|কেউ|কারা|জন)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
const WORKED = new RegExp('(?<![\\p{L}\\p{M}])(?:work|kaj|কাজ)'.normalize('NFKC'), 'iu')
const NOT_THOSE = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:over ?time|ot|i|my|ami|amar|ওভারটাইম|ওটি|আমি|আমার)(?![\\p{L}\\p{M}])'.normalize('NFKC'),
  'iu',
)

/** Whose minutes are meant by “more than 60 hours”, and those words in English */
export function hoursMeant(typed: string) {
  const hours = numbersSaid(typed)[0]?.value ?? 0
  const isFewer = FEWER.test(typed)
  const isWith = WITH_THOSE.test(typed)
  const than = isWith ? (isFewer ? 'at most' : 'at least') : isFewer ? 'less than' : 'more than'
  return {
    isFewer,
    said: `${than} ${plural(hours, 'hour')}`,
    isMeant: (worked: number) =>
      (isWith && worked === 60 * hours) || (isFewer ? worked < 60 * hours : worked > 60 * hours),
  }
}
const FEWER = new RegExp('less|fewer|under|below|kom|কম'.normalize('NFKC'), 'i')
const WITH_THOSE = /at least|or (?:more|less)|plus/i

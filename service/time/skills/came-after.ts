import { anyOf, WHOLE } from '../../../model/number-words'
import { timeOfDay } from '../../kernel/time-of-day'

const HALF = '(?:half past|sh?a[rd]+h?e|সাড়ে)'
const HOUR = `(?:[\\d০-৯]{1,2}|${anyOf(WHOLE)})`
const CLOCK = '[\\d০-৯]{1,2}[:.][\\d০-৯]{2}'

/** "After 9:30", "after ten", "10 tar pore", "সাড়ে ৯টার পরে", but not "after 5 December" or "2 din por" */
export const CAME_AFTER = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}])(?:${[
    `(?:after|past|later than) (?:${HALF} )?(?:${CLOCK}|${HOUR})(?: ?[ap]\\.?m)?(?=[^\\p{L}\\p{N}]*(?:$| (?:o'?clock|to?day|yesterday|on|in|this|last)(?!\\p{L})))`,
    `(?:${HALF} ?)?(?:${CLOCK}(?: ?(?:er|এর))?|${HOUR} ?(?:tar?|টার?)) (?:pore?|পরে?)(?![\\p{L}\\p{M}])`,
  ].join('|')})`.normalize('NFKC'),
  'iu',
)

/** "After half past nine" is "09:30". */
export function clockIn(said: string) {
  const digits = said.replace(
    new RegExp(`(?<![\\p{L}\\p{M}])(?:${anyOf(WHOLE)})(?![\\p{L}\\p{M}])`, 'iu'),
    word => String(WHOLE.get(word.toLowerCase()) ?? word),
  )
  return timeOfDay('after', digits, MORNING)
}

/** When people come to work */
const MORNING = '09:00'

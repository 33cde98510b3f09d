import { latinDigits } from '../../../model/bangla-digits'
import { writtenSo } from '../../assistant'

const FEW = '(?:\\d{1,3}|[০-৯]{1,3}|ten|fifteen|twenty|thirty|forty five)'
const HOURS = '(?:gh?onta|ঘ[ণন]্টা)(?:r|র)?'

/** "15 min with Sajid", "a 30 minute meeting", "adha ghontar meeting", but not “in 15 minutes” or “15 min pore” */
export const HOW_LONG = writtenSo(
  '(?<![\\p{L}\\p{M}\\p{N}:.])(?<!(?<!\\p{L})(?:in|within|after|by|next|every) )',
  `(?:half an hour|half hour|(?:an|one|1|2|two) ?-?hours?|${FEW} ?-?min(?:ute)?s?(?: er)?|${FEW} মিনিট(?:ের)?|(?:ad[hd]*a?|ek|dui|[1-3]|আধা?|এক|দুই|[১-৩]) ?${HOURS})`,
  '(?![\\p{L}\\p{M}])(?! (?:por|pore|agh?e|পর|পরে|আগে|later|early|earlier|late|ago|before|after|from now)(?![\\p{L}\\p{M}]))',
)

/** As an English sentence has it: “for 15 minutes” */
export function howLong(said: string) {
  const text = latinDigits(said.normalize('NFKC')).toLowerCase()
  if (HALF.test(text)) return 'half an hour'
  const [count = text.split(/[ -]/)[0]] = /\d+/.exec(text) ?? []
  if (/min|মিনিট/.test(text)) return `${count} minutes`
  return TWO.test(text) ? '2 hours' : /^3/.test(text) ? '3 hours' : 'an hour'
}
const HALF = writtenSo('^(?:half|ad|আধ)')
const TWO = writtenSo('^(?:2|two|dui|দুই)')

import { latinDigits } from '../../../model/bangla-digits'
import { anyOf, WHOLE } from '../../../model/number-words'

const MANY = `(?<![\\p{L}\\p{M}\\p{N}])(?:[\\d০-৯]{1,2}|${anyOf(WHOLE)})`
const TIMES = '(?:times?|days?|(?:bar|din)(?:er)?|(?:বার|দিন)(?:ের)?)'

/** "More than 3 times", "3 days or more", "৩ বারের বেশি", "more than once" */
export const SO_OFTEN = new RegExp(
  `(?:${[
    `(?:more than|over|at least) ${MANY} ${TIMES}`,
    `${MANY} ?${TIMES} ?(?:er |এর )?(?:besh?i|বেশি)`,
    `${MANY} ${TIMES} or more`,
    `${MANY} or more ${TIMES}`,
    'more than (?:once|twice)',
  ].join('|')})(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)

/** From how many on; nothing where the number isn't known. */
export function leastSaid(said: string) {
  const [typed = ''] = new RegExp(MANY.normalize('NFKC'), 'iu').exec(said) ?? []
  const times = /once/i.test(said)
    ? 1
    : /twice/i.test(said)
      ? 2
      : (WHOLE.get(typed.toLowerCase()) ?? Number(latinDigits(typed)))
  return times ? (/least|or more/i.test(said) ? times : times + 1) : undefined
}

/** "Who was late this week?", "which of them more than once?": of the same people and days */
export const onlySoOften = (text: string, { when, about, group }: Record<string, unknown>) =>
  ONLY_SO_OFTEN.test(text)
    ? { skill: 'attendance_problems', values: { when, about, group, often: text } }
    : undefined

const WHO = '(?:who|which(?: ones?)?|any(?:body|one)|ke(?: ke)?|kara|keu|কে(?: কে)?|কারা|কেউ)'
const ONLY_SO_OFTEN = new RegExp(
  `^(?:(?:and|but|so|ar|আর) )?(?:${WHO} )?(?:(?:was|were|is|are) (?:it |that )?)?${SO_OFTEN.source}(?: ${WHO})?[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

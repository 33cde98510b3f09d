import { writtenSo } from '../reading/written-so'
import { MONTH, NO_DATE, NTH_WEEK } from './day-words'

/** "3 days off in March" (which?), "from the 14th", "10 ar 11": days of that month, and not the next ones called so */
export function goingOnWith(begun = '', answer: string) {
  const [, month] = OF_MONTH.exec(begun) ?? []
  if (!month) return `${begun} ${answer}`.trim()
  if (NAMES_MONTH.test(answer)) return answer
  const dated = answer.replace(DAY_OF_IT, `$<day> ${month}`)
  if (dated !== answer) return dated
  // "Sunday" is none of its days yet
  return OF_WEEK.test(answer) ? `${answer} in ${month}` : `in ${month} ${answer}`
}

export const isOfMonth = (begun = '') => OF_MONTH.test(begun)
const OF_MONTH = /^in (\p{Lu}\p{L}+ \d{4})$/u
const NAMES_MONTH = writtenSo(`(?<![\\p{L}\\p{M}])${MONTH}(?![\\p{L}\\p{M}])`)
const OF_WEEK = writtenSo(NTH_WEEK)
const DAY_OF_IT = new RegExp(
  writtenSo(
    `(?<![\\p{L}\\p{M}\\p{N}:.,/])(?:the )?(?<day>[\\d০-৯]{1,2})(?:st|nd|rd|th)?(?: ?(?:tarikh|তারিখ)(?:er?|ের?)?(?![\\p{L}\\p{M}])|(?!${NO_DATE}|\\d))`,
  ),
  'giu',
)

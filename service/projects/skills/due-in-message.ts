import { addDays, dayOfMoment, weekStart } from '../../../model/dates'
import { daysIn } from '../../assistant'

const LEADS_TO_LAST_DAY = /(?<![\p{L}\p{M}])(?:due|until|till)\s+$/iu
const BY = /^by\s/i
/** "Robibar er moddhe", "কাল সকালের মধ্যে" */
const WITHIN =
  /^\s*(?:(?:sh?okal|dupur|bikal|rat|সকাল|দুপুর|বিকাল|বিকেল|রাত)\s*)?(?:er|ের)?\s*(?:mod?dh?h?[eo]|মধ্যে)/iu

/** The last day that a message names, as its writer meant it on the day they wrote it; none that has passed. */
export function dueInMessage(text: string, at: string, today: string) {
  const clock = { today: dayOfMoment(at), weekStart, isOpen: () => true, tense: 'coming' as const }
  const last = daysIn(text, clock).find(
    ({ at, end }) =>
      BY.test(text.slice(at, end)) ||
      LEADS_TO_LAST_DAY.test(text.slice(0, at)) ||
      WITHIN.test(text.slice(end)),
  )
  const day = last && (last.day ?? last.to)
  return day && day >= today && day < addDays(today, YEAR) ? day : undefined
}

const YEAR = 366

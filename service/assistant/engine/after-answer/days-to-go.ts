import { daysBetween, longDayText, MONTH_ABBR } from '../../../../model/dates'
import { clockOf } from '../days/company-clock'
import type { Piece } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { lastTold } from './points-told'

/** "When is PRO-1 due?", "how many days left?": until that day. By itself, it would be heard as a question for what leave is left. */
export function daysToGo(thinking: Thinking): Piece | undefined {
  const last = justLookedUp(thinking)
  if (!last || last.skill.name.startsWith('leave_') || !DAYS_LEFT.test(thinking.request.text))
    return undefined
  const { today } = clockOf(thinking.call)
  // since when somebody is away is no day by which their work is due
  const told = lastTold(thinking.turn.messages).replaceAll(/\bon leave from [^\n,]+/g, '')
  // a project also tells its next milestone
  const [end = told] = /^- To be finished by .*/m.exec(told) ?? []
  const next = daysTold(end, today.slice(0, 4)).find(day => day > today)
  // a project without a last day still tells how far it is
  if (!next) return last.skill.name === 'project_standing' ? undefined : { text: NO_DAY_AHEAD }
  const days = daysBetween(today, next)
  return { text: `**${days === 1 ? '1 day' : `${days} days`}** until ${longDayText(next)}.` }
}

const daysTold = (told: string, thisYear: string) =>
  [...told.matchAll(DAY)].map(
    ([, day = '', month = '', year = thisYear]) =>
      `${year}-${String(MONTH_ABBR.indexOf(month) + 1).padStart(2, '0')}-${day.padStart(2, '0')}`,
  )
const DAY = new RegExp(`\\b(\\d{1,2}) (${MONTH_ABBR.join('|')})\\b(?: (\\d{4}))?`, 'g')

const NO_DAY_AHEAD =
  'My last answer names no day that lies ahead. If you mean your leave, ask me “How much leave do I have left?”.'

const DAYS_LEFT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how many (?:more )?days(?= \\S)(?: (?:are|is)(?: there)?| do (?:i|we) have| have (?:i|we) got)?(?: still)?(?: left| remaining| to go)?(?: (?:till|until) (?:then|that|it))?',
  '|(?:ar |আর )?(?:koto|koy|ko|কত|কয়) ?(?:din|দিন) (?:ar |আর )?(?:baki|a(?:s|ch?h?)e|বাকি|আছে)(?: (?:a(?:s|ch?h?)e|আছে))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

import { latinDigits } from '../../../../model/bangla-digits'
import { addDays, daysBetween, monthsAfter, periodText } from '../../../../model/dates'
import { LINK } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { COUNT, countOf, UNIT } from '../days/day-words'
import { daysIn } from '../days/read-days'
import type { Piece } from '../engine'
import type { Thinking } from '../thinking'

/**
 * "When does the fire licence end?", "remind me 2 weeks before that": a work item of that day, called by what was told, as whoever
 * reads it later heard nothing of it.
 */
export function remindedBefore({ call, turn, asked }: Thinking): Piece | undefined {
  const [, count, unit = ''] = howLongBefore(asked.text) ?? []
  const adds = turn.skills.find(({ name }) => name === 'item_add')
  const place = turn.messages.findLastIndex(({ who }) => who === 'skill')
  const isJustTold = turn.messages.slice(place).filter(({ who }) => who === 'person').length === 1
  if (!count || !adds || place < 0 || !isJustTold) return undefined
  const clock = clockOf(call)
  const lines = (turn.messages[place]?.text ?? '').replaceAll(LINK, '$1').replaceAll('**', '').split('\n')
  const dated = lines.flatMap(line =>
    // "valid until 20 Jan" begins today
    daysIn(line, clock).flatMap(({ from, to, day = from === to ? to : '' }) =>
      day > clock.today ? { line: line.replace(/^- /, ''), day } : [],
    ),
  )
  const [first] = dated
  if (!first) return undefined
  if (dated.some(({ day }) => day !== first.day)) return { text: WHICH_DAY }
  const many = countOf(count)
  const day = /^(?:m|ম)/i.test(unit)
    ? monthsAfter(first.day, -many)
    : addDays(first.day, -many * (/^(?:w|s|স)/i.test(unit) ? 7 : 1))
  if (daysBetween(clock.today, day) < 0)
    return {
      text: `I added nothing: that would have been ${periodText(day)}, which has passed. Tell me another day, such as “remind me tomorrow to …”.`,
    }
  // how far it was off is wrong by the time they read it
  const title = first.line.replace(/(?:, in \d+ \p{L}+)?[\s.:]+$/u, '')
  return { use: { id: adds.name, skill: adds.name, values: { title, day: periodText(day), who: 'me' } } }
}

/** "Remind me a day before": of nothing that the words name */
export const isBeforeIt = (text: string) => howLongBefore(text) !== undefined

function howLongBefore(typed: string) {
  const text = latinDigits(typed.normalize('NFKC'))
    .trim()
    .replace(DAY_BEFORE, '1 $1 before')
    .replace(DAY_BEFORE_IN_BANGLA, '1 din age')
  return BEFORE_IT.map(said => said.exec(text)).find(Boolean) ?? undefined
}

const WHICH_DAY =
  'I added nothing, as I told you of several days. Tell me the day and what it is about, such as “remind me on 6 January to renew the licence”.'

/** "Remind me the day before", "tar ager din mone koriye dio" */
const DAY_BEFORE = /\bthe (day|week|month) before\b/i
const DAY_BEFORE_IN_BANGLA = /(?<![\p{L}\p{M}])(?:ager|আগের) (?:din|দিন)(?![\p{L}\p{M}])/iu

const THAT = '(?:that|it|this|then|the (?:date|day|deadline))'
const BEFORE_IT = [
  `^(?:(?:ok|and|please|pls|so|then|can you|could you)[\\s,]+)*remind me (?:about (?:it|that|this) )?${COUNT} ${UNIT} (?:before|ahead|earlier|in advance)(?: (?:of )?${THAT}(?: (?:ends?|expires?|runs out|is due|begins?|starts?|happens?))?)?[\\s.!]*$`,
  `^(?:(?:tar|er|oi ?tar|eitar|etar|setar|otar|তার|এর|ওটার|এটার|সেটার) )?(?:(?:amake|আমাকে) )?${COUNT} ?${UNIT} (?:agh?e|আগে) (?:(?:amake|আমাকে) )?(?:ektu |একটু )?(?:mone kor(?:iy?e|ay)|মনে করিয়ে) (?:d|দ)\\S+[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

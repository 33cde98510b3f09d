/*
 * Turns a task said with a span from now into one with a clock time and a day. The patterns in
 * SOON are tried in order and the first that fits gives the count, the unit and the words around
 * them. Without such a span the text comes back as it was said, with no day.
 */
import { latinDigits } from '../../model/bangla-digits'
import { bdMoment } from '../../model/dates'
import { timeText } from '../../model/time/pattern-words'

/** "Call the courier in 2 hours" is "call the courier at 15:05": whoever reads it later can't tell from when on. */
export function withHourFixed(said: string, now: Date) {
  const text = latinDigits(said.normalize('NFKC'))
  const {
    count = '',
    unit = '',
    before = '',
    after = '',
  } = SOON.map(way => way.exec(text)?.groups).find(Boolean) ?? {}
  if (!count) return { title: said }
  // Digits are not in COUNTS and go through Number; "half an" gives 0.5, so half an hour is 30
  // minutes.
  const long = (COUNTS[count.toLowerCase()] ?? Number(count)) * (/^(?:m|ম)/iu.test(unit) ? MINUTE : HOUR)
  const then = bdMoment(new Date(now.getTime() + long))
  const toDo = `${before} ${after}`.trim()
  // The day comes from the moment reached: two hours from 23:00 is 01:00 on the next day.
  return { title: `${toDo} at ${timeText(then.slice(11, 16))}`.trim(), day: then.slice(0, 10) }
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const COUNTS: Record<string, number> = {
  ...{ a: 1, an: 1, one: 1, two: 2, three: 3, four: 4, five: 5, ten: 10, 'half an': 0.5 },
  ...{ ek: 1, dui: 2, tin: 3, char: 4, adha: 0.5, adh: 0.5, এক: 1, দুই: 2, তিন: 3, চার: 4, আধা: 0.5, আধ: 0.5 },
}
const COUNT = `(?<count>\\d{1,3}|${Object.keys(COUNTS).join('|')})`

export const IN_HOURS = `in ${COUNT} (?<unit>hours?|hrs?|min(?:ute)?s?)`
const HOURS_ON = `${COUNT} ?(?<unit>gh?[ao]nta|min(?:ute)?|ঘণ্টা|ঘন্টা|মিনিট) (?:pore?|পরে?)`
const SOON = [
  `^(?<before>.+ )?${IN_HOURS}[\\s.!]*$`,
  `^${IN_HOURS},? (?:to )?(?<after>.+)$`,
  `^(?<before>.+ )?${HOURS_ON}(?: (?<after>.+))?$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

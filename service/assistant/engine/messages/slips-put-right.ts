import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { OOPS, withDaysPutRight } from '../days/days-put-right'
import { daysIn } from '../days/read-days'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'

/**
 * "Tell Shirin, no, Hasina, to come on Sunday, sorry, Monday": as if they had said only the last of each. Nobody else is to read how they
 * put themselves right.
 */
export const withSlipsRight = (call: ReadCall, typed: string) =>
  [FIRST_READER, SLIP].reduce(
    (text, slip) =>
      text.normalize('NFKC').replace(slip, (all, ...found) => {
        const { wrong = '', right = '', end = '' } = found.at(-1) as Record<string, string | undefined>
        // "from 2 to 4 tomorrow, sorry, on Saturday": that 4 is no day of a month
        const [before = ''] = isDay(call, wrong) ? [] : (/^\d{1,2} /.exec(wrong) ?? [])
        const slip = wrong.slice(before.length)
        const areAlike = [isName, isDay].some(is => is(call, slip) && is(call, right))
        return areAlike ? before + right + end : all
      }),
    withDaysPutRight(call, withFigureRight(typed.normalize('NFKC'))),
  )

/** Of several figures, only the last can be meant. */
const withFigureRight = (text: string) =>
  text
    .replace(HOUR_SLIP, 'at $<right>$<when>')
    .replace(HOUR_SLIP_IN_BANGLA, '$<right>$<what>')
    .replace(NUMBERED_SLIP, '$<thing> $<right>$<rest>')
    .replace(FIGURE_SLIP, (all, ...found) => {
      const { right, what = '' } = found.at(-1) as Record<string, string | undefined>
      const isOnly = !/[\d০-৯]/.test(text.slice(0, found.at(-3) as number))
      return isOnly || !what.includes(' ') ? `${right} ${what}` : all
    })

function isName(call: ReadCall, typed: string) {
  const { people, isSure } = peopleNamed(call, typed)
  // names are kept in Latin letters
  return people.length === 1 && (isSure || /[\u0980-\u09ff]/.test(typed))
}

function isDay(call: ReadCall, typed: string) {
  const [day, ...others] = daysIn(typed, clockOf(call))
  return day?.at === 0 && day.end === typed.length && !others.length
}

const ONE = '(?:\\d{1,2} )?[\\p{L}\\p{M}]+'
/** "Tell Rubel no Hasina today" says who isn't there, and "Shirin na Hasina?" asks which of both: a comma tells. */
const SLIP = new RegExp(
  writtenSo(
    `(?<![\\p{L}\\p{M}\\d])(?<wrong>${ONE})(?:\\s*[,;–-]\\s*${OOPS}|\\s+(?:no+|sorry)?\\s*(?:wait|i mean(?:t)?))(?:[\\s,]+${OOPS})*[\\s,]+`,
    `(?:(?:to|on|for) )?(?<right>${ONE})(?:,(?= (?:to|that|know)\\s))?(?<end>(?=[,.!।]|$| (?:to|that|know|at|by|before|after|ke|er|কে|[\\d০-৯]+)(?![\\p{L}\\p{M}])))`,
  ),
  'giu',
)
/** "At 5, sorry 6", "at 8 tomorrow, no wait, 7:30" */
const HOUR_SLIP = new RegExp(
  writtenSo(
    `(?<!\\p{L})at \\d{1,2}(?::\\d\\d)?(?: ?[ap]m)?(?<when>(?: (?:on )?(?:today|tomorrow|\\p{L}{3,6}day))?)\\s*[,;–-]\\s*(?:${OOPS}[\\s,]+)+(?:at )?(?<right>\\d{1,2}(?::\\d\\d)?(?: ?[ap]m)?)(?=[,.!]|$| (?:to|on|that)\\s)`,
  ),
  'giu',
)
/** "7 tay ashte, na 7:30 e", "৭টায় আসতে, না সাড়ে ৭টায়" */
const HOUR_SLIP_IN_BANGLA = writtenSo(
  '(?<![\\d০-৯:.])[\\d০-৯]{1,2} ?(?:ta[yi]?|টায়?)(?<what>(?: [\\p{L}\\p{M}]+){0,4}), ?(?:(?:na|না),? )+(?<right>(?:(?:sh?are|sh?oya|poune|সাড়ে|সোয়া|পৌনে) )?[\\d০-৯]{1,2}(?::[\\d০-৯]{2})?(?: ?(?:ta[yi]?|টায়?)| ?e)?)(?=[\\s.!।]*$)',
)
/** "Machine 7 is broken, no, machine 9" */
const NUMBERED_SLIP = new RegExp(
  writtenSo(
    `(?<![\\p{L}\\p{M}])(?<thing>\\p{L}[\\p{L}\\p{M}]+) [\\d০-৯]{1,4}(?<rest>(?: [\\p{L}\\p{M}]+){0,5}?)\\s*[,;–-]\\s*(?:${OOPS}[\\s,]+)+\\k<thing> (?<right>[\\d০-৯]{1,4})(?=[,.!।]|$)`,
  ),
  'giu',
)
/** "For 3 days, no, 2", "on 11 January, sorry, 12" */
const FIGURE_SLIP = new RegExp(
  writtenSo(
    `(?<![\\d০-৯])[\\d০-৯]{1,4} (?<what>(?<unit>[\\p{L}\\p{M}]+)(?: [\\p{L}\\p{M}]+){0,4}?)\\s*[,;–-]\\s*(?:${OOPS}[\\s,]+)+(?<right>[\\d০-৯]{1,4})(?:st|nd|rd|th)?(?: \\k<unit>| \\k<what>)?(?=[,.!।]|$)`,
  ),
  'giu',
)
/** "Shirin na, Hasina ke bolo …" */
const FIRST_READER = writtenSo(
  `^(?<wrong>[\\p{L}\\p{M}]+)(?: (?:ke|কে))?[\\s,]+(?:${OOPS}[\\s,]+)+(?<right>[\\p{L}\\p{M}]+)(?<end> (?:ke|কে) |(?<=কে) )`,
)

import { addDays, dayOfMoment } from '../../../model/dates'
import { clockOn, daysIn, MODDHE, tellsWhich } from '../../assistant'

const LEADS_TO_LAST_DAY = /(?<![\p{L}\p{M}])(?:due|until|till)\s+$/iu
const BY = /^by\s/i
/** "Robibar er moddhe", "কাল সকালের মধ্যে" */
const WITHIN = new RegExp(
  `^\\s*(?:(?:sh?okal|dupur|bikal|rat|সকাল|দুপুর|বিকাল|বিকেল|রাত)\\s*)?(?:er|ের|r|র)?\\s*${MODDHE}(?![\\p{L}\\p{M}])`,
  'iu',
)
const ENDS_WITHIN = new RegExp(` ?${MODDHE}$`, 'iu')

/** "December e", "১০ তারিখ এ" */
const IN_IT = /^ (?:e|te|এ|তে)(?= )/i

/** Of a day ahead, it is a part already. */
const isWithin = (text: string, { at, end }: { at: number; end: number }) =>
  WITHIN.test(text.slice(end)) || ENDS_WITHIN.test(text.slice(at, end))

/** The last day that a message names, as its writer meant it on the day they wrote it; none that has passed. */
export function dueInMessage(text: string, at: string, today: string) {
  const last = daysIn(text, clockOn(dayOfMoment(at))).find(
    day =>
      BY.test(text.slice(day.at, day.end)) ||
      LEADS_TO_LAST_DAY.test(text.slice(0, day.at)) ||
      isWithin(text, day),
  )
  const day = last && (last.day ?? last.to)
  return day && day >= today && day < addDays(today, YEAR) ? day : undefined
}

const YEAR = 366

/**
 * "Send samples tomorrow", "send the file by Sunday to the bank": what is to be done, and by when. Only today tells whether "28
 * December" is when, or which work is meant.
 */
export function dayAtEnd(said: string) {
  const due = dueIn(said, clockOn(ANY_DAY))
  return due && due.day.again !== 'year'
    ? { title: due.title, day: said.slice(due.day.at, due.day.end).replace(/^(?:by|on|for) /i, '') }
    : { title: said }
}

/** "Call the buyer tomorrow at 9" is "call the buyer at 9", due tomorrow: items are due on days, and keep the hour in their title. */
export function withDueApart(said: string, today: string, named?: string) {
  const due = dueIn(said, { ...clockOn(today), tense: 'lately' })
  // whoever named another day since leaves only a date in it, and "close December" on the 5th is about that month
  if (!due || (named && (due.day.again !== 'year' || due.day.from !== due.day.to)))
    return { title: said, ...(named && { day: named }) }
  return { title: due.title, day: named ?? due.day.day ?? due.day.to }
}

function dueIn(said: string, clock: Parameters<typeof daysIn>[1]) {
  const days = daysIn(said, clock).filter(day => day.to >= clock.today && !tellsWhich(said, day))
  const day = days.find(({ end }) => !said.slice(end).replace(AT_HOUR, '').trim()) ?? days[0]
  if (!day) return undefined
  // "at the end of the month"
  const led = AT_END.test(said.slice(day.at))
    ? said.slice(0, day.at).replace(ENDS_IN_AT, '')
    : said.slice(0, day.at)
  const [before, after] = [led.trim(), said.slice(day.end).replace(WITHIN, '').replace(IN_IT, '').trim()]
  // "after Sunday" says more than a day
  const rest = [before.replace(DUE_LEFT, '').replace(ENDS_IN_IS, ''), after]
    .join(' ')
    .replace(/ (?=[,;])/, '')
  const title = / after$/i.test(before) || PAST_IT.test(said.slice(day.end)) ? said : rest.trim()
  return title ? { title, day } : undefined
}

/** "Shukrobar er por" */
const PAST_IT = /^(?: ?(?:er|এর)|ের)? (?:pore?|পরে?)(?![\p{L}\p{M}])/iu

const AT_END = /^(?:the )?(?:end|beginning|start)(?!\p{L})/iu
const ENDS_IN_AT = /(?:^|\s)at\s+$/i

/** "The meeting is tomorrow" */
const ENDS_IN_IS = / (?:is|are|will be)$/i

/** What led to the day; "the rent is due on the 5th" says so of the rent */
export const DUE_LEFT =
  /(?<! (?:is|are|be))(?:[\s,]+(?:before|by|(?<=, ?)(?:i |we )?need(?:ed)?(?: it)?|due|deadline|until|(?:er|ের) (?:kotha|কথা)))*[\s,]*$/i

/**
 * "Check the tech pack, kalker moddhe", "শনিবারের মধ্যে রিপোর্ট জমা দাও": by when is no part of what is to be done. Where the day was
 * taken out of it before, "মধ্যে" is left.
 */
export function withoutLastDay(title: string, today: string) {
  const last = daysIn(title, clockOn(today)).find(day => isWithin(title, day))
  const { at, end } = last ?? { at: 0, end: 0 }
  const rest =
    `${title.slice(0, at).replace(/[\s,]+$/, '')} ${title.slice(end).replace(WITHIN, '').trim()}`.trim()
  return rest || title
}

/** "15 jan er moddhe" alone says nothing of what is to be done, nor does what is left of it without the day. */
export function isOnlyLastDay(title: string, today: string) {
  const [day] = daysIn(title, clockOn(today))
  const rest = day && !title.slice(0, day.at).trim() ? title.slice(day.end) : title
  return !rest.replace(WITHIN, '').trim()
}

export const namesDay = (text: string) => daysIn(text, clockOn(ANY_DAY)).length > 0

/** "28 February", "31 january er moddhe", with nothing beside it */
export const isDayAlone = (text: string) => namesDay(text) && isOnlyLastDay(text, ANY_DAY)

/** Only where days stand is asked, not which they are. */
export const ANY_DAY = '2026-01-01'

/** How a text ends that tells an hour. */
export const AT_HOUR =
  / (?:at \d{1,2}(?:[:.]\d\d)?(?: ?[ap]m)?|\d{1,2}(?:[:.]\d\d)? ?[ap]m|\((?:at )?\d[^()]*\))$/i

/** "Ask Habibur if the fabric has come (at 4)": behind more than one thing to do, the hour would be that of the last. */
export function withHour(title: string, hour: string) {
  if (!hour) return title
  if (!/^(?:(?:at|for|by) )?\d[\d:.]*(?: ?[ap]m)?$/i.test(hour)) return `${hour} ${title}`
  const at = `at ${hour.replace(/^(?:at|for|by) /i, '')}`
  return `${title} ${SAYS_MORE.test(title) ? `(${at})` : at}`
}
const SAYS_MORE = /,|(?<!\p{L})(?:and|if|whether|that|who|why|when|what|which|how|because|or)(?!\p{L})/iu

import { latinDigits } from '../../model/bangla-digits'
import { Unclear } from './skill'

const MORNINGS = 'sh?okal(?:e)?|সকাল(?:ে)?'
const LATER = 'bik[ae]l(?:e)?|sh?ond[hy]a(?:y)?|dupur(?:e)?|বিকাল(?:ে)?|বিকেল(?:ে)?|সন্ধ্যা(?:য়)?|দুপুর(?:ে)?'
const HOUR = "(?:\\s*(?:[ap]\\.?m|o'?clock|t[ae](?:y|r|e)?|টায়|টার|টা))"
/** "Half past 3", "sare 5 tay", "পৌনে ৬টা", and how many minutes each is from that hour */
const PARTS: [string, number][] = [
  ['half past|sa[rd]+h?e|shadhe|সাড়ে', 30],
  ['quarter past|sh?[ou]wa|sh?oya|সোয়া', 15],
  ['quarter to|p[ou]+ne|পৌনে', -15],
]
const PART = `(?:${PARTS.map(([said]) => said).join('|')})`
/** "5 ta 15 te", "৫টা ১৫ মিনিটে", but not "5 tay 15 tarikh" */
const BY_MINUTE =
  '[\\d০-৯]{1,2}\\s*(?:t[ae]|টা)\\s*[\\d০-৯]{2}(?:\\s*(?:te|e|min[a-z]*(?: e)?|তে|এ|মিনিটে?))?(?=\\s*(?:$|[,.?!।]|ber|dh?uk|ge|ash?|esh?|বের|ঢুক|গে|গি|আস|এস))'
const CLOCK = `(?:(?:${MORNINGS}|${LATER})\\s+)?(?<![\\p{L}\\p{N}:.])(?:${BY_MINUTE}|${PART}\\s+[\\d০-৯]{1,2}${HOUR}?|[\\d০-৯]{1,2}[:.][\\d০-৯]{2}(?:\\s*[ap]\\.?m)?|[\\d০-৯]{1,2}${HOUR})(?![\\p{L}\\p{M}\\p{N}])`

const timesAs = (form: string) => new RegExp(form.normalize('NFKC'), 'iu')

/** "At 5:30", "17:30", "5 pm", "6tay", "সকাল ৮টায়" */
export const TIME_OF_DAY = timesAs(CLOCK)

/** "At 8", "sare 7 tay", "বিকাল ৪টায়" and nothing else; "4 ta" and "4.50" may count anything. */
export const isOnlyHour = (text: string) => ONLY_HOUR.test(text)
const ONLY_HOUR = timesAs(
  `^\\s*(?:(?:at|around)\\s+(?:[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})?|${CLOCK})|(?![\\d০-৯:.]+\\s*(?:t[ae]r?|টার?)?[\\s.!।]*$)${CLOCK})[\\s.!।]*$`,
)

/** "Sokal 10 tay", "sare 11 tay": still in the morning */
export function hourInPlaceOf(old: string, anew: string) {
  const [part = ''] = PART_OF_DAY.exec(old) ?? []
  return PART_OF_DAY.test(anew) ? anew : part + anew
}
const PART_OF_DAY = timesAs(`^\\s*(?:${MORNINGS}|${LATER})\\s+`)

/** Also "at 3", and what leaves the hour open: "in the afternoon", "half past three", "dupure" */
export const ANY_TIME_OF_DAY = timesAs(
  [
    CLOCK,
    '(?<![\\p{L}\\p{M}])(?:half past|quarter (?:to|past)|sa[rd]h?e|shadhe|সাড়ে|পৌনে|সোয়া)(?![\\p{L}\\p{M}])',
    '(?<=(?<!\\p{L})(?:at|around) )\\d{1,2}(?![\\p{L}\\p{N}:/%]|[.,]\\d)',
    `(?<![\\p{L}\\p{M}])(?:afternoon|evening|tonight|noon|midday|lunch(?:time)?|${LATER})(?![\\p{L}\\p{M}])(?!.*[\\d০-৯])`,
  ].join('|'),
)

/** "5:30 pm", "17.30", "half past 8", "৫টা ১৫ তে"; "6" may be in the morning or the evening, whichever is nearer to `planned`, such as "09:00". */
export function timeOfDay(slot: string, text: string, planned = '') {
  const time = timeIn(text, planned)
  if (!time) throw new Unclear(slot, { question: 'At what time, such as 17:30?', options: [] })
  if (typeof time === 'string') return time
  throw new Unclear(slot, {
    question: 'In the morning or later?',
    options: ['am', 'pm'].map(part => ({ label: `${time.either} ${part}` })),
  })
}

/** The same where nobody can be asked: nothing where no one time is said, as in "after lunch". */
export function timeSaid(text: string, planned = '') {
  const time = timeIn(text, planned)
  return typeof time === 'string' ? time : undefined
}

function timeIn(text: string, planned: string): string | { either: string } | undefined {
  const [, typed = '', minutes = '00', told = ''] =
    /(?<!\d)(\d{1,2})(?:[:.](\d\d))?(?!\d)\s*([ap](?=\.?m))?/i.exec(byMinute(text)) ?? []
  const hour = Number(typed)
  const isEitherHalf = hour > 0 && hour <= 12 && !typed.startsWith('0')
  const half =
    told ||
    (MORNING.test(text) ? 'a' : EVENING.test(text) ? 'p' : isEitherHalf && planned && halfNear(planned, hour))
  if (!typed || hour > 23 || Number(minutes) > 59 || (half && (hour < 1 || hour > 12))) return undefined
  if (!half && isEitherHalf) return { either: `${hour}:${minutes}` }
  const hours = half ? (hour % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : hour
  return `${String(hours).padStart(2, '0')}:${minutes}`
}

/** Nobody meets or calls at a time that is over: they are asked for another. */
export function stillAhead({ now }: { now: Date }, day: string, time: string) {
  if (now >= new Date(`${day}T${time}:00+06:00`))
    throw new Unclear('time', { question: 'That time has passed. At what time?', options: [] })
  return time
}

/** "Sare 5 tay" as "5:30 tay", "5 ta 15 te" as "5:15 te" */
function byMinute(text: string) {
  const typed = latinDigits(text).replace(/(\d{1,2})\s*(?:t[ae]|টা)\s*(\d{2})(?!\d)/iu, '$1:$2')
  return typed.replace(PART_OF_HOUR, (_, part: string, typedHour: string) => {
    const after = PARTS.find(([said]) => timesAs(`^(?:${said})$`).test(part))?.[1] ?? 0
    const hour = Number(typedHour)
    return after < 0 ? `${hour > 1 ? hour - 1 : 12}:${60 + after}` : `${hour}:${after}`
  })
}

/** Around the clock: a night's shift may end a little after midnight. */
function halfNear(planned: string, hour: number) {
  const away = (at: number) => {
    const hours = Math.abs(at - Number(planned.slice(0, 2)))
    return Math.min(hours, 24 - hours)
  }
  return away(hour % 12) < away((hour % 12) + 12) ? 'a' : 'p'
}

const MORNING = timesAs(MORNINGS)
const EVENING = timesAs(LATER)
const PART_OF_HOUR = timesAs(`(${PART})\\s+(\\d{1,2})(?![\\d:.])`)

import { clockOn, daysIn } from '../../assistant'
import { ANY_TIME_OF_DAY } from '../../kernel/time-of-day'

/** "Move tomorrow's meeting to 3pm", "kalker meeting ta 3 tay niye jao": which one it is, and when it is to be. */
export function movedMeeting(text: string) {
  const said = MOVED.map(form => form.exec(text)?.groups).find(Boolean)
  if (!said?.when) return undefined
  const { who, which, on, told } = said
  // "The City Hospital meeting" is with them, and "tomorrow's meeting" on that day
  const isDay = which && namesDay(which)
  const lead =
    told ?? (which && !isDay && !who && !ANY_MEETING.test(which) ? which.replace(OF, '') : undefined)
  const [instead = '', from] = INSTEAD_OF.exec(said.when) ?? []
  const when = said.when.slice(instead.length)
  const day = on ?? from ?? (isDay ? which : undefined)
  const [time] = ANY_TIME_OF_DAY.exec(when) ?? HOUR.exec(when) ?? []
  const to = when
    .replace(time ?? '', ' ')
    .replace(LINKS, ' ')
    .trim()
  const during = WEEK_OR_MONTH.exec(to) && to
  return {
    ...(who && { who }),
    ...(lead && { lead }),
    ...(day && { day }),
    ...(to && (during ? { during } : { to })),
    ...(time && { time }),
  }
}

/** "Next week" is no day that anybody could come on. */
export const WEEK_OR_MONTH = /^(?:the )?(?:next|this|following|coming) (?:week|month)$/i

const namesDay = (text: string) => daysIn(text, clockOn('2026-01-01')).length > 0
const OF = new RegExp("(?:['’]s| ?(?:er|এর)|ের)$".normalize('NFKC'), 'iu')
const ANY_MEETING =
  /^(?:next|last|first|other|this|that|team|weekly|daily|monthly|morning|ei|oi|porer|amar|এই|ওই|পরের|আমার)$/iu
/** "Shonibar er bodole robibar 3 tay" */
const INSTEAD_OF = new RegExp(
  '^(.{3,25}?)(?: ?(?:er|এর)|ের) (?:bodole|jaygay|poriborte|বদলে|জায়গায়|পরিবর্তে) '.normalize('NFKC'),
  'iu',
)

const HOUR = /^[\d০-৯]{1,2}$/
const LINKS = /(?:^|\s)(?:at|on|e|te|এ|তে)(?=\s|$)/giu

const MEETING = '(?:meeting|মিটিং)'
const MOVED = [
  `(?:(?:please|pls|can you|could you) )*(?:move|shift|reschedule|postpone|push|put off|bring forward|change) (?:(?:the|my|our) )?(?:(?<which>[\\p{L}\\d'’&. ]{3,40}?) )?${MEETING}(?: with (?<who>[\\p{L}. ]{2,40}?))?(?: (?:on|of|from) (?<on>[\\p{L}\\d ]{3,20}?))? (?:to|until|till|for) (?<when>[^?]{1,30}?)`,
  `(?:(?<who>[\\p{L}\\p{M}. ]{2,40}?) ?(?:er|r|এর|ের|র) (?:sh?athe|সাথে|সঙ্গে) )?(?:(?<which>[\\p{L}\\p{M}\\d০-৯&. ]{2,40}?) )?${MEETING} ?(?:ta|টা) (?!ho(?:[iy]|lo)|হ(?:য়ে|ই|লো?))(?<when>[^?]{1,50}?) (?:(?:niye|pich?h?iye|egiye|sh?oriye|নিয়ে|পিছিয়ে|এগিয়ে|সরিয়ে) \\S+|koro|kore dao|rakho|nao|n[ei]n|ano|dao|করো|করে দাও|রাখো|নাও|নেন|নিন|আনো|দাও)`,
  // “the City Hospital meeting has to be Sunday instead, same time”
  `(?:(?:the|my|our) )?(?<which>[\\p{L}\\d'’&. ]{3,40}?) ${MEETING} (?:should|has to|needs to|must) be (?:moved to |on |at )?(?<when>[^?,;]{3,30}?)(?: instead)?(?:,? (?:at )?(?:the )?same time)?`,
  // “the meeting with Mehedi moved to Monday”: where a colleague says so, nobody has to be asked for it
  `(?:(?:the|my|our) )?${MEETING} with (?<told>[\\p{L}. ]{2,40}?) (?:(?:is|was|got|has been|is now) )?(?:moved|shifted|postponed|rescheduled|pushed(?: back)?) (?:to|until|till) (?<when>[^?]{1,30}?)`,
].map(form => new RegExp(`^${form}[\\s.!।]*$`.normalize('NFKC'), 'iu'))

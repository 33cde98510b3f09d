import { ANY_TIME_OF_DAY } from '../../kernel/time-of-day'

/** "Move tomorrow's meeting to 3pm", "kalker meeting ta 3 tay niye jao": which one it is, and when it is to be. */
export function movedMeeting(text: string) {
  const { who, day, on = day, when = '' } = MOVED.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
  if (!when) return undefined
  const [time] = ANY_TIME_OF_DAY.exec(when) ?? HOUR.exec(when) ?? []
  const to = when
    .replace(time ?? '', ' ')
    .replace(LINKS, ' ')
    .trim()
  return { ...(who && { who }), ...(on && { day: on }), ...(to && { to }), ...(time && { time }) }
}

const HOUR = /^[\d০-৯]{1,2}$/
const LINKS = /(?:^|\s)(?:at|on|e|te|এ|তে)(?=\s|$)/giu

const MEETING = '(?:meeting|মিটিং)'
const MOVED = [
  `(?:(?:please|pls|can you|could you) )*(?:move|shift|reschedule|postpone|push|put off|bring forward|change) (?:(?:the|my|our) )?(?:(?<day>[\\p{L}\\d' ]{3,22}?) )?${MEETING}(?: with (?<who>[\\p{L}. ]{2,40}?))?(?: (?:on|of|from) (?<on>[\\p{L}\\d ]{3,20}?))? (?:to|until|till|for) (?<when>[^?]{1,30}?)`,
  `(?:(?<who>[\\p{L}\\p{M}. ]{2,40}?) ?(?:er|r|এর|ের|র) (?:sh?athe|সাথে|সঙ্গে) )?(?:(?<day>[\\p{L}\\p{M}\\d০-৯ ]{2,20}?) )?${MEETING} ?(?:ta|টা) (?<when>[^?]{1,30}?) (?:(?:niye|pich?h?iye|egiye|sh?oriye|নিয়ে|পিছিয়ে|এগিয়ে|সরিয়ে) \\S+|koro|kore dao|rakho|করো|করে দাও|রাখো)`,
].map(form => new RegExp(`^${form}[\\s.!।]*$`.normalize('NFKC'), 'iu'))

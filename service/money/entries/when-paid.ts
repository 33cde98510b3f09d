import { addDays, todayBd } from '../../../model/dates'
import { clockOf, daysIn } from '../../assistant'
import type { ReadCall } from '../../kernel/call'

type Days = ReturnType<typeof daysIn>

/** The day on which something was paid, where the words tell. */
export const dayPaid = (text: string, days: Days, today: string) =>
  days.find(one => one.from === one.to && one.to <= today && !isDue(text, one) && !isFor(text, one))?.from

/** "Due 10 January", "rent tomorrow", and at the end of December "rent, 2 January" */
export function isStillToCome(call: ReadCall, text: string, days: Days) {
  const today = todayBd(call.now)
  const next = daysIn(text, clockOf(call, 'coming'))
  const isNearer = ({ at, from, to }: Days[number]) =>
    from === to && from < addDays(today, -HALF_A_YEAR) && next.some(one => one.at === at && one.from > today)
  return days.some(one => !isFor(text, one) && (one.from > today || isNearer(one) || isDue(text, one)))
}

const HALF_A_YEAR = 183

/** "Due 10 January", "by Friday", "10 tarikher moddhe": by then it is to be paid, which tells no day on which it was. */
const isDue = (text: string, { at, end }: Days[number]) =>
  /(?:(?<!\p{L})(?:due|payable|dite hobe)(?: date)?|দিতে হবে)[\s:,(]*$/iu.test(text.slice(0, at)) ||
  /^by\s/i.test(text.slice(at, end)) ||
  /^\s*(?:er|ের)?\s*(?:moddhe|মধ্যে|dite hobe|দিতে হবে)/i.test(text.slice(end))

/** "A hotel for 5 January" says what was paid, and not when. */
const isFor = (text: string, { at, end }: Days[number]) => /^for\s/i.test(text.slice(at, end))

/*
 * Recognises questions about a weekday that comes round again, and counts who was late or absent
 * on the last eight of them. ON_WEEKDAYS finds the words that name the day, weekdaySaid turns them
 * into a number from 0 for Sunday, and lateOnWeekdays works back from today with that number. The
 * patterns are built in NFKC, so text has to be in that form before it is matched.
 */
import { addDays, shortDay, WEEKDAY_NAMES, weekdayOf } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { WEEKDAYS_AS_HEARD, WEEKDAYS_IN_BANGLA } from '../../../model/weekdays-said'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import type { Group, Work } from '../../kernel/skill'

/** From Sunday, in all ways of writing */
const NAMED = ['sun', 'mon', 'tue(?:s)?', 'wed(?:nes)?', 'thu(?:rs)?', 'fri', 'sat(?:ur)?'].map(
  (name, day) => `${name}(?:day)?|${WEEKDAYS_AS_HEARD[day]}bar|${WEEKDAYS_IN_BANGLA[day]}বার`,
)
const ANY = `(?:${NAMED.join('|')})`
/**
 * Bangla vowel signs are marks and not letters, so both classes are needed to tell that a word has
 * ended.
 */
const END = '(?![\\p{L}\\p{M}])'
const OFTEN = `(?<![\\p{L}\\p{M}])(?:usually|often|always|mostly|generally|besh?i|pra[iy]+|sh?adharonoto|niyomito|sh?obsh?omoy|বেশি|প্রায়ই|সাধারণত|নিয়মিত|সবসময়)${END}`
/** "Who was late most on Sunday?" was late on that one. */
const ONCE =
  '(?:(?:ch?h?|s)(?:e|en|ilo)|l[eo]|ছে|ছেন|ছিলো?|লো?)(?=[^\\p{L}\\p{M}]*$)|(?<!\\p{L})(?:was|were|came|did|last|this|goto|গত)(?!\\p{L})'

/** "On Sundays", "every Monday", "রবিবারে কে বেশি দেরি করে": all such days, and not the next or the last of them */
export const ON_WEEKDAYS = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    '(?:on )?(?:sun|mon|tues|wednes|thurs|fri|satur)days',
    `(?:every|each|pro?ti|prottek|প্রতি|প্রত্যেক) ${ANY}(?:e|ে)?`,
    `${ANY}(?:e| e|ে)?(?=${END}.*${OFTEN})(?!.*(?:${ONCE}))`,
    `(?:on )?${ANY}(?:e| e|ে)?${END}(?<=${OFTEN}.*)(?<!(?:${ONCE}).*)(?!.*(?:${ONCE}))`,
  ].join('|')})${END}`.normalize('NFKC'),
  'iu',
)

export const weekdaySaid = (said: string) => weekdaysSaid(said)[0] ?? -1

/**
 * The numbers come in the order of the week and not of the text: "saturday and monday" gives [1,
 * 6], and weekdaySaid then takes 1.
 */
export const weekdaysSaid = (said: string) =>
  NAMED.flatMap((names, day) =>
    new RegExp(`(?<![\\p{L}\\p{M}])(?:${names})(?:s|e|ে)?${END}`.normalize('NFKC'), 'iu').test(said)
      ? [day]
      : [],
  )

/** Each is a question about that day: enough of them to see who does it again and again. */
const MOST_LOOKED_AT = 8

export async function lateOnWeekdays(
  work: Work,
  said: string,
  about: 'late' | 'absent' | 'both',
  { who, group }: { who: { id: string } | undefined; group: Group | undefined },
) {
  const weekday = weekdaySaid(said)
  // On a Tuesday (2), Sunday (0) is (2 - 0 + 7) % 7 = 2 days back. Today itself counts when it is
  // that weekday, as the rest is then 0.
  const last = addDays(work.today, -((weekdayOf(work.today) - weekday + 7) % 7))
  const days = Array.from({ length: MOST_LOOKED_AT }, (_, place) => addDays(last, -7 * place))
  const all = await Promise.all(days.map(day => work.ask('time.attendance.day', day)))
  const people = new Map<string, { name: string; late: number; absent: number }>()
  for (const { personId, name, status } of all.flatMap(({ rows }) => rows)) {
    const isMeant = (!who || who.id === personId) && (!group || group.has(personId))
    // With "late" or "absent" just the rows of that status pass; "both" lets the two through.
    if (!isMeant || !(status === 'late' || status === 'absent') || ![status, 'both'].includes(about)) continue
    const found = people.get(personId) ?? { name, late: 0, absent: 0 }
    found[status]++
    people.set(personId, found)
  }
  const what = about === 'both' ? 'late or absent' : about
  // The days run from the newest back, so the last in the list is the earliest date.
  const then = `${group ? `${group.label} ` : ''}on the last ${MOST_LOOKED_AT} ${WEEKDAY_NAMES[weekday]}s, since ${shortDay(days.at(-1))}`
  if (!people.size) return { text: `Nobody was ${what} ${then}, as far as you can see.` }
  // Sorted by late and absent days together; equal sums stay in the order in which the people
  // first turned up.
  const found = [...people].sort(([, one], [, other]) => other.late + other.absent - one.late - one.absent)
  return {
    text: [
      `Most often ${what} ${then}, as far as you can see:`,
      ...pointsOf(
        found,
        ([id, { name, late, absent }]) =>
          `${work.person(id, name)}: ${joinNames([...(late ? [`late ${plural(late, 'time')}`] : []), ...(absent ? [`absent ${plural(absent, 'time')}`] : [])])}`,
        work.link('Attendance', 'time.attendance'),
      ),
    ].join('\n'),
    found: plural(found.length, 'person', 'people'),
  }
}

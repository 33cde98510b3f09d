import { daysBetween } from '../../../model/dates'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import type { Group, Work } from '../../kernel/skill'
import { noneSeen } from './none-seen'

/** "Who isn't on leave tomorrow?", "kal ke chutite nai", কে ছুটিতে থাকবে না */
export const NOT_ON_LEAVE = new RegExp(
  [
    "(?<![\\p{L}\\p{M}])(?:who|which|whose|how many)(?![\\p{L}\\p{M}])[^,;?]{0,80}?(?:\\p{L}n['’]?t|(?<!\\p{L})(?:not|no|never|without)) (?:(?:be|been|going|to|have|has|having|taken?|taking|got|on|any|a|away|casual|sick|earned|annual|planned) ){0,5}(?:leave|off|holidays?|vacation)(?!\\p{L})",
    '(?<![\\p{L}\\p{M}])(?:ke|kara|kar|kader|কে|কারা|কার|কাদের)(?![\\p{L}\\p{M}])[^,;?।]{0,80}?(?:chh?uti|ছুটি)(?:te|তে)? (?:(?:th?ak|ja|ni|ne|থাক|যা|নি|নে)[\\p{L}\\p{M}]* ?)?(?:na|nai|nei|ni|না|নাই|নেই|নি)(?![\\p{L}\\p{M}])',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** As many days as the calendar of leave shows at once */
const LONGEST = 92

/** Of those whose leave they answer for; nothing for longer than a calendar shows. */
export async function notOnLeave(
  work: Work,
  { from, to, label }: { from: string; to: string; label: string },
  group: Group | undefined,
) {
  if (daysBetween(from, to) > LONGEST) return undefined
  const hidden = await noneSeen(work, group)
  if (hidden) return { ...hidden, people: [] }
  const [days, people] = await Promise.all([
    work.ask('time.leave.calendar', from, to),
    work.ask('time.people'),
  ])
  const off = new Set(days.flatMap(day => day.people.map(({ personId }) => personId)))
  const here = people.filter(({ id }) => !off.has(id) && (!group || group.has(id)))
  const then = [group?.label, label].filter(Boolean).join(' ')
  const [one, several] = to < work.today ? ['was', 'were'] : ['is', 'are']
  const found = here.length ? plural(here.length, 'person', 'people') : 'Nobody'
  return {
    text: [
      `${found} ${here.length > 1 ? several : one} without leave ${then}, of those whose leave you answer for${here.length ? ':' : '.'}`,
      ...pointsOf(
        here,
        ({ id, name }) => work.person(id, name),
        `the ${work.link('schedule', 'time.calendar')}`,
      ),
    ].join('\n'),
    ...{ found, people: here.map(({ id }) => id) },
  }
}

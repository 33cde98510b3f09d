/*
 * Lists who left early on the days asked about, or today when none are named. Days still to come
 * and whatever noneSeen answers end the run before hours are read. After that, rankedHours gives
 * people with their totals, and those with at least one early leaving are kept. One single day is
 * looked up once more for the clock times, while a longer span tells on how many days it happened.
 */
import { LONGEST_PAGE } from '../../../model/page'
import { timeText } from '../../../model/time/pattern-words'
import { daysText, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { pastDays, skill, someGroup } from '../../kernel/skill'
import { keptSince } from './kept-since'
import { noneSeen } from './none-seen'
import { rankedHours } from './ranked-hours'

export const leftEarly = skill({
  name: 'attendance_early',
  title: 'Look who left early',
  module: 'time',
  by: 'time.hours.people',
  asked: [
    'Who left early {when}?',
    'Did anybody leave early {when}?',
    '{when} কে কে আগে চলে গেছে?',
    '{when} কে তাড়াতাড়ি বের হয়েছে?',
  ],
  // whoever just "left" has left the company
  hears: text => (LEFT_EARLY.test(text) ? {} : undefined),
  takes: { when: pastDays('the days to look at; without it, today'), group: someGroup },
  async run(work, { when = { from: work.today, to: work.today, label: 'today' }, group }) {
    // Only a span that starts after today is turned away; one that began earlier and runs past
    // today is still answered.
    if (when.from > work.today) return { text: `Who leaves early ${when.label} isn’t known yet.` }
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    const { items } = await rankedHours(work, when, { by: 'early', group, limit: LONGEST_PAGE })
    const early = items.filter(({ totals }) => totals.early)
    const then = [group?.label, when.label].filter(Boolean).join(' ')
    const page = work.link('Attendance', 'time.attendance')
    const since = await keptSince(work, when.from)
    if (!early.length)
      return { text: [`Nobody left early ${then}, as far as you can see in ${page}.`, ...since].join('\n') }
    // A time of leaving means something for one day alone. With a longer span rows stays empty, so
    // each person falls back to the count of days.
    const { rows } = when.from === when.to ? await work.ask('time.attendance.day', when.from) : { rows: [] }
    const outOf = new Map(rows.map(({ personId, out }) => [personId, out]))
    const count = plural(early.length, 'person', 'people')
    return {
      text: [
        `${count} left early ${then}, as far as you can see:`,
        ...pointsOf(
          early,
          ({ id, name, totals }) => {
            // Somebody with no time of leaving in that day's rows is still listed, by the count of
            // days.
            const out = outOf.get(id)
            return `${work.person(id, name)}: ${out ? `at ${timeText(out)}` : `on ${daysText(totals.early)}`}`
          },
          page,
        ),
        ...since,
      ].join('\n'),
      found: count,
    }
  },
})

/**
 * Takes the question only from its very start, and not where in, from, of or my follows: “who left
 * early yesterday” fits, “who left early from sewing” doesn't.
 */
const LEFT_EARLY =
  /^(?:who(?: all)?|how many(?: (?:people|workers|operators))?|did any(?:one|body)) (?:left|leave) early(?![\p{L}\p{M}])(?!.*\b(?:in|from|of|my)\b)/iu

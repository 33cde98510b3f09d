/*
 * Tells why one person takes leave, but just to that person and to those who answer for their
 * leave; others learn who may see it. That check comes before the list is asked for, so whoever is
 * turned down causes no leave to be read. What is told is picked in steps from approved and
 * pending leave within a year either way: the days asked about, else what lies ahead, else the
 * last one.
 */
import { addDays, rangeWithYear } from '../../../model/dates'
import { LONGEST_PAGE } from '../../../model/page'
import { lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { needed, skill, somebody, someDays } from '../../kernel/skill'
import { letsThem } from './lets-them'
import { answersForLeave, whoAnswers } from './who-answers'

export const leaveWhy = skill({
  name: 'leave_why',
  title: 'Look why somebody takes leave',
  module: 'time',
  by: 'time.leave.list',
  asked: [
    'Why does {who} want leave {when}?',
    'Why is {who} taking leave {when}?',
    "What is the reason for {who}'s leave?",
    '{who} {when} ছুটি চাইছে কেন?',
    '{who} এর ছুটির কারণ কী?',
  ],
  // After this answer, “give it to her” goes on to leave_approve with the same person, who needn't
  // be named again.
  next: (text, { who }) => letsThem(text, who),
  takes: {
    who: needed(somebody('whose leave'), 'Whose leave?'),
    when: someDays('the days of that leave; without it, what waits or is still to come'),
  },
  async run(work, { who, when }) {
    const isOwn = who.id === work.me.id
    // colleagues see who is away, never why
    if (!isOwn && !(await answersForLeave(work, who.id)))
      return { text: `Why ${who.name} takes leave is seen by ${await whoAnswers(work, who.id)}.` }
    const { items } = await work.ask('time.leave.list', {
      ...{ scope: isOwn ? 'mine' : 'team', status: '', typeId: '', personId: who.id },
      ...{ from: addDays(work.today, -365), to: addDays(work.today, 365), limit: LONGEST_PAGE },
    })
    const all = items
      .filter(({ status }) => status === 'approved' || status === 'pending')
      .toSorted((one, other) => one.start.localeCompare(other.start))
    const name = isOwn ? 'You' : work.person(who.id, who.name)
    // Two spans meet when each starts no later than the other ends: leave from the 10th to the
    // 14th counts when asked about the 13th to the 20th.
    const then = when && all.filter(({ start, end }) => start <= when.to && end >= when.from)
    // Pending leave stays in even when its days are over, as it still waits for an answer.
    const ahead = all.filter(({ end, status }) => end >= work.today || status === 'pending')
    // The last resort, slice(-1), relies on the sorting by start above. Asked about 1 March with
    // one leave ahead on 14 December, this still tells December's, after the line that there is
    // none on 1 March.
    const told = then?.length ? then : ahead.length ? ahead : all.slice(-1)
    const none = when && !then?.length ? [`No leave of ${isOwn ? 'yours' : name} ${when.label}.`] : []
    // Empty only when nothing approved or pending lies in the whole window, since otherwise
    // slice(-1) leaves one.
    if (!told.length)
      return { text: none[0] ?? `${name} asked for no leave in the last twelve months or the next.` }
    return {
      text: [
        ...none,
        `${name}, on leave:`,
        ...pointsOf(
          told,
          ({ start, end, typeName, reason, status }) =>
            `${rangeWithYear(start, end, work.today)}: ${lowerFirst(typeName)}, ${reason ? quote(reason) : 'no reason given'}${status === 'pending' ? ', waits for an answer' : ''}`,
          work.link('Leave', 'time.leave'),
        ),
      ].join('\n'),
      found: plural(told.length, 'time'),
      isWritten: true,
    }
  },
})

import { addDays, longDayText } from '../../../model/dates'
import { timeText } from '../../../model/time/pattern-words'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, pastDay, skill, someGroup } from '../../kernel/skill'
import { whoIsIn } from './attendance-skills'
import { noneSeen } from './none-seen'

export const notCheckedOut = skill({
  name: 'attendance_no_out',
  title: 'Look who did not check out',
  module: 'time',
  by: 'time.attendance.day',
  asked: [
    "Who didn't check out {day}?",
    'Who forgot to check out {day}?',
    'Did everybody check out {day}?',
    'Who is still checked in?',
    '{day} কে কে চেক আউট করেনি?',
    'চেক আউট করতে কে ভুলে গেছে {day}?',
  ],
  takes: {
    day: pastDay('the day to look at; without it, yesterday'),
    now: oneOf('where they ask who is there at this moment', { still: ['now', 'ekhono', 'এখনো', 'এখনও'] }),
    // "who didn't check in" has all the words of it but one
    missed: oneOf('which of both they missed', {
      'check in': ['clock in', 'punch in', 'checkin', 'punch', 'পাঞ্চ', 'চেক ইন'],
      'check out': ['clock out', 'punch out', 'checkout', 'পাঞ্চ আউট', 'চেক আউট'],
    }),
    group: someGroup,
  },
  async run(work, { now, missed, group, ...said }) {
    if (missed === 'check in') return whoIsIn.run(work, { day: said.day, group })
    const { day = addDays(work.today, now ? 0 : -1) } = said
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    const { rows } = await work.ask('time.attendance.day', day)
    const found = rows.filter(row => row.in && !row.out && (!group || group.has(row.personId)))
    const when = [group?.label, day === work.today ? 'today' : `on ${longDayText(day)}`]
      .filter(Boolean)
      .join(' ')
    const page = work.link('Attendance', 'time.attendance')
    if (!found.length)
      return { text: `Everybody who came ${when} checked out, as far as you can see in ${page}.` }
    const count = plural(found.length, 'person', 'people')
    return {
      text: [
        `${count} ${day === work.today ? "haven't checked out yet" : "didn't check out"} ${when}:`,
        ...pointsOf(
          found,
          one => `${work.person(one.personId, one.name)}, came at ${timeText(one.in)}`,
          page,
        ),
      ].join('\n'),
      found: count,
    }
  },
})

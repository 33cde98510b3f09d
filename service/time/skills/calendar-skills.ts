import { addDays, longDayText, shortDay } from '../../../model/dates'
import type { CompanyHoliday } from '../../../model/time/holidays'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, someDays } from '../../kernel/skill'

const holidays = skill({
  name: 'holidays',
  title: 'Look up holidays',
  module: 'time',
  by: 'time.holidays.list',
  asked: [
    'When is the next holiday?',
    'Is there a public holiday {when}?',
    'Which holidays are {when}?',
    'পরের সরকারি ছুটি কবে?',
  ],
  takes: { when: someDays('the days to look at; without it, the next ones') },
  async run(work, { when }) {
    const { from, to } = when ?? { from: work.today, to: addDays(work.today, 365) }
    const years = [...new Set([from, to].map(day => Number(day.slice(0, 4))))]
    const lists = await Promise.all(years.map(year => work.ask('time.holidays.list', year)))
    const found = lists.flat().filter(({ day }) => from <= day && day <= to)
    const page = work.link('Holidays', 'time.holidays')
    if (!found.length)
      return { text: `No holiday is entered ${when?.label ?? 'for the coming year'}: see ${page}.` }
    const shown = when ? found : found.slice(0, NEXT)
    return {
      text: [when ? `Holidays ${when.label}:` : 'The next holidays:', ...pointsOf(shown, lineOf, page)].join(
        '\n',
      ),
      found: plural(shown.length, 'holiday'),
    }
  },
})

const lineOf = ({ day, name, kind, estimate }: CompanyHoliday) =>
  [
    `**${longDayText(day)}**: ${name}`,
    kind === 'optional' && ', optional',
    estimate && ' (expected, the date may move)',
  ]
    .filter(Boolean)
    .join('')

const NEXT = 3

const birthdays = skill({
  name: 'birthdays',
  title: 'Look up birthdays',
  module: 'time',
  by: 'time.schedule.birthdays',
  asked: [
    'Whose birthday is near?',
    'Who has a birthday {when}?',
    'Whose birthday is it today?',
    'কার জন্মদিন কাছে?',
  ],
  takes: { when: someDays('the days to look at; without it, the next 30') },
  async run(
    work,
    { when = { from: work.today, to: addDays(work.today, 30), label: 'in the next 30 days' } },
  ) {
    const { from, to, label } = when
    const found = await work.ask('time.schedule.birthdays', from, to)
    const schedule = `the ${work.link('schedule', 'time.calendar')}`
    if (!found.length) return { text: `No birthday ${label} among those who share theirs on ${schedule}.` }
    return {
      text: [
        `Birthdays ${label}, of those who share theirs:`,
        ...pointsOf(found, ({ name, day }) => `**${name}**: ${shortDay(day, true)}`, schedule),
      ].join('\n'),
      found: plural(found.length, 'birthday'),
    }
  },
})

export const calendarSkills = [holidays, birthdays]

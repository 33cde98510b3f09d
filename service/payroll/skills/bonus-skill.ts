import { shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { hasBonusDue } from '../../../model/payroll/festival-bonus'
import { typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, somebody } from '../../kernel/skill'

export const festivalBonus = skill({
  name: 'salary_bonus',
  title: 'Look who gets a festival bonus, and what it costs',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  guides: true,
  asked: [
    'What will the Eid bonus cost us?',
    'Who gets the Eid bonus?',
    'How much is the festival bonus of everybody?',
    'Give everybody a bonus',
    'Where do I put in the bonuses?',
    'ঈদের বোনাস দিতে কত টাকা লাগবে?',
    'কে কে ঈদের বোনাস পাবে?',
    'সবাইকে বোনাস দিতে চাই',
  ],
  takes: { who: somebody('one person; without it, everybody') },
  async run(work, { who }) {
    const { emps } = await work.ask('legacy:apiPayLoad', work.today.slice(0, 7))
    const page = work.link('Salary', 'compliance.salary', { view: 'month' })
    const people = emps.map(inWords).filter(({ status }) => status === 'Active')
    const isDue = ({ start }: (typeof people)[number]) => Boolean(start) && hasBonusDue(start, work.today)
    const put = `Any bonus is put into the Bonus column of its month in ${page}.`
    const one = people.find(({ person }) => person === who?.id)
    if (who)
      return {
        text: !one
          ? `${who.name} isn’t on the payroll.`
          : `${isDue(one) ? `${one.name} has been here for a year: a festival bonus is usually a month’s basic, **${formatTaka(typedTaka(one.amounts.basic))}**.` : `${one.name} hasn’t been here for a year, after which a festival bonus is usual.`} ${put}`,
      }
    const due = people.filter(isDue)
    const others = people.filter(one => !isDue(one))
    const cost = formatTaka(sumOf(due, ({ amounts }) => typedTaka(amounts.basic)))
    return {
      text: [
        `A festival bonus is usually a month’s basic, for whoever has been here for a year. On ${shortDate(work.today)} that is **${cost}** for ${plural(due.length, 'person', 'people')}.`,
        ...(others.length ? ['Not here for a year yet, or without a day of joining:'] : []),
        ...pointsOf(others, ({ name }) => name, page),
        put,
      ].join('\n'),
      found: cost,
    }
  },
})

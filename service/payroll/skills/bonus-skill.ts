import { monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { hasBonusDue } from '../../../model/payroll/festival-bonus'
import { advanceIn, typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { type Found, oneOf, skill, somebody, someMonth, type Work } from '../../kernel/skill'
import { lastMonth } from './month-skills'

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
    'Who got a bonus in {month}?',
    'Did {who} get a bonus in {month}?',
    '{month} কে কে বোনাস পেয়েছে?',
  ],
  takes: {
    who: somebody('one person; without it, everybody'),
    month: someMonth('the month with whose salaries one was paid'),
    got: oneOf('where they ask who got one', {
      got: ['received', 'was paid', 'were paid', 'paise', 'peyeche', 'পেয়েছে', 'পাইছে'],
    }),
  },
  async run(work, { who, month, got }) {
    if (got) return bonusesOf(work, month ?? lastMonth(work), who)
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

/** An advance is entered as a part of the bonus, and is none. */
async function bonusesOf(work: Work, month: string, who?: { id: string; name: string }): Promise<Found> {
  const { emps, lines, saved } = await work.ask('legacy:apiPayLoad', month)
  const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
  if (!saved) return { text: `Nobody has saved the salaries of ${monthYear(month)} yet: see ${page}.` }
  const profile = emps.find(({ person }) => person === who?.id)
  const found = lines
    .filter(({ id }) => !who || id === profile?.id)
    .map(inWords)
    .map(line => ({ name: line.name, taka: typedTaka(line.amounts.bonus) - advanceIn(line) }))
    .filter(({ taka }) => taka > 0)
  if (!found.length)
    return {
      text: `${who ? `${who.name} has no bonus` : 'Nobody has a bonus'} in the salaries of ${monthYear(month)}: see ${page}.`,
    }
  const total = formatTaka(sumOf(found, ({ taka }) => taka))
  return {
    text: [
      `**${total}** of bonus is in the salaries of ${monthYear(month)}:`,
      ...pointsOf(found, ({ name, taka }) => `${name}: ${formatTaka(taka)}`, page),
    ].join('\n'),
    found: total,
  }
}

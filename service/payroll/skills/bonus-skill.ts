import { monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { hasBonusDue } from '../../../model/payroll/festival-bonus'
import { advanceIn, typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, somebody, someDays, someMonth, type Work } from '../../kernel/skill'
import { type Days, savedMonths, YEAR } from './month-skills'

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
    'How much bonus did we give in {month}?',
    'How much bonus did we pay {when}?',
    'How much bonus did {who} get in {month}?',
    '{month} মোট কত বোনাস দিয়েছি?',
  ],
  takes: {
    who: somebody('one person; without it, everybody'),
    month: someMonth('the month with whose salaries one was paid'),
    when: someDays('several months, such as a year'),
    got: oneOf('where they ask who got one', {
      got: 'did,gave,given,received,was paid,were paid,paise,peyeche,disi,diyechi,পেয়েছে,পাইছে,দিয়েছি,দিছি'.split(
        ',',
      ),
    }),
  },
  async run(work, { who, month, when, got }) {
    const isSaved = month && (await work.ask('legacy:apiPayLoad', month)).saved
    if (got || isSaved) return bonusesOf(work, month ? monthDays(month) : (when ?? thisYear(work)), who)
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

/** What saved sheets hold. An advance is entered as a part of the bonus, and is none. */
async function bonusesOf(work: Work, { from, to, label }: Days, who?: { id: string; name: string }) {
  const page = work.link('Salary', 'compliance.salary', { m: to.slice(0, 7), view: 'month' })
  const saved = await savedMonths(work, { from, to })
  if (!saved.length) return { text: `Nobody has saved the salaries ${label} yet: see ${page}.` }
  // a sum of the last year alone would pass for all of them
  if (saved.length > YEAR)
    return { text: `I add up the bonuses of a year at most: name one, or look in ${page}.` }
  const sheets = await Promise.all(saved.map(({ m }) => work.ask('legacy:apiPayLoad', m)))
  const found = sheets.flatMap(({ emps, lines, run }, at) => {
    const profile = emps.find(({ person }) => person === who?.id)
    const of = [
      ...(from.slice(0, 7) < to.slice(0, 7) ? [`in ${monthYear(saved[at]?.m ?? '')}`] : []),
      ...(run?.status === 'approved' ? [] : ['not approved yet']),
    ]
    return lines
      .filter(({ id }) => !who || id === profile?.id)
      .map(inWords)
      .map(line => ({ name: line.name, of, taka: typedTaka(line.amounts.bonus) - advanceIn(line) }))
      .filter(({ taka }) => taka > 0)
  })
  if (!found.length)
    return {
      text: `${who ? `${who.name} has no bonus` : 'Nobody has a bonus'} in the salaries ${label}: see ${page}.`,
    }
  const total = formatTaka(sumOf(found, ({ taka }) => taka))
  return {
    text: [
      `**${total}** of bonus is in the salaries ${label}:`,
      ...pointsOf(found, ({ name, taka, of }) => [`${name}: ${formatTaka(taka)}`, ...of].join(', '), page),
    ].join('\n'),
    found: total,
  }
}

const monthDays = (month: string): Days => ({ from: month, to: month, label: `of ${monthYear(month)}` })

const thisYear = ({ today }: Work): Days => ({
  ...{ from: `${today.slice(0, 4)}-01`, to: today, label: 'this year' },
})

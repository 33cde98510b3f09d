import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, somebody, someMonth } from '../../kernel/skill'
import { lastMonth } from './month-skills'

export const keptBack = skill({
  name: 'salary_kept_back',
  title: 'Look from whose pay tax, a loan or a fund is kept back',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'From whose salary is tax kept back?',
    'Who pays tax on their salary?',
    'From whose salaries do we deduct tax?',
    'How much salary tax was kept back in {month}?',
    'How much tax do we cut from the salaries of {month}?',
    'Who still has to pay back a loan?',
    'Who has an advance on their salary?',
    'Who has a provident fund?',
    'How much is kept back from salaries for the provident fund?',
    'কার কার বেতন থেকে ট্যাক্স কাটা হয়?',
    'কার কার লোন বাকি আছে?',
    'কার কার অগ্রিম নেওয়া আছে?',
    "How much of {who}'s advance is left?",
    '{who} এর অগ্রিমের কত টাকা বাকি?',
  ],
  takes: {
    who: somebody('from whose pay; without it, everybody’s'),
    month: someMonth('the month that was paid; without it, the last one'),
    what: oneOf('what is kept back; without it, tax', {
      tax: ['tds', 'ট্যাক্স', 'কর'],
      loan: ['advance', 'agam', 'লোন', 'অগ্রিম', 'অ্যাডভান্স', 'ঋণ'],
      fund: ['provident fund', 'provident', 'pf', 'প্রভিডেন্ট ফান্ড', 'প্রভিডেন্ট', 'পিএফ'],
    }),
  },
  async run(work, { who, month = lastMonth(work), what = who ? 'loan' : 'tax' }) {
    const { emps, lines, run, saved } = await work.ask('legacy:apiPayLoad', month)
    const { label, field } = KEPT_BACK[what]
    const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
    // what the sheet proposes for a month that is over was never paid by it
    if (!saved && month < work.today.slice(0, 7))
      return {
        text: `Nobody has saved the salaries of ${monthYear(month)}, so that nothing tells what was kept back: see ${page}.`,
      }
    const profile = emps.find(({ person }) => person === who?.id)
    const kept = lines
      .filter(({ id }) => !who || id === profile?.id)
      .map(inWords)
      .map(line => ({ name: line.name, taka: typedTaka(line[field]) }))
      .filter(({ taka }) => taka)
      .toSorted((one, other) => other.taka - one.taka)
    const open = !saved
      ? ', as the sheet stands: nobody has saved it yet'
      : run?.status === 'approved'
        ? ''
        : ', which aren’t approved yet'
    const salaries = `the salaries of ${monthYear(month)}${open}`
    const rest = what === 'loan' ? REST_OF_LOANS : ''
    if (!kept.length)
      return {
        text: `Nothing is kept back for ${label} from ${who ? `the pay of ${who.name}` : 'anybody’s pay'} with ${salaries}: see ${page}.${rest}`,
      }
    const total = formatTaka(sumOf(kept, ({ taka }) => taka))
    if (who)
      return {
        text: `**${total}** is kept back for ${label} from the pay of ${who.name} with ${salaries}: see ${page}.${rest}`,
        found: total,
      }
    return {
      text: [
        `**${total}** is kept back for ${label} from ${plural(kept.length, 'person', 'people')} with ${salaries}:`,
        ...pointsOf(kept, ({ name, taka }) => `${name}: ${formatTaka(taka)}`, page),
        ...(rest ? [rest.trim()] : []),
      ].join('\n'),
      found: total,
    }
  },
})

const REST_OF_LOANS =
  ' What is still to be paid back isn’t in the salaries: the books have it, where the advance was entered there.'

const KEPT_BACK = {
  tax: { label: 'tax', field: 'tax' },
  loan: { label: 'a loan or an advance', field: 'loan' },
  fund: { label: 'a provident fund', field: 'employeePf' },
} as const

import { monthLater, monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { cashPay } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { oneOf, skill, someMonth, type Work } from '../../kernel/skill'

export const salaryDifference = skill({
  name: 'salary_difference',
  title: 'Look why a month’s salaries are more or less',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'Why is the payroll of {month} higher than the month before?',
    'Why are the salaries of {month} so high?',
    'Why is the payroll of {month} higher than in {other}?',
    'Compare the salaries of {month} and {other}',
    'What changed in the payroll of {month}?',
    'Why did we pay less in salaries in {month}?',
    'Whose pay changed in {month}?',
    'Whose pay is cut for absence in {month}?',
    '{month} অনুপস্থিতির জন্য কার কার বেতন কাটা যাবে?',
    '{month} মোট বেতন এত বেশি কেন?',
    '{month} মোট বেতন গত মাসের চেয়ে কম কেন?',
  ],
  takes: {
    month: someMonth('the month that is asked about; without it, this one'),
    other: someMonth('the month it is compared with; without it, the one before'),
    about: oneOf('where they ask only whose pay is cut for days away or late', {
      cut: ['absence', 'absent', 'absences', 'onuposthiti', 'অনুপস্থিতি', 'অনুপস্থিতির', 'অনুপস্থিত'],
    }),
  },
  async run(work, { month = work.today.slice(0, 7), other: before = monthLater(month, -1), about }) {
    if (about) return cutIn(work, month)
    const [now, then] = await Promise.all([sheetOf(work, month), sheetOf(work, before)])
    const [name, earlier] = [monthYear(month), monthYear(before)]
    const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
    if (!now.size || !then.size)
      return { text: `Nobody is on the sheet of ${now.size ? earlier : name}: see ${page}.` }
    const [total, was] = [sumOf([...now.values()], payOf), sumOf([...then.values()], payOf)]
    const changed = [...new Map([...then, ...now]).keys()]
      .map(id => ({ line: now.get(id), before: then.get(id) }))
      .filter(change => moreIn(change))
      .toSorted((one, other) => Math.abs(moreIn(other)) - Math.abs(moreIn(one)))
    return {
      text: [
        `The salaries of ${name} come to **${formatTaka(total)}** before tax, ${differenceText(total - was)} ${earlier}.`,
        ...pointsOf(changed, changeText, page),
        `See ${page}.`,
      ].join('\n'),
      found: formatTaka(total - was),
    }
  },
})

/** Also those who lost as much in the month before. */
async function cutIn(work: Work, month: string) {
  const cuts = [...(await sheetOf(work, month)).values()].flatMap(({ name, attendance }) =>
    attendance?.cut ? [{ name, ...attendance }] : [],
  )
  const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
  if (!cuts.length) return { text: `Nobody's pay is cut for attendance in ${monthYear(month)}: see ${page}.` }
  const total = formatTaka(sumOf(cuts, ({ cut }) => cut))
  return {
    text: [
      `Attendance takes **${total}** off the pay of ${plural(cuts.length, 'person', 'people')} in ${monthYear(month)}:`,
      ...pointsOf(
        cuts,
        ({ name, cut, days }) => `${name}: ${formatTaka(cut)} for ${plural(days, 'day')}`,
        page,
      ),
    ].join('\n'),
    found: total,
  }
}

/** The sheet by who is on it, saved or not. */
async function sheetOf(work: Work, month: string) {
  const { lines } = await work.ask('legacy:apiPayLoad', month)
  return new Map(lines.map(line => [line.id, inWords(line)]))
}

type Line = Sheet extends Map<string, infer Each> ? Each : never
type Sheet = Awaited<ReturnType<typeof sheetOf>>

interface Change {
  line: Line | undefined
  before: Line | undefined
}

const payOf = (line: Line | undefined) => (line ? cashPay(line) : 0)
const moreIn = ({ line, before }: Change) => payOf(line) - payOf(before)

function changeText({ line, before }: Change) {
  const was = before ? `${payText(before)} before` : 'not on the sheet before'
  return line ? `${line.name}: ${payText(line)}, ${was}` : `${before?.name}: no longer on the sheet, ${was}`
}

function payText(line: Line) {
  const reasons = reasonsIn(line).join(', ')
  return `${formatTaka(payOf(line))}${reasons && ` (${reasons})`}`
}

/** What the sheet notes beside somebody's pay. */
const reasonsIn = ({ part, raised, attendance, arrears, incentive }: Line) => [
  ...(part ? [`paid for ${part}`] : []),
  ...(raised ? [`other pay from ${shortDate(raised)}`] : []),
  ...(attendance?.cut ? [`${formatTaka(attendance.cut)} off for ${plural(attendance.days, 'day')}`] : []),
  ...(arrears ? [`${formatTaka(arrears.amount)} owed from before`] : []),
  ...(incentive ? [`${formatTaka(incentive)} of commission`] : []),
]

function differenceText(more: number) {
  if (!more) return 'as much as in'
  return `${formatTaka(Math.abs(more))} ${more > 0 ? 'more' : 'less'} than in`
}

/*
 * Explains why one month's payroll differs from another's, for everybody, for one person or for
 * those new on the sheet, and tells what attendance takes off the pay of a single month. `run`
 * puts the two months in the order of time, loads each as a map from line id to pay line and
 * compares them by cash pay. A person missing from one of the two sheets counts as zero there, so
 * joiners and leavers show up as changes of their whole pay. The helpers below `run` turn those
 * lines into text.
 */
import { monthLater, monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { cashPay } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { oneOf, paidMonth, skill, somebody, type Work } from '../../kernel/skill'
import { newestMonth } from './month-skills'
import { AWAY, KEPT_BACK_KINDS, takenOffText } from './taken-off'

/** "January r beton december er theke kom keno", "why are January's salaries lower than December's?" */
const LESS_THAN_BEFORE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:beton|salary|বেতন|স্যালারি)(?![\\p{L}\\p{M}]).{1,40} (?:theke|cheye|থেকে|চেয়ে) (?:eto |এত )?(?:kom|besh?i|কম|বেশি) (?:keno|কেন)',
  '|^why (?:are|is|were|was) .{0,40}(?:salaries|payroll|wages) .{0,20}(?:less|more|lower|higher) than ',
)
/**
 * `\b` knows only ASCII letters, so the lookarounds test for letters and marks to keep Bangla
 * words whole. Without them "me" would also be found inside "payment".
 */
const OWN = writtenSo('(?<![\\p{L}\\p{M}])(?:my|i|me|amar|ami|আমার|আমি)(?![\\p{L}\\p{M}])')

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
    'Who earned less in {month} than in {other}?',
    'Whose pay is cut for absence in {month}?',
    '{month} অনুপস্থিতির জন্য কার কার বেতন কাটা যাবে?',
    '{month} মোট বেতন এত বেশি কেন?',
    '{month} মোট বেতন গত মাসের চেয়ে কম কেন?',
  ],
  // whoever does the salaries and says nothing of their own
  hears: text => (LESS_THAN_BEFORE.test(text) && !OWN.test(text) ? {} : undefined),
  takes: {
    who: somebody('whose pay; without it, everybody’s'),
    month: paidMonth('the month that is asked about; without it, the last one'),
    other: paidMonth('the month it is compared with; without it, the one before'),
    about: oneOf('where they ask only who is new on the sheet, or whose pay is cut for days away or late', {
      new: ['notun', 'নতুন'],
      cut: AWAY,
      unpaid: ['unpaid leave', 'without pay', 'bina betone', 'bina beton', 'বিনা বেতনে'],
      late: ['late coming', 'being late', 'deri', 'দেরি', 'লেট'],
    }),
  },
  // The branches go from narrow to wide and the first that fits answers: attendance cuts, a month
  // without a sheet, one person, new people, and at last the comparison of everybody.
  async run(work, { month: typed, other: held, about, who }) {
    // With January typed and January held as well, the other month becomes December.
    const named = typed ?? (await newestMonth(work))
    // "compare November and December", "and in December?" holds no month against itself
    const other = held && held !== named ? held : monthLater(named, -1)
    // Cuts concern one month, so `other` plays no part here. With a person named, the question
    // goes on to the comparison of that person's two months.
    if (about && about !== 'new' && !who) return cutIn(work, named, about)
    // whichever they name first, people join and leave in the order of time
    const [before, month] = named < other ? [named, other] : [other, named]
    // Months are compared as year-month text, so "2024-12" sorts before "2025-01". From here on
    // `month` is the later one, and every "less" or "more" reads from `before` to `month`.
    const [now, then] = await Promise.all([sheetOf(work, month, who?.id), sheetOf(work, before, who?.id)])
    const [name, earlier] = [monthYear(month), monthYear(before)]
    const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
    // An empty map on either side leaves nothing to compare. If both are empty, the text names the
    // later month.
    if (!now.size || !then.size)
      return {
        text: `${who?.name ?? 'Nobody'} is${who ? 'n’t' : ''} on the sheet of ${now.size ? earlier : name}: see ${page}.`,
      }
    if (who) {
      // `sheetOf` keeps one person's line when given an id, and the check above ruled out empty
      // maps, so the cast to one-element tuples holds.
      const [[line], [was]] = [[...now.values()], [...then.values()]] as [[Line], [Line]]
      // `sheetOf` hands on the lines alone, so the state of the run has to be asked for again.
      const { run } = await work.ask('legacy:apiPayLoad', month)
      const pay =
        payOf(line) === payOf(was)
          ? `${who.name} gets as much in ${name} as in ${earlier}, ${payText(line)} before tax`
          : `${who.name} gets ${payText(line)} before tax in ${name}, and ${payText(was)} in ${earlier}`
      const open = run?.status === 'approved' ? '' : ` The salaries of ${name} aren’t approved yet.`
      return { text: `${pay}: see ${page}. ${keptText([line, name], [was, earlier])}${open}` }
    }
    // Just 'new' can get here: the other values of `about` have returned above, with or without a
    // person.
    if (about) {
      const added = [...now].flatMap(([id, line]) => (then.has(id) ? [] : [line]))
      return {
        text: added.length
          ? [`New on the sheet of ${name}:`, ...pointsOf(added, payText, page)].join('\n')
          : `Nobody is new on the sheet of ${name}: see ${page}.`,
      }
    }
    const [total, was] = [sumOf([...now.values()], payOf), sumOf([...then.values()], payOf)]
    // Merging both maps gives each id once, including people who are on one sheet alone. Equal pay
    // drops out, and the biggest change comes first whichever way it went.
    const changed = [...new Map([...then, ...now]).keys()]
      .map(id => ({ line: now.get(id), before: then.get(id) }))
      .filter(change => moreIn(change))
      .toSorted((one, other) => Math.abs(moreIn(other)) - Math.abs(moreIn(one)))
    // An empty group gives no lines at all, so its heading disappears with it.
    const listed = (way: string, changes: Change[]) =>
      changes.length
        ? [
            `${way} than in ${earlier}, ${plural(changes.length, 'person', 'people')}:`,
            ...pointsOf(changes, changeText, page),
          ]
        : []
    return {
      text: [
        `The salaries of ${name} come to **${formatTaka(total)}** before tax, ${differenceText(total - was)} ${earlier}.`,
        ...listed(
          'Less',
          changed.filter(change => moreIn(change) < 0),
        ),
        ...listed(
          'More',
          changed.filter(change => moreIn(change) > 0),
        ),
        `See ${page}.`,
      ].join('\n'),
      found: formatTaka(total - was),
    }
  },
})

/** Also those who lost as much in the month before. */
export async function cutIn(work: Work, month: string, about: 'cut' | 'unpaid' | 'late') {
  // Lines without a cut are dropped here, so those who came late at no cost aren't counted below.
  const all = [...(await sheetOf(work, month)).values()].flatMap(({ name, attendance }) =>
    attendance?.cut ? [{ name, ...attendance }] : [],
  )
  const { why, isWhy } = REASONS[about]
  const found = all.filter(isWhy)
  const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
  const none = `Nobody's pay is cut for ${why} in ${monthYear(month)}`
  if (!all.length) return { text: `${none}: see ${page}.` }
  // whoever looks for one reason wants to know of the others
  const cuts = found.length ? found : all
  // This sums the whole cut of each person listed, not the share of the reason asked for. Somebody
  // with one unpaid and two absent days counts with all three under 'unpaid'.
  const total = formatTaka(sumOf(cuts, ({ cut }) => cut))
  return {
    text: [
      ...(found.length ? [] : [`${none}.`]),
      `Attendance takes **${total}** off the pay of ${plural(cuts.length, 'person', 'people')} in ${monthYear(month)}:`,
      ...pointsOf(cuts, one => `${one.name}: ${formatTaka(one.cut)} for ${daysText(one)}`, page),
    ].join('\n'),
    found: total,
  }
}

type DaysOff = NonNullable<Line['attendance']>

const REASONS = {
  cut: { why: 'attendance', isWhy: () => true },
  unpaid: { why: 'unpaid leave', isWhy: ({ unpaid }: DaysOff) => unpaid > 0 },
  // only so many of them cost a day
  late: {
    why: 'being late',
    // Whatever `days` holds beyond absence, unpaid leave and half days must come from lateness.
    // With 1 absent, 1 unpaid and 1 half the others explain 2.5, so 3 days is a yes and 2.5 a no.
    isWhy: ({ days, absent, unpaid, half }: DaysOff) => days > absent + unpaid + half / 2,
  },
}

/**
 * Counts of zero are falsy and fall out of the list. With 2 days, 1 absent and 3 late the brackets
 * hold "1 absent, 3 late", and with no counts there are no brackets.
 */
export function daysText({ days, absent, unpaid, half, late }: DaysOff) {
  const parts = [
    absent && `${absent} absent`,
    unpaid && `${unpaid} unpaid leave`,
    half && `${half} half`,
    late && `${late} late`,
  ]
  const why = parts.filter(Boolean).join(', ')
  return `${plural(days, 'day')}${why && ` (${why})`}`
}

/** The sheet by who is on it, saved or not. */
async function sheetOf(work: Work, month: string, who?: string) {
  const { emps, lines } = await work.ask('legacy:apiPayLoad', month)
  // Pay lines carry the id of the employee record, not of the person, so it is looked up first.
  // Somebody without a record matches no line and gets an empty map.
  const theirs = who && emps.find(({ person }) => person === who)?.id
  return new Map(lines.filter(({ id }) => !who || id === theirs).map(line => [line.id, inWords(line)]))
}

/** Whoever got less may have as much pay as before, and more kept back from it. */
function keptText(...months: [Line, string][]) {
  const kept = months.map(([line, month]) => ({ month, kept: takenOffText([line], KEPT_BACK_KINDS) }))
  // One month with something kept back is enough to list both, the other then reading "nothing".
  if (!kept.some(({ kept }) => kept)) return 'Nothing is kept back from it in either month.'
  return `Kept back from it: ${kept.map(({ month, kept }) => `${kept || 'nothing'} in ${month}`).join(', ')}.`
}

/**
 * Derived from what `sheetOf` returns, so a change to its lines reaches the helpers below through
 * the type checker.
 */
type Line = Sheet extends Map<string, infer Each> ? Each : never
type Sheet = Awaited<ReturnType<typeof sheetOf>>

/**
 * At least one side is set, because the ids come from the two sheets themselves. `changeText`
 * relies on it when it takes the name from `before`.
 */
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
export const reasonsIn = ({ part, raised, attendance, arrears, incentive }: Line) => [
  ...(part ? [`paid for ${part}`] : []),
  ...(raised ? [`other pay from ${shortDate(raised)}`] : []),
  ...(attendance?.cut ? [`${formatTaka(attendance.cut)} off for ${plural(attendance.days, 'day')}`] : []),
  ...(attendance?.back ? [attendance.back.text] : []),
  ...(arrears ? [`${formatTaka(arrears.amount)} owed from before`] : []),
  ...(incentive ? [`${formatTaka(incentive)} of commission`] : []),
]

/**
 * Each wording ends in "in", as the caller puts the earlier month right behind it. The sign goes
 * into the word, so -5000 reads as 5000 less.
 */
function differenceText(more: number) {
  if (!more) return 'as much as in'
  return `${formatTaka(Math.abs(more))} ${more > 0 ? 'more' : 'less'} than in`
}

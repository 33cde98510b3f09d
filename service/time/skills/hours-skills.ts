/*
 * Answers questions about attendance, lateness and overtime through three skills: one person's
 * period, overtime across people, and the hours of a team. Each pairs example phrases and value
 * pickers with a run that first settles the cases with no figures to give, such as days to come or
 * people the asker can't see, and then builds text from what work.ask returns. Short follow-ups go
 * through the next hooks, which pass on values of the answer before. Team questions about overtime
 * alone are handed to the overtime skill, and the helpers for a single day, for lateness and for
 * switched-off attendance are exported for use elsewhere.
 */
import { monthStart, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { LONGEST_PAGE } from '../../../model/page'
import { asUsual } from '../../../model/periods'
import type { HoursTotals } from '../../../model/time/hours'
import type { DayStatus } from '../../../model/time/judged-day'
import { timeText } from '../../../model/time/pattern-words'
import { daysText, plural, pluralWord } from '../../../model/words'
import { HOURS } from '../../kernel/figure'
import { pointsOf } from '../../kernel/points'
import {
  type Group,
  inCalendarYear,
  oneOf,
  pastDays,
  skill,
  somebody,
  someForm,
  someGroup,
  someNot,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { daysThatWere, EACH_DAY } from './days-that-were'
import { cantSee, lastMonthHere } from './has-left'
import { hoursToExplain, TO_EXPLAIN } from './hours-to-explain'
import { keptSince } from './kept-since'
import { IS_LATE, lastDayAsked, lastSuchDay, leftWorkWhen, onlySuch } from './last-such-day'
import { noneSeen } from './none-seen'
import { countedOvertime, overtimeSince } from './overtime-counted'
import { rankedHours } from './ranked-hours'
import { whoAnswers } from './who-answers'

/** "On which day was Hasina late?", "how late?", "deri koto": of her, and not of everybody today */
export const ONLY_HOW_LATE = new RegExp(
  '^(?:(?:and|so|ar|আর) )?(?:(?:by )?how (?:late|many minutes(?: late)?)|(?:deri|late|দেরি|লেট) (?:koto|কত)(?:kkhon|khon|ক্ষণ)?|(?:koto|কত) ?(?:kkhon |khon |ক্ষণ )?(?:deri|late|minute|min|দেরি|লেট|মিনিট)(?: (?:deri|late|দেরি|লেট))?)(?: (?:was|is) (?:s?he|that|it))?[^\\p{L}\\p{M}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

const WHEN_LATE = new RegExp(
  '^(?:(?:and|so|ar|আর) )?(?:(?:kobe(?: kobe)?|kon(?: kon)? din|কবে(?: কবে)?|কোন(?: কোন)? দিন) (?:deri|late|দেরি|লেট)(?: [\\p{L}\\p{M}]+)?|(?:when|(?:on )?(?:which|what) days?)(?: was)? (?:i |s?he )?(?:was )?late)[^\\p{L}\\p{M}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "How many days was I late?": in the first days of a month, that would tell of none */
const HOW_OFTEN = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:how (?:often|many (?:times|days))|(?:koto|koy|কত|কয়) ?(?:din|bar|দিন|বার))(?![\\p{L}\\p{M}]).*(?:late|absent|deri|onuposthit|লেট|দেরি|অনুপস্থিত)'.normalize(
    'NFKC',
  ),
  'iu',
)

const OVERTIME = { overtime: ['ot', 'over time', 'ওভারটাইম', 'ওটি'] }

/**
 * Tells of one person. The run goes from the narrowest answer to the widest: the last day of a
 * kind, a single day, each day by itself, overtime alone, and at last the summary with its
 * figures.
 */
export const hoursWorked = skill({
  name: 'hours_worked',
  ofEverybody: 'team_hours',
  correctedBy: 'attendance_correct',
  title: 'Look up hours worked',
  module: 'time',
  by: 'time.hours.people',
  // "how much overtime did Sumi do?", "how much was she paid for it?": not her usual pay
  next(text, before) {
    // These are the values the previous answer was given with; a follow-up as short as “how late?”
    // means nothing without them.
    const { about, when, last } = before
    if (ONLY_HOW_LATE.test(text)) {
      // "when was she last late?" told it of that day
      const ofDay = IS_LATE.test(String(last ?? '')) ? last : undefined
      // The key is set even where it is undefined, so that it overwrites the old one: after “when
      // was she last absent?”, a question of how late must not look for an absence again.
      return { skill: 'hours_worked', values: { ...before, last: ofDay } }
    }
    // which days they were stands in the same answer
    if (!last && WHEN_LATE.test(text)) return { skill: 'hours_worked', values: before }
    // The person isn't passed on, as the overtime skill takes none. The question itself goes along
    // as money, which is how that skill knows that pay was asked for.
    if (about && PAID_FOR_IT.test(text)) return { skill: 'overtime', values: { when, money: text } }
    // A new kind of day is looked for only where the answer before told of a last day. Everything
    // else, such as the person, stays as it was.
    const what = last && onlySuch(text)
    return what ? { skill: 'hours_worked', values: { ...before, last: what } } : undefined
  },
  // Leaving work is looked at only where the text doesn't ask for a last day.
  hears: text => lastDayAsked(text) ?? leftWorkWhen(text),
  asked: [
    'How many hours did I work {when}?',
    'How much did I work {when}?',
    'How much overtime did I do {when}?',
    'My attendance {when}',
    'Was I late {when}?',
    'Was {who} here {when}?',
    'Was {who} absent {when}?',
    'How many days was I absent {when}?',
    'How many days was {who} absent {when}?',
    'What time did I leave work {when}?',
    'When did {who} go home {when}?',
    'How many hours has {who} worked {when}?',
    'আমি কত ঘণ্টা কাজ করেছি?',
    'আমি {when} কখন ঢুকেছি?',
    'আমি {when} কখন বের হয়েছি?',
    "{who}'s attendance {when}",
    '{who} {when} কয়দিন অনুপস্থিত?',
    '{when} আমি কয়দিন লেট করেছি?',
    'My overtime {when}',
    'How many days did I come to work {when}?',
    'How late was {who} {when}?',
    'আমার ওভারটাইম কত ঘণ্টা {when}?',
    '{who} কত ঘণ্টা কাজ করেছে {when}?',
    'আমি {when} কয়দিন দেরি করেছি?',
    'How many hours did {who} put in {when}?',
    'How long did I work {when}?',
    '{when} আমার কত ঘণ্টা হয়েছে?',
    'When did I come in {when}?',
    'Was {who} late {when}?',
    'How many hours do I have {when}?',
    'আমার হাজিরা কেমন {when}?',
    '{who} কয়দিন এসেছে {when}?',
    'আমি {when} কখন ঢুকেছিলাম?',
    '{when} আমি কত ঘণ্টা কাজ করেছি?',
    'When did I leave {when}?',
    '{when} আমি কয়টায় বের হয়েছি?',
  ],
  takes: {
    who: somebody('whose hours; without it, their own'),
    when: inCalendarYear(pastDays('the days to look at; without it, this month')),
    about: oneOf('only the overtime', OVERTIME),
    last: someForm(
      'only where they ask for the last day on which somebody was that: “late” or “absent”',
      // heard with whose it is: “was I late?” asks for no last day
      /(?!)/u,
    ),
    each: someForm('only where they ask for each day by itself', EACH_DAY),
  },
  async run(work, { who = work.me, when: named, about, last, each }) {
    const { settings } = await work.ask('time.boot')
    if (!settings.attendanceOn) return { text: "Nobody's attendance is recorded here yet." }
    if (last) return { text: await lastSuchDay(work, who, last) }
    const usual = HOW_OFTEN.test(work.asked ?? '') ? asUsual(work.today) : undefined
    // A named period wins, then the last month of somebody who has left, then the span for “how
    // often”. What stays undefined means this month so far, which is why the lines below keep
    // falling back to it.
    const when = named ?? (await lastMonthHere(work, who.id)) ?? usual
    // Asked for the end of the period, as a past period can differ from today: noOvertime words
    // the two differently.
    const countsOvertime = await countedOvertime(work, when?.to)
    if (about && !countsOvertime) return { text: await noOvertime(work, when, { who }) }
    // Dates are written year first, so comparing them as strings follows the calendar. Asked on
    // 2026-12-03, a period from 2026-12-04 ends here.
    if (when && when.from > work.today)
      return {
        text: `Nothing is recorded ${when.label} yet: see the ${work.link('schedule', 'time.calendar')}.`,
      }
    // One day is told with its times instead of totals. Overtime of an earlier day goes on to the
    // totals, as oneDay says nothing of overtime; for today there is no finished day to total, so
    // its times are told even then.
    if (when && when.from === when.to && (!about || when.from === work.today))
      return { text: await oneDay(work, who, when) }
    // no day of it is over yet
    if (when?.from === work.today)
      return { text: await oneDay(work, who, { from: work.today, label: 'today' }) }
    const days = each ? await daysThatWere(work, who.id, when ?? monthSoFar(work)) : undefined
    // Where no such days are found, the summary below answers instead of an empty list.
    if (days?.size) {
      const page = work.link('Attendance', 'time.attendance')
      const whose = who.id === work.me.id ? 'Your days' : work.person(who.id, who.name)
      return {
        text: [
          `${whose} ${when?.label ?? 'this month'}:`,
          ...pointsOf([...days.values()], line => line, page),
        ].join('\n'),
      }
    }
    // A named period is sent with both of its ends, while the current month is sent as a day
    // within it.
    const period = when
      ? { period: 'custom' as const, at: '', from: when.from, to: when.to }
      : { period: 'month' as const, at: work.today, from: '', to: '' }
    const query = { ...period, dept: '', team: '', personId: who.id }
    // The query is narrowed to one person, so a limit of 1 is enough and the sorting makes no
    // difference.
    const { items } = await work.ask('time.hours.people', query, { by: 'name', down: false }, { limit: 1 })
    const isOwn = who.id === work.me.id
    const [found] = items
    // For somebody else, a missing row is explained by cantSee, which compares the start of the
    // period, or today without one, with their last day here.
    if (!found) return { text: isOwn ? "Your attendance isn't recorded." : await cantSee(work, who, when) }
    const { sched, came, absent, leave, unpaid } = found.totals
    // Without this check, factsOf would say “Late: never” and “Absent: never” of somebody of whom
    // nothing was recorded, which reads like perfect attendance.
    if (!sched && !came && !absent && !leave && !unpaid)
      return {
        text: [
          `No check-ins of ${isOwn ? 'yours' : found.name} are recorded ${when?.label ?? 'this month'}.`,
          ...(await keptSince(work, period.from)),
        ].join('\n'),
      }
    const page = work.link('Attendance', 'time.attendance')
    // Where overtime isn't counted, the run has ended above, so zero minutes can be told as “no
    // overtime” here. The notes on since when records are kept follow in the same line.
    if (about) {
      const { overtimeMin } = found.totals
      const did = `${isOwn ? 'You' : work.person(who.id, found.name)} did ${overtimeMin ? `**${durationText(overtimeMin)}** of` : 'no'} overtime`
      const since = [
        ...(await keptSince(work, period.from)),
        ...(await overtimeSince(work, when ?? monthSoFar(work))),
      ]
        .map(text => ` ${text}`)
        .join('')
      return { text: `${did} ${when?.label ?? 'this month'}.${since} Each day is in ${page}.` }
    }
    const { from, to } = when ?? monthSoFar(work)
    const whose = isOwn ? 'Your' : `${work.person(who.id, found.name)}'s`
    // The totals hold only counts; the dates behind them, and the days off on which somebody came,
    // need the record of each day.
    const ofOne = await daysOfOne(work, who.id, { from, to })
    // People are asked to explain only their own hours, and only for a period settled above, not
    // for the default month.
    const asked = isOwn && when ? await hoursToExplain(work, when) : []
    // A period still running has its planned time marked “so far”. The figure for days there adds
    // days off on which they came: 20 attended and 2 such days give 22, the same sum that the
    // “Present” line shows.
    return {
      text: [
        `${whose} attendance ${when?.label ?? 'this month'}:`,
        ...factsOf(found.totals, {
          countsOvertime,
          isOver: Boolean(when && when.to < work.today),
          ...ofOne,
        }).map(fact => `- ${fact}`),
        ...(await keptSince(work, from)),
        ...(countsOvertime ? await overtimeSince(work, { from, to }) : []),
        `Each day is in ${page}.`,
        ...(asked.length ? [TO_EXPLAIN, ...asked] : []),
      ].join('\n'),
      found: durationText(found.totals.workedMin),
      figures: {
        planned: { size: found.totals.expectedMin, unit: HOURS },
        daysThere: { size: found.totals.attended + ofOne.cameOff.length, unit: 'day' },
      },
    }
  },
})

/**
 * Both ends are included: on 2026-12-03 this runs from 2026-12-01 to 2026-12-03, and on the first
 * of a month both are the same day.
 */
const monthSoFar = ({ today }: Work) => ({ from: monthStart(today), to: today })

/**
 * Says that overtime isn't counted, so that nobody takes a missing figure for zero hours. A person
 * given in who decides the wording before isOfPay does; with neither, the sentence stays general.
 */
async function noOvertime(
  work: Work,
  when?: { to: string; label: string },
  { who, isOfPay }: { who?: { id: string; name: string } | undefined; isOfPay?: boolean } = {},
) {
  const whose = !who
    ? isOfPay
      ? ', so none is paid by the hour'
      : ''
    : who.id === work.me.id
      ? ', so none of yours is known'
      : `, so none of ${who.name}'s is known`
  const { settings } = await work.ask('time.boot')
  // Only what ended before this month began is told in the past tense. On 2026-12-03, November
  // “wasn't counted”, while for 1 to 2 December it “isn't counted”.
  const isOver = when && when.to < monthStart(work.today)
  // Overtime may have been switched on after that period, and then the second sentence is left
  // out.
  if (isOver)
    return `Overtime wasn't counted ${when.label}${whose}.${settings.overtimeOn ? '' : ` It is still ${SWITCHED_OFF}.`}`
  return `Overtime isn't counted here${whose}. It is ${SWITCHED_OFF}.`
}

/**
 * Completes sentences that begin with “It is” or “It is still”, so it has neither a capital nor a
 * full stop of its own.
 */
const SWITCHED_OFF = 'switched off: a Time admin can switch it on in the setup of Time'

/** That nobody has checked in tells nothing where nobody can. */
export const ifSwitchedOff = async ({ ask }: Work) =>
  (await ask('time.boot')).settings.attendanceOn
    ? []
    : [`Nobody’s attendance is recorded here. It is ${SWITCHED_OFF}.`]

/**
 * Tells one person's day in a sentence. Only the first day of a period and a label are needed, so
 * hoursWorked can pass today for a longer period that begins today.
 */
export async function oneDay(
  work: Work,
  { id, name }: { id: string; name: string },
  { from, label }: { from: string; label: string },
) {
  // The rows are of everybody on that day, so the person is picked out here. Having no row is told
  // apart from a row without a check-in, which has a status to explain it.
  const { rows } = await work.ask('time.attendance.day', from)
  const day = rows.find(({ personId }) => personId === id)
  const isOwn = id === work.me.id
  const page = work.link('Attendance', 'time.attendance')
  if (!day) return isOwn ? `Nothing of yours is recorded ${label}.` : cantSee(work, { id, name }, { from })
  const who = isOwn ? 'You' : work.person(id, name)
  const was = isOwn ? 'were' : 'was'
  if (!day.in) {
    // A status that has no entry here gives undefined and ends as “didn't check in”, which claims
    // no reason.
    const why = {
      leave: `${was} on leave`,
      absent: `${was} absent`,
      holiday: 'had a holiday',
      off: `${was} off`,
    }[day.status as string]
    return `${who} ${why ?? "didn't check in"} ${label}. See ${page}.`
  }
  // The check-in is a time on the clock without a zone, so the fixed +06:00 turns it into a moment
  // before subtracting. With a check-in at 09:00 and now at 06:30 UTC, which is 12:30 there, it
  // gives 210 minutes. At zero or below, the phrase is left out.
  const sinceIn = Math.floor((work.now.getTime() - new Date(`${from}T${day.in}:00+06:00`).getTime()) / 60_000)
  const soFar = sinceIn > 0 ? `, which is ${durationText(sinceIn)} so far with breaks` : ''
  // Only today can still be going on. For an earlier day the time since check-in would keep
  // growing and say nothing of the work done.
  const open =
    from === work.today
      ? `${isOwn ? "haven't" : "hasn't"} checked out yet${soFar}`
      : 'no check-out is recorded'
  const left = day.out ? `left at ${timeText(day.out)}: ${durationText(day.workedMin)} of work` : open
  const late = day.lateMin ? `${durationText(day.lateMin)} late` : 'in time'
  return `${who} came at ${timeText(day.in)} ${label} (${late}) and ${left}. See ${page}.`
}

/** "You were late on 5 days last month.": beside what that costs */
export async function latenessIn(
  work: Work,
  who: { id: string; name: string },
  { from, to, label }: { from: string; to: string; label: string },
) {
  // The same one-person query as in hoursWorked, here with a period that is already settled.
  const query = { period: 'custom' as const, at: '', from, to, dept: '', team: '', personId: who.id }
  const sorted = { by: 'name' as const, down: false }
  const [found] = (await whereOpen(work.ask('time.hours.people', query, sorted, { limit: 1 })))?.items ?? []
  // An empty string lets the result stand in front of other text without a gap; the sentence below
  // ends in a space for the same reason.
  if (!found) return ''
  const { late, lateMin } = found.totals
  const was = who.id === work.me.id ? 'You were' : `${work.person(who.id, found.name)} was`
  return `${was} late ${late ? `on **${daysText(late)}** ${label}, ${durationText(lateMin)} in all` : `on no day ${label}`}. `
}

/** "On which days was I late?", and which were days off on which they came all the same */
async function daysOfOne(work: Work, person: string, period: { from: string; to: string }) {
  // Where no record comes back, the days are empty: the summary still stands, without dates and
  // without any days off counted as worked.
  const record = await whereOpen(work.ask('time.person.record', person, period))
  const days = record?.period?.days ?? []
  return {
    cameOff: days.filter(one => one.in && ['off', 'holiday'].includes(one.status)),
    daysOf: (status: DayStatus) => datesOf(days.filter(day => day.status === status)),
  }
}

/**
 * Gives text to append directly, hence the space in front of the bracket. With no days, or with
 * more than ten, it is empty and the count before it stands alone.
 */
const datesOf = (days: { d: string }[]) =>
  days.length && days.length <= MOST_DAYS ? ` (${joinNames(days.map(({ d }) => shortDay(d, true)))})` : ''

const MOST_DAYS = 10

/**
 * Worked, Overtime, Late and Absent stand in each summary, if only as “never”, while the other
 * facts appear only where there is something to tell. With 5 days attended and 1 day off on which
 * they came, “Present” counts 6 and says that 1 of them was off by the schedule.
 */
const factsOf = (
  {
    attended,
    workedMin,
    expectedMin,
    overtimeMin,
    late,
    lateMin,
    absent,
    leave,
    unpaid,
    missedOut,
  }: HoursTotals,
  {
    countsOvertime,
    isOver,
    cameOff,
    daysOf,
  }: { countsOvertime: boolean; isOver: boolean } & Awaited<ReturnType<typeof daysOfOne>>,
) => [
  ...(attended || cameOff.length
    ? [
        `Present: on **${daysText(attended + cameOff.length)}**${cameOff.length ? `, ${cameOff.length} of them off by the schedule${datesOf(cameOff)}` : ''}`,
      ]
    : []),
  `Worked: **${durationText(workedMin)}**${expectedMin ? ` of ${durationText(expectedMin)} planned${isOver ? '' : ' so far'}` : ''}`,
  `Overtime: ${!countsOvertime ? "isn't counted" : overtimeMin ? durationText(overtimeMin) : 'none'}`,
  `Late: ${late ? `on ${daysText(late)}, ${durationText(lateMin)} in all${daysOf('late')}` : 'never'}`,
  `Absent: ${absent ? `on ${daysText(absent)}${daysOf('absent')}` : 'never'}`,
  ...(leave || unpaid ? [`On leave: ${daysText(leave + unpaid)}`] : []),
  ...(missedOut ? [`No check-out: on ${daysText(missedOut)}`] : []),
]

/**
 * Words that turn a question to the future. They count only while the period reaches today or
 * later, which the run below checks.
 */
const TO_COME = ['will', 'tonight', 'going to', 'have to', 'hobe', 'thakbe', 'korbe', 'হবে', 'থাকবে', 'করবে']

/** "Who worked on Sunday?": all who came did, whether they stayed longer or not. */
const WHO_WORKED = new RegExp(
  `(?:^|\\s)(?:who(?: all| else| in [\\p{L} ]{2,20}?)? (?:has |have )?(?:worked|(?:was|were) working)|(?:ke|kara|কে|কারা) (?:kaj|কাজ))(?![\\p{L}\\p{M}])(?!.{0,60}(?:over ?time|\\bot\\b|extra|long|late|more|most|least|beshi|ওভারটাইম|ওটি|বেশি|অতিরিক্ত))`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "ডিসেম্বরে ওভারটাইমে মোট কত টাকা আসলো", "total ot bill": the company's, where nobody says “my” */
const COST_OF_OVERTIME = new RegExp(
  [
    '^(?!.*(?<![\\p{L}\\p{M}])(?:my|i|me|ami|amar|আমি|আমার|pabo|পাব|পাবো)(?![\\p{L}\\p{M}]))',
    '(?=.*(?<![\\p{L}\\p{M}])(?:over ?time|ot(?!\\p{L})|ওভারটাইম|ওটি))',
    '(?:(?=.*(?<![\\p{L}\\p{M}])(?:mot|total|babod|add(?:ed|s)?|মোট|টোটাল|বাবদ)(?![\\p{L}\\p{M}]))',
    '.*(?<![\\p{L}\\p{M}])(?:taka|tk|money|cost|bill|টাকা|খরচ)',
    // "… total koto taka gese, overtime koto chilo tar moddhe?"
    '|(?=.*(?:koto|কত)).*(?<![\\p{L}\\p{M}])(?:tar moddh?e|তার মধ্যে)(?![\\p{L}\\p{M}]))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Both fragments are groups of their own, so that their alternatives don't spill into the rest of
 * PAID_FOR_IT, which embeds them.
 */
const THEIRS = '(?:taa?r|tader|or|oder|eder|তার|তাদের|ওর|ওদের|এদের)'
const OVERTIME_SAID = '(?:over ?time|ot|ওভার ?টাইম|ওটি)'
/** "Taar overtime er taka koto hobe", "how much do they get for it?": of the overtime just told */
const PAID_FOR_IT = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    'how much (?:money |taka )?(?:(?:is|will) (?:it|that)(?: be)?(?: in (?:money|taka))?|(?:do|does|did|will|would) (?:he|she|they) (?:get|earn|be paid|make)(?: (?:for|from|with) (?:it|that|the overtime))?|(?:is|are|was|were) [\\p{L}\\p{M}.]+(?: [\\p{L}\\p{M}.]+)? paid (?:for|with) (?:it|that|the overtime))',
    `(?:how much|what) (?:is|are|was|does|do|did|will) (?:his|her|their|the) ${OVERTIME_SAID}(?: pay| money)?(?: (?:in taka|worth|cost|come to|be|bring))*`,
    `(?:${THEIRS} )?(?:${OVERTIME_SAID} ?(?:er|r|ের|এর|র)? )?(?:(?:taka|টাকা) ?(?:ta |টা )?(?:koto|কত)|(?:koto|কত) (?:taka|টাকা))(?: (?:hob[ae]|hoi?be|hoy|ash?b[ae]|pab[ae]|হবে|হয়|আসবে|পাবে))?`,
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Is overtime counted?", "overtime ki hisab hoy": asked of the company, whomever they spoke of before */
const IS_COUNTED = new RegExp(
  `^(?:(?:and|but|so|ar|আর) )?(?:${[
    '(?:is|was) (?:the |our )?(?:over ?time|ot) (?:being |even )?(?:counted|tracked|recorded|calculated|kept|(?:switched|turned) on)(?: at all)?',
    'do(?:es)? (?:we|you|the company) (?:count|track|record|calculate|keep) (?:the )?(?:over ?time|ot)',
    '(?:(?:ekhane|amader|এখানে|আমাদের) )?(?:over ?time|ot|ওভারটাইম|ওটি) (?:(?:ki|কি) )?(?:count|hish?ab|gona|dhora|record|কাউন্ট|হিসাব|গোনা|ধরা|রেকর্ড) (?:(?:kora|করা) )?(?:hoy|হয়)(?: (?:ki|na|naki|কি|না|নাকি))?',
  ].join('|')})(?: here| in (?:this|our) company)?[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Who has the most?", "tader moddhe sobcheye beshi kar": of the overtime just told, also where none is counted */
const WHOSE_IS_MOST = new RegExp(
  [
    '^(?:(?:and|ar|আর) )?(?:who (?:has|had|did) (?:the )?most(?: of (?:them|those|all))?',
    '(?:(?:tader|oder|eder|তাদের|ওদের|এদের) (?:moddhe|modhye|মধ্যে) )?(?:sh?obch[ea]y?e|সবচেয়ে) (?:besh?i|বেশি) (?:kar|ke|কার|কে))[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * "Is there overtime on Saturday?", "shonibar overtime ase naki amader": on the next one, whatever was on the last. Only a verb of before, or
 * how much it was and whose, looks back.
 */
const WEEKDAY = '(?:(?:sun|mon|tues|wednes|thurs|fri|satur)day|[\\p{L}\\p{M}]+(?:bar|বার)(?:e|ে)?)'
/**
 * A single alternation of English, Bangla in Latin letters and Bangla script; one of these words
 * is enough to keep IS_ANY from matching.
 */
const LOOKS_BACK = [
  'last|g[ao]to|past|did|was|were|had|worked|stayed|done|got|who|whose|which|much|many|long|most|total|show|list|report',
  'koto|ke|kar|kara|mot|besh?i|chh?ilo|holo|hoil[\\p{L}]*|(?:kor|kore|ho|hoi|hoy|hoye)(?:s|ch)[\\p{L}]+|korl[\\p{L}]+',
  'গত|কত|কে|কার|কারা|মোট|বেশি|ছিল[োনা]?|হলো|হইল[\\p{L}\\p{M}]*|(?:কর|করে|হ|হই|হয়ে)[ছস][\\p{L}\\p{M}]+|করল[\\p{L}\\p{M}]*',
].join('|')
/**
 * The lookahead rejects words that look back before a weekday is searched for: “is there overtime
 * on Saturday” matches, “who did overtime on Saturday” doesn't, because of “who” and “did”. That
 * it is about overtime isn't checked here.
 */
const IS_ANY = new RegExp(`^(?!.*${wordOf(LOOKS_BACK)}).*${wordOf(WEEKDAY)}`.normalize('NFKC'), 'iu')

/** "Can Jahanara work on Saturday till 7?", "who can stay longer today?" */
const MAY_STAY =
  /^(?:and )?(?:who )?(?:can|could|will|would) (?!you |i )(?:\p{L}+ ){0,4}?(?:stay|work) (?:[^?]{1,40} )?(?:overtime|ot|late|longer|extra|till|until)(?!\p{L})/iu

/**
 * Tells of overtime across people. Its run is also called by teamHours with just a period and a
 * group, so every other value has to stay optional.
 */
const overtime = skill({
  name: 'overtime',
  title: 'Look who did overtime',
  ofOne: 'hours_worked',
  module: 'time',
  by: 'time.hours.people',
  asked: [
    'Who did overtime {when}?',
    'Who worked overtime {when}?',
    'How much overtime did my team do {when}?',
    'Which department has the most overtime {when}?',
    'কে কে ওভারটাইম করেছে?',
    'কে বেশি ওভারটাইম করেছে?',
    'Total overtime {when}',
    '{when} মোট ওভারটাইম কত?',
    'How much overtime do we have {when}?',
    'How many hours of overtime did we have {when}?',
    '{when} ওভারটাইম কার কত?',
    'Who has worked the most overtime {when}?',
    'Who stayed late {when}?',
    'Who worked extra hours {when}?',
    'Overtime of each person {when}',
  ],
  othersAsked: someNot,
  next(text, values) {
    // The values go back unchanged, since the list is sorted with the most overtime first and so
    // already answers who has the most.
    if (WHOSE_IS_MOST.test(text)) return { skill: 'overtime', values }
    return PAID_FOR_IT.test(text) ? { skill: 'overtime', values: { ...values, money: text } } : undefined
  },
  hears(text) {
    // The first match wins and sets a single value: whether overtime is counted at all comes
    // before whether somebody may stay, and what it cost comes last.
    if (IS_COUNTED.test(text)) return { counted: text }
    if (MAY_STAY.test(text)) return { coming: text }
    return COST_OF_OVERTIME.test(text) ? { money: text } : undefined
  },
  takes: {
    when: inCalendarYear(pastDays('the days to look at; without it, this month')),
    ahead: oneOf('where they ask who will do some, or whether there will be any', {
      ahead: TO_COME,
    }),
    of: oneOf('where they compare departments', {
      'by department': [
        'which department',
        'which line',
        'which section',
        'kon section',
        'kon line',
        'কোন বিভাগ',
      ],
    }),
    group: someGroup,
    all: someForm('where they ask who worked at all', WHO_WORKED),
    money: someForm('where they ask what all of it cost', COST_OF_OVERTIME),
    counted: someForm('where they ask whether any is counted here at all', IS_COUNTED),
    coming: someForm('where they ask whether there is any on a day such as “Saturday”', IS_ANY),
  },
  async run(
    work,
    {
      when = { from: monthStart(work.today), to: work.today, label: 'this month' },
      ahead,
      of,
      group,
      all,
      money,
      counted,
      coming,
    },
  ) {
    // Asked without a date, so it is about how things stand now. Only a yes is told here;
    // otherwise the checks below go on.
    if (counted && (await countedOvertime(work)))
      return {
        text: `Overtime is counted here: it stands in ${work.link('Attendance', 'time.attendance')}.`,
      }
    // Comes before the check of whether overtime is counted, as who worked can be told without it.
    // A period that has yet to begin isn't passed on.
    if (all && when.from <= work.today) return whoWorked(work, when, group)
    // “in Sewing” and “this month” become “in Sewing this month”; without a group, only the period
    // is left.
    const label = [group?.label, when.label].filter(Boolean).join(' ')
    const overtimeOn = await countedOvertime(work, when.to)
    // on a day that has begun, whoever asks where none is counted wants to know whether they stay longer
    const isToCome = when.from > work.today || (when.from === work.today && !overtimeOn) || coming
    // A word for the future isn't enough by itself. Asked on 2026-12-03, “will” with a period that
    // ended on 2026-11-30 is still answered from the records, while one that ends on 2026-12-03
    // stops here.
    if (isToCome || (ahead && when.to >= work.today))
      return {
        text: `Overtime isn't planned here, so I can't tell. ${
          (await noneSeen(work, undefined))
            ? `Ask ${await whoAnswers(work, work.me.id)}.`
            : 'Whoever leads those who may stay longer knows.'
        }`,
      }
    // What money holds doesn't matter here: that it is set at all makes the answer speak of pay.
    if (!overtimeOn) return { text: await noOvertime(work, when, { isOfPay: money !== undefined }) }
    // Whatever noneSeen returns is a finished answer, so the lists below are reached only where it
    // has nothing to object to.
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    if (of) return overtimeOfDepartments(work, when)
    // The page is ranked by hours worked, so overtime needs a filter and an order of its own.
    // Where total is larger than the page, the text leaves out the sum, as that of a part would
    // pass for the whole.
    const { items, total = 0 } = await rankedHours(work, when, { by: 'worked', group, limit: LONGEST_PAGE })
    const page = work.link('Attendance', 'time.attendance')
    // Neither step changes items, whose length is still compared with total below.
    const found = items
      .filter(({ totals }) => totals.overtimeMin)
      .toSorted((one, other) => other.totals.overtimeMin - one.totals.overtimeMin)
    const since = await overtimeSince(work, when)
    if (!found.length)
      return { text: [`No overtime ${label} that you can see in ${page}.`, ...since].join('\n') }
    // A question of cost is answered in hours and with one closing sentence, as the totals used
    // here hold minutes and no amounts.
    return {
      text: [
        total > items.length
          ? `Overtime ${label}:`
          : `**${durationText(sumOf(found, ({ totals }) => totals.overtimeMin))}** of overtime in all ${label}, as far as you can see:`,
        ...pointsOf(
          found,
          ({ id, name, totals }) => `${work.person(id, name)}: ${durationText(totals.overtimeMin)}`,
          page,
        ),
        ...(await keptSince(work, when.from)),
        ...since,
        ...(money ? ['What was paid for it isn’t kept apart from the rest of the pay.'] : []),
      ].join('\n'),
      found: plural(found.length, 'person', 'people'),
    }
  },
})

/** Whoever forgot to check out, or is still here, worked as well. */
async function whoWorked(
  work: Work,
  when: { from: string; to: string; label: string },
  group: Group | undefined,
) {
  const hidden = await noneSeen(work, group)
  if (hidden) return hidden
  const label = [group?.label, when.label].filter(Boolean).join(' ')
  const { items, total = 0 } = await rankedHours(work, when, { by: 'worked', group, limit: LONGEST_PAGE })
  // Minutes alone would leave out people without a check-out; attended or missedOut lets them in,
  // and the list says “no check-out” in place of a duration.
  const found = items.filter(({ totals }) => totals.workedMin || totals.attended || totals.missedOut)
  const page = work.link('Attendance', 'time.attendance')
  const kept = await keptSince(work, when.from)
  if (!found.length)
    return { text: [`Nobody worked ${label} that you can see in ${page}.`, ...kept].join('\n') }
  // This is only a lower bound once the page was cut. If 80 people are ranked, 60 fit the page and
  // 50 of those worked, the answer says “At least” before the 50.
  const count = plural(found.length, 'person', 'people')
  return {
    text: [
      `${total > items.length ? 'At least ' : ''}**${count}** worked ${label}, as far as you can see:`,
      ...pointsOf(
        found,
        ({ id, name, totals: { workedMin } }) =>
          `${work.person(id, name)}: ${workedMin ? durationText(workedMin) : `no check-out${when.to < work.today ? '' : ' yet'}`}`,
        page,
      ),
      ...kept,
    ].join('\n'),
    found: count,
  }
}

/**
 * Compares departments by totals that arrive already grouped, so nothing has to be added up from
 * single people and no page length gets in the way.
 */
async function overtimeOfDepartments(
  work: Work,
  { from, to, label }: { from: string; to: string; label: string },
) {
  const period = { period: 'custom', at: '', from, to } as const
  const { groups } = await work.ask('time.hours', { ...period, dept: '', team: '', personId: '' })
  const page = work.link('Attendance', 'time.attendance')
  // Departments without overtime are dropped instead of being listed with zero, and the most comes
  // first.
  const found = groups.depts
    .filter(({ totals }) => totals.overtimeMin)
    .toSorted((one, other) => other.totals.overtimeMin - one.totals.overtimeMin)
  if (!found.length) return { text: `No overtime ${label} that you can see in ${page}.` }
  return {
    text: [
      `Overtime by department ${label}:`,
      ...pointsOf(found, ({ name, totals }) => `${name}: ${durationText(totals.overtimeMin)}`, page),
      ...(await keptSince(work, from)),
      ...(await overtimeSince(work, { from, to })),
    ].join('\n'),
    found: plural(found.length, 'department'),
  }
}

/** A form, as “Rafi’s overtime” is no reason to tell of everybody. */
const ONLY_OVERTIME = /(?<![\p{L}\p{M}])(?:over ?time|ot|ওভারটাইম|ওটি)(?![\p{L}\p{M}])/iu

/**
 * Adds up the hours of those whom the asker can see. A period that begins today is tried through
 * workedToday first, since ranked totals don't have the day yet.
 */
const teamHours = skill({
  name: 'team_hours',
  title: 'Look how long the team worked',
  module: 'time',
  by: 'time.hours.people',
  asked: [
    'How many hours did my team work {when}?',
    'How long did everybody work {when}?',
    'How many hours did we work {when}?',
    '{when} আমরা কত ঘণ্টা কাজ করেছি?',
    'আমার টিম কত ঘণ্টা কাজ করেছে?',
    'Who worked the most hours {when}?',
    'How many hours did my people work {when}?',
    '{when} আমার টিমের মোট কাজের ঘণ্টা কত?',
  ],
  takes: {
    when: inCalendarYear(pastDays('the days to look at; without it, this month')),
    whose: oneOf('where they ask for the whole company', {
      everybody: ['we', 'us', 'our', 'amra', 'amader', 'আমরা', 'আমাদের'],
    }),
    about: someForm('only the overtime', ONLY_OVERTIME),
    first: oneOf('where those who worked least are asked for', { least: ['fewest', 'kom', 'কম'] }),
    group: someGroup,
  },
  async run(
    work,
    { when = { from: monthStart(work.today), to: work.today, label: 'this month' }, about, first, group },
  ) {
    // Only the period and the group are passed on, so the overtime skill answers as if asked for
    // them directly, with its own checks of what is counted and who can be seen.
    if (about) return overtime.run(work, { when, group })
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    const label = [group?.label, when.label].filter(Boolean).join(' ')
    // Gives undefined while nobody has come today, and the ranked list below then answers.
    const today = when.from === work.today ? await workedToday(work, group, label) : undefined
    if (today) return today
    // The most hours come first unless those who worked least were asked for; any value in first
    // turns the order round.
    const order = { by: 'worked', down: !first, group, limit: LONGEST_PAGE } as const
    const { items, total = 0 } = await rankedHours(work, when, order)
    const worked = items.filter(({ totals }) => totals.workedMin)
    // Takes those without hours off the total, as far as this page shows them. With 60 in total,
    // 50 fetched and 45 of those with hours, it gives 60 - 5 = 55.
    const count = total - (items.length - worked.length)
    const page = work.link('Attendance', 'time.attendance')
    if (!worked.length)
      return {
        text: [
          `No hours are recorded ${label} that you can see in ${page}.`,
          ...(await keptSince(work, when.from)),
        ].join('\n'),
      }
    // The sum is told only where the page holds everybody. Otherwise only the list stands, and
    // count, not the length of the list, is given as the number of people.
    return {
      text: [
        total > items.length
          ? `Worked ${label}, as far as you can see:`
          : `**${durationText(sumOf(worked, ({ totals }) => totals.workedMin))}** in all ${label}, as far as you can see:`,
        ...pointsOf(
          worked,
          ({ id, name, totals }) => `${work.person(id, name)}: ${durationText(totals.workedMin)}`,
          page,
          count,
        ),
        ...(await keptSince(work, when.from)),
      ].join('\n'),
      found: plural(count, 'person', 'people'),
    }
  },
})

/** A day counts among all others once it is over: until then, those who left again have hours, and the others are still at work. */
async function workedToday(work: Work, group: Group | undefined, label: string) {
  const { rows } = await work.ask('time.attendance.day', work.today)
  // Only people with a check-in today matter. Without a group all of them are kept, with one its
  // has decides by id.
  const came = rows.filter(row => row.in && (!group || group.has(row.personId)))
  const left = came.filter(({ out }) => out).toSorted((one, other) => other.workedMin - one.workedMin)
  // Whoever came and has no check-out is still at work: 5 who came and 3 who left again make 2.
  const there = came.length - left.length
  const page = work.link('Attendance', 'time.attendance')
  if (!came.length) return undefined
  // While nobody has left, a plain “no hours” would sound as if nobody worked, so the answer tells
  // how many are there and when their hours will count.
  if (!left.length)
    return {
      text: `${plural(there, 'person', 'people')} ${pluralWord(there, 'is', 'are')} still at work ${label}. Hours are counted once somebody checks out, so there are none yet: see ${page}.`,
    }
  // The sum covers only those who left. The others get a line of their own, so that it isn't taken
  // for the whole day.
  return {
    text: [
      `**${durationText(sumOf(left, ({ workedMin }) => workedMin))}** in all ${label}, as far as you can see:`,
      ...pointsOf(
        left,
        ({ personId, name, workedMin }) => `${work.person(personId, name)}: ${durationText(workedMin)}`,
        page,
      ),
      ...(there
        ? [`${plural(there, 'other')} ${pluralWord(there, 'is', 'are')} still at work, and not counted yet.`]
        : []),
    ].join('\n'),
    found: plural(left.length, 'person', 'people'),
  }
}

/**
 * The skills refer to each other by name, as in “team_hours”, “hours_worked” and the results of
 * next, so a renamed skill has to be changed in those places too.
 */
export const hoursSkills = [hoursWorked, overtime, teamHours]

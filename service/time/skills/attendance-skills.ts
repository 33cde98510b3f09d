/*
 * Answers questions about attendance: one's own day, who is late or absent, who is in, and who is
 * often late or absent. The answers about others on one day start from the rows of
 * `time.attendance.day`, and those about longer spans go through oftenLate, which counts days per
 * person. Before anything is counted, isOnlyOwn and hiddenGroup settle whether the asker sees the
 * people meant, so that an empty list isn't told as "nobody was late". Days ahead go to offOn,
 * which knows only of leave, and whyNobodyCame explains a day without attendance.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { formatBdDateTime, longDayText, wallTimeOf } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import { LONGEST_PAGE } from '../../../model/page'
import { asUsual } from '../../../model/periods'
import type { AttendanceDay } from '../../../model/time/attendance'
import type { HoursPerson } from '../../../model/time/hours'
import type { DayStatus } from '../../../model/time/judged-day'
import { timeText } from '../../../model/time/pattern-words'
import type { PunchState } from '../../../model/time/punch'
import { reviewedTimeText } from '../../../model/time/reviews'
import { daysText, lowerFirst, plural, pluralWord } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import {
  type Group,
  inCalendarYear,
  oneOf,
  pastDay,
  pastDays,
  skill,
  somebody,
  someForm,
  someGroup,
  someWhoDid,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { staffOf } from '../../people'
import { lateOnWeekdays, ON_WEEKDAYS } from './by-weekday'
import { CAME_AFTER, clockIn } from './came-after'
import { cantSee, lastMonthHere } from './has-left'
import { hoursWorked, ifSwitchedOff } from './hours-skills'
import { leastSaid, onlySoOften, SO_OFTEN } from './how-often'
import { keptSince } from './kept-since'
import { whoIsOff } from './leave-skills'
import { NEVER_SO, neverSo } from './never-so'
import { noneSeen } from './none-seen'
import { rankedHours } from './ranked-hours'

const ownDay = skill({
  name: 'attendance_mine',
  ofOther: 'hours_worked',
  title: 'Look up your day',
  correctedBy: 'attendance_correct',
  module: 'time',
  by: 'time.boot',
  hears: text => (CHECKED_IN.test(text) ? {} : undefined),
  asked: [
    'Am I late today?',
    'When did I check in today?',
    'Did I clock in today?',
    'Am I checked in?',
    'আমি কি আজ দেরি করেছি?',
    'আমি আজ কয়টায় এসেছি?',
    'What time did I get in today?',
    'Was my check-in recorded today?',
    'আমার আজকের হাজিরা উঠেছে?',
    'আমি কি আজ চেক ইন করেছি?',
  ],
  takes: { when: pastDays('the days; without it, today'), each: hoursWorked.takes.each },
  // The punch state knows today alone. A span such as Monday to today starts before today, and so
  // goes to hoursWorked with the same values.
  async run(work, { when, each }) {
    // "was I late any day this month" sounds much like a question about this morning
    if (when && (when.from < work.today || when.to > work.today)) return hoursWorked.run(work, { when, each })
    // Without a `punch` nothing is recorded for them, and dayText would have no fields to read.
    const { punch } = (await work.ask('time.boot')).me
    // Cuts the hours and minutes out of the date and time, such as "09:10", since dayText compares
    // them as text with the start of the day.
    const now = formatBdDateTime(wallTimeOf(work.now)).slice(11, 16)
    const text = punch ? dayText(punch, now) : "Your check-ins aren't recorded, so you can't be late."
    return { text: `${text} See ${work.link('your day', 'time')}.` }
  },
})

/** No word of “did I check in today?” tells much by itself, and so it could go on with whatever was told before. */
const CHECKED_IN =
  /^(?:did i|have i|am i) (?:already )?(?:check|clock|punch|sign)(?:ed)?[ -]?in(?: (?:today|already|yet|this morning))*[^\p{L}\p{N}]*$/iu

/**
 * A check-in is told before the status is looked at, so whoever came in on a day of leave hears
 * when they came. Only without one do leave, holidays and days off count, and only after those the
 * start of the day.
 */
function dayText({ in: came, out, start, lateMin, status }: PunchState, now: string) {
  if (came) {
    const checks = `you checked in at ${timeText(came)}${out && ` and out at ${timeText(out)}`}`
    // Zero minutes is falsy, so it falls through to "You're not late".
    if (lateMin)
      return `You're ${durationText(lateMin)} late today: ${checks}, and your day starts at ${timeText(start)}.`
    return `You're not late: ${checks}.`
  }
  if (status === 'leave') return "You're on leave today."
  if (status === 'holiday') return 'Today is a holiday.'
  if (status === 'off' || status === 'none') return "Today isn't one of your working days."
  if (!start) return "You haven't checked in yet. Your day has no set start."
  // Both are clock times compared as text: "09:10" comes after "09:00", while at 09:00 sharp the
  // day doesn't yet count as started.
  return now > start
    ? `You haven't checked in yet, and your day started at ${timeText(start)}.`
    : `You haven't checked in yet. You're not late: your day starts at ${timeText(start)}.`
}

/**
 * Staying away without leave is read as `absent` by LATE_OR_ABSENT.
 */
const WITHOUT_LEAVE: string[] = [
  ...['অনুপস্থিত', 'without approval', 'without leave', 'without permission'],
  ...['onumoti chara', 'অনুমতি ছাড়া'],
]
/**
 * Where none of these is said, whoIsLate and oftenLate both fall back to "both".
 */
const LATE_OR_ABSENT = oneOf('only one of both', {
  late: ['লেট'],
  absent: WITHOUT_LEAVE,
  both: ['late or absent', 'absent or late', 'late and absent', 'absent and late'],
})

/**
 * Like `weekdays` below, shared by whoIsLate and problems, so that either skill understands the
 * same words.
 */
const never = someForm('only where they ask for those who were not, such as “never late”', NEVER_SO)
const weekdays = someForm('only where they ask how it is on a weekday, such as “on Sundays”', ON_WEEKDAYS)

/** "How many are absent today?", "on leave?" */
const ONLY_ON_LEAVE = new RegExp(
  '^(?:(?:and|ar|আর) )?(?:(?:who|how many)(?: (?:is|are|was|were))? )?(?:on leave|(?:(?:ke|koyjon|কে|কয়জন) )?(?:chh?utite|ছুটিতে)(?: (?:ke|koyjon|কে|কয়জন))?)[^\\p{L}\\p{M}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

const whoIsLate = skill({
  name: 'attendance_late',
  ofOne: 'hours_worked',
  title: 'Look who is late or absent',
  module: 'time',
  by: 'time.attendance.day',
  // "On leave?" after such a list keeps its days and group and moves on to leave_off. Any other
  // follow-up is left to onlySoOften.
  next: (text, before) =>
    ONLY_ON_LEAVE.test(text)
      ? { skill: 'leave_off', values: { when: before.when, group: before.group } }
      : onlySoOften(text, before),
  asked: [
    'Who is late today?',
    'Who came late {when}?',
    'Who was absent {when}?',
    'Was anyone absent {when}?',
    'How many people were late {when}?',
    'How many were late {when}?',
    'How many were absent {when}?',
    'আজ কতজন লেট করেছে?',
    'কত জন অনুপস্থিত {when}?',
    'How many people are absent {when}?',
    'Who was late in my team {when}?',
    'Who is late in my line today?',
    'আজ কে দেরি করে এসেছে?',
    'আজ কতজন অনুপস্থিত?',
    '{when} কে কে অনুপস্থিত?',
    'Who did not come on time {when}?',
    'Who showed up late {when}?',
    '{when} কে কে দেরিতে এসেছে?',
    'Who still comes in after the bell {when}?',
    '{when} কার কার দেরি হয়েছে?',
    '{when} কার কার লেট হইছে?',
    'Was anybody late {when}?',
    'Who came after nine {when}?',
    '{when} কে লেট?',
    'আজ কে দেরি করে আসছে?',
    '{when} কার দেরি হলো?',
    'Absent list {when}',
    'Late list {when}',
    '{when} কে কে অনুপস্থিত ছিল?',
  ],
  takes: {
    when: inCalendarYear(pastDays('the days to look at; without it, today')),
    about: LATE_OR_ABSENT,
    group: someGroup,
    after: someForm('only where they name a time, such as “after 9:30”, to learn who came later', CAME_AFTER),
    never,
    weekdays,
  },
  // The cases that need no rows of a single day are sorted out first: weekdays, days ahead and
  // spans of several days. What follows may rely on `day` being today or earlier.
  async run(work, { when, about = 'both', group, after, never, weekdays }) {
    // The weekday answer is worked out by lateOnWeekdays, which is given no span, so `when` isn't
    // passed on.
    if (weekdays) return oftenLate(work, { about, group, weekdays })
    const day = when?.from ?? work.today
    // The first day decides: a span that begins tomorrow is told by who is on leave that day.
    if (day > work.today) return offOn(work, day, group)
    // Several days are counted per person. A time such as "after 9:30" can't be applied there, so
    // the answer says so and gives the counts all the same.
    if (when && when.from !== when.to) {
      const found = await oftenLate(work, { when, about, group, never })
      return after
        ? { ...found, text: `Who came “${after}” I can only tell of a single day.\n\n${found.text}` }
        : found
    }
    const { rows: seen } = await work.ask('time.attendance.day', day)
    const page = work.link('Attendance', 'time.attendance')
    // Has to come before the group is applied: a group without the asker would leave no rows, and
    // the reason why would be lost.
    if (isOnlyOwn(work, seen)) return { text: await whyOnlyOwn(work, page) }
    const hidden = await hiddenGroup(work, group)
    if (hidden) return hidden
    const rows = seen.filter(isIn(group))
    const on = whenText(work, day, group)
    if (after) return cameAfter(work, clockIn(after), { rows, on })
    // Splits those without a check-in today. With a shift from 14:00, somebody is ahead at 13:20
    // and expected from 14:00 on, and only the expected are listed as missing.
    const isAhead = beginsLater(work, day)
    const isExpected = (row: AttendanceDay) => day === work.today && isMissing(row) && !isAhead(row)
    // who comes at any time tells nothing of the others
    if (!rows.some(row => CAME_OR_NOT.includes(row.status) || (isExpected(row) && row.status !== 'flex')))
      return { text: await whyNobodyCame(work, day, rows, group) }
    // Comes after the check above, so that on a holiday the answer is the holiday, and not that
    // nobody came in time.
    if (never) return wasNot(work, about, { rows, on })
    // The latest comer is first. `filter` has made a new array, so sorting leaves the order of
    // `rows` alone.
    const late = rows
      .filter(({ status }) => status === 'late' && about !== 'absent')
      .sort((one, other) => other.lateMin - one.lateMin)
    // nobody counts as absent before the day is over
    const missing = about === 'late' ? [] : rows.filter(row => row.status === 'absent' || isExpected(row))
    // Leave is added only where they asked for the absent alone. It is listed, but kept out of
    // `people`.
    const onLeave = about === 'absent' ? rows.filter(({ status }) => status === 'leave') : []
    const found = [...late, ...missing, ...onLeave]
    const what = about === 'both' ? 'late or absent' : about
    if (!found.length) {
      // Holds somebody only where they asked for the late alone: otherwise whoever is expected is
      // already in `missing`, and `found` isn't empty.
      const awaited = rows.filter(isExpected)
      return {
        text: [
          `Nobody was ${what} ${on}, as far as you can see in ${page}.`,
          ...(awaited.length
            ? [
                `${plural(awaited.length, 'person', 'people')} ${pluralWord(awaited.length, "hasn't", "haven't")} checked in:`,
                ...pointsOf(awaited, ({ personId, name }) => work.person(personId, name), page),
              ]
            : []),
        ].join('\n'),
      }
    }
    // Asked only when somebody is missing, as the request has no use otherwise.
    const asked = missing.length ? await leaveAskedFor(work, day) : undefined
    const lineOf = ({ personId, name, status, lateMin, in: came, leave }: AttendanceDay) => {
      const person = work.person(personId, name)
      if (status === 'late') return `${person}: ${durationText(lateMin)} late, came at ${timeText(came)}`
      if (status === 'leave') return `${person}: ${lowerFirst(leave) || 'on leave'}`
      return `${person}: ${status === 'absent' ? 'absent' : 'not checked in yet'}${asked?.(personId) ?? ''}`
    }
    // Whoever is still ahead is in none of the lists, so their number is told apart from them. It
    // says nothing about who was late, and is left out there.
    const ahead = about === 'late' ? 0 : rows.filter(isAhead).length
    // Parts that don't apply are `false` and drop out. Asked for both about yesterday, with two
    // late and one absent, this leaves "2 late" and "1 absent"; a zero is still told.
    const counts = [
      about !== 'absent' && `${late.length} late`,
      about !== 'late' && `${missing.length} ${day === work.today ? 'not here yet' : 'absent'}`,
      onLeave.length > 0 && `${onLeave.length} on leave`,
    ].filter(text => typeof text === 'string')
    return {
      text: [
        `${joinNames(counts)} ${on}, as far as you can see:`,
        ...pointsOf(found, lineOf, page),
        ...(ahead ? [`The day of ${plural(ahead, 'other person', 'others')} still begins.`] : []),
      ].join('\n'),
      found: plural(found.length, 'person', 'people'),
      people: [...late, ...missing].map(({ personId }) => personId),
    }
  },
})

/** "Who was not late yesterday?": they came, whenever that was where only those who were absent are left out. */
function wasNot(work: Work, about: About, { rows, on }: { rows: AttendanceDay[]; on: string }) {
  const page = work.link('Attendance', 'time.attendance')
  // Asked who wasn't absent, the late count as well, since they came. Asked who wasn't late, or
  // neither, only those in time do.
  const came = rows.filter(row => row.in && (about === 'absent' || row.status !== 'late'))
  const found = plural(came.length, 'person', 'people')
  const how = about === 'absent' ? 'came' : 'came in time'
  if (!came.length) return { text: `Nobody ${how} ${on}, as far as you can see in ${page}.` }
  return {
    text: [
      `${found} ${how} ${on}, as far as you can see:`,
      ...pointsOf(
        came,
        ({ personId, name, in: at }) => `${work.person(personId, name)}: ${timeText(at)}`,
        page,
      ),
    ].join('\n'),
    found,
  }
}

/** Whatever the hours of their shift are */
function cameAfter(work: Work, time: string, { rows, on }: { rows: AttendanceDay[]; on: string }) {
  const page = work.link('Attendance', 'time.attendance')
  // Clock times are compared as text. Whoever came at 09:30 sharp isn't after "09:30", and an
  // empty `in` is never greater, so those who didn't come drop out by themselves.
  const came = rows.filter(row => row.in > time).sort((one, other) => one.in.localeCompare(other.in))
  const found = plural(came.length, 'person', 'people')
  if (!came.length)
    return { text: `Nobody came after ${timeText(time)} ${on}, as far as you can see in ${page}.` }
  return {
    text: [
      `**${found}** came after ${timeText(time)} ${on}, as far as you can see:`,
      ...pointsOf(
        came,
        ({ personId, name, in: at, lateMin }) =>
          `${work.person(personId, name)}: ${timeText(at)}${lateMin ? `, ${durationText(lateMin)} late` : ''}`,
        page,
      ),
    ].join('\n'),
    found,
  }
}

/**
 * The words that set `about` to "missing" in whoIsIn, which then tells of the missing first.
 */
const NOT_THERE: string[] = [
  ...['not', "didn't", "isn't", "wasn't", "hasn't", "aren't", "weren't", "haven't", 'absent'],
  ...['ni', 'nai', 'নি', 'নেই', 'aseni', 'আসেনি'],
]

/**
 * Used for HOW_MANY_OF_BOTH and for `there` in whoIsIn. "In" counts as having come at the end or
 * before words such as "today", but not before others: in "in production" it only says where.
 */
const CAME =
  'came|come|present|in(?! (?!today|now|and|or|yesterday|this))|here|[ae]i?sh?[ae]?(?:ch?h?|s)(?:e|il[aeo]n?)|aise|upost?hit|(?:এসে|আস|আই)ছ(?:ে|িলো?)|উপস্থিত'
/** "How many came to work today and how many are absent?", "aj koto jon asche ar koto jon absent" */
const HOW_MANY_OF_BOTH = [
  'how many(?! (?:days|times|hours))|kot[ao] ?jon|koy ?jon|কত ?জন|কয় ?জন',
  CAME,
  'absent|missing|onupost?hit|অনুপস্থিত|আসেনি|aseni|asheni',
].map(said => new RegExp(`(?<![\\p{L}\\p{M}])(?:${said})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu'))

/** "How many from production are in now?" are those who came, and not all who work there. */
const HOW_MANY_IN =
  /(?<!\p{L})how many(?: (?:people|workers|operators|(?:of|from|in) (?:the |my |our )?\p{L}+))*(?: are| is)? (?:in|present|at work)(?= (?:now|right now|yet|today|from|at the moment)(?!\p{L})|[^\p{L}]*$|,)/iu

/** "Which line is short of people today?", "aj line 1 e koyjon asche" */
const WHICH_LINE = new RegExp(
  wordOf(
    'which lines?|kon(?: kon)? line(?: ?e)?|কোন(?: কোন)? লাইনে?',
    '(?:line|লাইন)(?: (?:no|number|নম্বর|নং))?[ .-]*[\\d০-৯]+',
  ).normalize('NFKC'),
  'iu',
)

/** "Amar team e aj koyjon ache" asks for those who are here, and not for who reports to them. */
const TEAM_TODAY = new RegExp(
  '^(?=.*(?:aj|আজ))(?:(?:aj|আজ)(?:ke|কে)? )?(?:amar|আমার) (?:team|line|টিম|লাইন)(?: ?e|ে)? (?:(?:aj|আজ)(?:ke|কে)? )?(?:koy|koto|কয়|কত) ?(?:jon|জন)(?: (?:a[cs]h?e|আছে))?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Tells for one day who came, who is missing and who is on leave. Today is put together in `run`
 * itself, as people may still come or leave again; a day that is over goes to cameOn.
 */
export const whoIsIn = skill({
  name: 'attendance_in',
  ofOne: 'hours_worked',
  title: 'Look who is in',
  module: 'time',
  by: 'time.attendance.day',
  asked: [
    "Who hasn't checked in yet?",
    "Who hasn't clocked in?",
    'Who is in today?',
    'How many people came {day}?',
    'Who came {day}?',
    "Who didn't come {day}?",
    'Who was not here {day}?',
    'Who is here now?',
    'Who is not here today?',
    'Who is missing today?',
    'Who in my team is here today?',
    'How many of my team are here today?',
    'Who from my line is missing today?',
    'আজ কে কে এসেছে?',
    'আজ কতজন এসেছে?',
    'আজ অফিসে কতজন এসেছে?',
    'How many people are present today?',
    'আজ কতজন উপস্থিত?',
    'এখনও কে আসে নাই?',
    'আজ সবাই এসেছে?',
    'আজ কে কে আসেনি?',
    '{day} কে কে আসেনি?',
    'আমার টিমের কে আজ আসেনি?',
    'আমার লাইনের কে কে আজ নেই?',
    'How many turned up {day}?',
    'Who did not show up {day}?',
    'Who is at work right now?',
    'আজকের উপস্থিতি কত?',
    '{day} কতজন কাজে এসেছে?',
    'Did everybody come in {day}?',
    'Did my line all come in {day}?',
    'Is my line complete {day}?',
    'Who is not at their machine {day}?',
    '{day} কে কে ছিল না?',
    '{day} লাইনে কে কে নেই?',
    '{day} হাজিরা কেমন?',
    'Did everyone come to work {day}?',
    'Was everybody here {day}?',
    '{day} কয়জন আসেনি?',
    'কে কে কাজে আসেনি?',
    '{day} কত জন এসেছে?',
    'Who was in {day}?',
    'Attendance {day}',
    '{day} এর হাজিরা',
    'Show the attendance of {day}',
    'How many people are present {day}?',
    '{day} কত জন উপস্থিত?',
    '{day} কে কে এসেছিল?',
  ],
  // both are in one answer, also for another day that they ask about next
  hears: text =>
    TEAM_TODAY.test(text) || HOW_MANY_IN.test(text) || HOW_MANY_OF_BOTH.every(said => said.test(text))
      ? {}
      : undefined,
  takes: {
    day: pastDay('the day to look at; without it, today'),
    about: oneOf('where they ask who is not there', { missing: NOT_THERE }),
    group: someGroup,
    there: someWhoDid(`${CAME}|at work|turned up|showed up|(?:checked|clocked) in`),
    lines: someForm(
      'only where they compare lines or name one, such as “which line” or “line 1”',
      WHICH_LINE,
    ),
  },
  async run(work, { day = work.today, about, group: named, there: isOfThose, lines }) {
    if (day > work.today) return offOn(work, day, named)
    const { rows: seen } = await work.ask('time.attendance.day', day)
    // A line found by its number goes before a group understood otherwise. Where `lines` holds no
    // number, as in "which line", onLine gives undefined and the named group stays.
    const group = (lines && onLine(seen, lines)) || named
    const page = work.link('Attendance', 'time.attendance')
    if (isOnlyOwn(work, seen)) return { text: await whyOnlyOwn(work, page) }
    const hidden = await hiddenGroup(work, group)
    if (hidden) return hidden
    const rows = seen.filter(isIn(group))
    // The people handed on are those the question was about: who came for "who is in today?", and
    // the missing where `about` is set or no word of coming was said.
    const areMeant = (came: AttendanceDay[], missing: AttendanceDay[]) =>
      (isOfThose && !about ? came : missing).map(({ personId }) => personId)
    // The comparison of lines is added only when no single line was picked, that is when `group`
    // is still the named one.
    const byLine = lines && group === named ? [missingByLine(rows)] : []
    // From here on `day` is today.
    if (day < work.today) {
      const found = await cameOn(work, { day, rows, group, about, areMeant })
      return { ...found, text: [...byLine, found.text].join('\n') }
    }
    const today = ['today', group?.label].filter(Boolean).join(' ')
    // A shift but no status and no check-in: these are neither missing nor away, and are listed
    // apart at the end.
    const unknown = rows.filter(({ status, shift, in: cameIn }) => status === 'none' && shift && !cameIn)
    const came = rows.filter(row => row.in)
    const missing = rows.filter(isMissing)
    // With nobody here and nobody awaited there is nothing to list, so the reason is told instead,
    // such as a holiday or leave.
    if (!came.length && !missing.length) return { text: await whyNobodyCame(work, day, rows, group) }
    // Whoever left again still counts among those who came: 12 check-ins with 3 check-outs read
    // "12 people came today, and 3 left again".
    const left = came.filter(({ out }) => out).length
    // Whoever checked in despite their leave is already in `came`, and isn't listed twice.
    const onLeave = rows.filter(({ status, in: cameIn }) => status === 'leave' && !cameIn)
    const nameOf = ({ personId, name }: AttendanceDay) => work.person(personId, name)
    const asked = missing.length ? await leaveAskedFor(work, day) : undefined
    const there = `${plural(came.length, 'person', 'people')} came ${today}${left ? `, and ${left} left again` : ''}, as far as you can see in ${page}${namesOf(work, came)}.`
    // Unlike whoIsLate, this list also has those whose day begins later, and toBegin adds how many
    // they are.
    const notThere = missing.length
      ? [
          `${plural(missing.length, 'person', 'people')} ${pluralWord(missing.length, "hasn't", "haven't")} checked in, and ${pluralWord(missing.length, "isn't", "aren't")} on leave${toBegin(missing.filter(beginsLater(work, day)).length, missing.length)}:`,
          ...pointsOf(missing, row => nameOf(row) + (asked?.(row.personId) ?? ''), page),
        ]
      : []
    const away = onLeave.length ? ['On leave:', ...pointsOf(onLeave, nameOf, page)] : []
    // Said only if nobody is missing, on leave or unknown, since each of these would contradict
    // it.
    const nobody = missing.length || onLeave.length || unknown.length ? [] : [`Nobody is missing ${today}.`]
    // attendance was switched on while their day ran
    const untold = unknown.length
      ? [
          'Whether these came isn’t known, as nothing was recorded for some of the day:',
          ...pointsOf(unknown, nameOf, page),
        ]
      : []
    // What they asked for comes first. That nobody is missing is said only where they asked for
    // the missing.
    const told = about ? [...nobody, ...notThere, ...away, there] : [there, ...away, ...notThere]
    const all = [...byLine, ...told, ...untold]
    return { text: all.join('\n'), found: `${came.length} came`, people: areMeant(came, missing) }
  },
})

/** "Line 1": a line is mostly entered as somebody's team. */
function onLine(rows: AttendanceDay[], said: string): Group | undefined {
  const numberOf = (text: string) => /\d+/.exec(latinDigits(text))?.[0]
  const line = numberOf(said)
  const there = rows.filter(({ team }) => line && WHICH_LINE.test(team) && numberOf(team) === line)
  const ids = new Set(there.map(({ personId }) => personId))
  // With no match the result is undefined, not an empty group, and the caller falls back to the
  // named group. The label takes the line's name as it is entered.
  return ids.size
    ? { has: id => ids.has(id), people: () => [...ids], label: `on ${there[0]?.team}` }
    : undefined
}

function missingByLine(rows: AttendanceDay[]) {
  // With no team entered anywhere, all would fall under "No line or team", which compares nothing.
  if (!rows.some(({ team }) => team)) return 'I don’t know who is on which line: nobody’s is entered.'
  const away = rows.filter(row => isMissing(row) || (row.status === 'leave' && !row.in))
  const lines = [...groupBy(away, ({ team }) => team || 'No line or team')].toSorted(
    ([, one], [, other]) => other.length - one.length,
  )
  return lines.length
    ? `Missing, by line or team: ${lines.map(([line, { length }]) => `${line} ${length}`).join(', ')}.`
    : 'No line is short of anybody, as far as you can see.'
}

/** Of somebody who isn't there: whoever leads them should know that they said so. */
async function leaveAskedFor(work: Work, day: string) {
  // `from` and `to` are both the day, so one request covers the whole list, and the function
  // returned looks each person up in it. Where the request gives nothing through whereOpen, nobody
  // has a note.
  const asked = { scope: 'team', status: 'pending', typeId: '', from: day, to: day } as const
  const items = (await whereOpen(work.ask('time.leave.list', asked)))?.items ?? []
  return (person: string) => {
    // Gives undefined for somebody without a pending request, which callers turn into an empty
    // text.
    const leave = items.find(({ personId }) => personId === person)
    return leave && `, asked for ${lowerFirst(leave.typeName)}, which waits for an answer`
  }
}

/** Nobody is missing before their day begins. */
const beginsLater = ({ today, now }: Work, day: string) => {
  // The clock is read once for the whole list. A shift that doesn't begin with a time such as
  // "14:00" is never ahead, and one that begins this very minute no longer is.
  const clock = formatBdDateTime(wallTimeOf(now)).slice(11, 16)
  return ({ status, shift }: AttendanceDay) =>
    day === today && status === 'upcoming' && /^\d\d:\d\d/.test(shift) && shift.slice(0, 5) > clock
}

/**
 * Three of five gives "the day of 3 of them hasn't begun yet", five of five "nobody's day has
 * begun yet", and none gives nothing.
 */
function toBegin(ahead: number, all: number) {
  if (!ahead) return ''
  return ahead === all ? '; nobody’s day has begun yet' : `; the day of ${ahead} of them hasn't begun yet`
}

/** Of a line or a team, "who came" wants their names; of a factory, the page has them. */
const namesOf = (work: Work, came: AttendanceDay[]) =>
  came.length && came.length <= NAMED
    ? `: ${joinNames(came.map(({ personId, name }) => work.person(personId, name)))}`
    : ''

/**
 * Ten who came are still named; with eleven the number stands alone.
 */
const NAMED = 10

/**
 * Also true of an empty list, so a day without rows ends in whyOnlyOwn too.
 */
const isOnlyOwn = ({ me }: Work, rows: AttendanceDay[]) => rows.every(({ personId }) => personId === me.id)

/**
 * Attendance that is switched off explains the lack of others best, and goes first. After that,
 * the staff list tells "you may not see them" from "there is nobody else".
 */
async function whyOnlyOwn(work: Work, page: string) {
  const [off] = await ifSwitchedOff(work)
  if (off) return off
  const staff = await staffOf(work)
  return staff.some(({ id }) => id !== work.me.id)
    ? `You see only your own days in ${page}. Whoever leads the others sees who came.`
    : `Nobody works here beside you yet. Your own days are in ${page}.`
}

/** Nor is it news that nobody was late in a department of which they see nobody. */
const hiddenGroup = async (work: Work, group: Group | undefined) =>
  group?.people().length ? noneSeen(work, group) : undefined

/**
 * Without a group everybody passes, so callers can filter in either case.
 */
const isIn =
  (group: Group | undefined) =>
  ({ personId }: AttendanceDay) =>
    !group || group.has(personId)

/** "in your team today", "on Tue 1 Dec 2026" */
const whenText = ({ today }: Work, day: string, group: Group | undefined) =>
  [group?.label, day === today ? 'today' : `on ${longDayText(day)}`].filter(Boolean).join(' ')

/** Of a day that is over, also those who were on leave are told. */
async function cameOn(
  work: Work,
  {
    day,
    rows,
    group,
    about,
    areMeant,
  }: {
    day: string
    rows: AttendanceDay[]
    group: Group | undefined
    about: 'missing' | undefined
    /**
     * Passed in by whoIsIn, so that days gone by and today hand on people by the same rule.
     */
    areMeant: (came: AttendanceDay[], missing: AttendanceDay[]) => string[]
  },
) {
  const page = work.link('Attendance', 'time.attendance')
  const came = rows.filter(row => row.in)
  // Leave is told along with absence here, but only the absent are handed on as missing.
  const away = rows.filter(({ status }) => status === 'absent' || status === 'leave')
  // leave is known of days from which no attendance is kept
  if (!came.length && !away.some(({ status }) => status === 'absent'))
    return { text: await whyNobodyCame(work, day, rows, group) }
  const lineOf = ({ personId, name, status, leave }: AttendanceDay) =>
    `${work.person(personId, name)}: ${status === 'absent' ? 'absent' : lowerFirst(leave) || 'on leave'}`
  // Worked out after the check for an empty day, as whyNobodyCame words the day for itself.
  const when = whenText(work, day, group)
  const there = `${plural(came.length, 'person', 'people')} came`
  const seen = `as far as you can see in ${page}`
  const found = there
  const people = areMeant(
    came,
    away.filter(({ status }) => status === 'absent'),
  )
  // Asked for the missing, their list leads and the number who came closes the answer. Otherwise
  // it is the other way round.
  if (about)
    return {
      people,
      text: away.length
        ? [
            `${plural(away.length, 'person', 'people')} didn't come ${when}, ${seen}:`,
            ...pointsOf(away, lineOf, page),
            `${there}.`,
          ].join('\n')
        : `Nobody was missing ${when}, ${seen}: ${there}.`,
      found,
    }
  return {
    text: [
      `${there} ${when}, ${seen}${namesOf(work, came)}. ${away.length ? 'Not there:' : 'Nobody was missing.'}`,
      ...pointsOf(away, lineOf, page),
    ].join('\n'),
    ...{ found, people },
  }
}

/** On a holiday nobody is late or absent. */
async function whyNobodyCame(work: Work, day: string, rows: AttendanceDay[], group: Group | undefined) {
  const page = work.link('Attendance', 'time.attendance')
  const isToday = day === work.today
  const on = whenText(work, day, group)
  // The reasons are tried from the most certain: a day that still begins, then attendance that is
  // off or wasn't kept yet, then a holiday or days off.
  const ahead = rows.filter(beginsLater(work, day))
  const off = rows.filter(({ status }) => status === 'leave')
  const onLeave = off.length
    ? ['On leave:', ...pointsOf(off, ({ personId, name }) => work.person(personId, name), page)]
    : []
  if (ahead.length)
    return [
      `Nobody is late or absent ${on} yet: the day of ${plural(ahead.length, 'person', 'people')} still begins. See ${page}.`,
      ...onLeave,
    ].join('\n')
  // No row speaks of a holiday or a day off, so the day should have had check-ins. What
  // ifSwitchedOff and keptSince know is added to say why there are none.
  if (!rows.some(({ status }) => status === 'holiday' || status === 'off')) {
    const why = [...(await ifSwitchedOff(work)), ...(await keptSince(work, day))]
    return [[`No check-ins ${on} that you can see in ${page}.`, ...why].join(' '), ...onLeave].join('\n')
  }
  // Holidays are asked for by year, which is the first four characters of the day: "2026-12-16"
  // gives 2026.
  const holidays = await work.ask('time.holidays.list', Number(day.slice(0, 4)))
  // An optional holiday isn't named as the reason, since it doesn't free everybody. Without a
  // match the answer only says that nobody had to come.
  const holiday = holidays.find(one => one.day === day && one.kind !== 'optional')
  const name = isToday ? 'Today' : longDayText(day)
  return [
    ...(holiday ? [`${name} ${isToday ? 'is' : 'was'} a holiday: ${holiday.name}.`] : []),
    `Nobody whose attendance you can see had to come ${on}: see ${page}.`,
  ].join(' ')
}

/**
 * A status alone isn't enough: somebody with flexible hours keeps "flex", so a check-in has to
 * rule them out.
 */
export const isMissing = (row: AttendanceDay) => !row.in && EXPECTED.includes(row.status)

/** Who comes at any time is expected as well. */
const EXPECTED: DayStatus[] = ['absent', 'upcoming', 'flex']

/**
 * One row with such a status shows that the day was kept and that somebody had to come. "Flex" and
 * "upcoming" are left out, as they show neither.
 */
const CAME_OR_NOT: DayStatus[] = ['present', 'late', 'half', 'absent']

/** Whoever comes on a day ahead isn't known, who is on leave is. */
async function offOn(work: Work, day: string, group?: Group) {
  const label = `on ${longDayText(day)}`
  // The day is passed as a span of one, and the rest of the answer is kept; only the text gets a
  // sentence in front.
  const found = await whoIsOff.run(work, { when: { from: day, to: day, label }, group })
  return { ...found, text: `Who comes ${label} isn't known yet, only who is on leave.\n\n${found.text}` }
}

/**
 * Counts days over a span, for everybody or for one person. whoIsLate shares its `run` for
 * questions about several days.
 */
const problems = skill({
  name: 'attendance_problems',
  title: 'Look for attendance problems',
  module: 'time',
  by: 'time.hours.people',
  next: onlySoOften,
  asked: [
    'Show attendance problems {when}',
    'Who is often late or absent?',
    'Who is always late?',
    'Who was late most often {when}?',
    'Who was absent most often {when}?',
    'Who was late more than three times {when}?',
    'How often was {who} late {when}?',
    'How many times was {who} late {when}?',
    'এই মাসে কার উপস্থিতিতে সমস্যা আছে?',
    'কে সবচেয়ে বেশি লেট করে?',
    'কার হাজিরা খারাপ?',
    'Who keeps coming late?',
    'Who misses the most days?',
    'কে প্রায়ই দেরি করে আসে?',
    'Who is absent all the time?',
    'কে বেশি কামাই করে?',
    'Who came late more than 3 times {when}?',
    'কে বারবার দেরি করে আসে?',
  ],
  takes: {
    when: pastDays('the days to look at; without it, the last three months'),
    who: somebody('whose attendance; without it, that of everybody they answer for'),
    about: LATE_OR_ABSENT,
    group: someGroup,
    often: someForm('only where they ask for those with some number of such days or more', SO_OFTEN),
    never,
    weekdays,
  },
  run: oftenLate,
})

type About = 'late' | 'absent' | 'both'

/**
 * What problems and whoIsLate may each hand over. All of it may be left out, and oftenLate then
 * fills in the span and "both".
 */
interface Asked {
  about?: About | undefined
  when?: { from: string; to: string; label: string } | undefined
  who?: { id: string; name: string } | undefined
  group?: Group | undefined
  often?: string | undefined
  never?: string | undefined
  weekdays?: string | undefined
}

async function oftenLate(
  work: Work,
  { when: named, who, group, about = 'both', often = '', never, weekdays }: Asked,
) {
  // A span they named wins. Otherwise lastMonthHere is tried for a named person, and asUsual
  // serves when that gives nothing or nobody is named.
  const when = named ?? (who && (await lastMonthHere(work, who.id))) ?? asUsual(work.today)
  // Checked before any counting, as days that were never recorded would otherwise read as "nobody
  // was late".
  if (!(await work.ask('time.boot')).settings.attendanceOn)
    return { text: "Nobody's attendance is recorded here yet." }
  const { from, to, label } = when
  const page = work.link('Attendance', 'time.attendance')
  // that nobody was late would be news of people whom they don't see
  if (!who) {
    // Two rows are enough: if there are two, at least one is somebody else. One row that is their
    // own, or none, means they see nobody else.
    const { items } = await rankedHours(work, { from, to }, { by: 'name', group: undefined, limit: 2 })
    if (items.every(({ id }) => id === work.me.id)) return { text: await whyOnlyOwn(work, page) }
    const hidden = await hiddenGroup(work, group)
    if (hidden) return hidden
    // Only for a question about everybody. Of one person, the counts below answer "never late" as
    // well.
    if (never) return neverSo(work, when, about, group)
  }
  if (weekdays) return lateOnWeekdays(work, weekdays, about, { who, group })
  const people = await mostOften(work, { from, to, personId: who?.id }, about, group)
  // No row for the person means the asker can't see them, which mustn't come out as "was never
  // late".
  if (who && !people.length) return { text: await cantSee(work, who, when) }
  const then = [group?.label, label].filter(Boolean).join(' ')
  // Without a number in the question one day is enough to be listed.
  const least = leastSaid(often) ?? 1
  // With "both", absent and late days add up: two absences and two late days reach a least of
  // four.
  const troubled = people.filter(person => daysOf(about)(person) >= least)
  const since = await keptSince(work, from)
  // Takes the span they named and not the one filled in, so without one every open review of the
  // person is told.
  const reviewed = who && about === 'both' ? await openReviews(work, who.id, named) : []
  const days = least > 1 ? ` on ${least} days or more` : ''
  const what = (about === 'both' ? 'late or absent' : about) + days
  if (!troubled.length)
    return {
      text: [
        who
          ? `${who.name} ${least > 1 ? 'wasn’t' : 'was never'} ${what} ${then}.`
          : `Nobody was ${what} ${then}, as far as you can see.`,
        ...reviewed,
        ...since,
      ].join('\n'),
    }
  // The lists end at LONGEST_PAGE people, so a count that reaches it may be cut short and is told
  // as "At least".
  const count = `${troubled.length < LONGEST_PAGE ? '' : 'At least '}${plural(troubled.length, 'person', 'people')}`
  return {
    text: [
      who
        ? `Attendance ${then}:`
        : `${count} ${pluralWord(troubled.length, 'was', 'were')} ${what} ${then}, as far as you can see:`,
      ...pointsOf(
        troubled,
        person => `${work.person(person.id, person.name)}: ${joinNames(troubleOf(person))}`,
        page,
      ),
      ...reviewed,
      ...since,
      `Each day is in ${page}.`,
    ].join('\n'),
    ...(!who && { found: count }),
  }
}

/** Somebody who was in time may still have checked in from elsewhere, or twice. */
async function openReviews(work: Work, person: string, when?: { from: string; to: string }) {
  const { items = [] } = (await whereOpen(work.ask('time.reviews.list', { limit: LONGEST_PAGE }))) ?? {}
  // Both ends of the span count, as the days are compared as text from year to day.
  return items
    .filter(({ personId, day }) => personId === person && (!when || (day >= when.from && day <= when.to)))
    .map(
      review =>
        `Unusual, and still to be looked at: ${reviewedTimeText(review)}, ${lowerFirst(review.reason)}`,
    )
}

/** Nothing orders people by both, so those who lead either list are compared. */
async function mostOften(
  work: Work,
  when: Parameters<typeof rankedHours>[1],
  about: About,
  group: Group | undefined,
) {
  // "Both" needs two lists, one by absence and one by lateness; a single kind is already an order
  // of its own.
  const orders = about === 'both' ? (['absent', 'late'] as const) : [about]
  const lists = await Promise.all(
    orders.map(by => rankedHours(work, when, { by, group, limit: LONGEST_PAGE })),
  )
  // Whoever leads both lists is in them twice, and the map keeps one entry per id.
  const people = new Map(lists.flatMap(({ items }) => items).map(one => [one.id, one]))
  const days = daysOf(about)
  // Sorted anew by the days asked for: one absence and five late days make six, and go before four
  // absences.
  return [...people.values()].sort((one, other) => days(other) - days(one))
}

/**
 * The one measure for the order in mostOften and for the least number in oftenLate, so the two
 * can't drift apart.
 */
const daysOf =
  (about: About) =>
  ({ totals }: HoursPerson) =>
    about === 'both' ? totals.absent + totals.late : totals[about]

/**
 * Zero counts stay numbers and drop out at the filter. A missed check-out is told only beside an
 * absence or a late day, never by itself.
 */
const troubleOf = ({ totals: { absent, late, missedOut } }: HoursPerson) =>
  [
    absent && `absent on ${daysText(absent)}`,
    late && `late on ${daysText(late)}`,
    (absent || late) && missedOut && `no check-out on ${daysText(missedOut)}`,
  ].filter(text => typeof text === 'string')

export const attendanceSkills = [ownDay, whoIsLate, whoIsIn, problems]

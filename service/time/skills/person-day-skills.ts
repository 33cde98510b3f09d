/*
 * Answers questions about the planned schedule: what one person does on a day or over several
 * days, when somebody is free next, and who works on a day or shift. Patterns over the asker's
 * words choose the form of the answer, and the run methods read time.schedule, index it and put it
 * into sentences. Where one person is asked about, the query shows only them, so row 0 is theirs
 * and a place in the list of days also finds the cell of that day. Patterns handed to someForm
 * must be declared before their skill; those read only inside a function may stand further down.
 */
import { addDays, daysBetween, longDayText } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import { timeText } from '../../../model/time/pattern-words'
import type { ScheduleSpan } from '../../../model/time/schedule'
import { indexSchedule, isPlannedDay, type ScheduleIndex } from '../../../model/time/schedule-index'
import { daysText, lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { daysToWork, oneOf, skill, somebody, someForm, someGroup, wordOf } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { hasLeft } from '../../people'
import { daysThatWere } from './days-that-were'
import { ifSwitchedOff, ONLY_HOW_LATE, oneDay } from './hours-skills'
import { leaveTaken } from './leave-taken-skill'
import { PATTERN_ASKED, patternOf } from './pattern-of'
import { hoursOf, isThere, plannedText } from './planned-then'
import { whoAnswers } from './who-answers'

/** "Babul is off till when", "babul kobe porjonto chutite" */
const OFF = '(?:off|away|out|gone|absent|on (?:his |her |sick )?(?:leave|holiday|vacation))'
/**
 * IS_BACK uses it on either side of OFF: "off till when" as well as "till when is he off".
 */
const TILL_WHEN = '(?:till?|until|upto|up to) (?:when|what day|which day)'
/**
 * Words for "back" that may stand before the verb of coming, as in "kobe fire ashbe".
 */
const AGAIN = '(?:fer[ao]t|(?:ph|f)ire|ফেরত|ফিরে)'
/**
 * A stem, any further letters, then a future ending that closes the word: "ashbe" and "firben"
 * fit, while "asche", which tells of now, doesn't.
 */
const COMES = '(?:fir|phir|a(?:sh|s)|join|ফির|আস|জয়েন)[\\p{L}\\p{M}]*(?:be|ben|বে|বেন)(?![\\p{L}\\p{M}])'
/** "When is Babul off?", "when is Babul back?", "babul chuti theke kobe ashbe", "ফিরবে কবে": of somebody who is here, once the next leave is over */
const IS_BACK = new RegExp(
  `^when(?: is|['’]s) [^,?]{2,40} ${OFF}[^\\p{L}\\p{N}]*$|(?<!\\p{L})(?:${OFF}(?: is)? ${TILL_WHEN}|${TILL_WHEN}.* ${OFF})(?!\\p{L})|(?:kobe|কবে) (?:porj?onto|porjnto|obdhi|পর্যন্ত|অবধি) (?:chuti|ছুটি)|(?<!\\p{L})(?:back|returns?|returning)(?!\\p{L})(?<!(?:did|was|has|have) .*)|(?:kobe|কবে) (?:(?:abar|${AGAIN}|(?:chh?uti|ছুটি) ?(?:theke|থেকে)|আবার) )*${COMES}|(?:(?:${AGAIN} )?${COMES}|(?:phir|fir|ফির)(?:be|ben|বে|বেন)) (?:kobe|কবে)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "When do I work next?", "amar porer duty kobe" */
const WORKS_NEXT = new RegExp(
  [
    '(?<!\\p{L})when (?:do|does|am|is|are) .{1,40} (?:work(?:ing)?|on duty|come in) (?:next|again)|(?<!\\p{L})next (?:(?:working|work) ?day|shift|duty)(?!\\p{L})',
    '(?:porer|abar|পরের|আবার) (?:duty|kaj|shift|ডিউটি|কাজ|শিফট) (?:kobe|kokhon|(?:koy|koto) ?tay?|কবে|কখন|(?:কয়|কত) ?টায়?)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Do I have to work on Friday if Nusrat says so?", "did she put me on the night shift?" */
const ASKS_OF_OWN = new RegExp(
  [
    '^(?:(?:so|and|but) )?(?:do|must|should|can|will|am) i (?:(?:have to|need to|still|also) )*(?:work(?:ing)?|come|coming|on duty|off)(?!\\p{L})',
    '|(?<!\\p{L})(?:put|placed|moved|changed|given?|gave) me (?:on|to|in|the|an?)(?!\\p{L})',
  ].join(''),
  'iu',
)

/** "Is Imran free this afternoon?", "ইমরান ভাই কি ফ্রি আছেন?" */
const IS_FREE = new RegExp(
  [
    '(?<!\\p{L})(?:free|busy)(?=[^\\p{L}\\p{N}]*$| (?:now|to|on|at|this|later|after|before)(?!\\p{L}))',
    '|(?<![\\p{L}\\p{M}])(?:free|busy|ফ্রি|ব্যস্ত)(?= (?:ach?h?e|ase|thakbe|আছে|থাকবে))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Jahanara ajke ashe nai keno", "why isn't she in?" */
const WHY_AWAY = new RegExp(wordOf('why|keno|ken|কেন').normalize('NFKC'), 'iu')

const personDay = skill({
  name: 'person_day',
  title: 'Look up when somebody works',
  module: 'time',
  by: 'time.schedule',
  // A follow-up that fits ONLY_HOW_LATE goes on to hours_worked with the same person and days, or
  // with today where no day had been given.
  next: (text, { who, when = 'today' }) =>
    ONLY_HOW_LATE.test(text) ? { skill: 'hours_worked', values: { who, when } } : undefined,
  asked: [
    'Is {who} in today?',
    'When is {who} back?',
    'When do I work next?',
    'Until when is {who} off?',
    'Does {who} work {when}?',
    'What are my working hours {when}?',
    'When does my shift start {when}?',
    'Do I work {when}?',
    'Am I on leave {when}?',
    'What time do I have to start work {when}?',
    'When did {who} come in today?',
    'Why is {who} not here today?',
    'When does my work end {when}?',
    'When can I go home {when}?',
    '{who} কি আজ আছে?',
    '{who} কি আজ এসেছে?',
    '{who} আজ কখন এসেছে?',
    '{who} আজ এসেছে?',
    '{who} কি {when} আসবে?',
    '{who} কি {when} ছুটিতে?',
    'আজ অফিস কখন ছুটি?',
    'আজ কয়টা পর্যন্ত কাজ?',
    '{who} কোথায়?',
    'আজ অফিস কখন শুরু?',
    'আমার শিফট কখন শুরু?',
    'আমার {when} ডিউটি আছে?',
    'Has {who} come in yet?',
    'Is {who} at work today?',
    '{who} কাজে এসেছে?',
    'আমার ডিউটি কয়টায়?',
    'From when do I work {when}?',
    'What is my duty {when}?',
    'Do I have to come in {when}?',
    'আমার {when} ডিউটি কয়টা থেকে?',
    '{when} কি আমাকে কাজে আসতে হবে?',
    '{who} কখন আসবে?',
    'What time did {who} get in {when}?',
    'Is {who} in yet?',
    'Somebody is here for {who}, is he in?',
    'What time do I finish {when}?',
    'আমি {when} কয়টা পর্যন্ত কাজ করব?',
    'Is {who} around?',
    'Is {who} coming {when}?',
    'Will {who} be in {when}?',
    'When does {who} finish {when}?',
    '{who} অফিসে আছে?',
    '{who} কি {when} আসছে?',
    '{who} আজ আসবে?',
    'What time do I start {when}?',
    '{when} কয়টায় ডিউটি শুরু?',
    'Which shift am I on {when}?',
    'আমি {when} কোন শিফটে আছি?',
    'What work pattern does {who} have?',
  ],
  // No values come with the match: chuti means the end of work in such a question, although about
  // lists the same word for leave.
  hears: text => (DONE_AT_WHAT_TIME.test(text) ? {} : undefined),
  takes: {
    who: somebody('who it is about; without it, they themselves'),
    when: daysToWork('the days; without it, today'),
    about: oneOf('where they ask only for leave', { leave: ['chuti', 'chutite', 'ছুটি', 'ছুটিতে'] }),
    back: someForm('only where they ask when somebody is back', IS_BACK),
    next: someForm('only where they ask on which day somebody works next', WORKS_NEXT),
    pattern: someForm('only where they ask which work pattern it is', PATTERN_ASKED),
    free: someForm('only where they ask whether somebody is free then', IS_FREE),
    own: someForm('where they ask about their own work, whoever else is named', ASKS_OF_OWN),
    why: someForm('where they ask why somebody isn’t there', WHY_AWAY),
  },
  // The first form that fits returns, so the order counts: work pattern, leave over several days,
  // a day that is over, somebody who has left, a schedule that isn't open, a list of days, the
  // next leave, the next working day, and at last the single day. Forms that need no schedule come
  // before it is asked for.
  async run(work, { who: asked = work.me, when: days, about, back, next, pattern, free, own, why }) {
    const who = own ? work.me : asked
    // Only a question without days is answered by the pattern's name. If patternOf finds nothing
    // to tell, the run goes on and shows the next seven days instead, today included.
    const named = pattern && !days && (await patternOf(work, who))
    if (named) return { text: named }
    // the days of a week show it as well
    const week = { from: work.today, to: addDays(work.today, 6), label: 'in the next 7 days' }
    const when = days ?? (pattern ? week : undefined)
    // Leave over more than one day is a matter for leaveTaken. A single day stays here, where
    // dayText tells leave along with everything else about that day.
    if (about && when && when.from < when.to) return leaveTaken.run(work, { who, when })
    const day = when?.from ?? work.today
    // what was planned says little of a day that is over
    if (
      when &&
      when.from === when.to &&
      day < work.today &&
      (await work.ask('time.boot')).settings.attendanceOn
    )
      return { text: await oneDay(work, who, when) }
    // "does Rakib still work here?"
    const gone = who.id === work.me.id ? undefined : await hasLeft(work, who.id)
    // Somebody who is leaving still has a schedule up to their last day, so only days after it get
    // this answer.
    if (gone && gone.lastDay < day) return { text: gone.text }
    // Even a question about one day loads the 60 days behind it, because the day of return, the
    // next leave and the next working day are all searched for in the same data.
    const planned = await whereOpen(
      work.ask('time.schedule', {
        ...{ from: day, to: addDays(day, AHEAD) },
        show: `person:${who.id}`,
        group: 'none',
        detail: true,
      }),
    )
    // Nothing came back because the schedule isn't open to the asker, so they get a way to go on
    // instead of an error.
    if (!planned)
      return {
        text: `When ${work.person(who.id, who.name)} works, and whether they came, isn’t open to you. They know best: tell me what to write to them, and I prepare the message.`,
      }
    // From here on place 0 is the day asked about, and not necessarily today.
    const schedule = indexSchedule(planned)
    const isOwn = who.id === work.me.id
    const name = isOwn ? 'You' : work.person(who.id, who.name)
    const page = work.link('schedule', 'time.calendar')
    if (when && when.to > day) {
      // Both ends count, so the 1st to the 7th is 6 + 1 = 7 lines. The 1st to the 31st would be 31
      // and is cut to 14; the closing line then compares the 1st with the 31st less 13 days, the
      // 18th, and says that later days are in the schedule.
      const length = Math.min(daysBetween(day, when.to) + 1, MOST_DAYS)
      // What is known of days that were replaces the plan line by line. If the range begins in the
      // past and nothing is known of it, the heading says that these are planned days.
      const were = await daysThatWere(work, who.id, when)
      const isPlanned = day < work.today && !were.size
      return {
        text: [
          `${isOwn ? 'Your days' : name} ${when.label}${isPlanned ? ', as planned' : ''}:`,
          ...schedule.data.days
            .slice(0, length)
            .map(({ d }, place) => `- ${were.get(d) ?? plannedText(schedule, place)}`),
          day < addDays(when.to, 1 - length) ? `Later days are in the ${page}.` : `See the ${page}.`,
        ].join('\n'),
      }
    }
    // Undefined if they are away on the first day already or no leave is ahead. The question then
    // falls through to dayText, which names the day of return itself for somebody on leave.
    const away = back ? nextAway(schedule) : undefined
    if (away) return { text: `${name} ${isOwn ? 'are' : 'is'} on leave ${away}. See the ${page}.` }
    // whoever came today knows that day
    const place =
      next && !days ? schedule.data.days.findIndex(({ d }, at) => at > 0 && isThere(schedule, d, at)) : 0
    // The search begins behind today and gives -1 if it finds no day, so neither 0 nor -1 passes.
    // A later day is told only when today is used up: they have come already, or aren't expected
    // at all. Otherwise today's own duty is the next one, and the text below tells it.
    if (place > 0 && (schedule.actualOf(0)?.seg.length || !isThere(schedule, day, 0)))
      return {
        text: `${name} next work${isOwn ? '' : 's'} on ${plannedText(schedule, place)}. See the ${page}.`,
      }
    const on = day === work.today ? 'today' : `on ${longDayText(day)}`
    // Check-ins are fetched only for today and only for others; on any other day rows stays empty
    // and nobody counts as missing.
    const rows = day === work.today && !isOwn ? (await work.ask('time.attendance.day', day)).rows : []
    const row = rows.find(({ personId }) => personId === who.id)
    // Without a row nothing is known, which isn't the same as missing. A row needs both an empty
    // check-in and one of these statuses.
    const isMissing = row && !row.in && ['absent', 'upcoming', 'flex', 'none'].includes(row.status)
    const cell = schedule.cell(0, 0)
    // Lines from here take the place of the remark about a missing check-in: with any of them,
    // dayText gives the plan and they follow it.
    const off = isMissing ? await ifSwitchedOff(work) : []
    const hours = hoursOf(cell).join(' and ')
    // The sentence on a missing check-in needs a planned day, as nobody is missed on a free one.
    // The remark on why they may be away is left out where leave or a check-in already explains
    // the day, and the one on free time where approved leave does.
    return {
      text: [
        isMissing && !off.length && isPlannedDay(cell)
          ? `${name} has no check-in today${hours && `: their hours are ${hours}`}.${asksForLeave(schedule, day)}`
          : dayText(schedule, { name, isOwn, on, isToday: day === work.today }),
        ...off,
        ...(day === work.today && schedule.data.rows[0]?.scope === 'peer'
          ? ["Whether they came isn't open to you."]
          : []),
        ...(why &&
        !isOwn &&
        isPlannedDay(cell) &&
        !schedule.leaveOn(0, day) &&
        !schedule.actualOf(0)?.seg.length
          ? [`Why they may be away, I can’t tell: ask them, or ${await whoAnswers(work, who.id)}.`]
          : []),
        ...(free && !isOwn && isPlannedDay(cell) && schedule.leaveOn(0, day)?.st !== 'a'
          ? ["Whether they have time isn't kept here: ask them."]
          : []),
        `See the ${page}.`,
      ].join(' '),
    }
  },
})

/**
 * Words that may stand in front, repeated as often as they come: "amader office koytay chuti"
 * passes through two of them.
 */
const DAY_OR_WHOSE =
  '(?:aj|ajke|kal|kalke|amar|amader|office|factory|আজ|আজকে|কাল|কালকে|আমার|আমাদের|অফিস|ফ্যাক্টরি)(?:er|ের)?'
/**
 * Both spellings of য়, one code point or two, become the same under NFKC, which is why the joined
 * pattern is normalized before it is compiled.
 */
const [AT_WHAT_HOUR, OFF_WORK] = ["koy?ta?y|কয়টায়|ক'?টায়", '(?:chuti|ছুটি)']
/** "Aj koytay chuti?" asks when the day ends, and for no leave. */
const DONE_AT_WHAT_TIME = new RegExp(
  [
    `^(?:${DAY_OR_WHOSE} )*(?:${OFF_WORK} (?:${AT_WHAT_HOUR})`,
    `|(?:${AT_WHAT_HOUR}|koytar? sh?omoy|kokhon|কখন) (?:amader |amar |আমাদের |আমার )?${OFF_WORK})`,
    '(?: (?:hobe|hoy|dibe|হবে|হয়|দিবে|দেবে))?[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "From Thu 31 Dec, and back on Sat 2 Jan 2027"; nothing for whoever is away now */
function nextAway(schedule: ScheduleIndex) {
  const { days } = schedule.data
  // Approved leave for a whole day. Half a day carries h and leaves them at work for the rest, and
  // leave that still waits for an answer doesn't count.
  const isAway = ({ d }: { d: string }) => {
    const leave = schedule.leaveOn(0, d)
    return leave?.st === 'a' && !leave.h
  }
  const first = days.findIndex(isAway)
  // Place 0 means that they are away already and -1 that no leave was found; both are left to the
  // caller.
  if (first < 1) return undefined
  // The first day on which they are expected again, not simply the day after the leave. With
  // Wednesday at place 0, leave on Thursday is place 1, a free Friday is passed over, and they are
  // back on Saturday, place 3.
  const back = days.findIndex(({ d }, day) => day > first && isThere(schedule, d, day))
  // Leave that runs past the loaded days has no known end, so only its beginning is told.
  const until = back > 0 ? `, and back on ${longDayText(days[back]?.d ?? '')}` : ''
  return `from ${longDayText(days[first]?.d ?? '')}${until}`
}

/** So that the day on which they are back is among them. */
const AHEAD = 60
/**
 * As many days as one answer lists; the schedule page holds the rest.
 */
const MOST_DAYS = 14

/**
 * The first case that fits ends it, so the order is part of the meaning. A check-in comes before
 * holidays and free days, so that somebody who came in on a day off is told as being in.
 */
function dayText(
  schedule: ScheduleIndex,
  { name, isOwn, on, isToday }: { name: string; isOwn: boolean; on: string; isToday: boolean },
) {
  const { days, types } = schedule.data
  const [first] = days
  const cell = schedule.cell(0, 0)
  const leave = schedule.leaveOn(0, first?.d ?? '')
  const is = isOwn ? 'are' : 'is'
  if (cell.k === 'pre') return `${name} ${isOwn ? "haven't" : "hasn't"} started yet ${on}.`
  if (cell.k === 'post') return `${name} ${isOwn ? 'have' : 'has'} left by then.`
  // Half a day of leave goes past this branch and is added to the working hours at the end.
  if (leave?.st === 'a' && !leave.h) {
    const kind = types[leave.t]?.name
    // Place 0 is on leave and can't be found here, so the result is either a later day or -1,
    // which drops the date of return.
    const back = days.findIndex(({ d }, day) => isThere(schedule, d, day))
    const until = back > 0 ? `, and back on ${longDayText(days[back]?.d ?? '')}` : ''
    return `${name} ${is} away ${on}${kind ? ` (${lowerFirst(kind)})` : ''}${until}.`
  }
  // Check-ins are read for today alone, since the sentences below speak of today.
  const [came] = isToday ? (schedule.actualOf(0)?.seg ?? []) : []
  if (came) {
    // The end of the last stretch decides: after 8 to 12 and 13 to 17 they left at 17, while a
    // last stretch without an end means that they are still in, since 8.
    const left = schedule.actualOf(0)?.seg.at(-1)?.[1]
    const planned = isPlannedDay(cell) ? hoursOf(cell) : []
    return left
      ? `${name} came at ${timeText(came[0])} today and left at ${timeText(left)}.`
      : `${name} ${isOwn ? 'have' : 'has'} been in since ${timeText(came[0])}${planned.length ? `; ${isOwn ? 'your' : 'their'} hours are ${planned.join(' and ')}` : ''}.`
  }
  if (cell.k === 'hol') return `${name} ${is} off ${on}: it's a holiday${first?.hol ? `, ${first.hol}` : ''}.`
  if (!isPlannedDay(cell)) return `${name} ${isOwn ? "don't" : "doesn't"} work ${on}.`
  const hours = hoursOf(cell)
  // The only leave that is approved and still gets here is for half a day, so h tells which half.
  const half = leave?.st === 'a' && leave.h ? `, but ${is} away in the ${HALVES[leave.h]}` : ''
  // whoever plans with them should know that they may be away
  const waits = isOwn
    ? asksForLeave(schedule, first?.d ?? '', 'Your')
    : asksForLeave(schedule, first?.d ?? '')
  return `${name} work${isOwn ? '' : 's'} ${on}${hours.length ? `, ${hours.join(' and ')}` : ', without set hours'}${half}.${waits}`
}

/**
 * Brings its own leading space, or is empty, so that callers can put it straight behind a full
 * stop.
 */
const asksForLeave = (schedule: ScheduleIndex, day: string, whose = 'Their') =>
  schedule.leaveOn(0, day)?.st === 'p' ? ` ${whose} leave then waits for an answer.` : ''

const HALVES: Record<NonNullable<ScheduleSpan['h']>, string> = { am: 'morning', pm: 'afternoon' }

/**
 * Asked with these words, next_day_off begins its search one day later.
 */
const AFTER_TOMORROW = new RegExp(
  '(?<!\\p{L})(?:after|besides) to?morrow(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:kal(?:ker)?|কাল(?:কের)?) (?:bade|chh?ara|বাদে|ছাড়া)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Free is whatever isThere denies, so approved leave for a whole day and holidays count as well as
 * the usual day off.
 */
export const nextDayOff = skill({
  name: 'next_day_off',
  title: 'Look when you are off next',
  module: 'time',
  by: 'time.schedule',
  asked: [
    'When is my next day off?',
    'When am I off next?',
    'Which day is my next free day?',
    'আমার পরের ছুটির দিন কবে?',
    'আমার অফ ডে কবে?',
    'When is the next day off of {who}?',
    '{who} এর পরের অফ ডে কবে?',
  ],
  // behind another question, “ar” is no “more”
  hears(text) {
    // Neither exec nor test keeps a position, as the pattern has no g flag, so both read the text
    // from its beginning.
    const { after } = OWN_NEXT_OFF.exec(text)?.groups ?? {}
    return OWN_NEXT_OFF.test(text) ? { ...(after && { after }) } : undefined
  },
  takes: {
    who: somebody('whose next free day; without it, their own'),
    after: someForm('only where they mean one after tomorrow, in their words', AFTER_TOMORROW),
  },
  async run(work, { who = work.me, after }) {
    // Today is never the answer: the search starts tomorrow, or the day after if tomorrow was
    // ruled out.
    const from = addDays(work.today, after ? 2 : 1)
    const days = { from, to: addDays(work.today, AHEAD) }
    const schedule = indexSchedule(
      await work.ask('time.schedule', { ...days, show: `person:${who.id}`, group: 'none', detail: true }),
    )
    // With no free day this is -1, which finds no day in the list and leads to the answer that
    // none is planned.
    const place = schedule.data.days.findIndex(({ d }, day) => !isThere(schedule, d, day))
    const day = schedule.data.days[place]
    const page = work.link('schedule', 'time.calendar')
    const isOwn = who.id === work.me.id
    const name = work.person(who.id, who.name)
    if (!day)
      return {
        text: `No free day of ${isOwn ? 'yours' : name} is planned in the next ${AHEAD} days: see the ${page}.`,
      }
    // plannedText puts a colon behind the date; the first one becomes a comma so that the day
    // reads on within the sentence.
    return {
      text: `${isOwn ? 'Your' : `${name}'s`} next free day is ${plannedText(schedule, place).replace(':', ',')}. See the ${page}.`,
    }
  },
})

/**
 * Bound to both ends of the text, so that a longer question with the same words in it isn't taken
 * for this one.
 */
const OWN_NEXT_OFF = new RegExp(
  "^(?:(?:and|ar|r|আর) )?(?:when(?: is|[’']?s) )?(?:my|amar|আমার) (?:next|porer|পরের|নেক্সট) (?:off(?: ?day)?|day off|free day|অফ(?: ?ডে)?)(?: (?:kobe|kon din|when|কবে|কোন দিন))?(?: (?<after>after to?morrow|besides to?morrow))?[^\\p{L}\\p{N}]*$".normalize(
    'NFKC',
  ),
  'iu',
)

const onDuty = skill({
  name: 'on_duty',
  title: 'Look who works on a day',
  module: 'time',
  by: 'time.schedule',
  ofOne: 'person_day',
  asked: [
    'Who is on the night shift {when}?',
    'Who works at night {when}?',
    'Who works {when}?',
    'Who is on duty {when}?',
    'Who is on the morning shift {when}?',
    '{when} নাইট ডিউটিতে কে কে?',
    '{when} রাতে কে কে কাজ করবে?',
    '{when} কার কার ডিউটি?',
    '{when} সকালের শিফটে কে কে?',
    'Who is coming {when}?',
    'Who will come to work {when}?',
    '{when} কে কে আসবে?',
    '{when} কতজন আসবে?',
  ],
  hears(text) {
    // Each form carries its own group named who, and the first that fits gives the name. This goes
    // first because such a question also asks who is there.
    const without = THERE_WITHOUT.map(form => form.exec(text)?.groups?.who).find(Boolean)
    if (without) return { without }
    // An empty object still means that the question was heard, only without values; undefined
    // means that it wasn't.
    return ENOUGH_PEOPLE.test(text) ? { about: 'enough' } : WHO_IS_THERE.test(text) ? {} : undefined
  },
  takes: {
    when: daysToWork('the days on which the shift begins; without it, today'),
    about: oneOf('where they ask whether those are enough', { enough: ['jothesto', 'যথেষ্ট'] }),
    shift: oneOf('only those who begin then', {
      night: ['nights', 'rat', 'rater', 'raate', 'রাত', 'রাতে', 'রাতের', 'নাইট'],
      morning: ['sokal', 'sokaler', 'shokaler', 'সকাল', 'সকালে', 'সকালের', 'মর্নিং'],
      evening: ['afternoon', 'bikal', 'bikaler', 'বিকাল', 'বিকালের', 'বিকেলের', 'ইভিনিং'],
    }),
    group: someGroup,
    without: somebody('only where they ask who is there if this one is off'),
  },
  async run(work, { when: days, about, shift, group, without }) {
    const { from, to } = days ?? { from: work.today, to: work.today }
    const lines = { from: 0, count: MOST_PEOPLE }
    const schedule = indexSchedule(
      await work.ask('time.schedule', { from, to, show: 'all', group: 'none', lines }),
    )
    const page = work.link('schedule', 'time.calendar')
    // Only the first 500 lines were loaded. A count from part of the people would mislead, so
    // nothing is counted at all.
    if ((schedule.data.lines?.of ?? 0) > MOST_PEOPLE)
      return { text: `More people are on the ${page} than I can go through: choose the pattern there.` }
    // Rows are left out inside the loop and not filtered beforehand, because cells and leave are
    // looked up by the row's place in the full list.
    const found = schedule.data.rows.flatMap(({ id, name }, row) => {
      if ((group && !group.has(id)) || id === without?.id) return []
      const worked = schedule.data.days.flatMap(({ d }, day) => {
        const { w: hours = '' } = schedule.cell(row, day)
        // This local value hides the imported isThere, which reads row 0 only and wouldn't do for
        // a list of people.
        const isThere = hours && schedule.leaveOn(row, d)?.st !== 'a'
        return isThere && (!shift || shiftOf(hours) === shift) ? hours : []
      })
      return worked.length ? { id, name, worked } : []
    })
    const isOneDay = from === to
    const day = !isOneDay ? days?.label : from === work.today ? 'today' : `on ${longDayText(from)}`
    const on = [group?.label, shift && `on the ${shift} shift`, day, without && `without ${without.name}`]
      .filter(Boolean)
      .join(' ')
    if (!found.length) return { text: `Nobody whom you can see on the ${page} works ${on}.` }
    // Gathered from the rows once more, since somebody away on all the days isn't in found.
    const away = schedule.data.rows.flatMap(({ id, name }, row) =>
      (!group || group.has(id)) && schedule.data.days.some(({ d }) => schedule.leaveOn(row, d)?.st === 'a')
        ? work.person(id, name)
        : [],
    )
    // Equal hours are told once: two days of 08:00-17:00 and one of 22:00-06:00 become two parts,
    // each with its number of days. For a single day the number is left out.
    const hoursText = (worked: string[]) =>
      [...groupBy(worked, hours => hours)]
        .map(([hours, { length }]) => {
          const text = hours.replaceAll('-', '–').replaceAll(',', ', ')
          return isOneDay ? text : `${text} on ${daysText(length)}`
        })
        .join('; ')
    return {
      text: [
        ...(about ? ['How many you need isn’t kept here, only who is planned.'] : []),
        `${plural(found.length, 'person', 'people')} ${found.length === 1 ? 'works' : 'work'} ${on}, as far as you can see:`,
        ...pointsOf(
          found,
          ({ id, name, worked }) => `${work.person(id, name)}: ${hoursText(worked)}`,
          `the ${page}`,
        ),
        ...(about ? [away.length ? `On leave: ${joinNames(away)}.` : 'Nobody of them is on leave.'] : []),
      ].join('\n'),
      found: plural(found.length, 'person', 'people'),
    }
  },
})

/**
 * "Today" also ends in "day", so the lookbehind keeps it out: these questions are about a day to
 * come.
 */
const AHEAD_DAY =
  '(?:(?:on|for|next|this|coming) )*(?:\\p{L}+day|mon|tues?|wed|thu(?:rs)?|fri|sat|sun|to?mo?r+o?w|tmrw|tmr|the \\d\\S*|(?:ka?l|কাল)(?:ke|কে)?|porshu|পরশু|\\S+(?:bar|বার))(?<!today)(?:e|ে)?'
const PEOPLE = '(?:people|ppl|workers?|staff|hands|operators?|manpower|lok|manush|লোক|মানুষ)'
/** "Who is on my line on Tuesday?", "who's in cutting on Sunday?" is about the one to come, and “who was …” about the last. */
const WHO_IS_THERE = new RegExp(
  [
    `^(?:(?:and|so) )?who(?: all)?(?:['’]?s| is| are| will be)(?: all)? (?:on|in|at) (?:my|our|the|\\p{L}+['’]s) (?:line|team|floor|section|unit|department|shift) ${AHEAD_DAY}[^\\p{L}\\p{N}]*$`,
    `^(?:(?:and|so) )?(?:who(?: all)?(?:['’]?s| is| are)(?: all)?|is every(?:one|body)) (?:in|here|at work)(?: (?:(?:in|from|at) )?(?:the )?\\p{L}+)? (?:on|this|next) (?:\\p{L}{3,6}day|mon|tues?|wed|thu(?:rs)?|fri|sat|sun)(?<!today)[^\\p{L}\\p{N}]*$`,
    `^(?:${AHEAD_DAY} )?(?:amar|amader) (?:line|team) ?e?r? (?:${AHEAD_DAY} )?(?:ke ke|kara) (?:ach?h?e|ase|thakbe)[^\\p{L}\\p{N}]*$`,
  ].join('|'),
  'iu',
)
/** "Enough people on Saturday?", "shonibar lok thakbe to?": whoever asks so of a day ahead plans it */
const ENOUGH_PEOPLE = new RegExp(
  [
    `^(?:(?:do|will|would) (?:we|i) have |(?:is|are|will) there (?:be )?|have we (?:got )?)?enough ${PEOPLE} ${AHEAD_DAY}[^\\p{L}\\p{N}]*$`,
    `^${AHEAD_DAY} (?:enough|jothesh?to|যথেষ্ট) ${PEOPLE}(?: (?:ki|কি))?(?: (?:thakbe|ac?he|ase|hobe|asbe|থাকবে|আছে|হবে|আসবে))?(?: (?:to|ki|তো|কি))?[^\\p{L}\\p{N}]*$`,
    `^${AHEAD_DAY} ${PEOPLE}(?: (?:ki|কি))? (?:thakbe|hobe|asbe|kom (?:por|ho)be|থাকবে|হবে|আসবে|কম (?:পড়|হ)বে)(?: (?:to|ki|naki|তো|কি|নাকি))?[^\\p{L}\\p{N}]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const ONE =
  '(?<who>(?!(?:i|we|you|he|she|they|ami|amra|আমি|আমরা)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?)'
const IS_OFF = '(?:is|goes|takes?|gets?|has|stays?) (?:off|on leave|away|leave|absent|home|not there)'
/** "Babul 8 tarikh chuti nile cutting e ke ke thakbe?", "who is left on my line if Sumi is off on Sunday?" */
const THERE_WITHOUT = [
  `^(?:so |and )?who(?: all| else)?(?:['’]?s| is| are| will| would)?(?: still)?(?: be)? (?:there|left|in|on|around|working|works?)(?![\\p{L}]).{0,60}? (?:if|when|while) ${ONE} ${IS_OFF}(?!\\p{L})`,
  `^(?:if|when|while) ${ONE} ${IS_OFF}(?!\\p{L}).{0,40}? who(?: all| else)?(?:['’]?s| is| are| will| would)?(?: still)?(?: be)? (?:there|left|in|on|around|working)(?!\\p{L})`,
  `^${ONE}(?: (?:${AHEAD_DAY}|[\\d০-৯]{1,2} (?:tarikh|তারিখ)e?))? (?:chh?uti(?:te)?|ছুটি(?:তে)?|off|অফ) (?:nile|thakle|gele|pele|নিলে|থাকলে|গেলে|পেলে)(?: [^,;?]{1,40})? (?:ke ke|kara|ke|কে কে|কারা|কে) (?:thak|a[cs]h?e|kaj kor|থাক|আছে|কাজ কর)[\\p{L}\\p{M}]*[^\\p{L}]*$`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

const MOST_PEOPLE = 500

/** Of hours such as "22:00-06:00" */
function shiftOf(hours: string) {
  const spans = hours.split(',').map(span => span.split('-'))
  // Times compare as text, which works because they have two-digit hours. 06:00 is not after
  // 22:00, so the span runs past midnight; equal start and end count as night too. One such span
  // is enough for the whole day.
  if (spans.some(([start = '', end = '']) => end !== '' && end <= start)) return 'night'
  // Otherwise the first start decides: 08:00-12:00,13:00-17:00 is morning, and a start at exactly
  // 12:00 is evening.
  return (spans[0]?.[0] ?? '') < '12:00' ? 'morning' : 'evening'
}

export const personDaySkills = [personDay, nextDayOff, onDuty]

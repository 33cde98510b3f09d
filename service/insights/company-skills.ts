/*
 * Answers questions about headcount, attendance and departments in words. The three skills take
 * their figures from insights.people, whose scope decides whether the text speaks of the company
 * or of a team. The department skill reads the directory as well: the insights list people who
 * were late or absent, while a comparison also needs the size of a group and who leads whom. The
 * patterns near the end serve its hears, which decides from the bare question whether the skill
 * fits.
 */
import { addDays } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { Counted } from '../../model/insights/people-insights'
import { sumOf } from '../../model/numbers'
import { hasStarted, isOnStaff } from '../../model/people/person'
import { asUsual } from '../../model/periods'
import { plural, pluralWord } from '../../model/words'
import { writtenSo } from '../assistant'
import { pointsOf } from '../kernel/points'
import { oneOf, pastDays, skill, someDays, someForm } from '../kernel/skill'
import { isMissing, keptSince, overtimeSince, whoIsIn } from '../time'

const peopleMix = skill({
  name: 'people_mix',
  title: 'Count who works here',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'How many women work here?',
    'How many men and women do we have?',
    'What is our headcount?',
    'Headcount by department',
    'How long do people stay with us?',
    'আমাদের কতজন নারী কর্মী আছেন?',
    'How many women do we employ?',
    'কত জন মহিলা কাজ করে?',
    'How many men work here?',
    'নারী পুরুষ কতজন?',
    'How long do people usually stay?',
  ],
  takes: {
    about: oneOf('where they ask only how many are women, or men', {
      Female: ['women', 'woman', 'ladies', 'girls', 'mohila', 'nari', 'meye', 'মহিলা', 'নারী', 'মেয়ে'],
      Male: ['men', 'male', 'boys', 'purush', 'chele', 'পুরুষ', 'ছেলে'],
      both: ['men and women', 'women and men', 'nari purush', 'নারী পুরুষ', 'purush nari'],
    }),
  },
  async run(work, { about }) {
    // With heads, attendance isn't counted at all; this answer has no use for it.
    const { scope, kpis, byGender, byTeam, tenure } = await work.ask('insights.people', {
      months: 1,
      brief: true,
      heads: true,
    })
    const { headcount, avgTenure } = kpis
    // Groups without anybody are left out, so the text can be empty; for tenure its whole line
    // then goes.
    const listOf = (counted: Counted[]) =>
      counted
        .filter(({ count }) => count)
        .map(({ label, count }) => `${label} ${count}`)
        .join(', ')
    const where = scope === 'company' ? 'in the company' : 'in your team'
    // Where no label is the one asked for, as when nothing was said about women or men, count
    // stays undefined and the whole mix is told further down.
    const { count } = byGender.find(({ label }) => label === about) ?? {}
    // Compared with undefined because zero is an answer too: “0 of the 12 people”.
    if (count !== undefined)
      return {
        text: `**${count}** of the ${plural(headcount, 'person', 'people')} ${where} ${pluralWord(count, 'is', 'are')} ${about === 'Male' ? 'men' : 'women'} (${Math.round((100 * count) / headcount)}%): see ${work.link('People insights', 'insights')}.`,
        found: plural(count, 'person', 'people'),
      }
    return {
      text: [
        `**${plural(headcount, 'person', 'people')}** ${where}, by ${work.link('People insights', 'insights')}:`,
        `- ${listOf(byGender)}`,
        `- By team: ${listOf(byTeam)}`,
        ...(listOf(tenure)
          ? [`- Here for ${plural(avgTenure, 'year')} on average: ${listOf(tenure).toLowerCase()}`]
          : []),
      ].join('\n'),
      found: plural(headcount, 'person', 'people'),
    }
  },
})

const attendance = skill({
  name: 'attendance_rate',
  title: 'Look how well people attend',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'What is our attendance rate {when}?',
    'How high is absenteeism {when}?',
    'How high is absence {when}?',
    '{when} উপস্থিতির হার কত?',
    'How many percent came to work {when}?',
    'অনুপস্থিতির হার কত {when}?',
  ],
  takes: { when: someDays('the days to count; without it, the last 30') },
  async run(work, { when }) {
    // Days to come are cut off at today. Without days asked for this is undefined, nothing is
    // spread into the question, and attendanceInsights takes its usual 30 days.
    const att = when && { from: when.from, to: when.to < work.today ? when.to : work.today }
    const { attendance } = await work.ask('insights.people', { months: 1, brief: true, ...(att && { att }) })
    const page = work.link('People insights', 'insights')
    if (!attendance) return { text: `No attendance is recorded yet: see ${page}.` }
    const { rates, overtimeByTeam } = attendance
    const days = when?.label ?? 'in the last 30 days'
    // The rate is null when nobody had a working day in the span, which isn't the same as 0%.
    if (rates.attendance === null) return { text: `No attendance is recorded ${days}: see ${page}.` }
    // Gives a list to spread, so that a share that is null leaves no empty line. That happens to
    // onTime when nobody came for a set start.
    const rate = (share: number | null, what: string) => (share === null ? [] : [`- ${share}% ${what}`])
    // Must stay the same span as the usual one of attendanceInsights, with both ends counted: on
    // 2026-12-10 it begins on 2026-11-11.
    const span = when ?? { from: addDays(work.today, -29), to: work.today }
    const overtime = overtimeByTeam.filter(({ hours }) => hours)
    // What is to be said about overtime is asked for only if there is an overtime line for it to
    // explain.
    const since = [
      ...(await keptSince(work, span.from)),
      ...(overtime.length ? await overtimeSince(work, span) : []),
    ]
    return {
      text: [
        `Attendance ${days}, by ${page}:`,
        ...rate(rates.attendance, 'of the days people were to work, they came'),
        ...rate(rates.onTime, 'came on time'),
        ...(overtime.length
          ? [`- Overtime: ${overtime.map(({ team, hours }) => `${team} ${hoursText(hours)}`).join(', ')}`]
          : []),
        ...since,
      ].join('\n'),
      found: `${rates.attendance}%`,
    }
  },
})

const hoursText = (hours: number) => plural(Math.round(hours * 10) / 10, 'hour')

/**
 * One text can hold several departments, and the person then counts in each: “Cutting, Sewing”
 * gives two places.
 */
const placesOf = ({ department }: { department: string }) => (department || 'In no department').split(', ')

/** Those may be late as well. */
const OF_WORK = /\b(?:tasks?|items?|projects?|orders?|invoices?|payments?|bills?|deliver\w*|filings?)\b/i

/** "Which of my supervisors had the most people absent?", "whose team was late the most?", "kar line e beshi absent": by whom they lead */
const OF_LEADERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:which|what|whose|kon|কোন) (?:of (?:my|our|the) )?(?:\\p{L}+ )?(?:managers?|supervisors?|leaders?|leads?|সুপারভাইজার|ম্যানেজার)(?![\\p{L}\\p{M}]).* (?:people|team|line|workers?|operators?|staff|lok|লোক)|(?:whose|kar|কার) (?:people|team|line|workers|lok|টিম|লাইন|লোক))',
)
/**
 * The guards against letters on either side hold for the Latin words, so “almost” doesn't count as
 * “most”. The Bangla words match with endings too.
 */
const MOST = /(?<!\p{L})(?:most|worst|highest|more|besh?i|kharap)(?!\p{L})|বেশি|খারাপ/iu

/**
 * OF_LEADERS and OF_WORK are handed over while this skill is made, so they must be declared above
 * it. The patterns below it are read only when hears runs.
 */
const byDepartment = skill({
  name: 'attendance_departments',
  title: 'Compare departments by attendance',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'Which department was late most often {when}?',
    'Which department had the most absences {when}?',
    'Which department has the worst attendance {when}?',
    'Late arrivals by department {when}',
    '{when} কোন বিভাগে সবচেয়ে বেশি অনুপস্থিত?',
    '{when} কোন ডিপার্টমেন্টে সবচেয়ে বেশি লেট?',
  ],
  // Undefined means that the question isn't for this skill; an empty object takes it without
  // narrowing it down.
  hears(text) {
    // Must come first: “Which department is the worst?” names neither lateness nor absence and
    // would be turned down by the last line.
    if (WORST_ALONE.test(text)) return {}
    const ofLeaders = OF_LEADERS.test(text) && MOST.test(text)
    // “Which department has the most late orders?” fits the pattern for departments, but is about
    // work and not about people.
    if (!(ofLeaders || OF_DEPARTMENTS.test(text)) || OF_WORK.test(text)) return undefined
    const [late, absent] = [LATE.test(text), ABSENT.test(text)]
    const leaders = ofLeaders && { leaders: text }
    // Exactly one of both was named, so the answer keeps to it: “Which department was late the
    // most?” gives late. Where both are named, neither is singled out.
    if (late !== absent) return { about: late ? 'late' : 'absent', ...leaders }
    return late || /attendance|hajira|হাজিরা/i.test(text) ? {} : undefined
  },
  takes: {
    when: pastDays('the days to count, three months at most; without it, those'),
    about: oneOf('only one of both', {
      late: ['late', 'লেট', 'দেরি'],
      absent: ['absent', 'absences', 'অনুপস্থিত'],
    }),
    leaders: someForm(
      'only where they compare those who lead others, by their people: the question',
      OF_LEADERS,
    ),
    tasks: someForm('where their work was late, such as “tasks”, and not the people', OF_WORK),
  },
  async run(work, { when, about, leaders, tasks }) {
    // Says outright what can't be compared, as figures about people would look like an answer
    // about their work.
    if (tasks)
      return {
        text: `I can compare departments by how often their people were late or absent, but not by their ${tasks}.`,
      }
    const { from, to, label } = when ?? asUsual(work.today)
    // Who is absent today isn't settled while the day runs, so this tells who is missing so far.
    // Late arrivals are known at once, and a question about these alone goes on to the comparison.
    if (from === work.today && about !== 'late') {
      const [{ text }, { rows }, people] = await Promise.all([
        whoIsIn.run(work, { about: 'missing' }),
        work.ask('time.attendance.day', work.today),
        work.ask('people.dir'),
      ])
      const ids = new Set(rows.filter(isMissing).map(({ personId }) => personId))
      // Somebody in two departments is missing in both, so these numbers can add up to more than
      // the people missing.
      const places = people.filter(({ id }) => ids.has(id)).flatMap(placesOf)
      const missing = [...groupBy(places, place => place)]
        .map(([place, { length }]) => ({ place, length }))
        .sort((one, other) => other.length - one.length)
      const soFar = missing.map(({ place, length }) => `${place} ${length}`).join(', ')
      return {
        text: `I can't compare departments before the day is over. ${soFar && `Not here so far: ${soFar}. `}This is how today stands:\n${text}`,
      }
    }
    const att = { from, to: to < work.today ? to : work.today }
    // Asked without brief, as that would leave attendance.people empty and there would be nothing
    // to compare.
    const [{ attendance, scope }, people] = await Promise.all([
      work.ask('insights.people', { months: 1, att }),
      work.ask('people.dir'),
    ])
    const page = work.link('People insights', 'insights')
    if (!attendance) return { text: `No attendance is recorded yet: see ${page}.` }
    // For a span that is too long the insights fall back to their usual 30 days. Those figures
    // mustn't be passed off as the ones asked for.
    if (!attendance.chosen) return { text: 'I can compare departments over three months at most.' }
    // Holds just those with an absence or a late arrival; the others have no entry.
    const troubled = new Map(attendance.people.map(one => [one.personId, one]))
    // People without trouble are needed for the size of a group. Whoever has an entry stays in
    // even if the directory no longer counts them as staff, or their absences would be lost.
    const staff = people.filter(
      one => troubled.has(one.id) || (isOnStaff(one) && hasStarted(one) && !one.isGuest),
    )
    // “My supervisors” narrows the leaders to those who report to whoever asks; “which supervisor”
    // doesn't.
    const isOwn = /(?<!\p{L})(?:my|amar)(?!\p{L})|আমার/iu.test(leaders ?? '')
    const led = staff.filter(({ reportsTo }) => reportsTo === work.me.name).map(({ name }) => name)
    // People are tied to their leader by name, not by id. Whoever has no leader, or one outside
    // those asked about, falls out of the comparison.
    const leaderOf = ({ reportsTo }: { reportsTo: string }) =>
      reportsTo && (!isOwn || led.includes(reportsTo)) ? [reportsTo] : []
    const places = staff.flatMap(one =>
      (leaders ? leaderOf(one) : placesOf(one)).map(place => ({ place, own: troubled.get(one.id) })),
    )
    // For example, 4 late arrivals and 2 absences among 12 people make a share of 0.5. Groups are
    // listed by the sum, 6, and not by the share.
    const departments = [...groupBy(places, ({ place }) => place)]
      .map(([place, all]) => {
        // The kind that wasn't asked about is set to zero, which keeps it out of the sum, the
        // share and the line of text.
        const late = about === 'absent' ? 0 : sumOf(all, ({ own }) => own?.late ?? 0)
        const absent = about === 'late' ? 0 : sumOf(all, ({ own }) => own?.absent ?? 0)
        return { place, late, absent, size: all.length, share: (late + absent) / all.length }
      })
      .filter(({ share }) => share > 0)
      .sort((one, other) => other.late + other.absent - one.late - one.absent)
    const what = about ?? 'late or absent'
    const [first] = departments
    if (!first) return { text: `Nobody was ${what} ${label}, as far as you can see in ${page}.` }
    // whoever leads some of a department doesn't learn how it does as a whole
    const isWhole = scope === 'company'
    // The longest list of troubles often belongs to the largest group. With 12 among 60 people in
    // Sewing and 5 among 10 in Stores, Sewing leads the list at 0.2, but Stores is named for its
    // size at 0.5. On a tie the earlier one stays.
    const most = departments.reduce((one, other) => (other.share > one.share ? other : one))
    const lineOf = ({ place, late, absent, size }: typeof first) =>
      `${place}: ${[
        late && `late ${plural(late, 'time')}`,
        absent && `absent ${plural(absent, 'day')}`,
        isWhole && plural(size, 'person', 'people'),
      ]
        .filter(Boolean)
        .join(', ')}`
    return {
      text: [
        `By how often ${leaders ? 'the people of each ' : 'people '}were ${what} ${label}, as far as you can see:`,
        ...pointsOf(departments, lineOf, page),
        ...(isWhole && !leaders && most !== first ? [`For its size, it is most in **${most.place}**.`] : []),
      ].join('\n'),
      found: first.place,
    }
  },
})

/**
 * Spliced into the two patterns below. The outer group holds the alternatives together there, and
 * the endings let plurals and Bangla case forms through.
 */
const A_DEPARTMENT =
  '(?:department|dept|section|team|bibhag|bivag|(?:বিভাগ|ডিপার্টমেন্ট|সেকশন|টিম))(?:s|e|er|ে|ের)?'
/** "Which department is the worst?": of all that is counted here by department, people are better or worse at attendance alone. */
const WORST_ALONE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:(?:which|what) ${A_DEPARTMENT} (?:is|was) (?:the )?worst|(?:kon|কোন) ${A_DEPARTMENT}(?: ta)? (?:sh?obch[ea]y?e|সবচেয়ে) (?:kharap|খারাপ))[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * Takes “which department … most” in this order, or a question that ends in “by department”. NFKC
 * gives letters that can be encoded in two ways one form, so the text to be tested has to be in
 * that form too.
 */
const OF_DEPARTMENTS = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:(?:(?:which|what|kon|কোন) ${A_DEPARTMENT})(?![\\p{L}\\p{M}]).*(?:most|worst|highest|more|besh?i|kharap|বেশি|খারাপ)|(?:by|per|for each) ${A_DEPARTMENT}[^\\p{L}]*$)`.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * The guard in front keeps “plate” from counting as late.
 */
const LATE = new RegExp('(?<![\\p{L}\\p{M}])(?:late|lates|latecomers|deri|লেট|দেরি)'.normalize('NFKC'), 'iu')
/**
 * Has no guards, so “absenteeism” is heard as well.
 */
const ABSENT = new RegExp('absent|absence|absentee|onuposthit|অনুপস্থিত'.normalize('NFKC'), 'iu')

export const companySkills = [peopleMix, attendance, byDepartment]

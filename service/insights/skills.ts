/*
 * Answers questions in plain words about who came, left, is on probation or has a work
 * anniversary. Each skill lists sample questions and what it takes from them, and its run turns
 * figures or directory entries into a text with links. Figures for past months come by whole
 * month, while questions about a group are answered from the directory by exact day. What lies
 * ahead comes from the insights for the next 30 days, except that probation first tries a fuller
 * list. The skills are exported together with the company skills.
 */
import { latinDigits } from '../../model/bangla-digits'
import { addDays, monthEnd, monthStart, monthYear, shortDay } from '../../model/dates'
import { anyOf, WHOLE } from '../../model/number-words'
import { sumOf } from '../../model/numbers'
import { hasStarted } from '../../model/people/person'
import { monthsBetween } from '../../model/periods'
import { plural } from '../../model/words'
import { MOST_POINTS, pointsOf } from '../kernel/points'
import { type Group, oneOf, pastDays, skill, someDays, someForm, someGroup, type Work } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { allOnProbation, hasGone, probationNotEntered } from '../people'
import { whoIsIn } from '../time'
import { companySkills } from './company-skills'

/** So far back are people counted. */
const MOST_MONTHS = 24

/** What comes in the next 30 days. */
const soon = (work: Work) => work.ask('insights.people', { months: 1, brief: true, heads: true })

/**
 * Three ways lead to an answer: attendance for a single day, the directory for a group, and
 * monthly figures for the rest. Their order matters, as a single day has to be caught before the
 * group and the months are looked at.
 */
const peopleMoves = skill({
  name: 'people_moves',
  title: 'Count who came and left',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'How many people left {when}?',
    'Who left {when}?',
    'How many people have quit {when}?',
    'How many people joined and left {when}?',
    'What is our attrition?',
    'How many people worked here {when}?',
    'How many people did we have {when}?',
    '{when} কে চাকরি ছেড়েছে?',
    '{when} কত জন চাকরি ছেড়েছে?',
    '{when} কয়জন চাকরি ছেড়েছে?',
    'Did anybody resign {when}?',
    '{when} কে কে চাকরি ছাড়ছে?',
    'How many people resigned {when}?',
  ],
  takes: {
    when: pastDays('the time to count; without it, this year'),
    about: oneOf('what is counted', {
      left: ['left', 'leavers', 'resigned', 'attrition', 'ছেড়েছে'],
      joined: ['joined', 'hired', 'joiners', 'যোগ দিয়েছে'],
      worked: ['worked here', 'did we have', 'were here'],
    }),
    group: someGroup,
  },
  async run(
    work,
    { when = { from: `${work.today.slice(0, 4)}-01-01`, to: work.today, label: 'this year' }, about, group },
  ) {
    // on one day, those who came are meant, and beside another month all who work here
    const isMonthEnd =
      when.to === monthEnd(when.to) && when.to < work.today && when.label !== 'yesterday' && !group
    // "At the end of October" arrives as the single day 31 October and goes on to the monthly
    // figures. An ordinary day such as 14 October is answered with who came. "Yesterday" stays a
    // question of attendance even when it was the last of a month.
    if (about === 'worked' && when.from === when.to && !isMonthEnd) {
      const came = await whoIsIn.run(work, { day: when.from, group })
      // The head count is put in front just for today and without a group. A reply that carries
      // acts is handed on as it is.
      if (group || when.to !== work.today || 'acts' in came) return came
      const { scope, kpis } = await soon(work)
      return { ...came, text: `${workHere(kpis.headcount, scope)} today.\n${came.text}` }
    }
    if (group) return movesIn(work, group, when, about)
    const [first, last] = [when.from.slice(0, 7), when.to.slice(0, 7)]
    // Counts both end months and runs up to today, not to the end of the time asked for, because
    // the figures end with the current month. From January 2025 to December 2026 makes 24, the
    // most allowed. A start in a later month gives less than 1 and is turned down.
    const months = monthsBetween(when.from, work.today) + 1
    if (months > MOST_MONTHS || months < 1)
      return { text: `I can count the last ${MOST_MONTHS} months, not further back or ahead.` }
    const { scope, headcount, kpis } = await work.ask('insights.people', { months, brief: true, heads: true })
    // Months compare as text, year first. Those after the asked time were fetched just to reach
    // back far enough and are dropped here.
    const asked = headcount.filter(({ month }) => month >= first && month <= last)
    // The months run from old to new, so the last one holds the head count at the end of the time
    // asked about.
    const then = asked.at(-1)
    if (about === 'worked' && then)
      return {
        text: `${plural(then.headcount, 'person', 'people')}${scope === 'company' ? '' : ' of those you lead'} worked here at the end of ${monthYear(then.month)}: see ${work.link('People insights', 'insights')}.`,
        found: plural(then.headcount, 'person', 'people'),
      }
    // Reasons for leaving need further calls, which a question about who joined can do without.
    const gone = about === 'joined' ? [] : await leavers(work, first, last)
    const people = (count: number) => (count ? plural(count, 'person', 'people') : 'Nobody')
    const [left, joined] = [sumOf(asked, ({ left }) => left), sumOf(asked, ({ joined }) => joined)]
    // The sums cover whole months even if the time asked for doesn't. The label is kept when it
    // fits them; 2 September to 1 December is told as "from September 2026 to December 2026"
    // instead.
    const isWhole =
      when.from === monthStart(when.from) && (when.to >= work.today || when.to === monthEnd(when.to))
    const span = isWhole
      ? when.label
      : first === last
        ? `in ${monthYear(first)}`
        : `from ${monthYear(first)} to ${monthYear(last)}`
    const whose = scope === 'company' ? '' : ', of those you lead'
    // Both numbers are told whatever was asked, with the one asked for first. found carries that
    // first number alone.
    return {
      text: [
        about === 'joined'
          ? `${people(joined)} joined ${span}${whose}. ${people(left)} left.`
          : `${people(left)} left ${span}${whose}. ${people(joined)} joined.`,
        ...pointsOf(
          gone,
          ({ id, name, lastDay, reason }) =>
            `${work.person(id, name)}, last day ${shortDay(lastDay, true)}: ${reason || 'no reason on file'}`,
          work.link('Directory', 'people.directory'),
        ),
        `${workHere(kpis.headcount, scope)} today, and ${kpis.attrition}%${scope === 'company' ? '' : ' of them'} left within a year: see ${work.link('People insights', 'insights')}.`,
      ].join('\n'),
      found: about === 'joined' ? `${joined} joined` : `${left} left`,
      // why somebody left
      ...(gone.length && { isWritten: true as const }),
    }
  },
})

/**
 * Nobody takes "works" just as one person does, hence the test for more than 1.
 */
const workHere = (count: number, scope: string) =>
  `${count ? plural(count, 'person', 'people') : 'Nobody'}${scope === 'company' ? '' : ' of those you lead'} ${count > 1 ? 'work' : 'works'} here`

/** "How many operators left this year?": the figures of each month are those of everybody. */
async function movesIn(
  work: Work,
  group: Group,
  { from, to, label }: { from: string; to: string; label: string },
  about?: 'left' | 'joined' | 'worked',
) {
  // Arrivals and departures can be picked by their date, but a past head count of a group isn't
  // worked out here.
  if (about === 'worked')
    return { text: `I can only count how many worked here ${label} in all, not ${group.label}.` }
  const isJoined = about === 'joined'
  const found = (await work.ask('people.dir')).flatMap(one => {
    const { id, name, isGuest, startDate, lastDay = '' } = one
    const began = hasStarted(one) ? startDate : ''
    // An empty day stands for somebody who hasn't started, hasn't gone or has no last day on file.
    // It sorts before any date, so the comparison with from drops them.
    const day = isJoined ? began : hasGone(one) ? lastDay : ''
    // The days are exact here, unlike in the monthly figures: with from on the 10th, somebody who
    // left on the 9th isn't counted.
    return !isGuest && group.has(id) && from <= day && day <= to ? { id, name, day } : []
  })
  const count = found.length ? plural(found.length, 'person', 'people') : 'Nobody'
  return {
    text: [
      `${count} ${group.label} ${isJoined ? 'joined' : 'left'} ${label}${found.length ? ':' : '.'}`,
      ...pointsOf(
        found,
        ({ id, name, day }) => `${work.person(id, name)}, ${shortDay(day, true)}`,
        work.link('Directory', 'people.directory'),
      ),
    ].join('\n'),
    found: count,
  }
}

/** Those who left in some months and why, for People admins. */
async function leavers(work: Work, first: string, last: string) {
  // Sorted with the latest last day first, so that the few whose reason is looked up are the most
  // recent ones.
  const found = (await work.ask('people.dir'))
    .flatMap(one => {
      const { id, name, lastDay = '' } = one
      const month = lastDay.slice(0, 7)
      // Without a last day the month is an empty text, which comes before first, so such an entry
      // is left out.
      return hasGone(one) && first <= month && month <= last ? { id, name, lastDay } : []
    })
    .sort((one, other) => other.lastDay.localeCompare(one.lastDay))
  const shown = found.slice(0, MOST_POINTS)
  // Each reason costs a call of its own, so at most MOST_POINTS are asked for, all at once. The
  // results keep the order of shown, which is why the same index fits found. Whoever is further
  // down, or whose list gives nothing, has an undefined reason and is told as having none on file.
  const lists = await Promise.all(shown.map(({ id }) => whereOpen(work.ask('people.offboard', id))))
  return found.map((one, at) => ({ ...one, reason: lists[at]?.reason }))
}

/**
 * There are two sources. Callers for whom allOnProbation gives a list get each known end, however
 * far off. The others get what the insights show for the next 30 days, and the reply says where
 * that view stops.
 */
const probationEnds = skill({
  name: 'probation_ends',
  ofOne: 'person_probation',
  title: 'Look whose probation ends',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'Whose probation ends soon?',
    'কার probation শেষ হবে?',
    'Who is on probation?',
    'Whose probation ends {when}?',
    'Who is to be confirmed next?',
    'কার শিক্ষানবিশকাল শেষ হচ্ছে?',
    '{when} কার কার চাকরি স্থায়ী হবে?',
    'Who becomes permanent {when}?',
    'Whose trial period ends {when}?',
    '{when} কার প্রবেশন শেষ?',
    '{when} কার কার প্রবেশনের মেয়াদ শেষ হচ্ছে?',
    'Who will be confirmed {when}?',
  ],
  takes: {
    when: someDays('the days to look at, within the next 30; without it, all of those'),
    group: someGroup,
  },
  async run(work, { when, group }) {
    const all = await allOnProbation(work)
    if (all) {
      // Without days each known end counts, so a probation that ends in half a year is listed too.
      const found = all.known.filter(
        ({ id, end }) => (!group || group.has(id)) && (!when || (when.from <= end && end <= when.to)),
      )
      const then = [group?.label, when?.label]
        .filter(Boolean)
        .map(text => ` ${text}`)
        .join('')
      // People without an end on file can't be tested against the days, so they are narrowed by
      // group alone and named whatever days were asked for.
      const unknown = probationNotEntered(
        work,
        all.unknown.filter(({ id }) => !group || group.has(id)),
      )
      // As long as some ends are unknown, a flat "nobody" would claim too much. This has to come
      // before the plain answer below.
      if (!found.length && unknown.length)
        return {
          text: [`Nobody’s probation is known to ${when ? 'end' : 'run'}${then}.`, ...unknown].join('\n'),
        }
      if (!found.length)
        return { text: when ? `Nobody's probation ends${then}.` : `Nobody${then} is on probation.` }
      return {
        text: [
          when ? `Probation ends${then}:` : `On probation${then}, with the day on which it ends:`,
          ...pointsOf(
            found,
            ({ id, name, end }) => `${work.person(id, name)}: ${shortDay(end, true)}`,
            'the directory',
          ),
          ...unknown,
        ].join('\n'),
        found: plural(found.length, 'person', 'people'),
      }
    }
    const { coming } = await soon(work)
    const last = addDays(work.today, 30)
    // Days that end before today or more than 30 days ahead can't be answered from this list. They
    // are then ignored: the whole 30 days are shown and the reply says so.
    const isWithin = when && when.to >= work.today && when.to <= last
    const probation = coming.probation
      .filter(({ personId }) => !group || group.has(personId))
      .filter(({ day }) => !isWithin || (day >= when.from && day <= when.to))
    // Days that began already are told by their end. "This month", asked on 6 December, becomes
    // "until" 31 December, since what ended earlier in the month isn't in the list.
    const days = !isWithin
      ? 'in the next 30 days'
      : when.from > work.today
        ? when.label
        : `until ${shortDay(when.to, true)}`
    const then = [group?.label, days].filter(Boolean).join(' ')
    const page = work.link('People insights', 'insights')
    const ahead = isWithin ? '' : 'I see the next 30 days here: whose ends later stands on their profile.'
    if (!probation.length)
      return {
        text: [`Nobody's probation ends ${then}, as far as you can see in ${page}.`, ahead]
          .filter(Boolean)
          .join(' '),
      }
    return {
      text: [
        `Probation ends ${then}:`,
        ...pointsOf(
          probation,
          one => `${work.person(one.personId, one.name)}: ${shortDay(one.day, true)}`,
          page,
        ),
        ...(ahead ? [ahead] : []),
      ].join('\n'),
      found: plural(probation.length, 'person', 'people'),
    }
  },
})

/** "Who completes one year?", "কার চাকরির ৫ বছর পূর্ণ হচ্ছে?", but not "more than 5 years" */
const YEARS_COMPLETED = new RegExp(
  [
    `(?<!(?:than|over|least|last|past|next) )(?<![\\p{L}\\p{M}\\p{N}])(?:[\\d০-৯]{1,2}|${anyOf(WHOLE)})(?:st|nd|rd|th)?[ -]?(?:(?:work )?anniversar(?:y|ies)|years?|yrs?|b[ao]c?h?h?[ao]r|বছর)`,
    '(?! ?(?:or more|and more|plus|ago|agh?e|er beshi|আগে)|\\+|ের বেশি)(?![\\p{L}\\p{M}]{3})',
    '|(?<![\\p{L}\\p{M}])(?:first|prothom|প্রথম) (?:(?:work )?anniversar(?:y|ies)|year|b[ao]c?h?h?[ao]r|বছর)',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** A first one has no number. */
function yearsIn(said: string) {
  // Bangla digits are turned into Latin ones first, so "৫ বছর" gives 5 and "10th anniversary"
  // gives 10.
  const [digits] = /^\d+/.exec(latinDigits(said)) ?? []
  // Splitting at a hyphen as well lets "one-year" be looked up as "one". The text is normalized
  // the same way as the pattern that found it.
  const [word = ''] = said.toLowerCase().normalize('NFKC').split(/[ -]/)
  // A word that isn't in WHOLE counts as 1, which is what "first anniversary" needs.
  return digits ? Number(digits) : (WHOLE.get(word) ?? 1)
}

const anniversaries = skill({
  name: 'work_anniversaries',
  title: 'Look up work anniversaries',
  module: 'insights',
  by: 'insights.people',
  asked: [
    'Which work anniversaries are coming up?',
    'Who has a work anniversary soon?',
    'Whose work anniversary is this month?',
    'কার চাকরির বছর পূর্তি সামনে?',
    'Who has been here for years this month?',
    'কার কার চাকরির বছর পূর্ণ হচ্ছে?',
  ],
  takes: {
    when: someDays('the days to look at, within the next 30; without it, all of those'),
    years: someForm('only where they name how many years somebody completes: "one year"', YEARS_COMPLETED),
  },
  async run(work, { when, years: said }) {
    const { coming } = await soon(work)
    const years = said ? yearsIn(said) : undefined
    // Both filters are optional and have to hold together: "one year" and "this month" leave those
    // who complete exactly 1 year on a day of that month.
    const anniversaries = coming.anniversaries.filter(
      one => (!when || (one.day >= when.from && one.day <= when.to)) && (!years || one.years === years),
    )
    const such = years ? ` of ${plural(years, 'year')}` : ''
    const page = work.link('People insights', 'insights')
    // The list reaches no further than 30 days, so the reply names that limit and doesn't claim
    // that there is no anniversary later on.
    if (!anniversaries.length)
      return {
        text: `No work anniversary${such} ${when ? `${when.label} that lies ` : ''}in the next 30 days, as far as you can see in ${page}.`,
      }
    return {
      text: [
        `Work anniversaries${such}${when ? ` ${when.label}, of those` : ''} in the next 30 days:`,
        ...pointsOf(
          anniversaries,
          one =>
            `${work.person(one.personId, one.name)}: ${plural(one.years, 'year')} on ${shortDay(one.day, true)}`,
          page,
        ),
      ].join('\n'),
      found: plural(anniversaries.length, 'person', 'people'),
    }
  },
})

export const skills = [peopleMoves, ...companySkills, probationEnds, anniversaries]

/*
 * Answers questions on grades for the assistant: somebody's grade and pay, the ladder, the
 * provident fund, the people on one level, and promotions and increments. Each skill holds sample
 * questions and the values it takes from them, and its run fetches data with work.ask and puts the
 * answer into words. What a caller may not see is absent from that data, such as money or amounts,
 * and the wording follows from what is absent. The helpers between the skills turn entries, levels
 * and pay into lines, and share one way to compare days, as ISO text.
 */
import { shortDate } from '../../model/dates'
import type { GradeFramework, GradeLevel } from '../../model/grades/framework'
import type { ChangeKind } from '../../model/grades/grade-change'
import { legalMinimum, rangeOf } from '../../model/grades/levels'
import { USUAL_PF } from '../../model/grades/linked-pay'
import {
  type GradeEntry,
  grossThen,
  type PersonGrade,
  type PersonRaises,
} from '../../model/grades/person-grade'
import { formatTaka } from '../../model/money-text'
import { joinNames } from '../../model/names'
import { LONGEST_PAGE } from '../../model/page'
import { lowerFirst, normText, plural } from '../../model/words'
import { writtenSo } from '../assistant'
import { pointsOf } from '../kernel/points'
import {
  needed,
  oneOf,
  skill,
  somebody,
  someDays,
  someForm,
  someNot,
  someText,
  type Work,
  wordOf,
} from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { ableNamed } from '../people'
import { payAfter, raisesIn, raiseText } from './own-pay-skills'

/**
 * Looks for a word about pay that stands alone or ends in "er", so "betoner" counts and "payment"
 * doesn't. The marks are ruled out next to it along with the letters, because Bangla vowel signs
 * are marks, and \b knows no Bangla letters.
 */
const PAY = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:salary|pay|paid|earns?|income|wages?|beton|বেতন)(?:er|ের)?(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * One lookup serves four answers, tried in this order: the grade is closed to the caller, the
 * question is about a past day, there is no grade yet, or the present grade is told. Pay comes in
 * only if the question asked for it.
 */
const gradeOf = skill({
  name: 'person_grade',
  title: "Look up somebody's grade",
  module: 'people',
  by: 'grades.person.get',
  asked: [
    'What is my grade?',
    "What is {who}'s grade?",
    'Which level is {who} on?',
    'What grade was {who} on {when}?',
    'আমার গ্রেড কত?',
    'Which grade am I on?',
  ],
  takes: {
    who: somebody('whose grade; without it, their own'),
    when: someDays('a time that is over, by its last day; without it, now'),
    pay: someForm('only where they ask what somebody earns, such as "salary"', PAY),
  },
  async run(work, { who = work.me, when, pay }) {
    // Only notfound is turned into a missing grade, which is answered with who may see it. Any
    // other failure is thrown on, so that a broken lookup isn't told as a matter of rights.
    const grade = await work.ask('grades.person.get', who.id).catch(error => {
      if (error.code !== 'notfound') throw error
    })
    if (!grade)
      return {
        text: [
          `${who.name}'s grade is for them, their managers and People admins to see.`,
          ...(pay ? ['What they earn is seen by those who do the salaries or set grades.'] : []),
        ].join(' '),
      }
    const { person, current, level, pending, history } = grade
    const isOwn = who.id === work.me.id
    const name = isOwn ? 'You' : work.person(who.id, person.name)
    // A time counts by its last day. "In 2023" is answered from the history, while a year that
    // still runs ends today or later and falls through to the present grade.
    if (when && when.to < work.today) {
      // The newest entry that had begun by that day. Entries that start later, decided ones
      // included, are dropped before the sort puts the latest first.
      const then = history
        .filter(({ effective }) => effective <= when.to)
        .toSorted((one, other) => other.effective.localeCompare(one.effective))[0]
      const day = shortDate(when.to)
      // This comes before the check for a missing entry, as payThen has its own words for pay that
      // isn't known. Asked about pay of the past, the skill leaves the grade out.
      if (pay) return { text: payThen(isOwn ? 'You' : name, when.to, grade) }
      if (!then) return { text: `No grade of ${isOwn ? 'yours' : name} is recorded for ${day}.` }
      return {
        text: `${name} ${isOwn ? 'were' : 'was'} on **${then.level}**${then.title && ` (${then.title})`} on ${day}.`,
      }
    }
    // Stays empty unless pay was asked for, and both answers below then leave its line out.
    const earned = pay && (isOwn ? payNow('You', 'earn', grade) : payNow(name, 'earns', grade))
    if (!current)
      return { text: [earned, `${name} ${isOwn ? 'have' : 'has'} no grade yet.`].filter(Boolean).join('\n') }
    const { title, effective } = current
    // Left out when the lookup brings no level along; the code from the entry is still told.
    const place = level ? `, level ${level.rank} of ${level.of} in ${level.track}` : ''
    return {
      text: [
        ...(earned ? [earned] : []),
        `${name} ${isOwn ? 'are' : 'is'} on **${current.level}**${title && ` (${title})`}${place}, since ${shortDate(effective)}.`,
        ...(pending ? [`${pending.kindLabel} to ${pending.to.level} waits for approval.`] : []),
      ].join('\n'),
    }
  },
})

/** Whoever may see a grade mayn't always see the pay. */
function payNow(who: string, earns: string, { money, current, can }: PersonGrade) {
  // Money is there only for a caller who may see it, so this needs no check of rights.
  if (money) return `${who} ${earns} **${formatTaka(money.split.gross)}** gross a month.`
  const what = `What ${who === 'You' ? 'you' : who} ${earns}`
  // pay is shown with the grade, to whoever records that
  if (can.edit && !current) return `${what} shows here once their grade is recorded on their profile.`
  // Somebody who may record grades isn't told that pay is closed to them: with a grade in place
  // and no money, it just isn't recorded.
  return `${what} ${can.edit ? 'isn’t recorded' : "isn't open to you"} here: ask whoever does the salaries.`
}

/**
 * When no gross is found for that day, the present pay tells why. A caller who gets money now may
 * see pay, so the old amount isn't recorded; without money it is called closed.
 */
function payThen(who: string, day: string, grade: PersonGrade) {
  const gross = grossThen(day, grade)
  if (gross) return `${who} earned **${formatTaka(gross)}** gross a month on ${shortDate(day)}.`
  return `What ${who === 'You' ? 'you' : who} earned on ${shortDate(day)} ${grade.money ? 'isn’t recorded' : 'isn’t open to you'} here: ask whoever does the salaries.`
}

/**
 * A question may name a job, and the levels are then narrowed in two ways: by the titles that a
 * level lists, and failing that by the grades of people with such a job. If neither finds any, the
 * whole ladder is shown with a line that says so.
 */
const ladder = skill({
  name: 'grades_list',
  title: 'Look up the grades',
  module: 'people',
  by: 'grades.boot',
  asked: [
    'Which grades do we have?',
    'How many people are on each grade?',
    'What do our grades pay?',
    'সব গ্রেড দেখাও',
    'What are the grades here?',
    'How much does each grade pay?',
    'কোন গ্রেডে কত বেতন?',
    'আমাদের কয়টা গ্রেড আছে?',
    'What does a {job} earn here?',
    'How much do we pay a {job}?',
    'একজন {job} কত বেতন পায়?',
    'What grade is a {job}?',
  ],
  takes: {
    job: someText('a job title; without it, all grades', [
      'operator',
      'helper',
      'cutter',
      'supervisor',
      'অপারেটর',
    ]),
  },
  async run(work, { job: typed = '' }) {
    // Cuts off a small word that the question leaves at the end: "cutter on" becomes "cutter".
    const job = typed.replace(/ (?:on|in|at)$/i, '')
    const { current } = await work.ask('grades.boot')
    const page = work.link('Grades', 'people.grades')
    if (!current) return { text: `There are no grades yet: see ${page}.` }
    const all = levelsOf(current)
    // Part of a title is enough, so "operator" finds "Sewing operator" and "Ironing operator"
    // alike.
    const isOfJob = (title: string) => normText(title).includes(normText(job))
    const isCalled = ({ titles }: GradeLevel) => titles.some(isOfJob)
    // most grades name no jobs, though people with that job are on them
    const holders = job ? (await work.ask('people.dir')).filter(one => isOfJob(one.jobTitle)) : []
    // People without a grade put undefined into this set, which equals no code.
    const theirs = new Set(holders.map(({ grade }) => grade?.level))
    const byTitle = job ? all.filter(isCalled) : []
    // Titles win over holders. Without a job byTitle is empty and is taken as it is, and the next
    // line then shows every level.
    const named = byTitle.length || !job ? byTitle : all.filter(({ code }) => theirs.has(code))
    const levels = named.length ? named : all
    return {
      text: [
        ...(job && !named.length ? [`No grade names “${job}” among its jobs. These are all:`] : []),
        `${current.name}:`,
        ...pointsOf(
          levels,
          level =>
            `${nameOf(level)}: ${plural(current.usage.people[level.code] ?? 0, 'person', 'people')}${payText(current, level)}`,
          page,
        ),
      ].join('\n'),
      found: plural(levels.length, 'level'),
    }
  },
})

const fund = skill({
  name: 'grades_fund',
  title: 'Look which grades have a provident fund',
  module: 'people',
  by: 'grades.boot',
  asked: [
    'How much is kept back for the provident fund from everybody?',
    'Which grades have a provident fund?',
    'Do we have a provident fund?',
    'What percent goes into the provident fund?',
    'প্রভিডেন্ট ফান্ডে সবার কত করে কাটা হয়?',
    'আমাদের কি প্রভিডেন্ট ফান্ড আছে?',
  ],
  takes: {},
  async run(work) {
    const { current } = await work.ask('grades.boot')
    const page = work.link('Grades', 'people.grades')
    // A company without any grades ends up with an empty list as well, and gets the same answer as
    // one whose grades have no fund.
    const levels = (current ? levelsOf(current) : []).filter(({ benefits }) => benefits.pf)
    if (!levels.length)
      return {
        text: `No grade has a provident fund: see ${page}. What goes from somebody’s pay for one all the same stands with their salary.`,
      }
    // A level that has the fund but no percentage of its own is shown with USUAL_PF.
    return {
      text: [
        'Of the basic pay, a month, and the company adds as much:',
        ...pointsOf(levels, level => `${nameOf(level)}: ${level.benefits.pfPct ?? USUAL_PF}%`, page),
      ].join('\n'),
      found: plural(levels.length, 'grade'),
    }
  },
})

/**
 * Finds one level by its code and lists the people on it. The ladder is fetched first, as the
 * second call needs the framework's id and the code as it is spelled there.
 */
const onLevel = skill({
  name: 'grade_level',
  title: 'Look up one grade',
  module: 'people',
  by: 'grades.boot',
  asked: [
    'Who is on grade {level}?',
    'What does grade {level} pay?',
    'কে কে গ্রেড {level} এ আছে?',
    'Which people are on grade {level}?',
  ],
  // Picks the code out of the text by the first form in LEVEL_ASKED that fits. "Who is on G3?"
  // gives G3, while "Who is in Q3?" fits the same form and is dropped as a quarter.
  hears(text) {
    const level = LEVEL_ASKED.flatMap(form => form.exec(text)?.[1] ?? [])[0]
    return level && !QUARTER.test(level) ? { level } : undefined
  },
  takes: { level: needed(someText('the code of the level, such as "G3"'), 'Which grade?') },
  async run(work, { level }) {
    const { current } = await work.ask('grades.boot')
    const page = work.link('Grades', 'people.grades')
    if (!current) return { text: `There are no grades yet: see ${page}.` }
    const levels = levelsOf(current)
    // Both codes go through normText, so "s2" finds S2.
    const one = levels.find(({ code }) => normText(code) === normText(level))
    if (!one)
      return { text: `There is no grade “${level}”. Yours are ${joinNames(levels.map(({ code }) => code))}.` }
    const { people } = await work.ask('grades.level.people', current.id, one.code)
    return {
      text: [
        `${nameOf(one)}, ${one.track}${payText(current, one)}.`,
        people.items.length ? 'On it, as far as you can see:' : 'Nobody that you can see is on it.',
        ...pointsOf(people.items, ({ id, name }) => work.person(id, name), page, people.total),
      ].join('\n'),
    }
  },
})

/** "Who has to approve a promotion?", "who decides on Rakib's?" */
const WHO_DECIDES = writtenSo(
  '^who (?:(?:has to|must|can|may|will) )?(?:approves?|decides?|signs? off)(?!\\p{L})|(?:promotion|increment|প্রমোশন|ইনক্রিমেন্ট)[\\p{L}\\p{M}]* (?:ke|কে) (?:approve|onumodon|thik|অনুমোদন|ঠিক)',
)

/** "Whose increment is due?": it tells who waits for one, and not who got one */
const IS_DUE = new RegExp(wordOf('due|overdue|next|upcoming|baki|বাকি'), 'iu')

/**
 * Has to fit the whole message, from polite words at the start to signs at the end. "Ok, approve
 * it" and "eta approve koro" fit; "approve it tomorrow" doesn't, as more letters follow.
 */
const APPROVES_IT =
  /^(?:(?:ok|okay|yes|please|pls|now|then|and)[\s,]+)*(?:approve (?:it|that|this|her|him|them)|(?:(?:[eo]ta|oita) )?(?:approve|onumodon) (?:kor|koi?r[ea])\p{L}*(?: d\p{L}+)?)[^\p{L}]*$/iu

/**
 * Branches from the narrowest question to the widest: who decides, then one person, then those who
 * got nothing, then the full list. That list joins two sources, raises that are recorded and
 * proposals that still wait, and waiting ones come first.
 */
const changes = skill({
  name: 'grade_changes',
  title: 'Look up promotions and increments',
  module: 'people',
  by: 'grades.change.list',
  asked: [
    'Who was promoted {when}?',
    'Who got an increment {when}?',
    'Who got a raise {when}?',
    'Whose salary went up {when}?',
    "Who didn't get a raise {when}?",
    'Which promotions are pending?',
    "When was {who}'s last increment?",
    'Next increment of {who}',
    'কার বেতন বেড়েছে {when}?',
    'কার প্রমোশন হয়েছে {when}?',
    'When was {who} last promoted?',
    '{when} কার বেতন বেড়েছে?',
    'Whose increment is due?',
    'কে কে ইনক্রিমেন্ট পেয়েছে {when}?',
    'Who got promoted {when}?',
    '{who} এর শেষ ইনক্রিমেন্ট কবে হয়েছে?',
    "How much is {who}'s salary going up?",
    '{who} এর বেতন কত বাড়ছে?',
  ],
  // "who waits for a promotion?", "approve it"
  next: (text, { who }) =>
    APPROVES_IT.test(text) ? { skill: 'approvals_approve', values: { about: 'grade', who } } : undefined,
  takes: {
    when: someDays('from when on they count; without it, all'),
    who: somebody('whose; without it, those of everybody'),
    kind: oneOf('which of both, if only one is meant; a raise may come with either', {
      promotion: ['promotions', 'promoted'],
      increment: ['increments'],
    }),
    none: someNot,
    due: someForm('only where they ask whose is due, or comes next', IS_DUE),
    decides: someForm('only where they ask who decides on it', WHO_DECIDES),
  },
  async run(work, { when: asked, who, kind, none, due, decides }) {
    // "Whose increment is due?" names no time, so it is taken as from today on. A time that was
    // asked for goes first.
    const when = asked ?? (due ? { from: work.today, to: EVER.to, label: 'from now on' } : undefined)
    if (decides)
      return {
        text: `Promotions and increments are approved by ${await ableNamed(work, 'grades.change.decide')}; nobody decides on what they proposed themselves.`,
      }
    // One person is answered from their own history, which also holds what is decided for later.
    if (who) return raisesOf(work, who, { when, kind })
    // The raises are fetched for the time asked. The waiting proposals come regardless of time,
    // and are held against it further down.
    const [people, { items }] = await Promise.all([
      work.ask('grades.raises.list', when?.from ?? EVER.from, when?.to ?? EVER.to),
      work.ask('grades.change.list', { status: 'pending', limit: LONGEST_PAGE }),
    ])
    const page = work.link('Grades', 'people.grades')
    const what = kind ?? 'raise or promotion'
    const one = kind === 'increment' ? 'an increment' : `a ${what}`
    const time = `${when ? ` ${when.label}` : ''}, as far as you can see`
    // People whose raises are all filtered out stay in the list with none, since the answer on who
    // got nothing is made of them.
    const all = people.map(one => ({ ...one, raises: one.raises.filter(isOfKind(kind)) }))
    const raised = all.filter(({ raises }) => raises.length)
    // Newcomers are marked: somebody who started within the time asked is listed with their first
    // day, which explains why they had no raise. Without a time no such note is added.
    if (none) {
      const others = all.filter(({ raises }) => !raises.length)
      return {
        text: [
          `**${plural(others.length, 'person', 'people')}** without ${one}${time}. Pay that was only changed in Salary doesn’t count here.`,
          ...pointsOf(
            others,
            ({ id, name, startDate }) =>
              `${work.person(id, name)}${when && startDate >= when.from ? `, here since ${shortDate(startDate)}` : ''}`,
            page,
          ),
        ].join('\n'),
        found: plural(others.length, 'person', 'people'),
      }
    }
    // A proposal has a kind where an entry has a reason; passing one as the other lets isOfKind
    // judge both.
    const waiting = items.filter(
      change => isOfKind(kind)({ reason: change.kind }) && isWithin(change.effective, when),
    )
    return {
      text: [
        ...pointsOf(
          waiting,
          ({ person, kindLabel, from, to, effective }) => {
            // An increment mostly stays on its level and then reads "S2", not "S2 to S2".
            const levels = from.level === to.level ? to.level : `${from.level} to ${to.level}`
            return `${work.person(person.id, person.name)}: ${lowerFirst(kindLabel)} (${levels}) from ${shortDate(effective)}, waits for approval`
          },
          page,
        ),
        ...(raised.length ? [`**${plural(raised.length, 'person', 'people')}** with ${one}${time}:`] : []),
        ...(raised.length || waiting.length
          ? []
          : [`No ${what} is recorded${time}. Pay that was only changed in Salary doesn’t count here.`]),
        ...pointsOf(
          raised.toSorted((one, other) => newest(other).localeCompare(newest(one))),
          ({ id, name, raises }) => `${work.person(id, name)}: ${joinNames(raises.map(raiseLine))}`,
          page,
        ),
      ].join('\n'),
      ...(raised.length + waiting.length && { found: plural(raised.length + waiting.length, 'change') }),
    }
  },
})

/**
 * Stands for no limit where a call wants both ends of a time.
 */
const EVER = { from: '2000-01-01', to: '2099-12-31' }

/** A new wage board raises pay as an increment does. */
const isOfKind =
  (kind: ChangeKind | undefined) =>
  ({ reason }: Pick<GradeEntry, 'reason'>) =>
    !kind || (kind === 'promotion') === (reason === 'promotion')

/**
 * Relies on each person's raises coming with the latest first, as nothing here sorts them. Nobody
 * without a raise gets into that sort, but the empty text would put them last.
 */
const newest = ({ raises }: PersonRaises) => raises[0]?.effective ?? ''

/**
 * The level is named for a promotion only, as other raises are told by their reason and day.
 */
const raiseLine = ({ reason, reasonLabel, level, effective }: PersonRaises['raises'][number]) =>
  `${lowerFirst(reasonLabel)}${reason === 'promotion' ? ` to ${level}` : ''} from ${shortDate(effective)}`

/** Also those that nobody proposed, as they were only recorded. */
async function raisesOf(
  work: Work,
  who: { id: string; name: string },
  { when, kind }: { when: Days | undefined; kind: ChangeKind | undefined },
) {
  // A grade that isn't open comes back empty here and is answered with who may see it.
  const grade = await whereOpen(work.ask('grades.person.get', who.id))
  if (!grade)
    return {
      text: `Promotions and raises of ${who.name} are for them, their managers and People admins to see.`,
    }
  const { history, pending } = grade
  // raisesIn picks the entries that count as raises; kind and time then narrow them.
  const found = raisesIn(history)
    .filter(isOfKind(kind))
    .filter(({ effective }) => isWithin(effective, when))
  const name = work.person(who.id, who.name)
  const isDecided = history.some(({ upcoming }) => upcoming)
  // Said only when no time was asked for and the history holds nothing that is still to begin. A
  // pending proposal takes its place.
  const none = when || isDecided ? [] : ['No next one is decided yet.']
  const waits = pending
    ? [
        `${pending.kindLabel} to ${pending.to.level} from ${shortDate(pending.effective)} waits for approval${payAfter(pending, history)}.`,
        `It was proposed by ${pending.by === work.me.name ? 'you' : `**${pending.by}**`}.`,
      ]
    : none
  // Even with nothing recorded the waiting proposal is told, so a first promotion that needs
  // approval isn't passed over.
  if (!found.length) {
    const never = `No ${kind ?? 'promotion or increment'} of ${name}${when ? ` ${when.label}` : ''} is recorded.`
    return { text: [never, ...waits].join('\n') }
  }
  return {
    text: [`${name}:`, ...pointsOf(found, raise => raiseText(raise, history), name), ...waits].join('\n'),
    found: plural(found.length, 'change'),
  }
}

type Days = Record<'from' | 'to' | 'label', string>

/**
 * Both ends belong to the time, and without a time every day does. The days must be written as
 * year, month and day with leading zeros, since they are compared as text.
 */
const isWithin = (day: string, when: Days | undefined) => !when || (when.from <= day && day <= when.to)

/**
 * One to three letters, perhaps a hyphen, and one or two digits: "G3" or "S-12". A bare number
 * doesn't fit.
 */
const CODE = '([a-z]{1,3}-?\\d{1,2})'
/**
 * The first form finds a code anywhere after "grade" or "level", and there a number alone will do,
 * as in "grade 9". The others do without that word, so they must fit the whole question. None has
 * the g flag, so exec starts afresh each time.
 */
const LEVEL_ASKED = [
  /\b(?:grade|level) ([a-z]{0,3}-?\d{1,2})\b/i,
  new RegExp(`^how many (?:people )?(?:are )?(?:on|in) ${CODE}[^\\p{L}\\p{N}]*$`, 'iu'),
  new RegExp(`^who(?:'?s| is| are) (?:on|in) ${CODE}[^\\p{L}\\p{N}]*$`, 'iu'),
  new RegExp(`^what(?:'?s| is) (?:an? )?${CODE}[^\\p{L}\\p{N}]*$`, 'iu'),
  new RegExp(
    `^${CODE} (?:grade )?(?:er|r|এর) (?:beton|salary|pay|বেতন)(?: koto| কত)?[^\\p{L}\\p{N}]*$`,
    'iu',
  ),
  new RegExp(`^(?:how much|what) (?:does|do|is) ${CODE} (?:pay|get|earn|paid)[^\\p{L}\\p{N}]*$`, 'iu'),
]
/** "Who is in Q3?" is no grade of anybody. */
const QUARTER = /^q[1-4]$/i

/**
 * Puts the levels of all tracks into one list, in the order of the tracks. Each is a copy that
 * also carries its track's name, which onLevel prints.
 */
const levelsOf = ({ data }: GradeFramework) =>
  data.tracks.flatMap(({ name, levels }) => levels.map(level => ({ ...level, track: name })))

/**
 * Names the first title only, and none where a level lists no jobs.
 */
const nameOf = ({ code, titles }: GradeLevel) => `**${code}**${titles[0] ? ` (${titles[0]})` : ''}`

/**
 * Gives a piece that starts with a comma, to be put straight after other text, or nothing at all
 * where the amounts are held back or no lowest pay is known.
 */
function payText({ amounts }: GradeFramework, level: GradeLevel) {
  const { basis } = level.pay
  const { min, max } = rangeOf(level.pay)
  // A level without a band of its own still shows the legal minimum, on the same basis as its pay.
  const least = min ?? legalMinimum(level, basis)
  if (!amounts || least === null) return ''
  // The upper end is shown only if it differs from the lower one. 18,000 and 28,000 give "৳18,000
  // to ৳28,000"; 18,000 without an upper end, or with the same one, gives "from ৳18,000".
  const upTo = max !== null && max !== least ? ` to ${formatTaka(max)}` : ''
  return `, ${upTo ? '' : 'from '}${formatTaka(least)}${upTo} ${basis} a month`
}

export const skills = [gradeOf, ladder, fund, onLevel, changes]

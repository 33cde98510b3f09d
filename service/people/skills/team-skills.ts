/*
 * Answers questions about the staff as a whole: how many there are, who works where, who is new,
 * who has been here longest, who leads whom, and who is joining or leaving. A skill's `hears` and
 * `takes` turn the words into values, its `run` asks the directory or the list of joiners through
 * `work`, and the answer is put together as text. Questions about current staff start from
 * `staffOf`, while those about newcomers and leavers filter the directory themselves, since
 * `staffOf` drops the people they are after. Managers are matched by name, because that is what
 * `reportsTo` holds.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { addDays, longDayText, monthsAfter, shortDate } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { DirectoryPerson } from '../../../model/people/profile'
import { listed, normText, plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import {
  needed,
  oneOf,
  skill,
  somebody,
  someDays,
  someForm,
  someGroup,
  someText,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import {
  ANY_MANAGER,
  DEPARTMENTS_CALLED,
  departmentCalled,
  isWorkOf,
  JOBS_CALLED,
  JOBS_IN_BANGLA,
  KINDS_OF_WORK,
} from './departments-called'
import { joiningText, lackingIn } from './joining-stands'
import { CONTRACT_ASKED, timeSince } from './profile-skills'
import { hasGone, reportingTo, staffDoing, staffOf } from './staff'

const byDepartment = skill({
  name: 'team_by_department',
  title: 'Count the team',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Summarise the team by department',
    'How many of us are there?',
    'How many people work here?',
    'How many staff in total?',
    'How big is each department?',
    'আমরা মোট কতজন?',
    'কত জন কর্মী আছে?',
    'এখানে কত জন কাজ করে?',
    'How many workers are there in total?',
    'কোন বিভাগে কত লোক?',
    'আমাদের মোট কর্মচারী কত?',
    'ফ্যাক্টরিতে কত লোক কাজ করে?',
    'What is our total manpower?',
    'মোট জনবল কত?',
    'কোম্পানিতে মোট কত জন কাজ করে?',
    'How many people work in the company?',
    'How many people are in the directory?',
    'How many people are on the phone list?',
  ],
  takes: {},
  async run(work) {
    // Guests, leavers and people who are still to come are already out of this list, so the total
    // and the counts below speak of the same people.
    const team = await staffOf(work)
    // a young company has no departments yet, while each profile may say what somebody does
    const by = team.some(({ department }) => department) ? 'department' : 'function'
    // One entry for each department that somebody is in, so a person in two is counted in both.
    // With one person in Sales and Dhaka, one in Dhaka and three in none, this gives Dhaka 2,
    // Sales 1 and nowhere 3, while the total above the list stays 5.
    const places = groupBy(
      team.flatMap(one => listed(one[by])),
      name => name,
    )
    // The largest comes first, and equal ones go by name, so that the same team is always listed
    // in the same order.
    const sorted = [...places].sort(
      ([one, here], [other, there]) => there.length - here.length || one.localeCompare(other),
    )
    // These have no entry in `places` and would go unnoticed without a line of their own.
    const nowhere = team.filter(one => !one[by]).length
    const found = plural(team.length, 'person', 'people')
    const works = `**${found}** ${team.length === 1 ? 'works' : 'work'} here`
    const none = 'Nobody’s department is entered yet'
    return {
      text: [
        by === 'department'
          ? `${works}:`
          : `${works}. ${none}${sorted.length ? ', so this is by function:' : '.'}`,
        ...pointsOf(sorted, ([name, { length }]) => `${name}: ${length}`, `the ${directoryLink(work)}`),
        ...(sorted.length && nowhere ? [`- in no ${by}: ${nowhere}`] : []),
      ].join('\n'),
      found,
    }
  },
})

/**
 * Has to stand above `inDepartment`, which reads it while it is being built. The patterns that
 * `hears` uses are read only when it is called, so they can stand further down.
 */
const HEAD = [
  ...['head', 'boss', 'leads', 'runs', 'in charge', 'in charge of', 'supervisor'],
  ...['প্রধান', 'হেড', 'ইনচার্জ', 'সুপারভাইজার'],
]

const inDepartment = skill({
  name: 'team_of_department',
  title: 'Look who works in a department',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Who works in {place}?',
    'How many people work in {place}?',
    'Who is in the {place} department?',
    '{place} বিভাগে কে কে আছে?',
    'Show me the people in {place}',
    '{place} এ কত জন লোক?',
    'How many people work on the {place} floor?',
    '{place} সেকশনে কত জন লোক?',
    'How many people are in the {place} section?',
    'Who is the head of {place}?',
    '{place} এর প্রধান কে?',
    'List the people in {place}',
    'Who runs {place}?',
  ],
  // The forms are tried from the narrowest to the widest: who leads anybody at all, then who leads
  // a certain place, then who works there. Undefined means that the text fits none of them.
  hears(text) {
    // “Managers” is handed on like the name of a department, and `run` then looks for the people
    // who do that kind of work.
    if (LEADS_OTHERS.test(text)) return { place: 'managers' }
    // The pattern has an English and a Bangla half, each with its own group, so only one group is
    // filled in a match.
    const led = LEADS_PLACE.exec(text)?.slice(1).find(Boolean) ?? ''
    // The pattern accepts nearly any word as the place, so “who leads Shirin” would fit as well.
    // Only a known kind of work is taken.
    if (KINDS_OF_WORK.has(departmentCalled(led))) return { place: led, about: 'head' }
    const place = [HOW_MANY, HOW_MANY_IN_BANGLA, IN_PLACE]
      .flatMap(form => form.exec(text)?.slice(1) ?? [])
      .find(Boolean)
    return place ? { place } : undefined
  },
  takes: {
    place: needed(
      someText('the name of a department, or a kind of work', DEPARTMENTS_CALLED),
      'In which department?',
    ),
    about: oneOf('where they ask only who leads it', {
      head: HEAD,
    }),
  },
  // Goes from the exact to the vague: people of a department with that name, otherwise people who
  // do such work. If the question was who leads them, it tries their heads, then the managers they
  // report to, and where neither is known it still lists the people.
  async run(work, { place, about }) {
    const wanted = departmentCalled(place)
    const team = await staffOf(work)
    // Part of a name is enough, so “sewing” also finds a department called “sewing floor”.
    // Somebody in several departments matches by any one of them.
    const isIn = ({ department }: DirectoryPerson) =>
      listed(department).some(name => normText(name).includes(wanted))
    const members = team.filter(isIn)
    // Departments come first. The kind of work counts only when no department matches, so the two
    // are never mixed in one list.
    const found = members.length ? members : await staffDoing(work, wanted)
    const directory = `the ${directoryLink(work)}`
    if (!found.length) return { text: `I know no department or work called “${place}”: see ${directory}.` }
    const count = plural(found.length, 'person', 'people')
    const heads = about ? headsOf(found) : []
    if (heads.length)
      return { text: [`At the head of ${place}:`, ...heads.map(one => `- ${lineOf(work, one)}`)].join('\n') }
    // Reached where nobody in the group leads the rest. The set names a shared manager once, and
    // people without a manager on record add nothing.
    const bosses = about ? [...new Set(found.flatMap(({ reportsTo }) => reportsTo || []))] : []
    if (bosses.length)
      return { text: `Nobody in ${place} leads the others there: they report to **${joinNames(bosses)}**.` }
    // The heading says how the people were found: by department or known kind of work, by leading
    // others, or only by job title. In the last case the plural is cut, so that “Developers” is
    // shown as “Developer”.
    return {
      text: [
        members.length || KINDS_OF_WORK.has(wanted)
          ? `**${count}** in ${place}:`
          : ANY_MANAGER.test(wanted)
            ? `**${count}** ${pluralWord(found.length, 'leads', 'lead')} others:`
            : `**${count}** with “${place.replace(ONE_OF, '')}” in their job title:`,
        ...pointsOf(found, person => lineOf(work, person), directory),
      ].join('\n'),
      found: count,
    }
  },
})

/** "Developers" */
const ONE_OF = /(?<=[a-z]{3}[^s])s$/i

/** Those who lead others of a department, and answer to nobody in it. */
function headsOf(members: DirectoryPerson[]) {
  // Somebody is a head if one of these people reports to them and their own manager isn't one of
  // these people. If Rafi reports to Tanvir and Tanvir to Nila, then Tanvir heads a department of
  // Rafi and Tanvir. In a department of Rafi alone there is no head.
  const names = new Set(members.map(({ name }) => name))
  const leading = new Set(members.map(({ reportsTo }) => reportsTo))
  return members.filter(({ name, reportsTo }) => leading.has(name) && !names.has(reportsTo))
}

/** "Who leads cutting?", "who is the lead of the sales team?", "production team er lead ke": leads are also customers to be */
const LEADS_PLACE = writtenSo(
  "^(?:and )?who(?:['’]?s| is)? (?:leads|heads|runs|manages|supervises|in charge of|looks after|the (?:team )?(?:lead(?:er)?|head|manager|boss) (?:of|in|for)) (?:the )?(\\p{L}+(?: (?:department|section|floor|team|line))?)[^\\p{L}\\p{N}]*$",
  '|^([\\p{L}\\p{M}]+?(?: (?:department|section|floor|team|line|বিভাগ|সেকশন|টিম|লাইন))?) ?(?:er|এর|ের|র) (?:(?:team|টিম) )?(?:lead(?:er)?|head|boss|in ?charge|লিড(?:ার)?|হেড|প্রধান) (?:ke|কে)[^\\p{L}\\p{N}]*$',
)

/** "Who leads other people here?", "who has a team?" */
const LEADS_OTHERS =
  /^who(?: all)? (?:(?:leads|manages|supervises|heads) (?:(?:other )?people|others|a team|somebody|anybody)|has (?:people under them|a team))(?: here)?[^\p{L}\p{N}]*$/iu

/** "How many sewing operators do we have?", "list of all supervisors" */
const HOW_MANY = new RegExp(
  `^(?:(?:and )?how many(?:(?: people| of (?:us|them|those))? are)?|(?:give me |show me )?(?:the |a )?list of(?: all)?(?: the| our)?|who are(?: all)?(?: the| our)?) ((?:\\w+ )?(?:manager|keeper|${JOBS_CALLED})s)(?: do (?:we|i) have| are there| work here)?(?: in (?:total|all)| altogether)?[^\\p{L}\\p{N}]*$`,
  'iu',
)

/**
 * Holds one capturing group and is used twice in the pattern below, before and after the question
 * word. A match therefore fills the first group or the second, and `hears` takes whichever isn't
 * empty.
 */
const JOB = `((?:[\\p{L}\\p{M}]+ )?(?:manager|${JOBS_CALLED}|${Object.keys(JOBS_IN_BANGLA).join('|')}))`
/**
 * The space belongs to the optional part here and in `THERE`, so that a sentence without these
 * words still fits without a stray space.
 */
const OURS = '(?:(?:amader|আমাদের) )?'
const THERE = '(?: (?:ache|achen|ase|আছে|আছেন))?(?: (?:amader|আমাদের))?'
/** "সুইং অপারেটর কয়জন", "koyjon designer ache"; "amader koto jon" asks for no job */
const HOW_MANY_IN_BANGLA = new RegExp(
  `^${OURS}(?:${JOB} (?:(?:mot|মোট) )?(?:koto|koy|কত|কয়) ?(?:jon|জন)|(?:koto|koy|কত|কয়) ?(?:jon|জন) ${JOB})${THERE}[\\s?।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Merchandising e ke ke ache", but not "office e" or "amar team e" */
const IN_PLACE =
  /^(?!(?:aj|ajke|kal|ekhon|amar|amader|office|factory|company|team|line|kaj|chuti|leave|probation|notice|policy)\b)([a-z]{3,}(?: [a-z]{3,})?) (?:e|te) (?:koto ?jon|koy ?jon|ke ke)(?: lok)?(?: ache| achen| kaj kore)?[\s?]*$/i

const STILL_TO_COME = [
  ...[
    'will join',
    'is joining',
    'joining soon',
    'joining next',
    'joins next',
    'starts next',
    'coming',
    'join korbe',
    'ashbe',
    'asbe',
    'asteche',
  ],
  ...['আসবে', 'আসছে', 'যোগ দেবে', 'জয়েন করবে'],
]
/**
 * Kept apart from a named time: “last year” is a calendar year, while these mean the days counted
 * back from today, 365 of them, or 182 for the half year below.
 */
const WITHIN_A_YEAR = ['less than a year', 'in the last year', 'bochorer kom', 'এক বছরের কম']
const WITHIN_HALF_A_YEAR = ['six months', '6 months', 'ছয় মাস']

/** "When does the new one start?", "notun lok kobe ashbe": whoever came already did start */
const NEW_ONE_STARTS = new RegExp(
  [
    '^(?:when (?:do(?:es)?|is|are|will) )?(?:the |our |my )?new (?:one|person|people|guy|girl|joiner|colleague|employee|worker|operator|helper)s? (?:(?:is|are|will) )?(?:start|join|com)(?:e|s|es|ing)?(?: when)?[^\\p{L}\\p{N}]*$',
    '^(?:notun|নতুন) ?(?:lok|jon|manush|ta|লোক|জন|মানুষ|টা) (?:kobe|কবে) (?:ash?be|join korbe|dhukbe|আসবে|জয়েন করবে|যোগ দেবে)n?[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Who is the new sewing operator?" */
const JOB_OF_NEW = new RegExp(
  wordOf(
    `(?:(?:${[...DEPARTMENTS_CALLED, 'line', 'senior', 'junior'].join('|')}) )?(?:(?:${JOBS_CALLED}|manager)s?|${Object.keys(JOBS_IN_BANGLA).join('|')})`,
  ).normalize('NFKC'),
  'iu',
)

/**
 * Looks back by default and ahead where the words ask for it. If it finds nobody, it still offers
 * what is nearest: the last who started, those with a first day soon, and those who are invited.
 */
const joined = skill({
  name: 'team_joined',
  title: 'Look who joined',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Who joined in the last 90 days?',
    'Who joined {when}?',
    'Who started {when}?',
    'Who is starting {when}?',
    'Who is new here?',
    'How many people joined {when}?',
    'নতুন কে কে যোগ দিয়েছে?',
    '{when} কয়জন জয়েন করেছে?',
    'Who are the new people?',
    'Any new joiners {when}?',
    'নতুন কে কে এসেছে?',
    '{when} নতুন লোক কে কে?',
    'Who is the newest person here?',
    'Did somebody new start {when}?',
    'সবচেয়ে নতুন কে?',
    'Who started lately?',
    '{when} কে কে জয়েন করল?',
  ],
  // “The new one” in such a question hasn't come yet, so without this the last 90 days would be
  // searched for somebody who isn't in them.
  hears: text => (NEW_ONE_STARTS.test(text) ? { span: 'ahead' } : undefined),
  next: text =>
    CONTRACT_ASKED.test(text) ? { skill: 'signatures_missing', values: { what: 'contract' } } : undefined,
  takes: {
    when: someDays('the days to look at; without it, the last 90'),
    group: someGroup,
    job: someForm('only those who do one job, such as “sewing operator”', JOB_OF_NEW),
    span: oneOf('where they name no days', {
      ahead: STILL_TO_COME,
      // a key is heard as well, and “last year” isn't the last 365 days
      'within a year': WITHIN_A_YEAR,
      'within half a year': WITHIN_HALF_A_YEAR,
    }),
  },
  async run(work, { when: named, group, job: typed, span }) {
    // A span that isn't in this little table, such as `ahead`, gives the usual 90 days, and so
    // does none at all.
    const past = { 'within a year': 365, 'within half a year': 182 }[span as string] ?? 90
    // Cuts a plural, so that “operators” is compared as “operator”. A word that ends in a double
    // s, such as “boss”, stays whole.
    const job = typed && departmentCalled(typed).replace(/(?<=[a-z]{3}[^s])s$/, '')
    // whoever is still to come has no first day behind them
    const everywhere = (await work.ask('people.dir'))
      .filter(({ isGuest, jobTitle }) => !isGuest && (!job || isWorkOf(jobTitle, job)))
      // who is new doesn't ask for those who left again, and who came in some year does
      .filter(person => isOnStaff(person) || (person.status === 'Left' && named))
      .filter(person => hasStarted(person) || person.startDate > work.today)
      .sort((one, other) => other.startDate.localeCompare(one.startDate))
    // The unfiltered list is kept beside this one, because somebody who starts soon may not belong
    // to any team yet.
    const all = everywhere.filter(({ id }) => !group || group.has(id))
    // Dates are text with the year first, so comparing them as text puts them in order. Both ends
    // count.
    const within = ({ from, to }: { from: string; to: string }, among = all) =>
      among.filter(({ startDate }) => from <= startDate && startDate <= to)
    // Starts tomorrow, while `lately` ends today, so nobody is in both. On 1 December 2026 this
    // one runs from 2 December to 1 March, and the other, at 90 days, from 2 September to 1
    // December.
    const ahead = { from: addDays(work.today, 1), to: addDays(work.today, 90), label: 'in the next 90 days' }
    const lately = { from: addDays(work.today, -past), to: work.today, label: `in the last ${past} days` }
    // "notun operator ke join korche?" may be about one who is still to come
    const isToCome = job && !span && !within(lately).length && within(ahead).length > 0
    // Days that were named win as long as no span was heard too. Next to `ahead` they hold only if
    // they reach past today, otherwise the next 90 days are used. With one of the spans that look
    // back, the span decides and the named days are left aside.
    const when =
      named && (!span || (span === 'ahead' && named.to > work.today))
        ? named
        : span === 'ahead' || isToCome
          ? ahead
          : lately
    // Reads, for instance, “as operator in your team in the last 90 days”. Parts that weren't
    // asked for are left out.
    const then = [job && `as ${job}`, group?.label, when.label].filter(Boolean).join(' ')
    const found = within(when)
    // True only if the whole time lies after today. A time that begins today or earlier may hold
    // both people who came and people who will, and the wording further down has to tell them
    // apart.
    const isAhead = when.from > work.today
    if (!found.length) {
      // "who joined last?"
      const latest = isAhead || named ? undefined : all.find(hasStarted)
      // "who's the new person joining our team?"
      const soon = named ? [] : within(ahead)
      // in which team they will be, is often entered on their first day
      const unplaced = group && !soon.length && when.to >= work.today ? within(ahead, everywhere) : []
      // Somebody outside the asked group is shown only if they have no department yet, since one
      // who has been placed elsewhere is no answer for this team.
      const toCome = soon.length ? soon : unplaced.filter(({ department }) => !department)
      // who was invited may have no first day yet
      const invited = when.to > work.today ? ((await whereOpen(work.ask('people.joining'))) ?? []) : []
      // Leaves out whoever is already listed with a first day, so that nobody is named twice. If a
      // certain job was asked for, nobody is taken from here, as the job isn't compared for these
      // people.
      const coming = invited.filter(
        ({ id, calledOff }) =>
          !calledOff && !job && (!group || group.has(id)) && !toCome.some(one => one.id === id),
      )
      return {
        text: [
          isAhead ? `Nobody is to start ${then} yet.` : `Nobody who works here started ${then}.`,
          ...(latest
            ? [
                `The last who did was ${work.person(latest.id, latest.name)}, on ${shortDate(latest.startDate)}.`,
              ]
            : []),
          ...(toCome.length
            ? [
                soon.length ? 'To come:' : 'These start soon, and in which team isn’t entered yet:',
                ...pointsOf(
                  toCome,
                  person => `${lineOf(work, person)}, ${shortDate(person.startDate)}`,
                  `the ${directoryLink(work)}`,
                ),
              ]
            : []),
          ...(coming.length
            ? [
                'Still joining:',
                ...pointsOf(
                  coming,
                  one => work.person(one.id, one.name),
                  work.link('Joining', 'people.joining'),
                ),
              ]
            : []),
        ].join('\n'),
        ...(latest && !coming.length && { people: [latest.id] }),
        // whoever joins writes their own name
        ...(coming.length && { isWritten: true as const }),
      }
    }
    const count = plural(found.length, 'person', 'people')
    // Can only be more than zero where days were named, because otherwise those who left were
    // filtered out above.
    const gone = found.filter(({ status }) => status === 'Left').length
    const since = gone ? `, and ${gone === found.length ? '' : `${gone} of them `}left since` : ''
    const toCome = found.filter(({ startDate }) => startDate > work.today).length
    const came = plural(found.length - toCome, 'person', 'people')
    // Take 1 October to 31 December, seen from 1 December, with first days on 1 October, 1
    // November and 20 December, and the second person gone again. Three are found and one is still
    // to come, which gives “2 people started, and 1 of them left since; 1 more will”.
    const told = isAhead
      ? `${count} ${found.length === 1 ? 'starts' : 'start'} ${then}`
      : toCome === found.length
        ? `Nobody started ${then} yet, and ${count} will`
        : `${came} started ${then}${since}${toCome ? `; ${toCome} more will` : ''}`
    return {
      text: [
        `${told}:`,
        ...pointsOf(
          found,
          person =>
            `${lineOf(work, person)}, ${shortDate(person.startDate)}${person.status === 'Left' ? ' (left since)' : ''}`,
          `the ${directoryLink(work)}`,
        ),
      ].join('\n'),
      found: count,
    }
  },
})

/**
 * The order carries the meaning: `yearsIn` takes the place in this list, plus one, as the number.
 */
const COUNTED = 'one two three four five six seven eight nine ten'.split(' ')
/** "More than ten years", "10 bochorer beshi", "১০ বছরের বেশি" */
const YEARS = new RegExp(
  `(?:(?:(?:more|longer) than|over|at least) )?(?:\\d+|[০-৯]+|${COUNTED.join('|')}) ?(?:years?|bochor|bosor|বছর)[\\p{L}\\p{M}]*(?: er)?(?: (?:beshi|upore|dhore|বেশি|উপরে|ধরে))*`,
  'iu',
)

const longestHere = skill({
  name: 'team_longest',
  ofOne: 'person_position',
  title: 'Look who has been here the longest',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Who has worked here the longest?',
    'Who is our oldest employee?',
    'Who are the most senior people here?',
    'সবচেয়ে পুরনো কর্মী কে?',
    'কে সবচেয়ে বেশি দিন ধরে কাজ করে?',
    'Who has worked here for more than {years} years?',
    'How many people have been here for over {years} years?',
    'কে কে {years} বছরের বেশি কাজ করছে?',
  ],
  // An empty object says that the question is meant for this skill though it names no values,
  // whereas undefined says that it isn't.
  hears: text => (JOINED_FIRST.test(text) ? {} : undefined),
  // “And the newest?” goes to `team_joined` and keeps the group that was asked about. It looks
  // back a year, so that a quiet 90 days don't leave it without an answer.
  next: (text, { group }) =>
    AND_NEWEST.test(text) ? { skill: 'team_joined', values: { group, span: 'within a year' } } : undefined,
  takes: {
    group: someGroup,
    years: someForm('at least how long, such as “5 years”; without it, the longest', YEARS),
  },
  async run(work, { group, years: typed }) {
    // Zero means that no length was asked for, and leads to the short list of the longest serving.
    const years = typed ? yearsIn(typed) : 0
    // People without a first day on file can't be placed in the order, so they are in neither of
    // the two answers.
    const known = (await staffOf(work))
      .filter(({ id, startDate }) => startDate && (!group || group.has(id)))
      .sort((one, other) => one.startDate.localeCompare(other.startDate))
    const where = group ? ` ${group.label}` : ''
    if (years) {
      // Whoever reaches the number today is included. Five years, asked on 1 December 2026, gives
      // 1 December 2021: a start on 1 January 2020 counts, and one on 1 October 2026 doesn't.
      const since = monthsAfter(work.today, -12 * years)
      const found = known.filter(({ startDate }) => startDate <= since)
      const count = found.length ? plural(found.length, 'person', 'people') : 'Nobody'
      return {
        text: [
          `**${count}**${where} ${found.length > 1 ? 'have' : 'has'} been here for ${plural(years, 'year')} or longer${found.length ? ':' : '.'}`,
          ...pointsOf(
            found,
            person => `${lineOf(work, person)}, since ${longDayText(person.startDate)}`,
            `the ${directoryLink(work)}`,
          ),
        ].join('\n'),
        found: count,
      }
    }
    // The list is ordered from the earliest first day, so the front of it is the answer.
    const found = known.slice(0, MOST_SENIOR)
    if (!found.length) return { text: `Nobody's first day${where} is on file.` }
    return {
      text: [
        `The longest here${where}:`,
        ...found.map(
          person =>
            `- ${lineOf(work, person)}, since ${longDayText(person.startDate)} (${timeSince(person.startDate, work.today)})`,
        ),
      ].join('\n'),
    }
  },
})
const MOST_SENIOR = 5
/** "Who joined first?", "sobar age ke join korse" */
const JOINED_FIRST = new RegExp(
  [
    '^(?:(?:and|so) )?who (?:joined|started)(?: (?:here|us|the company))? first(?: of all)?[^\\p{L}]*$',
    '^(?:(?:ar|আর) )?(?:(?:ke|কে) )?(?:sh?o[bk]a?r|sh?obch[ea]y?e|সবার|সবচেয়ে) (?:aa?ge|আগে) (?:(?:ke|কে) )?(?:join|joyen|jog|যোগ|জয়েন)(?![\\p{L}\\p{M}])[^,.]{0,20}$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "Who is here the longest?", "and the newest?" is none of those. */
const AND_NEWEST =
  /^(?:(?:and|ar|আর) )?(?:(?:who(?:['’]?s| is)|ke|কে) )?(?:the )?(?:newest|latest|shortest|(?:sh?obch[ea]y?e )?notun|(?:সবচেয়ে )?নতুন)(?: (?:one|person|ke|jon|কে|জন))?[^\p{L}\p{M}\p{N}]*$/iu

/**
 * Digits win over words, and Bangla digits are turned into Latin ones first. “More than ten years”
 * has no digits: “ten” is at place 9 in `COUNTED`, which gives 10. A text without any number gives
 * 0.
 */
const yearsIn = (text: string) =>
  Number(
    /\d+/.exec(latinDigits(text))?.[0] ?? COUNTED.findIndex(word => text.toLowerCase().includes(word)) + 1,
  )

const atTheTop = skill({
  name: 'team_top',
  title: 'Look who leads the company',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Who leads this company?',
    'Who is the CEO?',
    'Who is the managing director?',
    'এই কোম্পানির এমডি কে?',
    'কোম্পানির মালিক কে?',
  ],
  takes: {},
  async run(work) {
    const team = await staffOf(work)
    const leading = new Set(team.map(({ reportsTo }) => reportsTo))
    // Having no manager on record isn't enough, since for many people it may just not be entered.
    // Somebody also has to report to them, and where several people fit, all are listed.
    const found = team.filter(({ name, reportsTo }) => !reportsTo && leading.has(name))
    const directory = `the ${directoryLink(work)}`
    if (!found.length) return { text: `Nobody's record says that they lead all others: see ${directory}.` }
    return {
      text: [
        'At the top, reporting to nobody:',
        ...pointsOf(found, one => lineOf(work, one), directory),
      ].join('\n'),
    }
  },
})

/** "Remind her again", "ওকে আরেকবার মনে করিয়ে দাও": nobody who is still joining reads a message. */
const REMINDS_THEM = writtenSo(
  '^(?:(?:ok|then|please|pls|can you|and)[\\s,]+)*remind (?:him|her|them)(?: (?:again|once more|about it|please))*[\\s.!?]*$',
  '|^(?:take|oke|unake|তাকে|ওকে|উনাকে) (?:(?:abar|ar ekbar|arekbar|ektu|আবার|আর ?একবার|আরেকবার|একটু) )*(?:mone kor[aiy]+e?|মনে কর(?:িয়ে|ায়ে)) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$',
)

const joining = skill({
  name: 'team_joining',
  title: 'Look who is still joining',
  module: 'people',
  by: 'people.joining',
  asked: [
    'Who is still finishing joining?',
    'Who has not finished their joining steps?',
    'Which invitations are still open?',
    'Who has not submitted their details yet?',
    'কার যোগদান প্রক্রিয়া বাকি আছে?',
    'Who has not handed in their joining papers?',
    'কে কে এখনও কাগজপত্র জমা দেয়নি?',
    'Who is still filling in their details?',
    'Who has not accepted their invitation?',
    'কে কে এখনও জয়েনিং ফরম পূরণ করেনি?',
    'Has {who} filled in the joining form?',
    '{who} কি জয়েনিং ফরম পূরণ করেছে?',
  ],
  // “Remind them” names nobody, so it is passed on only when the question before was about one
  // person, who then becomes the one to remind.
  next: (text, { who }) =>
    who && REMINDS_THEM.test(text) ? { skill: 'joiner_remind', values: { who } } : undefined,
  takes: { who: somebody('one of them; without it, everybody who is joining') },
  // Gives one person's state in detail, or a line for each joiner. Somebody who was asked about
  // but isn't on the list gets a further look, because they may have joined already or may start
  // later.
  async run(work, { who }) {
    const all = (await work.ask('people.joining')).filter(({ calledOff }) => !calledOff)
    const page = work.link('Joining', 'people.joining')
    const people = all.filter(({ id }) => !who || id === who.id)
    if (who && !people.length) {
      const name = work.person(who.id, who.name)
      // their first day is open to everybody, how far they are with their papers isn't
      const { startDate = '' } = (await whereOpen(work.ask('people.get', who.id))) ?? {}
      // whoever has joined may still be learning the work, which many call joining as well
      const plan = (await whereOpen(work.ask('onb.plan', who.id)))?.plan
      // An active onboarding plan means that the papers are done and the learning isn't, so the
      // answer gives the steps of that plan instead.
      if (plan?.status === 'Active') {
        const steps = work.link('their onboarding', 'training.person', { pid: who.id })
        return {
          text: `${name} has handed in all that was needed to join. Of ${steps}, ${plan.done} of ${plural(plan.total, 'step')} are done.`,
        }
      }
      return {
        text:
          startDate > work.today
            ? `${name} starts on **${longDayText(startDate)}**. How far they are with their papers isn’t open to you.`
            : `I don’t see ${name} among those who are still joining: see ${page}.`,
      }
    }
    // Serves two cases: it is the person who was asked about, or just a sign that the list isn't
    // empty. An unknown person was already answered above, so an empty list here means that nobody
    // at all is joining.
    const [only] = people
    if (!only) return { text: 'Nobody is joining at the moment, as far as you can see.' }
    const found = plural(people.length, 'person', 'people')
    if (who) return { text: joiningText(work, only), found, people: [only.id], isWritten: true }
    return {
      text: [
        `${found} still joining:`,
        ...pointsOf(
          people,
          ({ id, name, status, step, invitedAt, sentBack, checks }) => {
            // The checks may be absent for a joiner, and then nothing is said to be lacking.
            const lacks = checks ? lackingIn(checks) : []
            const stands = {
              Invited: `invited ${shortDate(invitedAt)}, not begun`,
              Submitted: `sent in, waiting for approval${lacks.length ? `, without ${joinNames(lacks)}` : ''}`,
            }[status as string]
            // Used for any status without words of its own in `stands`, which knows only `Invited`
            // and `Submitted`.
            const steps = `${step} of 4 steps done${sentBack ? ', sent back to correct something' : ''}`
            return `${work.person(id, name)}: ${stands ?? steps}`
          },
          page,
        ),
      ].join('\n'),
      found,
      // whoever joins writes their own name
      isWritten: true,
    }
  },
})

/** "Who reports to nobody?", "kar kono manager nai" */
const TO_NOBODY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:nobody|no ?one|(?:no|without(?: an?)?) (?:manager|boss|supervisor|lead)|(?:manager|boss|supervisor|ম্যানেজার|বস|সুপারভাইজার) (?:set |dewa |সেট )?(?:nai|nei|নাই|নেই))(?![\\p{L}\\p{M}])',
)

const reports = skill({
  name: 'team_reports',
  title: 'Look who reports to somebody',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Who reports to me?',
    'Who reports to {who}?',
    'Who is on my team?',
    'How many people are on my team?',
    'Who works under {who}?',
    'আমার অধীনে কে কে কাজ করে?',
    'আমার টিমে কতজন আছে?',
    'Who are my people?',
    '{who} এর টিমে কে কে আছে?',
    'আমার অধীনে কতজন লোক?',
  ],
  // Catches the turned question “Who does Shirin lead?”, where the name stands in the middle.
  // Pronouns aren't taken as a name by the pattern.
  hears(text) {
    const [, who] = LEADS_WHOM.exec(text) ?? []
    return who ? { who } : undefined
  },
  takes: {
    who: somebody('to whom; without it, to them'),
    nobody: someForm('only where they ask who has no manager, in their words', TO_NOBODY),
  },
  async run(work, { who = work.me, nobody }) {
    const [team, boot] = await Promise.all([staffOf(work), work.ask('people.boot')])
    // Comes first because the question is about everybody: with it, `who` plays no part, even
    // though it falls back on the person who asks.
    if (nobody) {
      const alone = team.filter(({ reportsTo }) => !reportsTo)
      const many = plural(alone.length, 'person', 'people')
      return {
        text: alone.length
          ? [
              `${many} without a manager on their record:`,
              ...pointsOf(alone, person => lineOf(work, person), `the ${directoryLink(work)}`),
            ].join('\n')
          : 'Everybody here has a manager on their record.',
        found: many,
      }
    }
    // where two share a name, the directory tells them apart by more than that
    const manager = boot.team.find(({ id }) => id === who.id)?.name
    // The check on `manager` matters for somebody who isn't in `boot.team`: without a name to
    // compare, nobody may match, not even people who have no manager on record.
    const found = team.filter(({ reportsTo }) => manager && reportsTo === manager)
    const whom = who.id === work.me.id ? 'you' : who.name
    if (!found.length) {
      const boss = team.find(({ id }) => id === who.id)?.reportsTo
      // If nobody reports to them, the people who share their manager are shown instead, without
      // the person themselves. Somebody with no manager on record gets only the first sentence.
      const beside = boss ? team.filter(({ id, reportsTo }) => id !== who.id && reportsTo === boss) : []
      return {
        text: [
          `Nobody reports to ${whom}.`,
          ...(beside.length
            ? [`Like ${who.id === work.me.id ? 'you' : 'them'}, these report to ${boss}:`]
            : []),
          ...pointsOf(beside, person => lineOf(work, person), `the ${directoryLink(work)}`),
        ].join('\n'),
      }
    }
    const count = plural(found.length, 'person', 'people')
    // `reportingTo` counts the people it starts from as well, so this is at least the direct
    // count. If Tanvir reports to Nila and Rafi to Tanvir, Nila has 1 direct report and 2 in all.
    // The extra line is shown only when the two differ.
    const under = reportingTo(team, found).length
    return {
      text: [
        `${count} ${found.length === 1 ? 'reports' : 'report'} to ${whom}:`,
        ...pointsOf(found, person => lineOf(work, person), `the ${directoryLink(work)}`),
        ...(under > found.length ? [`With those who report to them, it is ${under} in all.`] : []),
      ].join('\n'),
      found: count,
    }
  },
})

const PAPERS_OF_JOINERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:papers?|documents?|kagoj(?:potro)?|কাগজ(?:পত্র)?|(?:bring|hand in|submit)(?= |$))(?![\\p{L}\\p{M}])',
)

const addSomebody = skill({
  name: 'team_add',
  title: 'Find where people are invited',
  module: 'people',
  by: 'people.joining',
  guides: true,
  asked: [
    'Invite a new employee',
    'How do I add somebody?',
    'Add a new employee',
    'Invite an operator',
    'নতুন কর্মী যোগ করো',
    'নতুন কর্মী কীভাবে যোগ করব?',
    'I want to add a new worker',
    'How do I register a new operator?',
    'নতুন লোক অ্যাড করব কীভাবে?',
    'How do I invite somebody to join?',
  ],
  takes: { papers: someForm('only where they ask what newcomers have to hand in', PAPERS_OF_JOINERS) },
  // Invites nobody itself: both answers explain and link to the page where it is done. What
  // newcomers hand in is fixed text here, so it has to be changed by hand when the joining form
  // changes.
  async run(work, { papers }) {
    const { isAdmin } = await work.ask('people.boot')
    if (papers)
      return {
        text: `Whoever joins gives these in ${work.link('Joining', 'people.joining')}: their details as on their NID, with photos of it, where they live, whom to call if something happens, and a wallet or bank account in their own name. Then they sign. You ask them for any other paper in ${work.link('Documents', 'documents.hub')}.`,
      }
    return {
      text: `You invite people on ${work.link('Joining', 'people.joining')}: they fill in their details themselves, and ${isAdmin ? 'you approve them' : 'a People admin approves them'}.`,
    }
  },
})

const leaving = skill({
  name: 'team_leaving',
  title: 'Look who is leaving',
  module: 'people',
  by: 'people.dir',
  asked: [
    'Who is leaving?',
    'Who has resigned?',
    'Is anybody leaving us?',
    'কে কে চাকরি ছাড়ছে?',
    'Who is in their notice period?',
    'কে কে রিজাইন দিয়েছে?',
    'Who wants to leave?',
    'Who is leaving the company?',
    'Who has their last day soon?',
    'Whose last working day is this month?',
    'কে কে চলে যাচ্ছে?',
    'কার শেষ কর্মদিবস কবে?',
  ],
  // nobody says so of leave
  hears: text => (LEAVES.test(text) || ON_NOTICE.test(text) ? {} : undefined),
  takes: { group: someGroup, when: someDays('the time in which their last day lies; without it, any') },
  async run(work, { group, when }) {
    const all = (await work.ask('people.dir')).filter(({ id }) => !group || group.has(id))
    // Without a time to look at, any day fits. Both ends of a time count.
    const isThen = (day: string) => !when || (when.from <= day && day <= when.to)
    // Somebody past their last day can still have the status `Leaving` while their checklist is
    // open, and `hasGone` keeps them out.
    const isLeaving = (one: DirectoryPerson) => one.status === 'Leaving' && !hasGone(one)
    // With a time, the last day alone decides and the status isn't looked at, so a past month also
    // finds those who have left. Without one, only people who are still on their way out are
    // listed.
    const found = all.filter(one => (when ? one.lastDay && isThen(one.lastDay) : isLeaving(one)))
    // they may leave then, or at any other time
    const hidden = when ? all.filter(({ status, lastDay }) => status === 'Leaving' && !lastDay) : []
    const directory = `the ${directoryLink(work)}`
    const where = group ? ` ${group.label}` : ''
    if (!found.length && !hidden.length) {
      // The latest last day among those who are gone, offered so that “nobody” isn't the whole
      // answer. People without a visible last day can't be ordered and are skipped.
      const [last] = all
        .flatMap(one => (hasGone(one) && one.lastDay ? { ...one, lastDay: one.lastDay } : []))
        .sort((one, other) => other.lastDay.localeCompare(one.lastDay))
      const before =
        last &&
        ` The last who left was ${work.person(last.id, last.name)}, on ${shortDate(last.lastDay)}.${last.isGone ? ' Their leaving checklist isn’t finished, and their access ends with it.' : ''}`
      return {
        text: `Nobody${where} is leaving ${when?.label ?? 'at the moment'}: see ${directory}.${before ?? ''}`,
      }
    }
    const count = plural(found.length, 'person', 'people')
    const withDay = (one: DirectoryPerson) =>
      [lineOf(work, one), ...(one.lastDay ? [`last day ${shortDate(one.lastDay)}`] : [])].join(', ')
    // If every last day found is already past, the sentence says “left”. One that is today or
    // later keeps it at “leaving”.
    const isOver = found.every(({ lastDay }) => lastDay && lastDay < work.today)
    const leave = isOver ? 'left' : found.length === 1 ? 'is leaving' : 'are leaving'
    const known = [
      `${count} ${leave}${where}${when ? ` ${when.label}` : ''}:`,
      ...pointsOf(found, withDay, directory),
    ]
    // Shown only if `hidden` holds somebody, which needs a time to have been asked for, so the
    // label is there whenever this is read.
    const unsure = [
      `These are leaving${where}, and whether it is ${when?.label} isn’t open to you:`,
      ...pointsOf(hidden, one => lineOf(work, one), directory),
    ]
    // Both lists can appear in one answer, the certain ones first, and the count covers the two
    // together. Nobody is in both, as the first needs a last day that can be seen and the second
    // needs it to be absent.
    return {
      text: [...(found.length ? known : []), ...(hidden.length ? unsure : [])].join('\n'),
      found: plural(found.length + hidden.length, 'person', 'people'),
    }
  },
})

/** "Who does Shirin lead?" asks for no manager of hers. */
const LEADS_WHOM =
  /^(?:and )?whom? does (?!(?:s?he|it|that|this) )(.{2,40}?) (?:lead|supervise|manage|head)[^\p{L}\p{N}]*$/iu

/** "Who leaves in January?", though not "Who leaves early?" */
const LEAVES =
  /^(?:and )?who(?:['’]?s| is| are| all| else| will)* (?:leaves?|leaving|quits?|resigns?)(?: (?:us|the company|the factory|our company))?(?: (?:in|this|next|by|before|until) (?!\d)[\p{L}\d ]{2,30})?[^\p{L}\p{N}]*$/iu

/** "Who are the people on notice", "notice period e ke ke ache": not what hangs on the board. */
const ON_NOTICE = new RegExp(
  [
    '^(?:and )?(?:who|which|how many|list|show|is any(?:body|one)|any(?:body|one))(?![\\p{L}\\p{M}]).{0,40}? (?:on|in|serving) (?:a |the |their )?notice(?: period)?(?: (?:now|at the moment|right now|today))?[^\\p{L}\\p{N}]*$',
    '^(?:(?:ke|kara|koyjon|কে|কারা|কয়জন)(?: ke| কে)? )?(?:notice|নোটিশ) (?:period ?|পিরিয়ড ?)(?:e|te|এ|ে) ?(?:(?:ke|kara|koyjon|কে|কারা|কয়জন)(?: ke| কে)?)?(?: (?:ache|achen|ase|আছে|আছেন))?[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * A person without a job title is shown by name alone, with no comma left over.
 */
const lineOf = (work: Work, { id, name, jobTitle }: DirectoryPerson) =>
  [work.person(id, name), jobTitle].filter(Boolean).join(', ')

const directoryLink = (work: Work) => work.link('directory', 'people.directory')

export const teamSkills = [
  ...[byDepartment, inDepartment, joined, longestHere, atTheTop, joining],
  ...[addSomebody, leaving, reports],
]

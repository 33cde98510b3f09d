/*
 * Answers chat questions about job applicants: who applied, whose application waits, how far one
 * is, and what happens with interviews, contracts and decisions. In each skill the values come
 * from the typed words, through `hears` patterns or the `takes` descriptions, and `run` turns them
 * into queries with `work.ask` and then into text with links. Just one skill hands back an act;
 * the others tell or point to a page. No state is kept between calls, so follow-up questions
 * travel as values through `next`. Patterns used inside `takes` are read while the module loads
 * and must be declared above their skill, whereas those used inside functions may stand below it.
 */
import { toReader } from '../../../model/chat/to-them'
import { addDays, dayOfMoment, shortDay } from '../../../model/dates'
import { APPLICATION_STATES, type Application, shownName } from '../../../model/hiring/application'
import { isFileQuestion } from '../../../model/hiring/job'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { givenName, joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { LONGEST_PAGE } from '../../../model/page'
import { lowerFirst, plural, upperFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  act,
  type Found,
  needed,
  oneOf,
  pastDays,
  skill,
  someDay,
  someForm,
  someName,
  someNot,
  someText,
  Unclear,
  type Work,
} from '../../kernel/skill'
import { wordsIn } from '../../kernel/store/letters'
import { whereOpen } from '../../kernel/where-open'
import { jobCalled, jobNotFound } from './job-called'
import { ONE_JOB } from './job-skills'
import { listedApplicants } from './listed-applicants'
import { rankedAmongThem } from './ranking-asked'

/** Whose list it is, the assistant knows from what it told before. */
const NEVER_TYPED = /(?!)/

/**
 * Lists who applied in a period, counts applications per open job, or tells which of several named
 * applicants was first or last. `those` and `end` carry a pattern that matches no text at all, so
 * typed words can't fill them by form.
 */
export const applied = skill({
  name: 'hiring_applied',
  title: 'Look who applied',
  module: 'hiring',
  by: 'hiring.apps',
  asked: [
    'Who applied {when}?',
    'Are there new applicants {when}?',
    'How many people applied {when}?',
    'Any new applications {when}?',
    'Did anybody apply {when}?',
    'Show the new candidates',
    'How many CVs did we get {when}?',
    '{when} কে কে আবেদন করেছে?',
    '{when} কত জন আবেদন করেছে?',
    'নতুন কোনো আবেদন এসেছে?',
    '{when} কয়টা সিভি এসেছে?',
    'চাকরির জন্য নতুন কেউ আবেদন করেছে?',
    'Who sent an application {when}?',
    'Applications {when}',
    '{when} নতুন আবেদন কয়টা?',
    'নতুন ক্যান্ডিডেট কারা?',
    'Show me the latest applicants',
  ],
  othersAsked: someNot,
  takes: {
    when: pastDays('when they sent it; without it, the last 7 days'),
    only: oneOf('where they ask for new ones', { new: ['latest', 'নতুন', 'notun'] }),
    about: oneOf('where they ask how many there are', {
      count: ['how many', 'total', 'কত জন', 'কয় জন', 'কয়টা', 'koto jon', 'koy jon', 'koyta', 'মোট', 'mot'],
    }),
    those: someForm(
      'names of applicants, with commas between them, to learn who of them applied first or last',
      NEVER_TYPED,
    ),
    end: someForm('of those: "applied first" or "applied last"', NEVER_TYPED),
  },
  // A follow-up such as "from where?" goes on to the skill about sources and takes the period
  // along, so that both answers speak of the same days. Without a period the values stay empty
  // rather than holding an undefined one.
  next: (text, { when }) =>
    FROM_WHERE.test(text) ? { skill: 'hiring_sources', values: when ? { when } : {} } : undefined,
  // The order of the branches matters: names given for comparison win over everything, then a bare
  // "how many", and the list by period is what remains.
  async run(work, { when: days, only, about, those, end }) {
    // Anything but the exact words "applied first", a missing `end` included, is answered with the
    // last one.
    if (those) return firstOrLast(work, those.split(/,\s*/), end !== 'applied first')
    // "How many applied?" names no days and is counted over the open jobs. "How many new ones?"
    // sets `only` as well, so it skips this line and gets the seven days below.
    if (!days && about && !only) return appliedInAll(work)
    // Six days back and not seven, because today counts too: on the 10th the range runs from the
    // 4th to the 10th, which makes seven days.
    const when = days ?? { from: addDays(work.today, -6), to: work.today, label: 'in the last 7 days' }
    // `total` is the count for the heading, while `items` are the rows to print. Both go to
    // `pointsOf`, so don't replace `total` with the length of `items`.
    const { items, total } = await listedApplicants(work, { sentFrom: when.from, sentTo: when.to })
    const page = work.link('Candidates', 'hiring.candidates')
    if (!total) return { text: `Nobody applied ${when.label}, as far as you can see in ${page}.` }
    const found = plural(total, 'person', 'people')
    return {
      text: [
        `**${found}** applied ${when.label}, as far as you can see${total > 1 ? ', the latest first' : ''}:`,
        ...pointsOf(
          items,
          one =>
            `${applicantLink(work, one)}, ${one.jobTitle}: ${lowerFirst(APPLICATION_STATES[one.status])}, sent ${shortDay(dayOfMoment(one.submittedAt), true)}`,
          page,
          total,
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

/** "How many applied in January?", "from where?" */
const FROM_WHERE =
  /^(?:(?:and|so) )?(?:from where|where (?:did|do) (?:they|most(?: of them)?) (?:come|hear|apply) from|where from|(?:kotha|kothay?) theke|কোথা থেকে|কোথায় থেকে)[^\p{L}\p{M}]*$/iu

/**
 * Compares the named applicants by the moment they applied. Names have to equal the shown name
 * letter for letter, which fits names taken over from an earlier answer but not loosely typed
 * ones.
 */
async function firstOrLast(work: Work, names: string[], isLast: boolean) {
  // One page is fetched, without a filter by name, so somebody beyond `LONGEST_PAGE` applications
  // isn't found here and can't be the answer.
  const { items } = await work.ask('hiring.apps', { limit: LONGEST_PAGE })
  // Applications without a sending time go out first, as they have no place in the order and
  // `localeCompare` needs a text. The times are compared as text, which gives the order in time as
  // long as all are written in one sortable format.
  const sent = items
    .filter(one => one.submittedAt && names.includes(shownName(one)))
    .toSorted((one, other) => one.submittedAt.localeCompare(other.submittedAt))
  // Sorted from early to late, index 0 is the first and -1 the last. An empty list gives undefined
  // for both, which the next check catches.
  const found = sent.at(isLast ? -1 : 0)
  if (!found)
    return { text: `I can't tell when they applied: see ${work.link('Candidates', 'hiring.candidates')}.` }
  return {
    text: `Of those listed, ${applicantLink(work, found)} applied ${isLast ? 'last' : 'first'}, on ${shortDay(dayOfMoment(found.submittedAt), true)}.`,
    found: shownName(found),
    isWritten: true as const,
  }
}

/** "How many applied?" is about the jobs that are open, whenever it was. */
async function appliedInAll(work: Work) {
  // Archived jobs are dropped even where their status still says open, so their applications don't
  // count in the sum.
  const open = (await work.ask('hiring.jobs')).filter(
    ({ status, archived }) => status === 'open' && !archived,
  )
  if (!open.length)
    return { text: `No job is open, as far as you can see in ${work.link('Jobs', 'hiring.jobs')}.` }
  // `applicants` includes those who began but haven't sent anything, so they are taken off: 12
  // applicants of whom 3 only started make 9 sent. A job without a `started` count has 0 of them.
  const jobs = open.map(({ id, title, applicants, counts: { started = 0 } }) => ({
    link: work.link(title, 'hiring.job', { id }),
    sent: applicants - started,
  }))
  const page = work.link('Candidates', 'hiring.candidates')
  const total = sumOf(jobs, ({ sent }) => sent)
  // With a total of 0 the heading reads "Nobody" and ends in a full stop, and the points are left
  // out. With any other total, jobs that got nothing are still listed with their 0.
  const found = total ? plural(total, 'person', 'people') : 'Nobody'
  return {
    text: [
      `**${found}** applied for the jobs that are open now, as far as you can see in ${page}${total ? ':' : '.'}`,
      ...(total ? pointsOf(jobs, ({ link, sent }) => `${link}: ${sent}`, page) : []),
    ].join('\n'),
    found,
  }
}

/** "Which CVs has nobody looked at?", "keu dekhe nai", "কেউ দেখেনি": what is in review was */
const LOOKED_BY_NOBODY = [
  '(?:nobody|no[ -]?one)(?: (?:has|have|had|did|ever|even|yet))* (?:look|see|saw|read|open|review|check|touch)\\p{L}*',
  '(?:unread|unopened|unseen|untouched)(?!\\p{L})',
  '(?:keu|kew) (?:(?:ekhono|akhono) )?(?:dekh|por|khol|khul)\\p{L}* ?(?:ni|nai)(?!\\p{L})',
  'কেউ (?:(?:এখনো|এখনও) )?(?:দেখ|পড়|খোল|খুল)[\\p{L}\\p{M}]* ?(?:নি|নাই)(?![\\p{L}\\p{M}])',
].join('|')
/**
 * The lookbehind keeps a match from starting in the middle of a word. `normalize` matters for
 * Bangla: NFKC splits letters such as য় and ড় into a base and a dot, so the pattern fits text
 * that was brought to the same form.
 */
const NOBODY_LOOKED = new RegExp(`(?<![\\p{L}\\p{M}])(?:${LOOKED_BY_NOBODY})`.normalize('NFKC'), 'iu')

/** "Which merchandiser applicants has nobody looked at yet?" */
const FRESH_OF_JOB = new RegExp(
  `^(?:which|what|whose|how many) (?:of )?(?:the |our )?(?:(?!(?:new|other|job)(?!\\p{L}))(?<job>[\\p{L} -]{3,40}?) )?(?:applicants?|applications?|candidates?|cvs?|resumes?)(?: for (?:the )?(?<forJob>[\\p{L} -]{3,40}?)(?: job| post)?)? (?:(?:has|have|did|were|was|are|still) )*(?:${LOOKED_BY_NOBODY})`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Shows what waits for review, those of the asker first and everybody's if they have none. Where
 * the question is what nobody has looked at, `freshOnes` gives a narrower list.
 */
const reviewNext = skill({
  name: 'review_next',
  title: 'Look whose application waits',
  module: 'hiring',
  by: 'hiring.overview',
  asked: [
    'Whose application should I review next?',
    'Which applications are waiting for me?',
    'Which applicants have waited longest?',
    'কার আবেদন আগে দেখব?',
    'Which CVs do I have to check?',
    'Which applications did nobody look at yet?',
    'আমাকে কোন কোন আবেদন দেখতে হবে?',
    'কোন আবেদনগুলো এখনও দেখা হয়নি?',
    'Which candidates wait for my score?',
    'Which applications for {job} are still to review?',
    '{job} পদে কার কার আবেদন দেখা বাকি?',
  ],
  takes: {
    job: ONE_JOB,
    fresh: someForm('only where they ask which nobody looked at yet, in their words', NOBODY_LOOKED),
  },
  // Catches questions that name a job and also ask for unseen applications. "Which merchandiser
  // applicants has nobody looked at yet?" gives the job "merchandiser" and the whole text as
  // `fresh`. Without a match it returns undefined, so nothing is claimed about the text.
  hears(text) {
    const asked = FRESH_OF_JOB.exec(text)
    // The job stands either before the noun ("driver CVs") or after it ("CVs for the driver job").
    // The default takes the first place when the second is empty, and the fallback to an empty
    // object covers a pattern that didn't match.
    const { job, forJob = job } = asked?.groups ?? {}
    return asked ? { ...(forJob && { job: forJob }), fresh: text } : undefined
  },
  next: rankedAmongThem,
  async run(work, { job: typed, fresh }) {
    const job = await jobCalled(work, typed)
    // Just whether `fresh` is there decides; its words aren't read again.
    if (fresh) return freshOnes(work, typed, job)
    // The asker's own applications and all open ones are fetched side by side, since the second
    // total is needed to say how many wait for others. Both use `up`, which has to fit the words
    // "the longest waiting first" below.
    const [own, all] = await Promise.all([
      listedApplicants(work, { job: job?.id, mine: true, up: true }),
      listedApplicants(work, { job: job?.id, status: 'open', up: true }),
    ])
    const page = work.link('Candidates', 'hiring.candidates', { status: 'open' })
    const forJob = job ? ` for ${job.title}` : ''
    // This asks for the total of all, not of the asker's own: having none of one's own is no
    // reason to say that nothing waits.
    if (!all.total)
      return { text: `No application${forJob} waits for review, as far as you can see in ${page}.` }
    // If the asker has some, those are listed, otherwise all of them.
    const { items: waiting, total } = own.total ? own : all
    // With 3 of one's own among 10 open ones, 7 more are mentioned at the end. When the list is
    // already that of all, the difference is 0 and the sentence falls away. The sum relies on the
    // asker's own being part of the open ones.
    const others = all.total - total
    return {
      text: [
        ...jobNotFound(typed, job),
        own.total
          ? `**${plural(total, 'application')}**${forJob} ${total === 1 ? 'waits' : 'wait'} for you, the longest waiting first:`
          : `None waits for you. **${plural(total, 'application')}**${forJob} ${total === 1 ? 'waits' : 'wait'} for others, the longest waiting first:`,
        ...pointsOf(
          waiting,
          one =>
            `${applicantLink(work, one)}, ${one.jobTitle}: sent ${shortDay(dayOfMoment(one.submittedAt), true)}`,
          page,
          total,
        ),
        ...(others
          ? [
              `${others} more ${others === 1 ? 'waits' : 'wait'} for others, or ${others === 1 ? 'is' : 'are'} on hold.`,
            ]
          : []),
      ].join('\n'),
      found: plural(total, 'application'),
      isWritten: true,
    }
  },
})

/**
 * Lists applications that are newly submitted, not on hold and without a score. The status alone
 * can't tell this, so each listed application is opened to read its number of scorers.
 */
async function freshOnes(
  work: Work,
  typed: string | undefined,
  job: Awaited<ReturnType<typeof jobCalled>>,
): Promise<Found> {
  // The second query, with every open application, serves only for its total, from which the
  // closing sentence about the others is worked out.
  const [{ items, total }, all] = await Promise.all([
    listedApplicants(work, { job: job?.id, status: 'submitted', held: false, up: true }),
    listedApplicants(work, { job: job?.id, status: 'open' }),
  ])
  // who is new may have a score already
  const scorers = await Promise.all(
    items.map(async ({ id }) => (await work.ask('hiring.app.get', id)).scorers),
  )
  // `scorers` was filled in the order of `items`, so the same index belongs to the same applicant.
  // Filtering or sorting `items` between the two steps would mix them up.
  const unseen = items.filter((_, place) => !scorers[place])
  // Only listed applications were opened, so those beyond the list stay counted as new. With a
  // total of 30, 20 listed and 3 of these scored, 17 are unseen and the count is 30 - 20 + 17 =
  // 27.
  const count = total - items.length + unseen.length
  const page = work.link('Candidates', 'hiring.candidates', { status: 'open' })
  const forJob = job ? ` for ${job.title}` : ''
  // Whatever is open but not counted as new: with 40 open and 27 new, 13 are told to be scored, in
  // review or on hold.
  const others = all.total - count
  const found = count ? plural(count, 'application') : 'No application'
  return {
    text: [
      ...jobNotFound(typed, job),
      `**${found}**${forJob} ${count > 1 ? 'are' : 'is'} new and scored by nobody yet${count ? ', the longest waiting first:' : `: see ${page}.`}`,
      ...pointsOf(
        unseen,
        one =>
          `${[applicantLink(work, one), ...(job ? [] : [one.jobTitle])].join(', ')}: sent ${shortDay(dayOfMoment(one.submittedAt), true)}`,
        page,
        count,
      ),
      ...(others ? [`${others} more ${others === 1 ? 'is' : 'are'} scored, in review or on hold.`] : []),
    ].join('\n'),
    found,
    isWritten: true,
  }
}

/** "In review, sent Wed 2 Dec, 75% in the test, 4.5 of 5 from reviewers" */
export const standingWords = ({ status, held, stage, submittedAt, autoScore, reviewScore }: Application) =>
  [
    held ? 'on hold' : lowerFirst(APPLICATION_STATES[status]),
    submittedAt ? `sent ${shortDay(dayOfMoment(submittedAt), true)}` : stage && `at “${stage}”`,
    autoScore !== null && `${autoScore}% in the test`,
    reviewScore !== null && `${scoreOutOfFive(reviewScore)} of 5 from reviewers`,
  ]
    .filter(Boolean)
    .join(', ')

/**
 * Needs no more than the id and the name, so rows of any list will do. The label comes from
 * `shownName`, the same that `firstOrLast` compares with, so a name copied from an answer can be
 * found again.
 */
export const applicantLink = (work: Work, applicant: Pick<Application, 'id' | 'name'>) =>
  work.link(shownName(applicant), 'hiring.candidate', { id: applicant.id })

/**
 * Tells a question about earlier work from one about the state of the application, in English,
 * Bangla and Bangla in Latin letters. The letter checks at both ends guard the Latin words alone;
 * the Bangla ones may stand anywhere in the text.
 */
const DID_BEFORE =
  /(?<!\p{L})(?:experience|background|work history|(?:do|did|done|work|worked) (?:before|earlier|previously)|(?:last|previous) job|(?:age|agey) (?:kothay|ki|kon) (?:\p{L}+ )?(?:kaj|chakri))(?!\p{L})|অভিজ্ঞতা|আগে (?:কোথায়|কী|কি|কোন) (?:\S+ )?(?:কাজ|চাকরি)/iu
/** "And when did she apply?" */
const HOW_FAR =
  /(?<![\p{L}\p{M}])(?:appl(?:y|ied)|status|tests?|scores?|marks?|numbers?|phone|abedon|nombor|আবেদন|টেস্ট|পরীক্ষা|নম্বর|ফোন)/iu
/**
 * Takes the name out of a question in exactly this form: "What did the applicant Mou Dutta do
 * before?" gives "Mou Dutta". The name is matched lazily, so it ends before "do before".
 */
const WHAT_APPLICANT_DID =
  /^what did the (?:applicant|candidate) (?<name>[\p{L}\p{M}. -]{2,60}?) do before[^\p{L}\p{N}]*$/iu

/** "Show Mou Dutta's CV", "email ta dao": hers, and no colleague's */
const ABOUT_THEM = new RegExp(
  [
    "^(?:(?:and|ar|আর) )?(?:(?:what(?:[’']?s| is| was)|give me|show me|send me) )?(?:(?:his|her|their|the|tar|or|unar|তার|ওর|উনার) )?",
    '(?:(?:test )?(?:results?|scores?)|(?:(?:phone|mobile|contact) ?)?numb?[ae]r|phone|mobile|e?-?mail(?: address)?|cv|(?:ফোন|মোবাইল)(?: ?(?:নম্বর|নাম্বার))?|নম্বর|নাম্বার|ই-?মেইল|সিভি)',
    '(?: ?(?:ta|টা))?(?: (?:ki|koto|dao|den|din|dekhao|please|pls|কী|কি|কত|দাও|দেন|দিন|দেখাও))*[^\\p{L}\\p{M}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Looks applicants up by name, phone or number and tells how each one stands. If exactly one is
 * found, the answer goes deeper, with interviews, scores and a noted reason, or with the answers
 * from the form where earlier work was asked for.
 */
const findApplicant = skill({
  name: 'find_applicant',
  title: 'Look up an applicant',
  module: 'hiring',
  by: 'hiring.apps',
  asked: [
    "How far is {name}'s application?",
    'Did {name} apply for a job with us?',
    'Has {name} been invited to an interview?',
    'Look up the applicant {name}',
    '{name} এর আবেদন কত দূর?',
    'Where is {name} in the hiring process?',
    'What is the status of the candidate {name}?',
    '{name} কি আবেদন করেছে?',
    '{name} এর আবেদনের কী অবস্থা?',
    "What happened with {name}'s application?",
    'Show the CV of the applicant {name}',
    '{name} এর সিভি দেখাও',
    'What did the applicant {name} do before?',
    'Which experience does the applicant {name} have?',
  ],
  takes: {
    name: needed(
      someName('a name, phone number or number of an application', ['candidates']),
      'Whose application?',
    ),
    before: someForm('only where they ask what the applicant did before, in their words', DID_BEFORE),
  },
  hears(text) {
    const { name } = WHAT_APPLICANT_DID.exec(text)?.groups ?? {}
    return name ? { name, before: text } : undefined
  },
  // Keeps the talk on the same applicant. The name is passed on without `before`, so that "And
  // when did she apply?" after a question about earlier work gets the standing and not the form
  // answers again.
  next: (text, { name, before }) =>
    (before && HOW_FAR.test(text)) || (name && ABOUT_THEM.test(text))
      ? { skill: 'find_applicant', values: { name } }
      : undefined,
  async run(work, { name, before }) {
    const { items } = await work.ask('hiring.apps', { q: name, limit: 20 })
    // `others` being empty is the test for a single hit, used again further down. Details are
    // fetched for one applicant only, as with several it isn't clear who is meant.
    const [only, ...others] = items
    // With several hits, a question about earlier work falls through to the list, where the asker
    // can pick one.
    if (before && only && !others.length) return toldInForm(work, only)
    if (!items.length)
      return {
        text: `I can't find an application of “${name}” among those that you can see. While a job is reviewed blind, nobody is found by name.`,
      }
    // Besides the text, a single hit fills `stands`: whom it is about, whether they are hired, and
    // why they were turned down if that can be seen. `hired` is true for the status "approved"
    // alone.
    return {
      text: [
        ...pointsOf(
          items,
          one =>
            `${applicantLink(work, one)}, ${one.jobTitle}: ${[standingWords(one), one.phone, one.email].filter(Boolean).join(', ')}`,
          work.link('Candidates', 'hiring.candidates'),
        ),
        ...(only && !others.length ? await metAndScored(work, only) : []),
      ].join('\n'),
      found: plural(items.length, 'application'),
      ...(only &&
        !others.length && {
          stands: {
            ...{ of: shownName(only), is: { hired: only.status === 'approved' } },
            why: await whyTurnedDown(work, only),
          },
        }),
      isWritten: true,
    }
  },
})

/** Only the hiring team sees what was noted with it. */
async function whyTurnedDown(work: Work, { id, status }: Application) {
  // Only a rejected application is opened for this. The result may be missing, so every step after
  // it has to bear undefined.
  const review = status === 'rejected' ? await whereOpen(work.ask('hiring.app.get', id)) : undefined
  // The latest rejection counts, in case there were several. Its text is cut at ": ", the first
  // part is dropped and the rest is joined again, so a note with a colon of its own stays whole:
  // "Rejected: Late: twice" gives "Late: twice".
  const said = review?.timeline
    .findLast(({ kind }) => kind === 'rejected')
    ?.text.split(': ')
    .slice(1)
    .join(': ')
  // A rejection without ": " leaves an empty text, which is treated like no note at all.
  return said ? `Noted with it: ${quote(said)}` : undefined
}

/**
 * A function of its own so that `interviewsOf` can take its parameter type from what this query
 * returns.
 */
const reviewOf = (work: Work, id: string) => work.ask('hiring.app.get', id)

/**
 * Gives one sentence for each interview that wasn't cancelled, and an empty list if there is none.
 */
function interviewsOf(id: string, { calls }: Awaited<ReturnType<typeof reviewOf>>) {
  return calls.flatMap(({ startsAt, status, people }) => {
    // One interview can hold several people, so attendance is looked up by the application.
    // Undefined means that nothing is noted, and then the sentence says neither that they came nor
    // that they didn't.
    const came = people.find(({ applicationId }) => applicationId === id)?.attended
    // Day and time are cut from the text as it stands, the first ten characters and then hour and
    // minute, without any shift between time zones.
    const when = `${shortDay(startsAt.slice(0, 10), true)}, ${startsAt.slice(11, 16)}`
    return status === 'cancelled'
      ? []
      : [`Interview: ${when}${came === undefined ? '' : came ? ' (came)' : ' (didn’t come)'}.`]
  })
}

/** When somebody met them or will, and who looked at what they sent in: no list has either. */
async function metAndScored(work: Work, applicant: Application) {
  // One query serves both halves: the interviews and the reviewers come from the same review.
  const review = await reviewOf(work, applicant.id)
  const { reviews, scorers } = review
  const met = interviewsOf(applicant.id, review)
  // Somebody who reviewed twice is named once.
  const by = [...new Set(reviews.map(({ reviewer }) => reviewer))]
  // Only for these two statuses is it worth saying that an interview or a score is still to come;
  // a decided application gets no such sentence.
  const waits = ['submitted', 'in_review'].includes(applicant.status)
  // If there are scorers but no visible reviews, the names join to an empty text and the number
  // stands in: 2 scorers give "Scored by 2 people."
  return [
    ...(met.length || !waits ? met : ['No interview is planned yet.']),
    // whoever still has to score them doesn't see by whom they were
    ...(scorers
      ? [`Scored by ${joinNames(by) || plural(scorers, 'person', 'people')}.`]
      : waits
        ? ['Nobody has scored them yet.']
        : []),
  ]
}

/** What they did before stands in no one place: each job asks for it in its own words. */
async function toldInForm(work: Work, applicant: Application): Promise<Found> {
  // The questions come from the job and the answers from the form, joined by the question's id.
  const { job, form } = await work.ask('hiring.app.get', applicant.id)
  const answers = job.form.flatMap(({ id, kind, label }) => {
    // Files and phone numbers are skipped, as they say nothing about earlier work. An answer may
    // be a single text, a list or missing: the list "Sewing", "Cutting" becomes "Sewing, Cutting",
    // and a missing one becomes an empty text, which drops the question.
    const text = isFileQuestion(kind) || kind === 'phone' ? '' : [form[id] ?? []].flat().join(', ')
    return text ? [`${label} ${quote(text)}`] : []
  })
  const page = applicantLink(work, applicant)
  return {
    text: answers.length
      ? [
          `This is what ${page}, ${job.title}, answered in the application:`,
          ...pointsOf(answers, one => one, page),
        ].join('\n')
      : `${page} answered nothing about that in the application, as far as you can see.`,
    isWritten: true,
  }
}

/**
 * Sends no invitation itself. It finds the applicant and explains where the asker invites them,
 * falling back step by step from names to a job and then to the page of candidates.
 */
const inviteToInterview = skill({
  name: 'interview_invite',
  title: 'Find where an applicant is invited',
  module: 'hiring',
  by: 'hiring.apps',
  guides: true,
  asked: [
    'Invite {applicant} to an interview',
    'Call {applicant} for an interview',
    'Schedule an interview with {applicant}',
    'How do I invite an applicant to an interview?',
    '{applicant} কে ইন্টারভিউতে ডাকো',
    '{applicant} এর ইন্টারভিউ ঠিক করো',
  ],
  // with the job and the time, which stand beside it
  hears(text) {
    // The first pattern that fits gives the name; each captures it in a group of the same name. If
    // none does, the empty object leads to undefined.
    const { applicant } =
      (CALLED_IN.exec(text) ?? INTERVIEW_WITH.exec(text) ?? TO_INTERVIEW.exec(text))?.groups ?? {}
    return applicant ? { applicant } : undefined
  },
  takes: { applicant: needed(someName('the applicant, by name', ['candidates']), 'Which applicant?') },
  // Tries the words as names, then as a job, then as a general word like "someone", and only then
  // says that nobody was found. The job comes after the names, so a real applicant isn't hidden by
  // a job that sounds alike.
  async run(work, { applicant }) {
    // "invite them" brings the names of all who were listed
    const searches = await Promise.all(
      applicant
        .split(/,\s*/)
        .map(name => work.ask('search.all', name, { only: 'candidates', limit: MOST_NAMED })),
    )
    // Flattens the hits twice, over the searches and over the groups in each, into one list in the
    // order the names were given.
    const found = searches.flatMap(({ groups }) => groups.flatMap(({ items }) => items))
    const page = work.link('Candidates', 'hiring.candidates')
    // "the sewing operator candidate"
    const job = found.length ? undefined : await jobCalled(work, applicant.replace(/^(?:best|top) /i, ''))
    // `job` is looked for only when no name was found, with a leading "best" or "top" cut off:
    // "top sewing operator" is searched as "sewing operator". Without a job, the empty result lets
    // the check below fail quietly.
    const { items, total } = job
      ? await listedApplicants(work, { job: job.id, status: 'open', sort: 'auto' })
      : { items: [], total: 0 }
    if (job && total)
      return {
        text: [
          `Whom do you want to invite? ${total === 1 ? 'This one is' : 'These are'} still to be decided for ${job.title}. ${HOW_TO_INVITE}`,
          ...pointsOf(items, one => `${applicantLink(work, one)}: ${standingWords(one)}`, page, total),
        ].join('\n'),
        found: plural(total, 'applicant'),
        isWritten: true,
      }
    // "Invite an applicant" names nobody, so it gets the instructions instead of a message that an
    // applicant of that name is missing.
    if (!found.length && ANY_APPLICANT.test(applicant))
      return { text: `${HOW_TO_INVITE} They are in ${page}.` }
    if (!found.length)
      return {
        text: `I can't find an applicant “${applicant}”: look in ${page}. While a job is reviewed blind, nobody is found by name.`,
      }
    const [only, ...others] = found
    // For a single hit, interviews that are already arranged come first in the answer, so the
    // asker sees them before inviting again. A hit without an id in its link can't be opened, and
    // then none are shown.
    const planned =
      only?.params?.id && !others.length
        ? interviewsOf(only.params.id, await reviewOf(work, only.params.id))
        : []
    return {
      text: [
        ...planned,
        HOW_TO_INVITE,
        ...pointsOf(found, one => `${work.link(one.title, one.page, one.params)}: ${one.sub}`, page),
      ].join('\n'),
      found: plural(found.length, 'applicant'),
      isWritten: true,
    }
  },
})

/** "Tareq Aziz ke merchandiser er interview te dakte chai, robibar sokal 11 tay" */
const CALLED_IN = new RegExp(
  '^(?:ami |আমি )?(?!ama|আমা)(?<applicant>[\\p{L}\\p{M}. ]{2,40}?)(?: (?:ke?|re)| ?কে| ?রে) (?:[^,.;।]{1,60} )?(?:interview|ইন্টারভিউ|সাক্ষাৎকার)(?: ?t?e|তে|ে| ?এ| ?(?:er|এর|ের) (?:jonn[eo]|জন্যে?))? (?:dak|ডাক)(?!(?:a|া) (?:ho[iy]|হ))[\\p{L}\\p{M}]*(?: (?:chai|hobe|d[ae][on]?|চাই|হবে|দাও|দেন))?(?=[\\s,.।]|$)'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Set an interview with the sewing operator candidate for Sunday 11am" */
const INTERVIEW_WITH =
  /^(?:please |pls )?(?:set|put|fix|book|arrange|schedule|plan|make)(?: (?:up|in))? (?:an? |the )?interview (?:with|for) (?:the |our |an? )?(?<applicant>[\p{L}\p{M}. -]{2,40}?)(?: (?:candidate|applicant)s?)?(?=[^\p{L}\p{N}]*$|,| (?:for|on|at|by|this|next|to?day|tomorrow|tmrw|\d|(?:sun|mon|tues|wednes|thurs|fri|satur)day)(?!\p{L}))/iu

/** "Move Nasima to interview": she is invited, and no interview of hers gets another day */
const TO_INTERVIEW =
  /^(?:please |pls )?(?:move|take|put|shift|bring) (?<applicant>[\p{L}\p{M}. -]{2,40}?)(?: on)? to (?:the |an )?interviews?(?: stage| round)?[^\p{L}\p{N}]*$/iu

/**
 * Has to fit the whole text, so "somebody" and "any candidate" count, but "candidate Rahim"
 * doesn't.
 */
const ANY_APPLICANT = /^(?:an?y? |the )?(?:applicant|candidate|somebody|someone|person|people)s?$/i

const HOW_TO_INVITE =
  'You invite an applicant from their application: press “Invite to an interview” there. They get your words, the time and the link by mail.'

/**
 * The limit for each name searched. `decideOn` asks for one more than this, and `contract` lists
 * no more hired people than this.
 */
const MOST_NAMED = 5

/** "Push tomorrow's interview to Sunday", whoever it is with */
const MOVES_INTERVIEW =
  /^(?:(?:please|pls|can you|could you)[\s,]+)*(?:move|shift|push|postpone|put off|delay|bring forward|reschedule|cancel|call off) [^,;:?]{0,60}?interviews?(?![\p{L}\p{M}])(?! (?:questions?|notes?|feedback|stage|step|task))/iu

/**
 * A guide as well: whatever the values hold, `run` gives the same instructions and changes no
 * interview.
 */
const moveInterview = skill({
  name: 'interview_move',
  title: 'Find where an interview is moved or cancelled',
  module: 'hiring',
  by: 'hiring.calls',
  guides: true,
  asked: [
    "Move {applicant}'s interview to {day}",
    'Cancel the interview of {applicant}',
    'Reschedule the interview with {applicant}',
    '{applicant} এর ইন্টারভিউ পিছিয়ে দাও',
    '{applicant} এর ইন্টারভিউ বাতিল করো',
  ],
  // The empty object is a match without values, unlike undefined, which is no match. The pattern
  // leaves out things like interview notes or questions, so moving those isn't taken for moving an
  // interview.
  hears: text => (MOVES_INTERVIEW.test(text) ? {} : undefined),
  takes: {
    applicant: someName('the applicant, by name', ['candidates']),
    day: someDay('the day on which it is to be'),
  },
  run: async work => ({
    text: `You move or cancel an interview yourself, or change who holds it: open it on ${work.link('Interviews', 'hiring.interviews')}, or on the applicant’s page if you invited them from there. They get a mail about it.`,
  }),
})

/** "Which candidates are waiting for an offer letter?": not those who got theirs */
const STILL_TO_SEND = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:wait(?:s|ing)? for|need(?:s|ing)?|(?:still )?(?:has|have|is|are|was|were|did|got)(?: not|n[’']?t)(?: yet)? (?:get|got|sent|receive[d]?|been sent)|without) (?:an?|the|their|our|any)? ?(?:offer|contract|appointment)",
  '|(?:offer|contract|appointment|অফার|কন্ট্রাক্ট)[^?]*(?:pathano baki|dewa baki|pathano hoy ?n|dewa hoy ?n|pay ?n(?:ai|i)|পাঠানো বাকি|দেওয়া বাকি|পায়নি)',
)

/**
 * Tells for hired applicants whether a contract was sent, opened or accepted. Someone who isn't
 * hired gets their standing instead, and words that fit nobody lead to the list of all who are
 * hired.
 */
const contract = skill({
  name: 'applicant_contract',
  title: 'Look whether somebody we hire signed the contract',
  module: 'hiring',
  by: 'hiring.contract.sent',
  asked: [
    'Has {applicant} signed the contract?',
    'Did {applicant} accept our offer?',
    'Was the contract sent to {applicant}?',
    '{applicant} কি কন্ট্রাক্ট সাইন করেছে?',
    '{applicant} কি অফার গ্রহণ করেছে?',
    'Did anybody accept our offer for the {job} job?',
  ],
  takes: {
    applicant: someName('the applicant, by name; without it, all who are hired', ['candidates']),
    job: ONE_JOB,
    unsent: someForm('only where they ask who still waits to be sent one, in their words', STILL_TO_SEND),
  },
  async run(work, { applicant: typed = '', job: title, unsent }) {
    // Without a job of its own, the typed name is tried as one, since "the new merchandiser" may
    // come in as the applicant. If a job is found it replaces the search by name in the next
    // query.
    const job = await jobCalled(work, title ?? typed)
    const named = await work.ask('hiring.apps', {
      ...(job ? { job: job.id } : { q: typed }),
      ...{ status: 'approved' as const, limit: MOST_NAMED },
    })
    if (job && !named.items.length)
      return {
        text: `Nobody is hired for ${work.link(job.title, 'hiring.job', { id: job.id })} yet, so no offer is out.`,
      }
    // No hired applicant fits the name, so it is looked for once more in every status. That tells
    // "applied but got no offer" apart from "not known".
    const [other] =
      typed && !named.items.length ? (await work.ask('hiring.apps', { q: typed, limit: 1 })).items : []
    // The search may return a similar name, so the hit is used only if the typed words really are
    // that applicant's name.
    if (other && isCalled(work, other, typed))
      return {
        text: `${applicantLink(work, other)}, ${other.jobTitle}, got no offer: ${standingWords(other)}.`,
        isWritten: true,
      }
    const page = work.link('Candidates', 'hiring.candidates')
    // "the new merchandiser" is nobody's name
    const { items } = named.items.length
      ? named
      : await work.ask('hiring.apps', { status: 'approved', limit: MOST_NAMED })
    if (!items.length)
      return { text: `You hire nobody at the moment, and nobody gets a contract before: see ${page}.` }
    // The results keep the order of `items`, which `toSend` and the lines below rely on. An entry
    // is missing where the asker may not see the contracts.
    const sent = await Promise.all(items.map(({ id }) => whereOpen(work.ask('hiring.contract.sent', id))))
    // A missing entry means unknown, not unsent, so it doesn't count here. Of four people with no
    // access, no contracts, one withdrawn and one current contract, the second and third still
    // wait.
    const toSend = items.filter((_, place) => sent[place] && !sent[place].some(isCurrent))
    return {
      text: [
        ...(unsent
          ? [
              toSend.length
                ? `**${plural(toSend.length, 'applicant')}** whom you hire still ${toSend.length === 1 ? 'waits' : 'wait'} for it: ${joinNames(toSend.map(({ name }) => name))}.`
                : 'Nobody whom you hire still waits to be sent one, as far as you can see:',
            ]
          : []),
        ...(items === named.items
          ? []
          : [typed ? 'Nobody whom you hire goes by that name. These are hired:' : 'These are hired:']),
        ...items.flatMap((one, place) => {
          const link = applicantLink(work, one)
          const contracts = sent[place]
          // This check has to come before the filter, which needs a list, and keeps "not visible
          // to you" apart from "was sent no contract".
          if (!contracts) return `- ${link}: the hiring manager and admins alone see what they were offered.`
          const current = contracts.filter(isCurrent)
          if (!current.length) return `- ${link} was sent no contract yet.`
          // Each current contract gets a line. Once accepted, only that day is told; before that,
          // the day of sending, and whether it was opened.
          return current.map(
            ({ name, acceptedAt, viewedAt, sentAt }) =>
              `- ${link}, ${name}: ${acceptedAt ? `accepted on ${dayText(acceptedAt)}` : `not accepted yet, sent on ${dayText(sentAt)}${viewedAt ? ' and opened' : ''}`}`,
          )
        }),
      ].join('\n'),
      found: plural(items.length, 'applicant'),
      isWritten: true,
    }
  },
})

/**
 * A contract without `isPast` counts as current. Withdrawn ones never do, so somebody whose only
 * contract was withdrawn is listed as still waiting for one.
 */
const isCurrent = ({ isPast, status }: { isPast?: boolean; status: string }) =>
  !isPast && status !== 'withdrawn'

const dayText = (at: string) => shortDay(dayOfMoment(at), true)

/**
 * Prepares a rejection or a hold as an act, with the details of who is told what, and doesn't call
 * the decision itself. Hiring is never prepared here, as a first day has to be chosen on the
 * application.
 */
const decideOn = skill({
  name: 'applicant_decide',
  title: 'Turn an applicant down, or set them aside',
  module: 'hiring',
  by: 'hiring.decide',
  asked: [
    'Reject the applicant {applicant}',
    'Turn down {applicant}',
    'Put the candidate {applicant} on hold',
    'Put {applicant} on hold',
    'Reject {applicant}',
    'Send {applicant} a rejection',
    'Hire the candidate {applicant}',
    '{applicant} এর আবেদন বাতিল করো',
    '{applicant} কে সিলেক্ট করো',
  ],
  hears(text) {
    // The order matters: "Reject Ruma Akter, and tell her why" also fits `DECIDED_AS`, which would
    // take "and tell her why" as the reason for the team. Trying `DECIDED_AND_TOLD` first keeps it
    // a wish to inform the applicant.
    const { applicant, bad, hold, why, message } =
      (DECIDED_IN_BANGLA.exec(text) ?? DECIDED_AND_TOLD.exec(text) ?? DECIDED_AS.exec(text))?.groups ?? {}
    // Neither `bad` nor `hold` means hire, which only the Bangla pattern can give; both English
    // ones always capture `bad`. `why` and `message` are added only if they hold something.
    return applicant
      ? {
          ...{ applicant, decision: bad ? 'reject' : hold ? 'hold' : 'hire' },
          ...(why && { why }),
          ...(message && { message }),
        }
      : undefined
  },
  takes: {
    applicant: needed(someName('the applicant, by name', ['candidates']), 'Which applicant?'),
    decision: needed(
      oneOf('what becomes of them', {
        reject: ['reject', 'turn down', 'rejection', 'বাতিল', 'বাদ'],
        hold: ['hold', 'set aside', 'হোল্ড'],
        hire: ['hire', 'approve', 'select', 'offer', 'সিলেক্ট', 'নিয়োগ'],
      }),
      'Shall they be turned down, put on hold or hired?',
    ),
    why: someText('why, for the hiring team alone'),
    message: someForm(
      'only what they want the applicant turned down to be told, in their words',
      NEVER_TYPED,
    ),
  },
  async run(work, { applicant: typed, decision, why, message }) {
    // Only applications still open for a decision are searched here, as the others can't be
    // decided on again.
    const { items } = await work.ask('hiring.apps', { q: typed, status: 'open', limit: MOST_NAMED + 1 })
    const [applicant, ...others] = items
    if (!applicant) {
      // Nothing open fits, so the name is looked up in any status. Someone already decided on gets
      // an answer with their standing instead of a question about who is meant.
      const [decided] = (await work.ask('hiring.apps', { q: typed, limit: 1 })).items
      if (decided && isCalled(work, decided, typed))
        return {
          text: `${applicantLink(work, decided)}, ${decided.jobTitle}, waits for no decision: ${standingWords(decided)}.`,
          isWritten: true,
        }
      // A rejection can also be meant for a colleague's request for leave. If the name fits
      // somebody who works here, the answer offers the words for that instead of guessing.
      const [colleague] = work.called(await work.ask('people.dir'), ({ name }) => name, typed)
      if (colleague && decision === 'reject')
        return {
          text: `No applicant is called “${typed}”. If you mean leave of ${colleague.name}, say “Decline ${givenName(colleague.name)}'s leave because …”.`,
        }
    }
    // a search for Rahim also finds Rahima
    if (!applicant || others.length || !isCalled(work, applicant, typed))
      throw new Unclear('applicant', {
        question: applicant
          ? 'Whom do you mean?'
          : `I can't find “${typed}” among the applicants that wait for a decision. Who is it?`,
        options: items.map(one => ({ label: shownName(one), description: one.jobTitle })),
      })
    const link = applicantLink(work, applicant)
    // From here on exactly one applicant is meant. The right to decide comes with the application;
    // the jobs are asked for only to name the manager, and the sentence works without that name
    // too.
    if (!applicant.canDecide) {
      const jobs = (await whereOpen(work.ask('hiring.jobs'))) ?? []
      const { managerName } = jobs.find(({ id }) => id === applicant.jobId) ?? {}
      return {
        text: `Only the hiring manager of the job decides on ${link}${managerName ? `: that is **${managerName}**` : ''}.`,
      }
    }
    // Stands after the check of the right to decide, so only those who can press "Approve" are
    // told to.
    if (decision === 'hire')
      return {
        text: `Press “Approve” on the application of ${link}: you choose their first day there, and they get their contract.`,
        isWritten: true,
      }
    const name = shownName(applicant)
    const isHeld = decision === 'hold'
    // "Tell her why" without a reason leaves the bare word "why" as the message, which is dropped
    // here so that it doesn't end up in the mail. For a hold there is no message at all, as nobody
    // is told.
    const told = !isHeld && message && message !== 'why' && upperFirst(toReader(message, []))
    // Without this, a second hold would be prepared that changes nothing.
    if (isHeld && applicant.held) return { text: `${link} is on hold already.`, isWritten: true }
    // The details repeat what the act carries, and must change along with it: the note goes to the
    // hiring team, and the message into the applicant's mail. With no message, the details say
    // that the mail gives no reason.
    return {
      acts: [
        act(
          'hiring.decide',
          [
            applicant.id,
            decision,
            { ...(isHeld && { held: true }), ...(why && { note: why }), ...(told && { message: told }) },
          ],
          {
            title: isHeld ? `Put ${name} on hold` : `Turn ${name} down`,
            details: [
              { k: 'Applicant', v: name },
              { k: 'Job', v: applicant.jobTitle },
              ...(why ? [{ k: 'Note for the hiring team', v: why }] : []),
              {
                k: 'Who is told',
                v: isHeld ? 'Nobody' : `${name}, by mail${told ? '' : ', without a reason'}`,
              },
              ...(told ? [{ k: 'Also in the mail', v: told }] : []),
            ],
            show: { page: 'hiring.candidate', params: { id: applicant.id } },
          },
        ),
      ],
      isWritten: true,
    }
  },
})

/** "Tareq Aziz ke hold e rakho", "তারেক আজিজকে বাদ দাও": only a whole name, as whoever works here is called by one word */
const DECIDED_IN_BANGLA = new RegExp(
  `^(?<applicant>[\\p{L}\\p{M}.]{2,20}(?: [\\p{L}\\p{M}.]{2,20}){1,2}?) ?(?:ke|কে) (?:(?<bad>bad|reject|বাদ|রিজেক্ট)|(?<hold>hold(?: ?e)?|হোল্ডে?)|select|সিলেক্ট) (?:(?:kore|diye|করে|দিয়ে) )?(?:dao|den|din|koro|koren|korun|rakho|rakhen|দাও|দেন|দিন|করো|করেন|করুন|রাখো|রাখেন|রাখুন)(?:[,;] (?<why>.+?))?[\\s.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Keeps "reject" for other things out of this skill. The listed word may come first or after up to
 * two others, so "reject the invoice" and "reject Rahim Uddin leave" both fail. The letter check
 * at the end lets a name like "Allen" pass, though it begins with "all".
 */
const NO_APPLICANT =
  '(?!(?:[\\p{L}.]+ ){0,2}(?:leave|chh?uti|requests?|notice|promotion|raise|bills?|invoice|payments?|expenses?|overtime|advance|loan|letter|salary|entry|accrual|the|all|this|that|these|it|his|her|my)(?!\\p{L}))'
/**
 * The shared start of both English patterns. It wants two or three words as a name, so "Reject
 * Shakil, …" isn't read by it. The name is lazy and leaves the words after it to the pattern that
 * follows.
 */
const TURNED_DOWN = `^(?:please |pls )?(?<bad>reject|turn down) ${NO_APPLICANT}(?<applicant>[\\p{L}.]{2,20}(?: [\\p{L}.]{2,20}){1,2}?)`

/** "Reject Shakil Ahmed, he only got 40% in the test": why is no part of the name */
const DECIDED_AS = new RegExp(
  `${TURNED_DOWN}(?:[,;] (?:because |as |since )?|,? (?:because|as|since) )(?<why>.+?)[\\s.!]*$`,
  'isu',
)

/** "Reject Ruma Akter and tell her why", "… and tell her that the post is filled" */
const DECIDED_AND_TOLD = new RegExp(
  `${TURNED_DOWN},? and (?:then )?(?:(?:please )?(?:tell|inform|mail|write to) (?:him|her|them)|let (?:him|her|them) know)(?:(?: why[:,]?)? (?:that )?(?<message>\\S.+?))?[\\s.!]*$`,
  'isu',
)

/**
 * Checks that a search hit really bears the typed name, as a search also finds longer names that
 * contain it.
 */
function isCalled(work: Work, applicant: Application, typed: string) {
  // Text with any Bangla letter goes to `work.called`, because comparing it word by word with a
  // name in Latin letters would fail.
  if (/[\u0980-\u09ff]/.test(typed)) return work.called([applicant], shownName, typed).length > 0
  const name = new Set<string>(wordsIn(shownName(applicant)))
  // Every typed word has to be a whole word of the name, in any order: "Rahim" fits "Rahim Uddin"
  // but not "Rahima Khatun".
  return wordsIn(typed).every(word => name.has(word))
}

/**
 * All but `applied` are reachable from outside only through this list, so a new skill has to be
 * added here as well.
 */
export const applicantSkills = [
  applied,
  reviewNext,
  findApplicant,
  inviteToInterview,
  moveInterview,
  contract,
  decideOn,
]

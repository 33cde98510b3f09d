/*
 * Answers two kinds of question about job applicants: who ended up with a given standing, and who
 * applied for a job, best first. Both skills look the typed job up with `jobCalled`, read
 * applications through `listedApplicants`, and write a heading with one linked point per
 * applicant. The second hands over to `furthestAlong` or `bestOf` before it lists anything itself,
 * when the question asks for those. Both of these read several states at once and depend on the
 * order of `STEPS`, though `bestOf` skips it for new applicants.
 */
import {
  APPLICANT_SOURCES,
  APPLICATION_STATES,
  type Application,
  type ApplicationState,
} from '../../../model/hiring/application'
import type { ApplicationFilter } from '../../../model/hiring/application-methods'
import { lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { type Found, needed, oneOf, pastDays, skill, someForm, type Work } from '../../kernel/skill'
import { applicantLink, standingWords } from './applicant-skills'
import { jobCalled, jobNotFound } from './job-called'
import { ONE_JOB } from './job-skills'
import { listedApplicants } from './listed-applicants'
import { FURTHEST, howManyIn, rankedAmongThem } from './ranking-asked'
import { ONE_SOURCE } from './source-named'

/**
 * The keys have to match the choices of `standing` in `decided`, because `run` looks them up
 * through a cast. A choice added there without an entry here would compile, then throw when the
 * result is destructured. Being on hold is a flag of its own here, while the other four are
 * states.
 */
const STANDINGS: Record<string, { filter: ApplicationFilter; words: string }> = {
  chosen: { filter: { status: 'approved' }, words: 'chosen' },
  rejected: { filter: { status: 'rejected' }, words: 'turned down' },
  withdrew: { filter: { status: 'withdrawn' }, words: 'no longer interested' },
  'on hold': { filter: { held: true }, words: 'on hold' },
  unfinished: { filter: { status: 'started' }, words: 'still applying' },
}

/**
 * Phrases such as “find somebody” and “filled” are here so that “Did we find somebody for the
 * {job} job?” fills the required `standing` without a word like “chosen”.
 */
const CHOSEN = [
  ...['chosen', 'selected', 'approved', 'hired', 'accepted', 'find somebody', 'pick', 'filled', 'select'],
  ...['nilam', 'সিলেক্ট', 'নির্বাচিত'],
]

const decided = skill({
  name: 'applicants_standing',
  title: 'Look which applicants were chosen or turned down',
  module: 'hiring',
  by: 'hiring.apps',
  asked: [
    'Which applicants were {standing}?',
    'Who was {standing} for the {job} job?',
    'How many applicants were {standing} {when}?',
    'Which candidates are {standing}?',
    'Did we find somebody for the {job} job?',
    '{job} পদে কাকে {standing} করা হয়েছে?',
    '{when} কত জন প্রার্থী {standing} হয়েছে?',
  ],
  takes: {
    standing: needed(
      oneOf('what became of them', {
        chosen: CHOSEN,
        rejected: ['rejected', 'turned down', 'refused', 'reject', 'রিজেক্ট', 'বাতিল', 'বাদ'],
        withdrew: ['withdrew', 'withdrawn', 'pulled out', 'not interested any more', 'সরে গেছে'],
        'on hold': ['on hold', 'held', 'set aside', 'হোল্ড'],
        unfinished: ['unfinished', 'half done', 'still applying', 'incomplete', 'never sent', 'অসম্পূর্ণ'],
      }),
      'Those who were chosen, or those who were turned down?',
    ),
    job: ONE_JOB,
    when: pastDays('when they applied; without it, ever'),
  },
  async run(work, { standing, job: typed, when }) {
    const { filter, words } = STANDINGS[standing] as (typeof STANDINGS)[string]
    const sent = when && { from: when.from, to: when.to }
    const job = await jobCalled(work, typed)
    const { items, total } = await listedApplicants(work, { ...filter, ...sent, job: job?.id })
    // With the job Driver and a period labelled “this month” this gives “ for Driver, of those who
    // applied this month”. Each half brings its own leading space or comma, so either can be
    // absent.
    const whose = `${job ? ` for ${job.title}` : ''}${when ? `, of those who applied ${when.label}` : ''}`
    const page = work.link('Candidates', 'hiring.candidates')
    if (!total) return { text: `No applicant is ${words}${whose}, as far as you can see in ${page}.` }
    // The count comes from `total` and not from the length of `items`; `pointsOf` gets both, along
    // with the page link.
    const found = plural(total, 'applicant')
    return {
      text: [
        ...jobNotFound(typed, job),
        `**${found}** ${total === 1 ? 'is' : 'are'} ${words}${whose}:`,
        ...pointsOf(
          items,
          one => [applicantLink(work, one), ...(job ? [] : [one.jobTitle])].join(', '),
          page,
          total,
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

const TO_REVIEW = [
  ...['not reviewed', 'not seen', 'still to review', 'left to review', 'reviewed yet', 'looked at yet'],
  ...['dekha hoy nai', 'dekha hoyni', 'dekha baki', 'দেখা হয়নি', 'দেখা হয় নাই', 'দেখা বাকি'],
]

/**
 * These words filter nothing. When one is typed, `run` lists the same people and adds a line
 * saying that passing and failing aren’t told apart.
 */
const PASSED_OR_FAILED = {
  passed: ['passed', 'pass', 'পাশ', 'পাস'],
  failed: ['failed', 'fail', 'ফেল'],
}

/** "Who are the best for that job?" gets them all in their order; of those just told it is asked by `next` alone. */
const NEVER_TYPED = /(?!)/

const ofJob = skill({
  name: 'job_applicants',
  title: 'Look who applied for a job, the best first',
  module: 'hiring',
  by: 'hiring.apps',
  asked: [
    'Who applied for the {job} job?',
    'Who are the best candidates for {job}?',
    'Is there anybody good for the {job} job?',
    'Which applicant did best in the test?',
    'Who scored highest?',
    '{job} পদে কারা আবেদন করেছে?',
    '{job} পদে সবচেয়ে ভালো প্রার্থী কে?',
    'Who is furthest along for the {job} job?',
  ],
  takes: {
    job: ONE_JOB,
    left: oneOf('only those who still wait for a decision', { 'to review': TO_REVIEW }),
    mark: oneOf('where they ask only for those who passed or failed the test', PASSED_OR_FAILED),
    furthest: someForm('where they ask who is the furthest along, just that', FURTHEST),
    best: someForm('where they ask only for the best, just that', NEVER_TYPED),
    fresh: someForm('of the best, only those whom nobody looked at yet', NEVER_TYPED),
    when: pastDays('when they applied; without it, ever'),
    source: ONE_SOURCE,
  },
  next: rankedAmongThem,
  // The order of the checks decides which answer wins: `furthest` goes before `best`, and the
  // plain list comes last. The first two return early and take only the job along, `best` also
  // with `fresh` and a count read from its words.
  async run(work, { job: typed, left, mark, furthest, best, fresh, when, source }) {
    const job = await jobCalled(work, typed)
    if (furthest) return furthestAlong(work, job)
    if (best) return bestOf(work, job, { isFresh: Boolean(fresh), most: howManyIn(best) })
    const status = left ? 'open' : 'sent'
    const sent = when && { sentFrom: when.from, sentTo: when.to }
    const { items, total } = await listedApplicants(work, {
      ...{ job: job?.id, status, source, sort: 'auto' as const },
      ...sent,
    })
    const page = work.link('Candidates', 'hiring.candidates')
    // The same ending serves the empty answer and the heading, so it must read well after “Nobody
    // applied” as well as after “3 people applied”.
    const forJob = `${job ? ` for ${job.title}` : ''}${source ? ` from ${APPLICANT_SOURCES[source].label}` : ''}${when ? ` ${when.label}` : ''}`
    if (!total)
      return {
        text: `${left ? `No application${forJob} is left to review` : `Nobody applied${forJob}`}, as far as you can see in ${page}.`,
      }
    const found = plural(total, 'person', 'people')
    return {
      text: [
        ...jobNotFound(typed, job),
        ...(mark ? [`Who ${mark} isn’t told apart here, only how much of the test each got right.`] : []),
        `**${found}** ${left ? 'still to review' : 'applied'}${forJob}, the best in the test first:`,
        ...pointsOf(
          items,
          one =>
            `${[applicantLink(work, one), ...(job ? [] : [one.jobTitle])].join(', ')}: ${standingWords(one)}`,
          page,
          total,
        ),
      ].join('\n'),
      found,
      isWritten: true,
    }
  },
})

/** Those who got most of the test right, and whom reviewers think most of; nobody who was turned down can be hired. */
async function bestOf(
  work: Work,
  job: { id: string; title: string } | undefined,
  { isFresh, most: wanted }: { isFresh: boolean; most?: number },
): Promise<Found> {
  // New applicants are those submitted and not on hold. Otherwise there is one listing for each
  // state in `STEPS`, which keeps out rejected, withdrawn and unfinished applications but lets in
  // those on hold.
  const filters: ApplicationFilter[] = isFresh
    ? [{ status: 'submitted', held: false }]
    : STEPS.map(status => ({ status }))
  const steps = await Promise.all(
    filters.map(filter => listedApplicants(work, { ...filter, job: job?.id, sort: 'auto' })),
  )
  // `Promise.all` keeps the order of `filters`, so approved applicants come before those in
  // review, and those before the submitted. The sorts below are stable, so equal scores stay in
  // this order.
  const items = steps.flatMap(step => step.items)
  const page = work.link('Candidates', 'hiring.candidates')
  const forJob = job ? ` for ${job.title}` : ''
  if (!items.length)
    return { text: `Nobody’s application${forJob} is open, as far as you can see in ${page}.` }
  const line = (one: Application) =>
    `${[applicantLink(work, one), ...(job ? [] : [one.jobTitle])].join(', ')}: ${standingWords(one)}`
  // A null score means there is none, while 0 is a real result and counts as scored.
  const scored = items.filter(one => one.autoScore !== null || one.reviewScore !== null)
  if (wanted && scored.length) {
    // Test score decides first, and reviewers’ score breaks ties. A missing test counts as -1,
    // below a real 0. Asked for two among 80 with review 3, 80 with review 5, and no test with
    // review 9, it gives the second, then the first.
    const first = scored
      .toSorted(
        (one, other) =>
          (other.autoScore ?? -1) - (one.autoScore ?? -1) ||
          (other.reviewScore ?? 0) - (one.reviewScore ?? 0),
      )
      .slice(0, wanted)
    return {
      text: [
        `Best in the test${forJob}, of those who ${isFresh ? 'are new' : 'weren’t turned down'}:`,
        ...pointsOf(first, line, page),
      ].join('\n'),
      found: plural(first.length, 'applicant'),
      isWritten: true,
    }
  }
  // Everybody who ties for the top is returned: of 70, 90 and 90, both with 90. A highest score of
  // 0 gives an empty list, so nobody is called best for it. `items` can’t be empty here, or
  // `Math.max` would give -Infinity.
  const most = (scoreOf: (one: Application) => number | null) => {
    const highest = Math.max(...items.map(one => scoreOf(one) ?? 0))
    return highest ? items.filter(one => scoreOf(one) === highest) : []
  }
  const [tested, reviewed] = [most(one => one.autoScore), most(one => one.reviewScore)]
  if (!tested.length && !reviewed.length)
    return { text: `Nobody${forJob} has a test result or a score from reviewers yet: see ${page}.` }
  const best = tested.toSorted((one, other) => (other.reviewScore ?? 0) - (one.reviewScore ?? 0))
  // Whoever leads on both counts is told once, under the test. If A leads the test and ties with B
  // in review, `tested` is A, `beside` is B, and `found` is 2. Comparing by reference works as
  // both lists are filtered from the same `items`.
  const beside = reviewed.filter(one => !tested.includes(one))
  const found = plural(best.length + beside.length, 'applicant')
  const told = (by: string, those: Application[]) =>
    those.length
      ? [
          `Best ${by}${forJob}, of those who ${isFresh ? 'are new' : 'weren’t turned down'}:`,
          ...pointsOf(those, line, page),
        ]
      : []
  return {
    text: [...told('with reviewers', beside), ...told('in the test', best)].join('\n'),
    found,
    isWritten: true,
  }
}

/** Those who came as far as anybody, and how many are one step behind */
async function furthestAlong(work: Work, job: { id: string; title: string } | undefined): Promise<Found> {
  const steps = await Promise.all(
    STEPS.map(async status => ({
      status,
      ...(await listedApplicants(work, { job: job?.id, status, held: false, sort: 'auto' })),
    })),
  )
  // Empty states are dropped first, so `next` is the nearest state that has anybody. With 1
  // approved, 0 in review and 5 submitted, the approved one is listed and the 5 are told as
  // behind.
  const [first, next] = steps.filter(({ total }) => total)
  const page = work.link('Candidates', 'hiring.candidates')
  const forJob = job ? ` for ${job.title}` : ''
  if (!first) return { text: `Nobody’s application${forJob} is open, as far as you can see in ${page}.` }
  const state = (status: ApplicationState) => lowerFirst(APPLICATION_STATES[status])
  return {
    text: [
      `The furthest along${forJob}, ${state(first.status)}:`,
      ...pointsOf(
        first.items,
        one =>
          `${[applicantLink(work, one), ...(job ? [] : [one.jobTitle])].join(', ')}: ${standingWords(one)}`,
        page,
        first.total,
      ),
      ...(next
        ? [
            `Behind them, ${plural(next.total, 'application')} ${next.total === 1 ? 'is' : 'are'} ${state(next.status)}.`,
          ]
        : []),
    ].join('\n'),
    found: plural(first.total, 'applicant'),
    isWritten: true,
  }
}

/**
 * The order is a rule: furthest first. `furthestAlong` takes the first state that has anybody as
 * the front, so a new state must go in its place by progress. Standing below its users is fine,
 * since they read it only when called.
 */
const STEPS = ['approved', 'in_review', 'submitted'] satisfies ApplicationState[]

export const whereApplicantsStandSkills = [decided, ofJob]

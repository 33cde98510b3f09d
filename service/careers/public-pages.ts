/*
 * Builds what anybody can read about the company's jobs without signing in, and counts who looked.
 * The list and the job page share the same helpers for salary, minutes and whether a job still
 * takes applications, so they agree with each other. A visit takes two steps: visitOf works out
 * which tally it belongs to, and addVisits later adds any number of visits to that tally. The
 * texts on consent and AI tools are put together here from the settings.
 */
import type { PublicCareers } from '../../model/careers/candidate'
import type { PublicJob } from '../../model/careers/public-job'
import { todayBd } from '../../model/dates'
import { formMinutes } from '../../model/hiring/form-minutes'
import { DEFAULT_MIN_AGE, type JobQuestion, type JobSettings } from '../../model/hiring/job'
import { isCallStep, stepMinutes } from '../../model/hiring/steps'
import { formatTakaGrouped } from '../../model/money-text'
import { sumOf } from '../../model/numbers'
import { upperFirst } from '../../model/words'
import { careersSite, Links, type ListedJob, listedJobs, type StoredJob, Visits } from '../hiring'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { googleKeys } from '../kernel/outside/google'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { lightJobAt } from './light-jobs'
import { siteLogo } from './site-pictures'

/**
 * Shared by the list and the job page, so both show the same name and logo.
 */
export const siteCompany = (call: ReadCall) => ({ name: companyDetails(call).name, logo: siteLogo(call) })

/** The company's open jobs; none while it hides its careers page. */
export function publicCareers(call: ReadCall): PublicCareers {
  // Hiding the careers page empties the list only: publicJob doesn't refuse for it, and passes the
  // setting on as hasCareersPage.
  const { slug, accent, intro, published } = careersSite.get(call)
  return {
    ...{ slug, accent, intro },
    company: siteCompany(call),
    jobs: (published ? listedJobs(call) : [])
      .filter(job => isTaking(call, job))
      .map(job => ({
        ...{ slug: job.slug, title: job.title, location: job.location, workType: job.workType },
        ...{ salary: salaryText(job), minutes: minutesOf(job), closesOn: job.closesOn },
      })),
  }
}

/** Whether somebody can apply now: until the end of its last day. */
export const isTaking = (call: ReadCall, { status, closesOn }: Pick<StoredJob, 'status' | 'closesOn'>) =>
  status === 'open' && (!closesOn || closesOn >= todayBd(call.now))

/**
 * Works for a closed job as well, which then has open set to false. The source is the id of the
 * link somebody came through, if there was one.
 */
export function publicJob(call: ReadCall, job: Rec<StoredJob>, source = ''): PublicJob {
  const { slug, accent, published } = careersSite.get(call)
  const { settings, form, steps } = job
  // An archived link still decides what the page hides, because linkOf doesn't look at that.
  const link = linkOf(call, job, source)
  // Of each step only the number of blocks and their distinct types go out, not the questions: two
  // written blocks and a number give 3 blocks of 2 types. The minimum age is the higher of the
  // default and the job's own, so a job can raise it but not lower it.
  return {
    job: {
      ...{ slug: job.slug, title: job.title, location: job.location },
      ...{ workType: job.workType, closesOn: job.closesOn },
      salary: salaryText(job),
      minutes: minutesOf(job),
      formFields: form.length,
      aboutDoc: job.aboutDoc,
      process: steps.map(({ t, kind, minutes = 0, blocks }) => ({
        ...{ t, kind, minutes, blocks: blocks.length },
        types: [...new Set(blocks.map(({ type }) => type))],
      })),
    },
    company: siteCompany(call),
    accent,
    careersSlug: slug,
    hasCareersPage: published,
    open: isTaking(call, job),
    hide: link?.hide,
    minAge: Math.max(DEFAULT_MIN_AGE, settings.minAge ?? 0),
    consent: consentText(call),
    mustHaves: mustHavesOf(form),
    aiPolicy: aiPolicyText(settings),
    google: Boolean(googleKeys(call)),
  }
}

/** A job that was published once; a draft has no page. */
export function publicJobAt(call: ReadCall, address: string): Rec<StoredJob> {
  // Only publishedAt is checked and not the status, so a closed job keeps its page. A draft and an
  // unknown address get the same answer.
  const job = lightJobAt(call, address)
  return job?.publishedAt
    ? job
    : refuse("This job isn't here any more. See the company's other jobs.", 'notfound')
}

/** The job's link that somebody came through, whether or not it still counts. */
export function linkOf(call: ReadCall, { id }: Rec<StoredJob>, source: string) {
  // A link of another job counts as none, so its id in the address can't change what this page
  // hides or where the visit is counted.
  const link = source ? call.records(Links).get(source) : undefined
  return link?.job === id ? link : undefined
}

export function visitOf(call: ReadCall, address: string, source = '') {
  const job = publicJobAt(call, address)
  const link = linkOf(call, job, source)
  // These three fields together are the key of one tally. Visits through an archived link go to
  // the job's tally without a link. The day is the one in Bangladesh.
  return { job: job.id, link: link && !link.archived ? link.id : '', day: todayBd(call.now) }
}

export function addVisits(call: ChangeCall, day: ReturnType<typeof visitOf>, times: number) {
  const visits = call.records(Visits)
  // Searches by job, link and day at once, so each combination keeps one record: with 3 stored and
  // 2 more, it becomes 5. The fields must stay those that visitOf returns, or a second record
  // would begin.
  const before = visits.first(day)
  if (before) visits.change(before.id, { n: before.n + times })
  else visits.add({ ...day, n: times })
}

function salaryText({ salaryShow, salaryMin, salaryMax }: ListedJob) {
  // A missing amount and 0 both become empty text and count as not given.
  const [from, to] = [salaryMin, salaryMax].map(amount => (amount ? formatTakaGrouped(amount) : ''))
  if (!salaryShow || !(from || to)) return ''
  // 45,000 and 60,000 make a range. Two equal amounts, or a minimum alone, fall through to a
  // single amount, and a maximum alone reads "up to".
  if (from && to && from !== to) return `${from} to ${to} a month`
  return `${from || `up to ${to}`} a month`
}

/**
 * The time for the form plus that of the steps, leaving out interviews.
 */
const minutesOf = ({ form, steps }: ListedJob) =>
  formMinutes(form.length) +
  sumOf(
    steps.filter(step => !isCallStep(step)),
    stepMinutes,
  )

/** What they agree to; the words of that day are kept with their application. */
export function consentText(call: ReadCall) {
  const { name } = companyDetails(call)
  // Read anew each time, so a change of name or of months shows in the text from then on.
  const { retentionMonths } = careersSite.get(call)
  return [
    `${name} uses what you send to decide about this job, and for nothing else. That is your name, email, phone number, answers, files and recordings.`,
    `Only the people who hire for ${name} see it. In a timed step we also note when you leave the page; nobody is turned down for that.`,
    `If you aren't hired, ${name} removes it after ${retentionMonths} months. You can withdraw, and ask for that sooner, at any time.`,
  ].join('\n\n')
}

/** From the questions to which a "no" turns somebody down: "Do you have a licence?" is "A licence". */
const mustHavesOf = (form: JobQuestion[]) =>
  form.flatMap(({ kind, label, rules = [] }) => {
    // A "no" rule with a flag doesn't make the question a must-have; one such rule without a flag
    // is enough.
    if (kind !== 'yesno' || !rules.some(({ when, flag }) => when === 'no' && !flag)) return []
    // At most one of the two groups is filled: "Can you sew?" gives "To sew". A label in other
    // words matches neither and is left out of the list, though its rule still stands.
    const [, have, can] = /^(?:Do you have (.+)|Can you (.+))\?$/.exec(label) ?? []
    return have ? upperFirst(have) : can ? `To ${can}` : []
  })

/**
 * A job without a policy gets the one for spelling, and so does a value other than "none" or
 * "declared".
 */
export function aiPolicyText({ aiPolicy = 'spelling' }: JobSettings) {
  if (aiPolicy === 'none') return "Answer in your own words: tools that write for you aren't allowed."
  if (aiPolicy === 'declared') return 'You may use AI tools, if you say in your answer where you did.'
  return 'Spell-checkers and translating the question are fine. The answers are to be your own.'
}

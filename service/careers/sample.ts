/*
 * Plays through a month of hiring at the sample company. For each job it opens the job, posts its
 * links with their visits, and then takes the applicants one by one through applying, tests,
 * reviews and a decision. Candidates act through the same functions as on the careers site and the
 * team through its own calls, each at a time set in the past. So the order of steps and their
 * times must be such as those functions accept.
 */
import { addDays, todayBd } from '../../model/dates'
import type { ApplicantSource } from '../../model/hiring/application'
import type { Job, JobQuestion } from '../../model/hiring/job'
import { type CallStep, isCallStep, type StepBlock } from '../../model/hiring/steps'
import { plainName } from '../../model/names'
import { Applications, Links, Visits } from '../hiring'
import type { ChangeCall } from '../kernel/call'
import type { Candidate } from '../kernel/candidates'
import type { Sample, SampleStep } from '../kernel/sample'
import { saveAnswer, saveForm, startStep } from './answering'
import { apply } from './apply'
import { SAMPLE_JOBS } from './sample-applicants'
import { sendApplication, withdrawApplication } from './sending'

/**
 * Taken from the list itself, since its interfaces aren't exported.
 */
type SampleJob = (typeof SAMPLE_JOBS)[number]
type SampleApplicant = SampleJob['applicants'][number]

const address = (name: string) => `${name}@padma.example`

/** Three jobs with applicants at every stage, each of whom applied, was scored and was decided on as anybody is. */
export const sample: SampleStep = {
  key: 'hiring.applicants',
  async run(sample) {
    for (const one of SAMPLE_JOBS) {
      // The job comes first, as links need its id and address, and applicants need both the job
      // and a link.
      const job = await openSampleJob(sample, one)
      const links = postLinks(sample, job, one)
      for (const [place, applicant] of one.applicants.entries()) {
        // The hour runs from 9 to 17 by place in the list and then starts over: the eleventh row,
        // place 10, applies at 10:10.
        const at = daysAgo(sample, applicant.ago, 9 + (place % 9))
        const id = applyAs(sample, job, { ...one, applicant, at, link: links.get(applicant.source) ?? '' })
        // Waited for, so one applicant is finished before the next begins.
        await review(sample, job, { ...one, applicant, at, id })
      }
    }
  },
}

/** The last ones came today, whatever the hour. */
function daysAgo({ now }: Sample, days: number, hour: number) {
  // The hour is meant in Bangladesh, hence the fixed offset. For 0 days a set hour could still lie
  // ahead, so it is 20 minutes ago instead.
  const at = new Date(`${addDays(todayBd(now), -days)}T${String(hour).padStart(2, '0')}:10:00+06:00`)
  return days ? at : new Date(now.getTime() - 20 * MINUTE)
}

const MINUTE = 60_000
const later = (at: Date, minutes: number) => new Date(at.getTime() + minutes * MINUTE)

async function openSampleJob(sample: Sample, { role, manager, reviewers, salary, isBlind }: SampleJob) {
  // Thirty days back, a day before the links and ahead of the earliest applicant, so nobody
  // applies to a job that isn't open yet.
  const at = daysAgo(sample, 30, 10)
  const owner = address('ayesha')
  const team = await sample.call(owner, at, 'people.dir')
  // The space after the name makes it match a whole first name and not the start of a longer one.
  const idOf = (who: string) => team.find(({ name }) => plainName(name).startsWith(`${who} `))?.id ?? ''
  const template = (await sample.call(owner, at, 'hiring.templates')).find(({ roleId }) => roleId === role)
  if (!template) throw new Error(`The role library has no ${role}`)
  const { roleId, title, fn, about, form, steps, review, settings } = template
  // Added after the template's own steps. Its id is what the sample interviews are booked under.
  const interview: CallStep = {
    id: 'call',
    t: 'Interview',
    kind: 'call',
    minutes: 30,
    mode: 'in-person',
    blocks: [],
  }
  const [salaryMin, salaryMax] = salary
  const { templates } = await sample.call(owner, at, 'hiring.contracts')
  const textOf = (kind: string) => templates.find(one => one.kind === kind)?.id ?? ''
  // The lowest salary is divided 60 to 40: 45,000 gives 27,000 basic pay and 18,000 rent.
  const contract = {
    ...{ templateId: textOf('appointment'), extra: [textOf('nda')] },
    terms: { ...TERMS, department: fn, basic: salaryMin * 0.6, houseRent: salaryMin * 0.4 },
  }
  const { id } = await sample.call(owner, at, 'hiring.job.save', {
    ...{ id: '', roleId, title, fn, about, form, salaryMin, salaryMax, salaryShow: true },
    settings: { ...settings, contract },
    ...{ location: 'Gazipur', managerId: idOf(manager), reviewers: reviewers.map(idOf) },
    steps: [...steps, { ...interview, place: 'Head office, Gazipur' }],
    review: { ...review, blind: Boolean(isBlind) },
  })
  // The published job is what the rest works with: its address, form, steps and review criteria.
  return sample.call(owner, at, 'hiring.job.publish', id)
}

const TERMS = {
  ...{ location: 'Gazipur', probationMonths: 3, noticePeriod: '60 days' },
  workingHours: '9:00 am to 6:00 pm, Saturday to Thursday',
}

/** Where the job was posted, and how many looked at it each day. */
function postLinks(sample: Sample, { id: job, managerId: by, url }: Job, { applicants }: SampleJob) {
  const at = daysAgo(sample, 29, 11)
  return sample.inside(at, call => {
    // One link for each different source, however many applicants share it.
    const sources = [...new Set(applicants.map(({ source }) => source))] as ApplicantSource[]
    const links = sources.map(source => {
      const label = source === 'facebook' ? 'Garments jobs group' : ''
      const place = {
        label,
        path: new URL(url).pathname,
        archived: false,
        hide: [],
        spend: source === 'facebook' ? 1500 : 0,
      }
      return call.records(Links).add({ job, source, ...place, by, at: at.toISOString() })
    })
    // Thirty days up to today, with 3 to 13 visits a day. The numbers come from a formula and not
    // from chance, so they repeat: yesterday has 10 on the first link and 4 on the second.
    for (const [place, { id: link }] of links.entries())
      for (let ago = 29; ago >= 0; ago--)
        call
          .records(Visits)
          .add({ job, link, day: addDays(todayBd(sample.now), -ago), n: 3 + ((ago * 7 + place * 5) % 11) })
    // Lets an applicant's source be turned into the id of its link.
    return new Map<string, string>(links.map(({ source, id }) => [source, id]))
  })
}

interface Applying extends SampleJob {
  applicant: SampleApplicant
  at: Date
}

/** Fills in what they were asked, as far as they came. */
function applyAs(sample: Sample, job: Job, { applicant, at, link, written }: Applying & { link: string }) {
  const { name, outcome } = applicant
  const email = `${plainName(name).replaceAll(' ', '.')}@mail.example`
  const candidate = { id: `sample.${email}`, name, email, phone: phoneOf(name) }
  // Runs one action as the candidate, so many minutes after they began. The minutes below must
  // rise in the order of the actions.
  const does = <T>(minutes: number, work: (call: ChangeCall) => T) =>
    sample.inside(later(at, minutes), call => work(inNameOfCandidate(call, candidate)))

  const agreed = { agree: true, age: true, device: name.length % 4 ? 'android' : 'desktop' }
  const { id: uid } = does(0, call => apply(call, job.slug, link, agreed))
  // Candidates' actions go by the uid, while the hiring calls need the record's own id, so it is
  // looked up outside the candidate's name.
  const idOf = () => sample.inside(at, call => call.records(Applications).first({ uid })?.id ?? '')
  // They have begun and agreed, but saved nothing.
  if (outcome === 'form') return idOf()
  does(3, call =>
    saveForm(call, uid, Object.fromEntries(job.form.map(one => [one.id, answerTo(one, applicant)]))),
  )
  // Interviews have nothing to answer here and are left out.
  const tests = job.steps.filter(step => !isCallStep(step))
  for (const [place, step] of tests.entries()) {
    // Tests start at minutes 4, 10 and 16, with answers a minute later. So three fit before the
    // application is sent at minute 18; a fourth would start after that.
    const minutes = 4 + place * 6
    does(minutes, call => startStep(call, uid, step.id))
    // The first test is started and left without an answer.
    if (outcome === 'test') return idOf()
    for (const [question, block] of (step.blocks as StepBlock[]).entries()) {
      const isRight = question < applicant.right
      // More than three right answers earn the good text, fewer the weak one. Other blocks get an
      // option or a number.
      const answer =
        block.type === 'written' ? written?.[applicant.right > 3 ? 0 : 1] : chosen(block, isRight)
      does(minutes + 1, call => saveAnswer(call, uid, block.id, answer ?? '', 35 + question * 12))
    }
  }
  does(18, call => sendApplication(call, uid))
  // Two days after they began, since 1440 minutes make a day.
  if (outcome === 'withdrawn') does(2 * 1440, call => withdrawApplication(call, uid))
  return idOf()
}

/** What they do is theirs, as on the careers site. */
function inNameOfCandidate(call: ChangeCall, candidate: Candidate): ChangeCall {
  call.seq()
  // The new object inherits everything from the call and has only its own caller, so the work
  // lands in the same call while the call itself keeps its caller.
  return Object.create(call, { caller: { value: { way: 'candidate', candidate } } })
}

/**
 * Made from the name alone, so the profile and the form show the same number. The remainder is
 * below 90,000,000, and adding 10,000,000 makes it eight digits in each case, eleven with the 017.
 */
const phoneOf = (name: string) =>
  `017${String([...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 90_000_000, 7) + 10_000_000)}`

function answerTo({ kind, label, options = [] }: JobQuestion, { name, years, right }: SampleApplicant) {
  if (kind === 'phone') return phoneOf(name)
  // One year of experience means "no" to each such question, which is how somebody misses a
  // must-have.
  if (kind === 'yesno') return years === '1' ? 'no' : 'yes'
  // More right answers pick a later option: 4 gives the third and 1 the first. A list too short
  // for that falls back to its first option.
  if (kind === 'select') return options[Math.floor(right / 2)] ?? options[0] ?? ''
  if (kind === 'multi') return options.slice(0, 2)
  // A label with "years" gets the years. Other numbers are worked out from them: 5 years give
  // 35,000.
  if (kind === 'number') return /years/i.test(label) ? years : String(15_000 + Number(years) * 4000)
  if (kind === 'date') return '2027-01-10'
  // A text question is filled from two years on; with less, and for the remaining kinds, the
  // answer stays empty.
  return kind === 'text' && Number(years) > 1 ? 'Meghna Knit, Ashulia' : ''
}

/** The place of an option, or a number. */
function chosen({ type, options = [] }: StepBlock, isRight: boolean) {
  // For a number the first option holds the right answer as its text.
  if (type === 'number') return isRight ? (options[0]?.t ?? '') : '12'
  const place = options.findIndex(({ ok }) => Boolean(ok) === isRight)
  // If no option fits, the search gives -1, which becomes the first place.
  return Math.max(0, place)
}

/**
 * Keyed by whole scores from 1 to 5, as are the notes, so the scores in the lists have to keep to
 * those.
 */
const VERDICTS = { 5: 'yes', 4: 'yes', 3: 'maybe', 2: 'no', 1: 'no' } as const
const NOTES = {
  5: 'Knows the work, and says in two sentences what others say in ten.',
  4: 'Solid. I would like to hear more about the last job.',
  3: 'Fine on paper, a little vague where it gets concrete.',
  2: 'Little that fits the job yet.',
  1: '',
} as const

/** What the hiring team did since. */
async function review(
  sample: Sample,
  { review: { criteria } }: Job,
  { applicant: { outcome, scores, name }, at, id, manager, reviewers }: Applying & { id: string },
) {
  // Hours after they applied, but at the latest a minute ago. Somebody who came yesterday would
  // otherwise have decisions in the future.
  const on = (hours: number) =>
    new Date(Math.min(later(at, hours * 60).getTime(), sample.now.getTime() - MINUTE))
  for (const [place, score] of scores.entries()) {
    // Lines take turns at the score and one below, and the second reviewer begins with the lower:
    // a 4 gives 4, 3, 4 from the first and 3, 4, 3 from the second. The result stays within 1 to
    // 5. Here "at" is the place of the line and not the time.
    const lines = criteria.map((line, at) => [line.id, Math.min(5, Math.max(1, score - ((at + place) % 2)))])
    const said = [VERDICTS[score as 5], NOTES[score as 5], ''] as const
    const who = address(reviewers[place] ?? manager)
    // Reviews come after 20 and 25 hours, ahead of the first decision at 30.
    await sample.call(who, on(20 + place * 5), 'hiring.review.save', id, Object.fromEntries(lines), ...said)
  }
  const decide = (decision: 'approve' | 'reject' | 'next' | 'hold', hours: number, more = {}) =>
    sample.call(address(manager), on(hours), 'hiring.decide', id, decision, more)
  // Somebody approved is moved on first as well, and only then approved by the last decision
  // below.
  if (outcome === 'review' || outcome === 'approved') await decide('next', 30)
  if (outcome === 'held') await decide('hold', 30)
  if (outcome === 'rejected') await decide('reject', 50)
  // Twenty days after they applied, so this suits only applicants from longer ago than that; for
  // later ones it would be held to a minute ago.
  if (outcome === 'approved')
    await decide('approve', 24 * 20, {
      start: addDays(todayBd(sample.now), 12),
      note: `${name} convinced everybody in the interview.`,
    })
}

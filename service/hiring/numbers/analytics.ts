/*
 * Works out the hiring figures in two layers: counts by month from countedByMonth, and figures
 * that are made of these counts. countAlike holds what doesn't depend on the viewer, countOpinions
 * what does, and countMain adds the hires that both the full page and the short overview need.
 * hiringAnalytics keeps the finished figures per person through keptFigures and then joins the
 * page views to them, which are read anew. Whatever depends on the viewer must therefore stay out
 * of countAlike.
 */
import type { BegunIn, HiringAnalytics } from '../../../model/hiring/analytics'
import type { ApplicantSource } from '../../../model/hiring/application'
import { isCallStep } from '../../../model/hiring/steps'
import { quantile } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { seesOthersScores } from '../applications/application-row'
import { Calls } from '../calls/calls'
import { Jobs } from '../jobs/jobs'
import { listedJob } from '../jobs/listed-jobs'
import { type Applicant, type Asked, allApplicants, hiresOf, isAskedBy, isHired } from './applicants'
import { applicantFigures, countApplying } from './applying'
import { allReviews, countedByMonth } from './by-month'
import { CountedAnswers } from './counted-answers'
import { countFairness, fairnessFigures } from './fairness'
import { lastStagesOf, stagesOf } from './funnel'
import { interviewFigures } from './interviews'
import { keptFigures } from './kept-figures'
import { keptRecords } from './kept-records'
import { qualityFigures } from './quality'
import { countReviewers, reviewerFigures } from './reviewers'
import { type Stage, withShares } from './shares'
import { type Brought, broughtBy, countBrought, sourceFigures, viewsOf } from './sources'
import { countTimes, daysToHire, timeFigures } from './speed'
import {
  countQuestions,
  countScores,
  countSteps,
  jobScores,
  pairsOf,
  questionFigures,
  stepFigures,
} from './tests'

/** Hiring in numbers, of what the caller sees. Pages are opened all day long: how often is added to what is kept of the rest. */
export function hiringAnalytics(
  call: ReadCall,
  begun: BegunIn,
  job: string,
  source: ApplicantSource | '',
): HiringAnalytics {
  // Comes before keptFigures, so that the right to see the job is checked on each call and not
  // just when the figures are first counted.
  if (job) call.seen(Jobs).need(job)
  const asked: Asked = { ...begun, job: job || undefined, source: source || undefined }
  // The caller's id is in the name because countAll leaves out opinions that this person may not
  // know; under a shared name, one viewer would get the figures of another. `stages` and `brought`
  // are taken out since they aren't finished without the views.
  const { stages, brought, ...figures } = keptFigures(call, `for ${call.me.id}`, asked, countAll)
  return { ...withViews(call, asked, stages, brought), ...figures }
}

export function withViews(call: ReadCall, asked: Asked, stages: Stage[], brought: Brought[]) {
  const sources = sourceFigures(call, asked, brought)
  // Views go in front as the first stage, and the shares are worked out after that, over the whole
  // row. Their number comes from the sources, so both show the same views.
  return { sources, funnel: withShares([{ key: 'views', label: 'Views', n: viewsOf(sources) }, ...stages]) }
}

function countAll(call: ReadCall, asked: Asked) {
  const { nameOf } = everyone(call)
  // `||` and not `??`, so that an empty title becomes 'Untitled' too, as does a job that isn't
  // found.
  const titleOf = (id: string) => listedJob(call, id)?.title || 'Untitled'
  const { counts, hires, stages, brought } = countMain(call, asked)
  // Passes the viewer's id along, which countAlike doesn't need: seesOthersScores makes these
  // counts differ from person to person.
  const { reviewers, pairs } = countOpinions(call, asked, call.me.id)
  return {
    ...{ stages, brought },
    applicants: applicantFigures(counts.applying),
    time: timeFigures(counts.times, counts.hired, titleOf),
    steps: stepFigures(counts.steps),
    questions: questionFigures(counts.questions),
    scores: jobScores(counts.scores, pairs, id => ({
      title: titleOf(id),
      passMark: listedJob(call, id)?.settings.autoPassMark ?? null,
    })),
    reviewers: reviewerFigures(reviewers, nameOf),
    fairness: fairnessFigures(counts.fairness),
    quality: qualityFigures(hires, counts.yesToHired, nameOf),
    interviews: interviews(call, asked),
  }
}

/** The few of them that the overview shows. */
export function countForOverview(call: ReadCall, asked: Asked) {
  const { counts, stages, brought } = countMain(call, asked)
  // The median over single hires: of 4, 10 and 30 days it is 10.
  return { stages, brought, medianDaysToHire: quantile(counts.hired.map(daysToHire), 0.5) }
}

function countMain(call: ReadCall, asked: Asked) {
  const counts = countAlike(call, asked)
  // Hires are looked up from the counted applicants here, outside countAlike, and then feed both
  // the last stages and the sources, so these two agree.
  const hires = hiresOf(call, counts.hired)
  return {
    ...{ counts, hires },
    stages: [...counts.stages.values(), ...lastStagesOf(hires)],
    brought: broughtBy(counts.brought, hires),
  }
}

/** What is the same for all who see these applicants. */
const countAlike = countedByMonth((call, { applicants, reviews }, job) => {
  const answers = allAnswers(call)
  // Tests belong to one job. Without a job, or if it isn't found, the list is empty and the stages
  // come without them; steps that are calls are left out.
  const tests = ((job && listedJob(call, job)?.steps) || []).filter(step => !isCallStep(step))
  const hired = applicants.filter(isHired)
  const hiredIds = new Set(hired.map(({ id }) => id))
  // The stages are a Map by key because addedUp adds Maps name by name but strings lists together.
  // A stage with 3 in one part and 4 in another becomes one of 7; as lists it would stand there
  // twice.
  return {
    hired,
    yesToHired: reviews.filter(({ application, verdict }) => verdict === 'yes' && hiredIds.has(application)),
    stages: new Map(stagesOf(applicants, tests).map(stage => [stage.key, stage])),
    brought: countBrought(applicants),
    applying: countApplying(applicants),
    times: countTimes(applicants, reviews),
    steps: countSteps(applicants),
    questions: countQuestions(applicants, id => answers.get(id)?.seconds),
    scores: countScores(applicants),
    fairness: countFairness(applicants, id => answers.get(id)?.gender),
  }
})

const allAnswers = keptRecords(CountedAnswers, ['gender', 'seconds'], () => ([, gender, seconds]) => ({
  gender,
  seconds,
}))

/** What colleagues said, as far as the viewer may know it. */
const countOpinions = countedByMonth((call, { applicants, reviews }) => {
  const byId = new Map(applicants.map(applicant => [applicant.id, applicant]))
  // A review whose applicant isn't among these counts as not shown, so the lookup comes before the
  // question of rights.
  const showsReviews = (id: string) => {
    const applicant = byId.get(id)
    return applicant !== undefined && seesOthersScores(call, applicant)
  }
  return {
    reviewers: countReviewers(reviews, showsReviews, id => byId.get(id)?.submittedAt ?? ''),
    pairs: pairsOf(applicants, showsReviews),
  }
})

function interviews(call: ReadCall, asked: Asked) {
  // '0' sorts before any ISO date of our time, so without a beginning all scheduled calls from the
  // first on are found.
  const calls = call.seen(Calls).find({
    ...{ job: asked.job, status: 'scheduled' },
    startsAt: { from: asked.from ?? '0' },
  })
  const isAsked = isAskedBy(call, asked)
  const known = allApplicants(call)
  // Keyed by application, so that somebody with two interviews is one applicant here, while
  // `calls` still holds both.
  const invited = new Map<string, Applicant>()
  for (const { applicationId: id } of calls.flatMap(({ people }) => people)) {
    const applicant = known.get(id)
    if (applicant && isAsked(applicant)) invited.set(id, applicant)
  }
  // Goes through all reviews, whatever their month, and narrows them by who is invited. A yes that
  // the viewer may not know is dropped, so for them that step looks as if nobody had said yes. The
  // key joins application and step, since a yes to one step says nothing about the next.
  const yeses = new Set(
    [...allReviews(call).values()].flatMap(({ application, step, verdict }) => {
      const applicant = verdict === 'yes' && invited.get(application)
      return applicant && seesOthersScores(call, applicant) ? `${application} ${step}` : []
    }),
  )
  const saidYes = (application: string, step: string) => yeses.has(`${application} ${step}`)
  return interviewFigures([...invited.values()], calls, saidYes, call.now)
}

import type { BegunIn, HiringAnalytics } from '../../../model/hiring/analytics'
import type { ApplicantSource } from '../../../model/hiring/application'
import { isCallStep } from '../../../model/hiring/steps'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { seesOthersScores } from '../applications/application-row'
import { Reviews } from '../applications/reviews'
import { Calls } from '../calls/calls'
import { Jobs } from '../jobs/jobs'
import { listedJob } from '../jobs/listed-jobs'
import { type Asked, applicantsOf } from './applicants'
import { applicantFigures } from './applying'
import { CountedAnswers } from './counted-answers'
import { fairnessFigures } from './fairness'
import { stagesOf } from './funnel'
import { interviewFigures } from './interviews'
import { keptFigures } from './kept-figures'
import { keptRecords } from './kept-records'
import { qualityFigures } from './quality'
import { reviewerFigures } from './reviewers'
import { type Stage, withShares } from './shares'
import { type Brought, broughtBy, sourceFigures, viewsOf } from './sources'
import { timeFigures } from './speed'
import { jobScores, questionFigures, stepFigures } from './tests'

/** Hiring in numbers, of what the caller sees. Pages are opened all day long: how often is added to what is kept of the rest. */
export function hiringAnalytics(
  call: ReadCall,
  begun: BegunIn,
  job: string,
  source: ApplicantSource | '',
): HiringAnalytics {
  if (job) call.seen(Jobs).need(job)
  const asked: Asked = { ...begun, job: job || undefined, source: source || undefined }
  const { stages, brought, ...figures } = keptFigures(call, `for ${call.me.id}`, asked, countAll)
  return { ...withViews(call, asked, stages, brought), ...figures }
}

export function withViews(call: ReadCall, asked: Asked, stages: Stage[], brought: Brought[]) {
  const sources = sourceFigures(call, asked, brought)
  return { sources, funnel: withShares([{ key: 'views', label: 'Views', n: viewsOf(sources) }, ...stages]) }
}

function countAll(call: ReadCall, asked: Asked) {
  const applicants = applicantsOf(call, asked)
  const byId = new Map(applicants.map(applicant => [applicant.id, applicant]))
  const { nameOf } = everyone(call)
  const titleOf = (id: string) => listedJob(call, id)?.title || 'Untitled'
  const reviews = [...allReviews(call).values()].filter(({ application }) => byId.has(application))
  const showsReviews = (id: string) => {
    const applicant = byId.get(id)
    return applicant !== undefined && seesOthersScores(call, applicant)
  }
  const yeses = new Set(
    reviews.flatMap(({ application, step, verdict }) =>
      verdict === 'yes' && showsReviews(application) ? `${application} ${step}` : [],
    ),
  )
  const answers = allAnswers(call)
  const tests = asked.job ? (listedJob(call, asked.job)?.steps ?? []).filter(step => !isCallStep(step)) : []
  const calls = call.seen(Calls).find({
    ...{ job: asked.job, status: 'scheduled' },
    startsAt: { from: asked.from ?? '0' },
  })
  return {
    stages: stagesOf(applicants, tests),
    brought: broughtBy(applicants),
    applicants: applicantFigures(applicants),
    time: timeFigures(applicants, reviews, titleOf),
    steps: stepFigures(applicants),
    questions: questionFigures(applicants, id => answers.get(id)?.seconds),
    scores: jobScores(applicants, showsReviews, id => ({
      title: titleOf(id),
      passMark: listedJob(call, id)?.settings.autoPassMark ?? null,
    })),
    reviewers: reviewerFigures(reviews, showsReviews, id => byId.get(id)?.submittedAt ?? '', nameOf),
    fairness: fairnessFigures(applicants, id => answers.get(id)?.gender),
    quality: qualityFigures(applicants, reviews, nameOf),
    interviews: interviewFigures(
      applicants,
      calls,
      (application, step) => yeses.has(`${application} ${step}`),
      call.now,
    ),
  } satisfies { [Part in keyof HiringAnalytics]?: HiringAnalytics[Part] } & {
    stages: Stage[]
    brought: Brought[]
  }
}

const allReviews = keptRecords(
  Reviews,
  ['application', 'reviewer', 'step', 'verdict', 'total', 'at'],
  () =>
    ([, application, reviewer, step, verdict, total, at]) => ({
      application,
      reviewer,
      step,
      verdict,
      total,
      at,
    }),
)

const allAnswers = keptRecords(CountedAnswers, ['gender', 'seconds'], () => ([, gender, seconds]) => ({
  gender,
  seconds,
}))

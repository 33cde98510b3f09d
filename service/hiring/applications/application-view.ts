/*
 * Puts together the page on which one application is reviewed. The application is read through
 * what the caller may see; then one set of question ids, worked out from the edition's form,
 * narrows form values, files and must-haves alike, so that a hidden question stays hidden in each
 * of them. The helpers below turn stored answers, reviews and events into what the page shows, and
 * blindness reaches the files through a single closure, fileOf. What the caller may do next is
 * worked out here too, from the status and their part in the job.
 */
import { bdMoment } from '../../../model/dates'
import type { JobQuestion } from '../../../model/hiring/job'
import {
  type ApplicationDetail,
  type MarkedAnswer,
  type TimelineEntry,
  tellsWho,
} from '../../../model/hiring/review'
import type { JobStep, StepBlock } from '../../../model/hiring/steps'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { linkTo } from '../../kernel/files/file-links'
import { Files } from '../../kernel/files/stored-file'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { meetingsOf } from '../calls/interview-invites'
import { JobEditions } from '../jobs/editions'
import { Jobs, runsHiring } from '../jobs/jobs'
import { leadersOf } from '../jobs/leaders'
import { type AnswerSheet, AnswerSheets, type StoredAnswer } from './answer-sheets'
import { applicationRows, seesOthersScores } from './application-row'
import { Applications, type StoredApplication } from './applications'
import { placesOf } from './chosen-places'
import { isOfferOpen } from './offer'
import { whyOthersReopen } from './reopen'
import { Reviews } from './reviews'
import { Trail } from './trail'

/** An application with all that its reviewer may read of it. */
export function applicationView(call: ReadCall, id: string): ApplicationDetail {
  // This look-up asks whether the caller may see the application. Job, edition and answers are
  // read past that question with records, so it has to stay first.
  const application = call.seen(Applications).need(id)
  const { status, purgedAt, personId, isBlind } = application
  const job = call.records(Jobs).need(application.job)
  const { title, form, steps, review } = call.records(JobEditions).need(application.edition)
  // After a purge there is no sheet any more, and the page still has to open.
  const sheet = call.records(AnswerSheets).get(id) ?? NOTHING
  const { nameOf } = everyone(call)
  const canDecide = job.managerId === call.me.id
  const runs = runsHiring(call)
  const canReview = call.sees(Jobs)(job)
  // Two separate rules. While the application is blind, a question that tells who it is stays
  // hidden even from the hiring manager; one for HR shows to whoever runs hiring and to the hiring
  // manager.
  const isShown = (question: JobQuestion) =>
    !(isBlind && tellsWho(question)) && (!question.hrOnly || runs || canDecide)
  const shown = new Set(form.filter(isShown).map(question => question.id))
  // Values are keyed by question id, so one whose question isn't in this edition's form drops out
  // as well.
  const ofShown = <Value>(values: Record<string, Value>) =>
    Object.entries(values).filter(([question]) => shown.has(question))
  const fileOf = (file: string) => fileView(call, file, isBlind)
  const met = sheet.met.filter(({ question }) => shown.has(question))
  // An empty string stands for "not yet", as with the other moments of the record.
  const isPurged = purgedAt !== ''
  // Used twice below: for the button, and to spare the look into others' reopening where the
  // caller couldn't reopen anyway.
  const mayReopen = status === 'rejected' && !isPurged && (runs || canDecide)

  return {
    row: applicationRows(call)(application),
    ...meetingsOf(call, id),
    job: {
      ...{ id: job.id, title, form, steps, criteria: review.criteria },
      ...{ minReviewers: review.minReviewers, passScore: review.passScore },
      reportsTo: leadersOf(call, job).map(nameOf),
      decider: job.managerId && nameOf(job.managerId),
    },
    form: Object.fromEntries(ofShown(sheet.values)),
    files: Object.fromEntries(
      ofShown(sheet.files).flatMap(([question, file]) => {
        // A file whose record is gone leaves its question out, rather than an entry without a
        // file.
        const view = fileOf(file)
        return view ? [[question, view]] : []
      }),
    ),
    knockouts: met.flatMap(({ question, reason, flag }) => (flag ? [] : { question, reason })),
    reviewFlags: met.flatMap(({ reason, flag }) => (flag ? reason : [])),
    answers: steps.flatMap(step =>
      (step.blocks as StepBlock[]).flatMap(block => {
        // Answers follow the order of the steps and their blocks, not that in which they were
        // saved; a block without an answer adds nothing.
        const stored = sheet.answers[block.id]
        return stored ? markedAnswer(step, block, stored, { sheet, fileOf }) : []
      }),
    ),
    ...{ canReview, canDecide, panelOnly: !canReview },
    ...reviewsOf(call, application),
    timeline: timelineOf(call, application, { sheet, steps }),
    flags: { tab: sheet.away.length },
    ...{ purged: isPurged, personId: runs || canDecide ? personId : '' },
    onboarding: canReview
      ? call.modules.list.find(module => module.onboarding)?.onboarding?.(call, id)
      : undefined,
    may: {
      reopen: mayReopen,
      withdrawOffer: runs && isOfferOpen(call, application),
      erase: (status === 'rejected' || status === 'withdrawn') && !isPurged && runs,
    },
    othersReopen: mayReopen ? whyOthersReopen(call, application) : '',
  }
}

/**
 * One object serves each call that finds no sheet, so nothing may write into it.
 */
const NOTHING: Omit<AnswerSheet, 'consent'> = {
  ...{ values: {}, files: {}, progress: {}, answers: {}, away: [], coming: {}, met: [] },
}

/** What a file is called may say who sent it. */
function fileView(call: ReadCall, id: string, isBlind: boolean) {
  // Recordings can be removed while the answer they belong to stays, so a missing file is an
  // ordinary case.
  const file = call.records(Files).get(id)
  if (!file) return undefined
  // The dot and up to five letters, digits or underscores at the end: "Rina CV.pdf" becomes
  // "File.pdf" on a blind application. A longer ending or none gives plain "File".
  const [ending = ''] = /\.\w{1,5}$/.exec(file.name) ?? []
  const { name, mime, size, url } = linkTo(call, file, isBlind ? `File${ending}` : file.name)
  return { name, mime, size, url }
}

/**
 * Optional parts are spread in only where there is something to tell, so a missing key means none:
 * no mark, no options, no file.
 */
function markedAnswer(
  { id: stepId }: JobStep,
  block: StepBlock,
  { answer, file, mark, seconds, attempts, pasted }: StoredAnswer,
  {
    sheet,
    fileOf,
  }: { sheet: Pick<AnswerSheet, 'away'>; fileOf(id: string): MarkedAnswer['file'] | undefined },
): MarkedAnswer {
  // Counts the absences during this one block; the page's own flags count those of the whole
  // sheet.
  const left = sheet.away.filter(away => away.block === block.id).length
  const view = file && fileOf(file)
  return {
    ...{ stepId, blockId: block.id, answer: placesOf(block, answer), seconds, attempts },
    ...(mark && { autoScore: mark[0], maxScore: mark[1] }),
    ...(block.options && { correct: block.options.flatMap(({ ok }, place) => (ok ? place : [])) }),
    flags: { ...(left && { tab: left }), ...(pasted && { paste: pasted }) },
    ...(view && { file: view }),
  }
}

/**
 * Splits the reviews into the caller's own and the others', as the two follow different rules.
 */
function reviewsOf(call: ReadCall, application: Rec<StoredApplication>) {
  const all = call.records(Reviews).find({ application: application.id })
  const views = all.map(({ reviewer, scores, verdict, note, total, step }) => ({
    ...{ reviewerId: reviewer, reviewer: everyone(call).nameOf(reviewer) },
    ...{ scores, verdict, note, total, stepId: step },
  }))
  const mine = views.filter(({ reviewerId }) => reviewerId === call.me.id)
  const others = views.filter(({ reviewerId }) => reviewerId !== call.me.id)
  // A review without a step is on the application as a whole; those tied to a step go into
  // myReviews.
  const myReview = mine.find(({ stepId }) => !stepId)
  // Until the caller may read them, the others' reviews shrink to a number: with three of them,
  // reviews is empty and othersHidden is 3.
  const seesOthers = seesOthersScores(call, application)
  return {
    ...(myReview && { myReview }),
    myReviews: mine.filter(({ stepId }) => stepId),
    reviews: seesOthers ? others : [],
    scorers: application.scoredBy.length,
    othersHidden: seesOthers ? 0 : others.length,
  }
}

/**
 * Merges the stored events with entries made up here from the absences in the answer sheet, which
 * have no event of their own.
 */
function timelineOf(
  call: ReadCall,
  { id }: Rec<StoredApplication>,
  { sheet, steps }: { sheet: Pick<AnswerSheet, 'away'>; steps: JobStep[] },
): TimelineEntry[] {
  const noted = call
    .records(Trail)
    .find({ application: id }, { by: 'at' })
    .map(({ kind, text, by, at }) => ({
      ...{ kind, text, at },
      by: by === 'applicant' ? by : everyone(call).nameOf(by),
    }))
  // One entry for each step that was left, however often, placed at the first absence listed; the
  // single ones go along in switches.
  const away = steps.flatMap(({ id: step, t }) => {
    const switches = sheet.away.filter(one => one.step === step)
    const [first] = switches
    if (!first) return []
    return {
      ...{ kind: 'tab', text: `Left the screen ${plural(switches.length, 'time')} in ${t}`, by: 'applicant' },
      at: first.at,
      switches: switches.map(({ step: _step, block: _block, ...one }) => ({
        ...one,
        ...{ at: onWall(one.at), backAt: onWall(one.backAt) },
      })),
    }
  })
  // Moments are compared as text, so they have to stay as stored until here; just the switches
  // inside were turned into local time. At equal moments the stored events come first, as the sort
  // keeps their order.
  return [...noted, ...away].sort((one, other) => (one.at < other.at ? -1 : one.at > other.at ? 1 : 0))
}

/**
 * An empty moment stays empty; made into a Date, it would be an invalid one.
 */
const onWall = (moment: string) => moment && bdMoment(new Date(moment))

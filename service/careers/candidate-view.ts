/*
 * Turns an application with its job's edition and sheet of answers into the one object that its
 * applicant's pages are drawn from. Questions and blocks are copied field by field, so whatever
 * the lists don't name stays behind. A step passes twice: askedStep orders its blocks and strips
 * them, then unread empties the questions while a timed step hasn't begun. Stored answers and the
 * form's files both get their links through fileOf.
 */
import type {
  ApplicationField,
  ApplicationStep,
  AskedBlock,
  CandidateApplication,
} from '../../model/careers/candidate'
import type { AnswerFile, StepAnswer } from '../../model/hiring/application'
import { DEFAULT_TRIES, type JobQuestion } from '../../model/hiring/job'
import type { JobStep, StepBlock } from '../../model/hiring/steps'
import { inSeededOrder } from '../../model/seeded-order'
import {
  careersSite,
  isStayOver,
  type JobEdition,
  linkHides,
  placesOf,
  RATHER_NOT,
  type StoredAnswer,
} from '../hiring'
import type { ReadCall } from '../kernel/call'
import { linkTo } from '../kernel/files/file-links'
import { Files } from '../kernel/files/stored-file'
import { joiningState } from './joining'
import type { OwnApplication } from './own-application'
import { ownMeetings } from './own-calls'
import { aiPolicyText, siteCompany } from './public-pages'

/**
 * In MB. The applicant is told this number as limits.uploadMb and cand.upload enforces the same
 * one, so the page and the service can't disagree.
 */
export const MOST_MB = 20

/** An application as its applicant gets it: never what is right, what it counts, or what reviewers look for. */
export function candidateView(
  call: ReadCall,
  { application, edition, job, sheet }: OwnApplication,
): CandidateApplication {
  const { uid, status, finishedAt, link } = application
  const { steps, settings, title } = edition
  // Answers are keyed by block id across all steps, so they are looked up in one flat list. An
  // answer whose block isn't in this edition reaches answerView with undefined.
  const blocks = steps.flatMap(step => step.blocks as StepBlock[])
  const site = careersSite.get(call)
  // Near the end, formerJob and joining exclude each other: staying over comes first, then
  // approval, and for another status the spread of false adds nothing. The meetings are spread
  // last, so their keys win.
  return {
    id: uid,
    status,
    now: call.now.getTime(),
    job: { title },
    company: siteCompany(call),
    accent: site.accent,
    formIntro: linkHides(call, link, 'intro')
      ? ''
      : [settings.formIntro, settings.formIntroBn].filter(Boolean).join('\n\n'),
    form: formOf(edition),
    values: sheet.values,
    files: Object.fromEntries(
      Object.entries(sheet.files).flatMap(([question, id]) => fileOf(call, question, id)),
    ),
    steps: steps.map(step => {
      // The application's uid is the seed, so a shuffled step depends on the application and not
      // on the request. Without settings.attempts the parameter falls back to DEFAULT_TRIES.
      const asked = askedStep(step, uid, settings.attempts)
      // With 30 minutes and no progress entry, a step goes out with each q as ''. With no minutes,
      // or once progress has its id, the questions are shown.
      return step.minutes && !sheet.progress[step.id] ? unread(asked) : asked
    }),
    progress: sheet.progress,
    answers: Object.fromEntries(
      Object.entries(sheet.answers).map(([id, answer]) => [
        id,
        answerView(
          call,
          blocks.find(block => block.id === id),
          answer,
        ),
      ]),
    ),
    finished: finishedAt !== '',
    limits: { uploadMb: MOST_MB },
    aiPolicy: aiPolicyText(settings),
    oneAttempt: settings.oneAttempt === true,
    ...(isStayOver(call, application)
      ? { formerJob: `/jobs/${site.slug}/${job.slug}` }
      : status === 'approved' && { joining: joiningState(call, application.personId) }),
    ...ownMeetings(call, application),
  }
}

/** With the question about gender where the company asks it for its own numbers. */
export const formOf = ({ form, settings }: Pick<JobEdition, 'form' | 'settings'>): ApplicationField[] => [
  ...form.map(askedQuestion),
  ...(settings.askGender ? [GENDER] : []),
]

const GENDER: ApplicationField = {
  ...{ id: 'gender', kind: 'select', label: 'Your gender', required: false },
  help: 'Only for the company’s fairness numbers. Nobody who reviews you sees it.',
  options: ['Woman', 'Man', 'Another', RATHER_NOT],
}

/**
 * Blank options are dropped and the others stay as written: ['Yes', ' ', 'No'] becomes ['Yes',
 * 'No'].
 */
const askedQuestion = ({ id, kind, label, bn, help, required, options }: JobQuestion): ApplicationField => ({
  ...{ id, kind, label, required },
  ...{ bn, help, options: options?.filter(option => option.trim()) },
})

const askedStep = (step: JobStep, seed: string, tries = DEFAULT_TRIES): ApplicationStep => ({
  ...{ id: step.id, t: step.t, kind: step.kind, minutes: step.minutes },
  ...(step.kind === 'assessment' && { intro: step.intro, introBn: step.introBn }),
  blocks: (step.kind === 'assessment' && step.randomise
    ? // each applicant has an order of their own
      inSeededOrder(step.blocks, seed, ({ id }) => id)
    : (step.blocks as StepBlock[])
  ).map(block => askedBlock(block, tries)),
})

/** Before its clock runs: whoever knew the questions would have all the time they like. */
const unread = (step: ApplicationStep): ApplicationStep => ({
  ...step,
  blocks: step.blocks.map(({ id, type, required, prepSec, answerSec, limitSec }) => ({
    ...{ id, type, required, prepSec, answerSec, limitSec },
    q: '',
  })),
})

/**
 * The fields are named one by one on purpose: a new field of StepBlock stays hidden from
 * applicants until it is added here.
 */
const askedBlock = (block: StepBlock, tries: number): AskedBlock => {
  const { id, type, q, bn, kind, options, unit, text, lang, limitSec, words, prepSec, answerSec, accept } =
    block
  const isChoice = type === 'quiz' || type === 'scenario'
  // Options keep only their text, and only for a quiz or a scenario. A block that says nothing
  // about required counts as required. For recordings the block's own attempts win over tries,
  // even when they are 0.
  return {
    ...{ id, type, q, bn, kind, unit, text, lang, limitSec, words, prepSec, answerSec, accept },
    required: block.required !== false,
    ...(isChoice && { options: options?.map(({ t }) => ({ t })) }),
    ...((type === 'video' || type === 'voice') && { attempts: block.attempts ?? tries }),
  }
}

function answerView(call: ReadCall, block: StepBlock | undefined, stored: StoredAnswer): StepAnswer {
  const { answer, file, attempts, savedAt } = stored
  // Only the link half of the pair is used, so the question is left empty. If the file's record is
  // gone, shown is undefined and the answer goes out without a file.
  const [, shown] = file ? (fileOf(call, '', file)[0] ?? []) : []
  return { answer: placesOf(block, answer), attempts, savedAt, ...(shown && { file: shown }) }
}

function fileOf(call: ReadCall, question: string, id: string): [string, AnswerFile][] {
  const file = call.records(Files).get(id)
  // One pair or none, so that flatMap in candidateView leaves out a question whose file has no
  // record.
  return file ? [[question, linkTo(call, file)]] : []
}

/*
 * Turns an application into the ordered screens an applicant goes through, then answers questions
 * about them: where to resume, what is done, which question still lacks an answer and how many
 * minutes remain. The screen list is built first and passed back in together with the application.
 * Progress and answers are looked up by step and block id, and nothing is changed on the way.
 */
import type { ApplicationStep, AskedBlock, CandidateApplication } from '../../../model/careers/candidate'
import { formMinutes } from '../../../model/hiring/form-minutes'
import type { BlockKind } from '../../../model/hiring/steps'
import { sumOf } from '../../../model/numbers'
import { isAnswered, missingFields } from './answered'

/** What an applicant goes through, one after another. */
export type Screen = { id: string; label: string } & (
  | { kind: 'form' }
  | { kind: 'step'; step: ApplicationStep }
  | { kind: 'review' }
)

/**
 * Calls and steps without blocks get no screen. The review is added last whatever the application
 * holds, so the list is never empty and `firstOpen` has something to fall back on.
 */
export const screensOf = ({ form, steps }: CandidateApplication): Screen[] => [
  ...(form.length ? [{ kind: 'form', id: 'form', label: 'Your details' } as const] : []),
  ...steps
    .filter(({ kind, blocks }) => kind !== 'call' && blocks.length > 0)
    .map(step => ({ kind: 'step', id: step.id, label: step.t, step }) as const),
  { kind: 'review', id: 'review', label: 'Send' },
]

/** Where somebody goes on who opens their application; `now` is the service's clock. */
export function firstOpen(application: CandidateApplication, screens: Screen[], now: number) {
  // A step needs more than `isDone` here: it is passed over when it is over, or when it was begun
  // and its required questions are answered. Without the progress check, a step of optional
  // questions would be skipped unseen.
  const open = application.finished
    ? -1
    : screens.findIndex(screen =>
        screen.kind === 'step'
          ? !isOver(application, screen.step, now) &&
            !(application.progress[screen.id] && hasAllAnswers(application, screen.step))
          : !isDone(application, screen, now),
      )
  return open < 0 ? screens.length - 1 : open
}

export function isDone(application: CandidateApplication, screen: Screen, now: number) {
  if (screen.kind === 'form') return missingFields(application).every(({ id }) => id === 'gender')
  if (screen.kind === 'review') return true
  return isOver(application, screen.step, now) || hasAllAnswers(application, screen.step)
}

/** Nothing in it can be answered any more. */
export const isOver = (application: CandidateApplication, step: ApplicationStep, now: number) =>
  Boolean(application.progress[step.id]?.leftAt) || isTimeUp(application, step, now)

export function isTimeUp({ progress }: CandidateApplication, { id, minutes }: ApplicationStep, now: number) {
  const { endsAt } = progress[id] ?? {}
  // Strictly later, so the exact end still counts as in time; a step lacking `minutes` or `endsAt`
  // never runs out.
  return Boolean(minutes && endsAt && now > Date.parse(endsAt))
}

const hasAllAnswers = ({ answers }: CandidateApplication, { blocks }: ApplicationStep) =>
  blocks.every(({ id, required }) => !required || isAnswered(answers[id]))

/** The next question that needs an answer, from the one on screen on and then from the beginning. */
export function nextMissing({ answers }: CandidateApplication, blocks: AskedBlock[], from: number) {
  const places = [...blocks.keys()]
  return [...places.slice(from + 1), ...places.slice(0, from)].find(place => {
    const { id, required } = blocks[place] as AskedBlock
    return required && !isAnswered(answers[id])
  })
}

/** How long all that is still to come takes; of a step whose clock runs, what is left on it. */
export const minutesLeft = (application: CandidateApplication, screens: Screen[], now: number) =>
  sumOf(screens, screen => {
    if (screen.kind === 'review') return 0
    if (screen.kind === 'form') return formMinutes(application.form.length)
    const { step } = screen
    const { endsAt } = application.progress[step.id] ?? {}
    if (isOver(application, step, now)) return 0
    // `isOver` has been ruled out already, so this can't be negative. 150 seconds left give 3.
    if (step.minutes && endsAt) return Math.ceil((Date.parse(endsAt) - now) / 60_000)
    // Without a limit, the blocks are added up before rounding: a quiz and a written answer are
    // 0.85 + 3, so 4.
    return step.minutes || Math.round(sumOf(step.blocks, blockMinutes))
  })

function blockMinutes({ type, prepSec = 30, answerSec = 60, limitSec }: AskedBlock) {
  // With the defaults, 30 + 60 + 30 seconds make 2 minutes.
  if (type === 'video' || type === 'voice') return (prepSec + answerSec + 30) / 60
  if (type === 'typing' && limitSec) return limitSec / 60
  return BLOCK_MINUTES[type] ?? 1
}

const BLOCK_MINUTES: Partial<Record<BlockKind, number>> = {
  quiz: 0.85,
  scenario: 1.25,
  written: 3,
  number: 1.25,
  upload: 2,
}

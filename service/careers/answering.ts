import type { LeaveSignal } from '../../model/careers/methods'
import type { StepAnswer } from '../../model/hiring/application'
import { DEFAULT_TRIES, isFileQuestion } from '../../model/hiring/job'
import { isCallStep, isFileBlock, type JobStep, type StepBlock } from '../../model/hiring/steps'
import type { FilePart } from '../../model/kernel/files'
import { plural } from '../../model/words'
import {
  type AnswerSheet,
  AnswerSheets,
  Applications,
  filesOf,
  noteEvent,
  type StoredAnswer,
  Trail,
} from '../hiring'
import type { ChangeCall } from '../kernel/call'
import { dropFile, keepFile } from '../kernel/files/keep-file'
import type { ReceivedFile } from '../kernel/files/receive-file'
import { Files } from '../kernel/files/stored-file'
import { addPart } from '../kernel/files/uploads'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { formOf } from './candidate-view'
import { blockIn, checkTime, GRACE, type OwnApplication, openApplication } from './own-application'

/** Nobody leaves a page, or answers late, more often than this; more would only fill what reviewers read. */
const MOST_SIGNALS = 200

const EMPTY: StoredAnswer = { answer: null, attempts: 0, seconds: 0, savedAt: '' }

/** Keeps what was typed into the form; only what it asks for, as it asks for it. */
export function saveForm(call: ChangeCall, uid: string, values: AnswerSheet['values']) {
  const { application, edition, sheet } = openApplication(call, uid)
  const asked = formOf(edition).filter(({ kind }) => !isFileQuestion(kind))
  const kept = asked.flatMap(({ id, kind, options = kind === 'yesno' ? ['yes', 'no'] : [] }) => {
    const value = values[id]
    if (value === undefined) return []
    const isList = kind === 'multi'
    if (isList !== Array.isArray(value)) refuse('One of the answers is not of its kind. Load the page again.')
    const isTyped = kind !== 'select' && kind !== 'yesno' && !isList
    const known = [value].flat().filter(one => isTyped || one === '' || options.includes(one))
    return [[id, isList ? known : (known[0] ?? '')] as const]
  })
  call
    .records(AnswerSheets)
    .change(application.id, { values: { ...sheet.values, ...Object.fromEntries(kept) } })
}

/** Opens a step and starts its clock, once. */
export function startStep(call: ChangeCall, uid: string, id: string) {
  const { application, edition, sheet } = openApplication(call, uid)
  const step = edition.steps.find(one => one.id === id)
  if (!step || isCallStep(step)) refuse("This step isn't done here.")
  if (sheet.progress[id]) return
  const startedAt = call.now.toISOString()
  const endsAt = step.minutes && new Date(call.now.getTime() + step.minutes * 60_000).toISOString()
  call.records(AnswerSheets).change(application.id, {
    progress: {
      ...(edition.settings.oneAttempt ? leftNow(sheet.progress, startedAt) : sheet.progress),
      [id]: { startedAt, ...(endsAt && { endsAt }) },
    },
  })
  call.records(Applications).change(application.id, { stage: step.t, reached: [...application.reached, id] })
}

/** Whoever goes on to the next step has left those before, where each can be done once only. */
const leftNow = (progress: AnswerSheet['progress'], leftAt: string) =>
  Object.fromEntries(Object.entries(progress).map(([id, own]) => [id, { leftAt, ...own }]))

export function saveAnswer(
  call: ChangeCall,
  uid: string,
  id: string,
  answer: StepAnswer['answer'],
  seconds: number,
  writtenAt?: number,
) {
  const own = openApplication(call, uid)
  const { step, block } = blockIn(own.edition.steps, id) ?? refuse("This question isn't asked any more.")
  checkMade(call, own, step, writtenAt)
  keepAnswer(call, own, block, before => ({
    answer: storedAnswer(block, answer),
    // each save counts from when the question came on screen
    seconds: Math.max(before.seconds, seconds),
  }))
}

/**
 * Takes what was made in a step's time, also when a dropped line held it up until later. When it was made is only
 * what the applicant's device says, so reviewers read that it came late.
 */
function checkMade(call: ChangeCall, { application, sheet }: OwnApplication, step: JobStep, at?: number) {
  const made = new Date(Math.min(at ?? Number.POSITIVE_INFINITY, call.now.getTime()))
  checkTime(sheet, step, made)
  const { endsAt } = sheet.progress[step.id] ?? {}
  const late = endsAt ? call.now.getTime() - Date.parse(endsAt) : 0
  if (late > GRACE && call.records(Trail).count({ application: application.id }) < MOST_SIGNALS)
    noteEvent(call, application.id, {
      kind: 'late',
      text: `An answer in ${step.t} came ${plural(Math.ceil(late / 60_000), 'minute')} after its time. Their device says that it was made before, and the line was down`,
      by: 'applicant',
    })
  return made
}

function storedAnswer(
  { type, options = [] }: StepBlock,
  answer: StepAnswer['answer'],
): StoredAnswer['answer'] {
  if (type === 'quiz' || type === 'scenario')
    return [answer ?? []].flat().flatMap(place => options[Number(place)]?.id ?? [])
  if (type === 'typing') return typeof answer === 'object' && answer && 'text' in answer ? answer : null
  return typeof answer === 'string' ? answer : null
}

function keepAnswer(
  call: ChangeCall,
  { application, sheet }: OwnApplication,
  { id }: StepBlock,
  change: (before: StoredAnswer) => Partial<StoredAnswer>,
) {
  const before = sheet.answers[id] ?? EMPTY
  const next = { ...before, ...change(before), savedAt: call.now.toISOString() }
  call.records(AnswerSheets).change(application.id, { answers: { ...sheet.answers, [id]: next } })
}

/** More tries than anybody has in all steps: each answer is saved with the list of what is on its way. */
const MOST_COMING = 100

/** Takes in a part of a recording while it is made; its first one says whether it came in time. */
export function takePart(
  call: ChangeCall,
  uid: string,
  question: string,
  { at, ...part }: FilePart & { at?: number | undefined },
) {
  const own = openApplication(call, uid)
  if (part.id) return { id: addPart(call, part) }
  const { application, sheet, edition } = own
  const found = blockIn(edition.steps, question)
  const begun = found ? checkMade(call, own, found.step, at) : call.now
  const id = addPart(call, part)
  // a file of the form has no time to be in
  if (!found) return { id }
  const earlier = Object.fromEntries(Object.entries(sheet.coming).slice(-MOST_COMING))
  call.records(AnswerSheets).change(application.id, {
    coming: { ...earlier, [uploadIn(id)]: { question, at: begun.toISOString() } },
  })
  return { id }
}

const uploadIn = (id: string) => id.replace(/-\d+$/, '')

const NO_FILE_ASKED = 'This question isn’t answered with a file.'

/** Keeps a file for a question of the form or of a step; the same one sent again costs no try. */
export function takeFile(call: ChangeCall, uid: string, question: string, file: ReceivedFile, seconds = 0) {
  const own = openApplication(call, uid)
  const { application, sheet, edition } = own
  const field = formOf(edition).find(({ id }) => id === question)
  if (field)
    return isFileQuestion(field.kind) ? keepFormFile(call, own, question, file) : refuse(NO_FILE_ASKED)

  const { step, block } = blockIn(edition.steps, question) ?? refuse("This question isn't asked any more.")
  if (!isFileBlock(block.type)) refuse(NO_FILE_ASKED)
  const begun = file.upload && sheet.coming[file.upload]
  checkTime(sheet, step, begun && begun.question === question ? new Date(begun.at) : call.now)
  const before = sheet.answers[question] ?? EMPTY
  if (before.file && call.records(Files).get(before.file)?.sha256 === file.sha256) return
  const isRecorded = block.type === 'video' || block.type === 'voice'
  const most = block.attempts ?? edition.settings.attempts ?? DEFAULT_TRIES
  if (isRecorded && before.attempts >= most)
    refuse('You have used all your tries. The last one counts.', 'tries')
  const { id } = keepFile(call, file, { owner: filesOf(application.id) })
  if (before.file) dropFile(call, before.file)
  keepAnswer(call, own, block, ({ attempts }) => ({
    file: id,
    attempts: attempts + (isRecorded ? 1 : 0),
    seconds: before.seconds + seconds,
  }))
}

function keepFormFile(
  call: ChangeCall,
  { application, sheet }: OwnApplication,
  question: string,
  file: ReceivedFile,
) {
  const { id } = keepFile(call, file, { owner: filesOf(application.id) })
  const before = sheet.files[question]
  if (before) dropFile(call, before)
  call.records(AnswerSheets).change(application.id, { files: { ...sheet.files, [question]: id } })
}

/** They left the page in a timed step, or came back: reviewers see it, and nobody is failed for it. */
export function noteLeaving(call: ChangeCall, uid: string, signal: LeaveSignal) {
  const { application, edition, sheet } = openApplication(call, uid)
  if (!edition.settings.tabSwitchLog || sheet.away.length >= MOST_SIGNALS) return { ref: 0 }
  if (signal.back) return noteBack(call, application.id, sheet, signal.back, signal.pasteAfter)
  const found = blockIn(edition.steps, signal.block ?? '')
  if (!found) return { ref: 0 }
  const { step, block } = found
  const at = new Date(call.now.getTime() - (signal.left ?? 0))
  const { endsAt } = sheet.progress[step.id] ?? {}
  const away: AnswerSheet['away'][number] = {
    ...{ step: step.id, block: block.id, q: block.q, at: at.toISOString(), backAt: '', awayMs: null },
    ...{ how: signal.how ?? '', env: signal.env ?? '' },
    timeLeft: endsAt ? Math.max(0, Math.round((Date.parse(endsAt) - at.getTime()) / 1000)) : null,
    ...(signal.copyAgo !== undefined && { copyBefore: signal.copyAgo }),
  }
  call.records(AnswerSheets).change(application.id, { away: [...sheet.away, away] })
  call.records(Applications).change(application.id, { flags: application.flags + 1 })
  return { ref: sheet.away.length + 1 }
}

function noteBack(
  call: ChangeCall,
  id: string,
  { away }: Rec<AnswerSheet>,
  ref: number,
  pasteAfter?: number,
) {
  const left = away[ref - 1]
  if (!left) return { ref: 0 }
  const backAt = left.backAt || call.now.toISOString()
  const awayMs = left.awayMs ?? call.now.getTime() - Date.parse(left.at)
  const next = { ...left, backAt, awayMs, ...(pasteAfter !== undefined && { pasteAfter }) }
  call.records(AnswerSheets).change(id, { away: away.with(ref - 1, next) })
  return { ref }
}

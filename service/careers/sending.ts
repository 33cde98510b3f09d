/*
 * Takes an applicant's own application to its end: closing the answers, sending it to the company,
 * or withdrawing it. Each way in finds the application by its uid and lets a repeated call pass
 * quietly; sending and withdrawing refuse once the status no longer allows them. Sending closes
 * the answers first, then marks the blocks and checks the form's rules, and stores all of it
 * before the event is noted, the copy mailed and the team told. So an application that is refused
 * on the way is announced to nobody.
 */
import { shortDate } from '../../model/dates'
import { isUndecided, shownName } from '../../model/hiring/application'
import { isFileQuestion, type JobQuestion } from '../../model/hiring/job'
import { isFileBlock, type StepBlock } from '../../model/hiring/steps'
import { plural, upperFirst } from '../../model/words'
import {
  AnswerSheets,
  Applications,
  applicantPage,
  countAnswers,
  linkToApplication,
  lookAfter,
  mailStopped,
  markOf,
  metRules,
  noteEvent,
  scoreOf,
  stopMeetings,
} from '../hiring'
import type { ChangeCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { Files } from '../kernel/files/stored-file'
import { mail } from '../kernel/mail'
import { refuse } from '../kernel/refusal'
import { notify } from '../notify'
import { formOf } from './candidate-view'
import { type OwnApplication, openApplication, ownApplication } from './own-application'

/** Closes the answers, once everything that must be there is. */
export function finishApplication(call: ChangeCall, uid: string) {
  const own = ownApplication(call, uid)
  // An application that is finished already, or no longer 'started', passes without a refusal, so
  // sending can call this whether or not the applicant closed the answers before.
  if (own.application.finishedAt || own.application.status !== 'started') return
  openApplication(call, uid)
  const open = openParts(own, call.now)
  if (open) refuse(`${plural(open, 'question')} still ${open === 1 ? 'needs' : 'need'} an answer.`)
  call.records(Applications).change(own.application.id, { finishedAt: call.now.toISOString() })
}

/** How many questions must still be answered; a step whose time is up asks for nothing more. */
function openParts({ edition, sheet }: OwnApplication, now: Date) {
  // A missing value, an empty string and an empty list all count as not given.
  const isFilled = (value?: string | string[]) =>
    typeof value === 'string' ? value !== '' : Boolean(value?.length)
  const fields = formOf(edition).filter(field => field.required && !isFilled(givenTo(field, sheet)))
  // A step never begun has no progress, so nothing ends it and its blanks still count. One that
  // was left, or whose end lies before now, adds none; an end exactly now is still open. A block
  // that doesn't say `required` is taken as required.
  const questions = edition.steps.flatMap(({ id, blocks }) => {
    const { endsAt, leftAt } = sheet.progress[id] ?? {}
    const isOver = leftAt || (endsAt && Date.parse(endsAt) < now.getTime())
    return isOver
      ? []
      : (blocks as StepBlock[]).filter(block => block.required !== false && !isAnswered(sheet, block))
  })
  return fields.length + questions.length
}

/** A file answers only what asks for one. */
const givenTo = (
  { id, kind }: Pick<JobQuestion, 'id' | 'kind'>,
  { values, files }: OwnApplication['sheet'],
) => (isFileQuestion(kind) ? files[id] : values[id])

/**
 * Typed text comes as an object and counts once something is left after trimming, or when
 * `cantType` is set; plain strings and lists count by their length.
 */
function isAnswered({ answers }: OwnApplication['sheet'], { id, type }: StepBlock) {
  const { answer, file } = answers[id] ?? {}
  if (isFileBlock(type)) return Boolean(file)
  if (typeof answer === 'string' || Array.isArray(answer)) return answer.length > 0
  return Boolean(answer && (answer.cantType || answer.text.trim()))
}

/** Sends it to the company, marked as far as the service can. */
export function sendApplication(call: ChangeCall, uid: string) {
  const { status, submittedAt } = ownApplication(call, uid).application
  // Asked before the status, because a sent application is no longer 'started': the other way
  // round, a second press on send would be refused instead of passing.
  if (submittedAt) return
  if (status !== 'started') refuse('This application is closed, so it can’t be sent any more.', 'closed')
  finishApplication(call, uid)
  // Read again, since closing the answers has just changed the record; the mail and the bell below
  // use this reading as well.
  const own = ownApplication(call, uid)
  const { application, edition, sheet, job } = own
  const blocks = edition.steps.flatMap(step => step.blocks as StepBlock[])
  // A copy, so that marks are added to it and the sheet that was read keeps its answers as they
  // were.
  const answers = { ...sheet.answers }
  const marks: Record<string, [number, number]> = {}
  for (const block of blocks) {
    const stored = answers[block.id]
    // An unanswered block is marked too, with null for its answer. If that gives a mark, it counts
    // in the score, but no answer is made up to hold it.
    const mark = markOf(block, stored?.answer ?? null)
    if (!mark) continue
    marks[block.id] = mark
    if (stored) answers[block.id] = { ...stored, mark }
  }
  // One entry for each rule that was met. A rule without `flag` knocks the application out, one
  // with it adds to the flags; two flags met on top of one already there make three.
  const met = edition.form.flatMap(question =>
    metRules(question, givenTo(question, sheet)).map(({ reason, flag = false }) => ({
      question: question.id,
      reason,
      flag,
    })),
  )
  call.records(AnswerSheets).change(application.id, { answers, met })
  const now = call.now.toISOString()
  // Marks are stored as shares: 3 of 4 becomes 0.75. A block worth nothing gets 0, as dividing by
  // zero would leave no number.
  call.records(Applications).change(application.id, {
    ...{ status: 'submitted', submittedAt: now, stage: 'Sent' },
    autoScore: scoreOf(Object.values(marks)),
    marks: Object.fromEntries(Object.entries(marks).map(([id, [got, most]]) => [id, most ? got / most : 0])),
    knockedOut: met.some(({ flag }) => !flag),
    flags: application.flags + met.filter(({ flag }) => flag).length,
  })
  countAnswers(call, application.id)
  noteEvent(call, application.id, { kind: 'sent', text: 'Sent their application', by: 'applicant' })
  mailCopy(call, own)
  tellTeam(call, own, 'applied for', 'hiring.applied')
  call.tell('application.sent', { application: application.id, job: job.id })
}

export function withdrawApplication(call: ChangeCall, uid: string) {
  const own = ownApplication(call, uid)
  const { id, status } = own.application
  if (status === 'withdrawn') return
  if (!isUndecided(status)) refuse('This application was decided already.')
  call.records(Applications).change(id, { status: 'withdrawn', decidedAt: call.now.toISOString() })
  // The meetings are stopped first, being an argument of this call, and the mail gets what that
  // returned.
  mailStopped(call, own.application, stopMeetings(call, id))
  noteEvent(call, id, { kind: 'withdrawn', text: 'Withdrew their application', by: 'applicant' })
  tellTeam(call, own, 'withdrew their application for', 'hiring.withdrawn')
}

function mailCopy(call: ChangeCall, { application, edition, sheet }: OwnApplication) {
  const company = companyDetails(call).name
  // A file goes by its name, a list is joined as in 'A, B', and a question that ends up with no
  // text leaves no line.
  const answers = formOf(edition).flatMap(({ id, kind, label }) => {
    const file = call.records(Files).get(sheet.files[id] ?? '')
    const given = file?.name ?? [sheet.values[id] ?? []].flat().join(', ')
    const value = kind === 'date' ? shortDate(given) : kind === 'yesno' ? upperFirst(given) : given
    return value ? `${label} ${value}` : []
  })
  mail(call, {
    to: application.email,
    subject: `Your application for ${edition.title}`,
    lines: [
      `Thank you for applying to ${company}. Your application is in, and the team reads it next. We write to you either way.`,
      ...(answers.length ? ['This is what you sent:', ...answers] : []),
    ],
    button: { label: 'See my application', url: applicantPage(call, application) },
  })
}

/** While a job is reviewed blind, nobody learns from a bell who applied. */
function tellTeam(
  call: ChangeCall,
  { application: { id, name, isBlind }, job }: OwnApplication,
  did: string,
  event: string,
) {
  // The set keeps somebody who both looks after the job and reviews it from being told twice.
  notify(call, {
    to: [...new Set([...lookAfter(call, job), ...job.reviewers])],
    kind: 'hiring',
    event,
    text: `${shownName({ id, name, blind: isBlind })} ${did} ${job.title}`,
    link: linkToApplication(id),
  })
}

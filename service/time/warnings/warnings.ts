/*
 * Holds the rules for sending, acknowledging and withdrawing a warning, and the view of it that
 * clients get. A warning is never deleted here: it moves on by filling acknowledgedAt or
 * withdrawnAt, and the functions read its state from whether these are empty. Sending ties
 * together the record, the letter's file, the paper in the person's record and the reviews it
 * rests on. Withdrawing takes back the paper, and frees the reviews because warningStands then
 * says no.
 */
import { dayOfMoment, shortDay, todayBd } from '../../../model/dates'
import { addressOf } from '../../../model/people/person'
import { reviewedTimeText } from '../../../model/time/reviews'
import { type NewWarning, WARNING_LEVELS, type Warning } from '../../../model/time/warnings'
import { upperFirst } from '../../../model/words'
import { fileDocument, takeBackDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { mail } from '../../kernel/mail'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { checkDecision, everyone, People } from '../../people'
import { approversOf } from '../leave/approvers'
import { Reviews } from '../reviews/review-records'
import { answersFor, isTimeAdmin, managesTime } from '../rights'
import { type IssuedWarning, Warnings } from './warning-records'

/**
 * The id must belong to somebody before answersFor is asked about it, so an unknown id gives a
 * plain no.
 */
export const mayWarn = (call: ReadCall, personId: string) =>
  managesTime(call) && everyone(call).byId.has(personId) && answersFor(call, personId)

/** Sends the letter, and marks the reviews it rests on. */
export function checkMayWarn(call: ReadCall, personId: string) {
  if (!mayWarn(call, personId)) refuse("This person doesn't report to you.", 'forbidden')
}

/**
 * Expects the letter drawn and received already. The checks come before the first write, and the
 * record comes before its file, its paper and the marks on the reviews, as these need its id.
 */
export function issueWarning(call: ChangeCall, warning: NewWarning, letter: ReceivedFile) {
  const { personId, reviews = [], reason, level } = warning
  // they may have got another manager while the letter was drawn
  checkMayWarn(call, personId)
  // A review must be about this person, be recorded, and not be used by a warning that still
  // stands. One whose warning was withdrawn can be used again, although it still carries that
  // warning's id.
  for (const id of reviews) {
    const review = call.records(Reviews).need(id)
    if (review.personId !== personId || review.status !== 'recorded')
      refuse('Only reviews on their record can be used.')
    if (warningStands(call, review.warningId))
      refuse(`${upperFirst(reviewedTimeText(review))} was used in a warning already.`)
  }
  const issued = call.records(Warnings).add({
    ...warning,
    at: call.now.toISOString(),
    by: call.me.id,
    response: '',
    acknowledgedAt: '',
    withdrawnAt: '',
    withdrawnBy: '',
    withdrawnReason: '',
    file: '',
  })
  // The file's owner is named by the warning's id, so the record is added with an empty file first
  // and gets the real id right after.
  const { id: file } = keepFile(call, letter, { owner: `warning:${issued.id}` })
  call.records(Warnings).change(issued.id, { file })
  // Marks the reviews as used; warningStands looks at this id when somebody tries to use them
  // again.
  for (const id of reviews) call.records(Reviews).change(id, { warningId: issued.id })

  const { title } = WARNING_LEVELS[level]
  fileDocument(call, {
    id: paperOf(issued.id),
    type: 'warning',
    title,
    personId,
    module: 'time',
    issued: todayBd(call.now),
    file,
  })
  const email = addressOf(call.records(People).need(personId))
  // Without an address no mail goes out, and the notification says so through mailed.
  if (email)
    mail(call, {
      to: email,
      subject: `${title} from ${call.me.name}`,
      lines: [reason, 'The letter is on your profile, where you can acknowledge it and add your side.'],
    })
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'warning.yours',
    text: `${call.me.name} sent you a ${title.toLowerCase()}. Read it and add your side.`,
    mailed: Boolean(email),
    link: `people.profile?id=${personId}&part=warnings`,
  })
  // Read again, so that the result has the file that was set after the record was added.
  return call.records(Warnings).need(issued.id)
}

export function acknowledgeWarning(call: ChangeCall, id: string, response: string) {
  const warning = call.seen(Warnings).need(id)
  const { by, acknowledgedAt, withdrawnAt } = warning
  // Others may see the warning too, such as its sender, but nobody acknowledges it for the person.
  if (warning.personId !== call.me.id) refuseUnseen()
  // An answer is awaited only while the warning is neither acknowledged nor withdrawn. The moment
  // that is stored comes from this check.
  const answered = checkDecision(call, warning, { waits: !acknowledgedAt && !withdrawnAt })
  // whoever warned them may have left by now
  const isHere = Boolean(call.member(by)?.signIn)
  notify(call, {
    to: isHere ? by : approversOf(call, call.me.id, 'time.reviews.dismiss'),
    kind: 'time',
    event: 'warning.answered',
    text: `${call.me.name} acknowledged ${isHere ? 'your' : `${everyone(call).nameOf(by)}’s`} warning${response && `: ${response}`}`,
    link: `people.profile?id=${call.me.id}&part=warnings`,
  })
  return call.records(Warnings).change(id, { acknowledgedAt: answered.at, response })
}

/** The warning and its letter stay, marked withdrawn; the letter leaves the person's record. */
export function withdrawWarning(call: ChangeCall, id: string, withdrawnReason: string) {
  const warning = call.seen(Warnings).need(id)
  const { personId } = warning
  // Asks the same view that the client was given, so what is offered and what is allowed can't
  // drift apart. It also refuses a second withdrawal.
  if (!warningView(call, warning).canWithdraw) refuse("You can't do this with the warning.", 'forbidden')
  // paperOf makes the same id as at sending, which is how the paper is found without being stored
  // on the warning.
  takeBackDocument(call, paperOf(id), withdrawnReason)
  notify(call, {
    to: personId,
    kind: 'time',
    event: 'warning.yours',
    text: `A warning to you is withdrawn: ${withdrawnReason}`,
    link: `people.profile?id=${personId}&part=warnings`,
  })
  return call
    .records(Warnings)
    .change(id, { withdrawnReason, withdrawnAt: call.now.toISOString(), withdrawnBy: call.me.id })
}

/** The letter in the person's record. */
const paperOf = (warning: string) => `warning.${warning}`

export function warningView(call: ReadCall, warning: Rec<IssuedWarning>): Warning {
  const { id, personId, level, topic, reason, facts, at, by, response, acknowledgedAt } = warning
  const { withdrawnAt, withdrawnBy, withdrawnReason, file } = warning
  const { nameOf } = everyone(call)
  // This splits the two actions: canAck needs it to be true and canWithdraw needs it to be false,
  // so no caller is offered both. A time admin can withdraw what others sent, but not a warning to
  // themselves.
  const isMine = personId === call.me.id
  return {
    id,
    level,
    topic,
    reason,
    facts,
    at,
    by: nameOf(by),
    personName: nameOf(personId),
    response,
    acknowledgedAt,
    withdrawnAt,
    withdrawnBy: nameOf(withdrawnBy),
    withdrawnReason,
    hasFile: Boolean(file),
    canAck: isMine && !acknowledgedAt && !withdrawnAt,
    canWithdraw: !isMine && !withdrawnAt && (by === call.me.id || isTimeAdmin(call)),
  }
}

/** Whether there is a warning that nobody withdrew. */
export const warningStands = (call: ReadCall, id: string) =>
  Boolean(id) && !call.records(Warnings).get(id)?.withdrawnAt

/** "Written warning 3 Mar", and whether it still stands. */
export function warningTitle(call: ReadCall, id: string) {
  // An empty id and one without a record both give an empty title, so callers needn't check first.
  const warning = id ? call.records(Warnings).get(id) : undefined
  if (!warning) return ''
  const day = shortDay(dayOfMoment(warning.at))
  // withdrawnAt is an empty text while the warning stands and adds nothing; otherwise the title
  // reads like “Written warning 3 Mar (withdrawn)”.
  return `${WARNING_LEVELS[warning.level].title} ${day}${warning.withdrawnAt && ' (withdrawn)'}`
}

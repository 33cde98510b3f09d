/*
 * Adds and removes the entries made by hand that a month's earnings are worked out from. Adding
 * and removing both start with what the caller may see, then ask whether the month is open, then
 * whether the caller has the right to change it. Corrections have a right of their own and need an
 * amount and a note, while scores and counts must match an input that inputsOf lists for that
 * person and month. The months kept in open-months depend on Entries, so a write here has them
 * worked out anew.
 */
import { monthYear } from '../../../model/dates'
import type { NewEntry } from '../../../model/incentives/methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { everyone } from '../../people'
import { checkSeesStatement, mayCorrect, mayRecordFor } from '../sight'
import { approvedMonth, isFixed } from './approved-incentives'
import { CORRECTION, Entries } from './entry-records'
import { firstOpenMonth } from './open-months'
import { inputsOf, mayRemove } from './statement-view'
import { checkIsWithinReach } from './within-reach'

/** A score, a count of events, or a correction: always by somebody else than the one it pays. */
export function recordEntry(call: ChangeCall, entry: NewEntry) {
  const { month, name: person, note } = entry
  checkSeesStatement(call, person)
  if (!everyone(call).byId.has(person)) refuseUnseen()
  checkIsOpen(call, month)
  const made = { month, person, note, by: call.me.id, at: call.now.toISOString(), question: '' }
  if (entry.kind === 'adjustment') {
    checkMayCorrect(call, person)
    // Only zero is refused: an amount of -500 passes and takes 500 taka off.
    if (!entry.amount) refuse('A correction adds or takes off at least one taka.')
    if (!note) refuse('Say why: the note stands on the statement.')
    return call.records(Entries).add({ ...made, ...CORRECTION, value: entry.amount })
  }
  checkMayRecordFor(call, person)
  const { kind, scheme, part, value } = entry
  // inputsOf gives an empty list for somebody who doesn't earn in that month, so only a correction
  // can be recorded for them.
  const isAsked = inputsOf(call, month, person).some(
    input => input.kind === kind && input.scheme === scheme && input.part === part,
  )
  if (!isAsked)
    refuse(`No rule that pays ${everyone(call).nameOf(person)} in ${monthYear(month)} asks for this.`)
  // An earlier score for the same part stays stored; factsOf takes the last one it finds.
  return call.records(Entries).add({ ...made, kind, scheme, part, value })
}

export function removeEntry(call: ChangeCall, id: string) {
  const entry = call.seen(Entries).need(id)
  checkIsOpen(call, entry.month)
  checkMayRecordFor(call, entry.person)
  if (!mayRemove(entry)) refuse('A correction stays on the statement. Add another one that takes it back.')
  call.records(Entries).remove(id)
  return entry
}

function checkMayRecordFor(call: ReadCall, person: string) {
  if (mayRecordFor(call, person)) return
  // Comes before the general refusal, so that people who try to change their own pay are told to
  // ask another owner.
  checkIsNotOwn(call, person)
  refuse('Scores and events are recorded by an owner or their manager.', 'forbidden')
}

function checkMayCorrect(call: ReadCall, person: string) {
  if (mayCorrect(call, person)) return
  checkIsNotOwn(call, person)
  refuse('Only an owner corrects a statement. They can do it from a question about it, too.', 'forbidden')
}

function checkIsNotOwn(call: ReadCall, person: string) {
  if (person === call.me.id)
    refuse(
      'This changes what you are paid yourself, so somebody else does it. Ask another owner.',
      'forbidden',
    )
}

function checkIsOpen(call: ReadCall, month: string) {
  if (isFixed(call, month)) {
    // With March as the newest approved month, this names April.
    const next = monthYear(firstOpenMonth(call))
    refuse(
      approvedMonth(call, month)
        ? `${monthYear(month)} is approved and no longer changes. Record it for ${next}.`
        : `Later months are approved already. Record it for ${next}.`,
    )
  }
  checkIsWithinReach(call, month)
}

import { monthLater, monthYear } from '../../../model/dates'
import type { NewEntry } from '../../../model/incentives/methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { checkSeesStatement, mayCorrect, mayRecordFor } from '../sight'
import { approvedMonth, lastApproved } from './approved-incentives'
import { Entries } from './entry-records'
import { thisMonth } from './open-months'
import { inputsOf, mayRemove } from './statement-view'

/** A score, a count of events, or a correction: always by somebody else than the one it pays. */
export function recordEntry(call: ChangeCall, entry: NewEntry) {
  const { month, name: person, note } = entry
  checkSeesStatement(call, person)
  checkIsOpen(call, month)
  const made = { month, person, note, by: call.me.id, at: call.now.toISOString(), question: '' }
  if (entry.kind === 'adjustment') {
    checkMayCorrect(call, person)
    if (!entry.amount) refuse('A correction adds or takes off at least one taka.')
    if (!note) refuse('Say why: the note stands on the statement.')
    return call.records(Entries).add({ ...made, ...OF_NO_RULE, value: entry.amount })
  }
  checkMayRecordFor(call, person)
  const { kind, scheme, part, value } = entry
  const isAsked = inputsOf(call, month, person).some(
    input => input.kind === kind && input.scheme === scheme && input.part === part,
  )
  if (!isAsked)
    refuse(`No rule that pays ${everyone(call).nameOf(person)} in ${monthYear(month)} asks for this.`)
  return call.records(Entries).add({ ...made, kind, scheme, part, value })
}

export const OF_NO_RULE = { kind: 'adjustment', scheme: '', part: '' } as const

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
  checkIsNotOwn(call, person)
  refuse('Scores and events are recorded by an owner or their manager.', 'forbidden')
}

export function checkMayCorrect(call: ReadCall, person: string) {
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

/** As far back as the screens show months. */
const OLDEST = 18

function checkIsOpen(call: ReadCall, month: string) {
  const now = thisMonth(call)
  const last = lastApproved(call)?.month ?? ''
  if (month <= last) {
    const next = monthYear(monthLater(last, 1))
    refuse(
      approvedMonth(call, month)
        ? `${monthYear(month)} is approved and no longer changes. Record it for ${next}.`
        : `Later months are approved already. Record it for ${next}.`,
    )
  }
  if (month > now) refuse(`${monthYear(month)} hasn’t begun. Record it once it has.`)
  if (month < monthLater(now, -OLDEST)) refuse('This month is too long ago. Record it for a later one.')
}

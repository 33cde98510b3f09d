/*
 * Decides on proposed grade changes and makes the approved ones count. An approval closes the
 * record first, then adds an entry to the person's history, orders the letter and tells the
 * proposer; where one approval can be undone, the last three are left to changeApproved. Current
 * grade and pay are compared with the proposal before approving, and again when a delayed approval
 * is carried out. A proposal's isOpen follows the status of its changes, through close and
 * waitAgain.
 */
import { shortDate } from '../../../model/dates'
import { CHANGE_KINDS } from '../../../model/grades/grade-change'
import type { ChangeCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import {
  afterApproval,
  carryOut,
  checkDecision,
  everyone,
  quietTime,
  undoApproval,
  withRole,
} from '../../people'
import { ladders } from '../frameworks/frameworks'
import { addEntry } from '../history/entries'
import { withdrawRaisesFrom } from '../history/outdated-letters'
import { NO_PAY, payChecks } from '../history/pay'
import { gradeRights, isGradeAdmin } from '../rights'
import { orderLetters } from './change-letters'
import { type Change, GradeChanges, isUnheard, Proposals } from './grade-changes'
import { changesFrom } from './work-out'

/** Answers what others proposed: all of it, or none where one can't be answered. What concerns one person can be undone. */
export function decideChanges(
  call: ChangeCall,
  ids: string[],
  { approve: yes, note = '', undo = false }: Decision,
) {
  // Repeated ids count once: with ['a', 'a'] the change would otherwise get two entries, and would
  // not pass as the single change that undo needs.
  const changes = [...new Set(ids)].map(id => seenChange(call, id))
  // A withdrawn change goes in without a decider, as close puts whoever withdrew it into decidedBy
  // too.
  for (const change of changes)
    checkDecision(call, change, {
      waits: change.status === 'pending',
      decidedBy: change.status === 'withdrawn' ? '' : change.decidedBy,
      about: change.personId,
      hands: handsOf(call, change),
    })
  if (yes) {
    // All are checked before the first is closed, so one outdated change refuses the approval of
    // the others as well. Declining skips this, so outdated ones can still be cleared away.
    for (const change of changes) {
      const obstacle = obstacleTo(call, change)
      if (obstacle) refuse(obstacle, 'stale')
    }
    for (const { id } of changes) close(call, id, 'approved')
    const [only, ...others] = changes
    // Undo holds for exactly one change. With two or more it is ignored, and they are enacted at
    // once.
    if (undo && only && !others.length) {
      const quietUntil = quietTime(call, undo)
      // quietUntil is set after close, which empties it. Returning here leaves enact and
      // tellProposers to changeApproved.
      return carryOut(call, changeApproved, call.records(GradeChanges).change(only.id, { quietUntil }))
    }
    enact(call, changes)
  } else for (const { id } of changes) close(call, id, 'declined', note)
  tellProposers(call, changes, yes, note)
  return null
}

interface Decision {
  approve: boolean
  note?: string | undefined
  undo?: boolean | undefined
}

/**
 * The record is read and checked anew, as time has passed since the approval. If it no longer
 * fits, it goes back to pending; nothing has to be taken back, because the entry and the letter
 * only come with enact.
 */
export const changeApproved = afterApproval('grades.change.approved', (call, id) => {
  const change = call.records(GradeChanges).need(id)
  // their grade or pay changed while this could be undone
  if (obstacleTo(call, change)) return waitAgain(call, change)
  enact(call, [change])
  tellProposers(call, [change], true, '')
})

/**
 * Being approved is not enough to be undone: changes approved together have that status too, but
 * were enacted at once. Before changeApproved has run, resetting the record is all it takes.
 */
export function undoChange(call: ChangeCall, id: string) {
  const change = seenChange(call, id)
  undoApproval(call, changeApproved, change, {
    isApproved: change.status === 'approved',
    late: 'They have been told already. Correct their grade on their profile instead.',
  })
  waitAgain(call, change)
}

function waitAgain(call: ChangeCall, { id, proposal }: Rec<Change>) {
  const waiting = { status: 'pending', decidedBy: '', decidedAt: '', quietUntil: '' } as const
  call.records(GradeChanges).change(id, waiting)
  // close may have shut the proposal with its last pending change; now there is one again.
  if (proposal) call.records(Proposals).change(proposal, { isOpen: true })
}

/**
 * For the proposer or a grade admin; to anyone else the change is refused as if unseen. Besides
 * pending changes, it takes those for which isUnheard holds.
 */
export function withdrawChange(call: ChangeCall, id: string) {
  const change = seenChange(call, id)
  const { by, status } = change
  if (by !== call.me.id && !isGradeAdmin(call)) refuseUnseen()
  if (status !== 'pending' && !isUnheard(call, change)) refuse(`This was ${status} already.`, 'stale')
  // changeApproved does not look at the status, so left in place it would still enact a withdrawn
  // change.
  call.forget(changeApproved, id)
  close(call, id, 'withdrawn')
}

/** Nothing waits for a decision on somebody who is gone. */
export function withdrawAllAbout(call: ChangeCall, personId: string) {
  for (const { id } of call.records(GradeChanges).find({ personId, status: 'pending' }))
    close(call, id, 'withdrawn', 'Left the company')
}

/** A change by somebody who may approve it: nobody is asked. Its letter is still to be ordered. */
export function giveAtOnce(call: ChangeCall, change: Change, id?: string) {
  // Stored as approved from the start, so it is never pending and passes neither obstacleTo nor
  // tellProposers.
  const { id: given } = call
    .records(GradeChanges)
    .add({ ...change, ...(id && { id }), status: 'approved', decidedBy: call.me.id })
  // The entry gets the same id as the change. Giving raises relies on this: it tells by that id
  // which ones were given already, and finds the entries for the letters.
  return countFromItsDay(call, change, given)
}

/** Makes changes count from their day on, each with its letter. */
function enact(call: ChangeCall, changes: Change[]) {
  const approved = changes.map(change => countFromItsDay(call, change))
  orderLetters(call, approved)
}

function countFromItsDay(call: ChangeCall, change: Change, id?: string) {
  const { personId, kind, framework, to, title, newTitle, effective, pay, reason } = change
  // Comes before addEntry, while the new entry is not in the history yet. A change without pay
  // skips it.
  if (pay) withdrawRaisesFrom(call, personId, effective, pay.gross)
  // The names shift here: the entry's reason is the kind of change, and the reason given for the
  // change becomes its note. The version is the framework's at this moment, or 0 if it isn't
  // found.
  const entry = addEntry(call, {
    ...(id && { id }),
    personId,
    framework,
    version: ladders(call).frameworks.get(framework)?.version ?? 0,
    level: to,
    title,
    reason: kind,
    effective,
    ...(pay ?? NO_PAY),
    note: reason,
    newTitle,
  })
  return { change, entry: entry.id }
}

/**
 * Proposers see their own changes even without rights over the person.
 */
function seenChange(call: ChangeCall, id: string) {
  const change = call.records(GradeChanges).need(id)
  return change.by === call.me.id || gradeRights(call, change.personId).see ? change : refuseUnseen()
}

/** Owners also decide on what they proposed, as they could do it at once. */
const handsOf = (call: ChangeCall, { by, personId }: Change) => ({
  taken: call.me.role === 'owner' ? [] : [by],
  able: () => withRole(call, 'owner'),
  concerned: { id: personId, agrees: false },
})

/** What is approved is what was proposed: by now, their grade or pay may be another one. */
function obstacleTo(call: ChangeCall, change: Rec<Change>) {
  // Works the change out anew for the same day and compares. The answer is the text to refuse
  // with, or '' if nothing stands in the way.
  const { id, personId, kind, from, to, effective, before, pay } = change
  const name = everyone(call).nameOf(personId)
  const now = changesFrom(call, effective, { only: personId, deciding: id })(personId, { kind })
  const level = ladders(call).levels.get(to)
  // two levels may have become one
  const isNone = kind === 'promotion' && to === from
  // If the proposal was made at a gross of 50,000 and it is 52,000 by now, it is outdated. Having
  // no pay both then and now counts as equal.
  if (!now || !level || isNone || now.before.state.level !== from || now.before.pay?.gross !== before?.gross)
    return `${name}'s grade or pay has changed since this was proposed. Decline it, and have it proposed anew.`
  const { obstacle } = now.before
  if (obstacle) return `${name}: ${obstacle}.`
  // Only checks of level 'block' stop an approval; other findings let it pass.
  const illegal = pay && payChecks(level, pay).find(check => check.level === 'block')
  return illegal ? `${name}: ${illegal.text}` : ''
}

function close(call: ChangeCall, id: string, status: Exclude<Change['status'], 'pending'>, note = '') {
  const changes = call.records(GradeChanges)
  // Stays empty where no member is calling, so the record names nobody as decider.
  const decidedBy = call.caller.way === 'member' ? call.me.id : ''
  const decidedAt = call.now.toISOString()
  const { proposal } = changes.change(id, { status, decidedBy, decidedAt, note, quietUntil: '' })
  // Asked after this change was saved, so it no longer counts as pending itself. Of three changes
  // in a proposal, closing two leaves it open and the third shuts it.
  if (proposal && !changes.first({ proposal, status: 'pending' }))
    call.records(Proposals).change(proposal, { isOpen: false })
}

function tellProposers(call: ChangeCall, changes: Rec<Change>[], yes: boolean, note: string) {
  const { nameOf } = everyone(call)
  const verb = yes ? 'approved' : 'declined'
  const why = note && `: “${note}”`
  // One message for each proposer: three changes by the same person give one text with the number
  // 3 and a link to the list, a single one names the person and links to their profile.
  for (const by of new Set(changes.map(change => change.by))) {
    const theirs = changes.filter(change => change.by === by)
    const [one, ...others] = theirs
    if (!one) continue
    const what = others.length
      ? `the ${theirs.length} increments you proposed`
      : `${nameOf(one.personId)}'s ${CHANGE_KINDS[one.kind].toLowerCase()} from ${shortDate(one.effective)}`
    notify(call, {
      to: by,
      kind: 'decision',
      event: 'grades.decided',
      about: others.length ? '' : one.personId,
      text: `${call.me.name} ${verb} ${what}${why}`,
      link: others.length ? 'people.grades' : `people.profile?id=${one.personId}&part=grade`,
    })
  }
}

/*
 * Turns a worked-out change into a record, and either gives it at once or stores it as a proposal
 * and tells those who may decide. Building the record writes nothing, so a yearly round can build
 * many beforehand and send them through the same approval as a single promotion.
 */
import type { ChangeProposal } from '../../../model/grades/grade-change'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { whoMay } from '../../people'
import { personGrade } from '../history/person-grade'
import { needGradeRights } from '../rights'
import { orderLetters } from './change-letters'
import { giveAtOnce } from './decide'
import { plannedChange } from './draft'
import { type Change, GradeChanges, Proposals } from './grade-changes'
import { proposalText } from './proposal-text'
import type { WorkedOut } from './work-out'

/** Gives a promotion or an increment, or asks the People team for it. */
export function proposeChange(call: ChangeCall, personId: string, proposal: ChangeProposal) {
  const planned = plannedChange(call, personId, proposal)
  const { edit } = needGradeRights(call, personId, 'promote')
  // An entry other than the one the caller saw means that the plan rests on another grade or pay
  // than they had before them.
  if (proposal.seen && proposal.seen !== planned.before.entry)
    refuse(
      'Their grade or pay has changed since you opened this. Open it again to see how it is now.',
      'stale',
    )
  if (planned.why) refuse(`${planned.why}.`)
  const change = changeOf(call, { ...planned, title: proposal.title || planned.title }, proposal)
  if (edit) orderLetters(call, [giveAtOnce(call, change)])
  else sendForApproval(call, [change])
  return { status: edit ? ('approved' as const) : ('pending' as const), grade: personGrade(call, personId) }
}

/**
 * Every change starts as pending and without a proposal; the id is filled in when it is sent for
 * approval. Where no new level was found, `to` stays at the present one, and `newTitle` is empty
 * unless the title really differs.
 */
export function changeOf(
  call: ReadCall,
  { before, to, pay, title, inBand, inBandByRate }: WorkedOut,
  { kind, effective, reason }: Pick<ChangeProposal, 'kind' | 'effective' | 'reason'>,
): Change {
  const { person, state, jobTitle } = before
  return {
    personId: person.id,
    proposal: '',
    kind,
    framework: state.framework,
    from: state.level,
    to: to?.id ?? state.level,
    title,
    newTitle: title === jobTitle ? '' : title,
    effective,
    before: before.pay,
    pay,
    ...{ inBand, inBandByRate },
    reason,
    by: call.me.id,
    at: call.now.toISOString(),
    status: 'pending',
    decidedBy: '',
    note: '',
  }
}

/** What somebody proposes in one go is decided in one go; but for People admins, as none of them decides on themselves. */
export function sendForApproval(call: ChangeCall, changes: Change[]) {
  const admins = whoMay(call, 'grades.change.decide')
  // Of five people with two admins among them, three share one proposal and the two get one each.
  // In a shared one, an admin would be deciding on their own raise too.
  const together = changes.filter(({ personId }) => !admins.includes(personId))
  const apart = changes.filter(({ personId }) => admins.includes(personId))
  for (const group of [together, ...apart.map(change => [change])]) if (group.length) propose(call, group)

  function propose(call: ChangeCall, changes: Change[]) {
    const [first] = changes as [Change]
    // Set only for a single change. It also keeps that person out of the notification below, so an
    // admin isn't asked about themselves.
    const about = changes.length === 1 ? first.personId : ''
    const { by, at, effective } = first
    // Added before its changes, as each of them carries its id. Who, when and from which day come
    // from the first, since all in a group are built in the same call for the same day.
    const proposal = call.records(Proposals).add({ by, at, effective, about, isOpen: true })
    const added = changes.map(change => call.records(GradeChanges).add({ ...change, proposal: proposal.id }))
    notify(call, {
      to: admins.filter(id => id !== about),
      kind: 'review',
      event: 'grades.proposed',
      about,
      text: proposalText(call, proposal, added),
      link: 'projects.mywork',
    })
  }
}

/*
 * Makes a skill's proposal real: its acts become Confirmation records, and these are either
 * carried out at once, one after the other, or stored as cards that wait for a yes. What happens
 * goes two ways, as text into run.said and as events to whoever iterates, so nothing moves on
 * until the next event is pulled. Withdrawing goes the other way: it declines the waiting cards of
 * an earlier use in the same conversation.
 */
import type { VexoRunEvent } from '../../../model/assistant/streams'
import { randomText } from '../../kernel/ids'
import { noteDown } from '../../kernel/perform'
import type { Proposal, Skill } from '../../kernel/skill'
import { changes } from '../engine/changes'
import { type Use, WAITS } from '../engine/engine'
import { type Confirmation, Confirmations } from '../records'
import { approvalOf, modeOf, ONLY_ANSWERS } from '../standing'
import { kindOf, mustWait } from './approval'
import { takeCard } from './cards'
import { carryOut } from './carry-out'
import type { Run } from './run'

/** Makes the changes that a skill prepared, or has them wait for the person's yes: all of them when one must. */
export async function* propose(
  run: Run,
  use: Use,
  skill: Skill,
  proposal: Proposal & Pick<Confirmation, 'after'>,
): AsyncGenerator<VexoRunEvent> {
  const { call } = run
  const tell = (text: string, failed?: true) =>
    run.said.push({ who: 'skill', use: use.id, text, ...(failed && { failed }) })
  if (proposal.text) tell(proposal.text)
  // Any mode but 'act' ends here, before a record exists. The failed step bears the id of the use,
  // so it closes the step that was begun for it.
  if (modeOf(call) !== 'act') {
    tell(ONLY_ANSWERS, true)
    const step = { id: use.id, label: skill.title, kind: 'read', state: 'fail' } as const
    return yield { t: 'step', ...step, detail: ONLY_ANSWERS }
  }

  const prepared = changesOf(run, use, skill, proposal)
  // whatever a question may reach changes nothing by itself
  const auto = changes(call, skill) && !run.isGuessed && !use.isGuess ? approvalOf(call).auto : 'ask'
  // One letter read earlier in the run makes the later changes unsure too, not just those of the
  // use that read it.
  const allowed = { auto, isUnsure: run.hasReadWritten || run.engine.mayMisread }
  // One act that must wait holds back the whole proposal: an edit with a delete gives two cards,
  // though the edit alone would have run.
  if (!proposal.acts.some(act => mustWait(call, act, allowed))) {
    for (const change of prepared) yield* carryOut(run, change, { confirmed: false })
    return
  }
  for (const change of prepared) {
    // WAITS has to stay at the very end, because isOnCard recognises a waiting change by how its
    // text ends.
    tell(`${change.title}: ${WAITS}`)
    yield* putOnCard(run, change)
  }
}

/** Takes away what a use had put on cards, or only one of them; answers whether there was something. */
export function* withdrawCards(
  { call, thread }: Run,
  use: string,
  only?: string,
): Generator<VexoRunEvent, boolean> {
  let isWithdrawn = false
  for (const card of call.records(Confirmations).find({ thread, state: 'waiting' }))
    if (card.use === use && (!only || card.id === only) && takeCard(call, card.id, 'declined')) {
      // Told only where takeCard succeeded, so a card that was taken meanwhile isn't reported as
      // declined.
      yield { t: 'confirmed', id: card.id, declined: true }
      isWithdrawn = true
    }
  return isWithdrawn
}

/** The first takes the place of the step that prepared them. */
const changesOf = (
  { call, thread }: Run,
  use: Use,
  { module }: Skill,
  { acts, why = '', after }: Proposal & Pick<Confirmation, 'after'>,
) =>
  acts.map((act, place): Confirmation & { id: string } => ({
    id: place ? randomText() : use.id,
    ...{ personId: call.me.id, thread, at: call.now.toISOString(), state: 'waiting', use: use.id, module },
    ...{ group: acts.length > 1 ? use.id : '', step: use.step, why, kind: kindOf(call, act) },
    ...{ fn: act.fn, args: act.args, title: act.title, details: act.details, show: act.show, undo: act.undo },
    ...(act.seen && { seen: act.seen }),
    ...(act.next && { next: act.next }),
    ...(act.takesBack && { takesBack: act.takesBack }),
    ...(after && { after }),
  }))

async function* putOnCard(
  { call }: Run,
  change: Confirmation & { id: string },
): AsyncGenerator<VexoRunEvent> {
  // Stored before either event goes out: a yes to the card needs a record to find.
  noteDown(call, 'vexo', noting => noting.records(Confirmations).add(change))
  const { id, group, fn, title, why, kind, details, step } = change
  yield { t: 'step', id, label: title, state: 'wait', kind, action: fn, args: details, ...(step && { step }) }
  yield { t: 'confirm', id, group, action: fn, title, why, kind, args: details }
}

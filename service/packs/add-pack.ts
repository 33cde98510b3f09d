/*
 * Puts a pack's filings, sales stages and joining journey into the company's data, and takes them
 * out again. The record under PackChoices links the two directions: addPack stores there the
 * journey and the rules that it switched on, and removePack works from what it finds there. A rule
 * that two packs share stays switched on when the first one goes, because handOver moves it to the
 * record of the other.
 */
import { packOrigin } from '../../model/compliance/suggestion'
import type { PackApplyResult, PackRemoveResult } from '../../model/packs/methods'
import { forgetSwitch, suggest, switchOn, takeBack } from '../compliance'
import { deleteUnused, journeyThere, makeJourney } from '../journeys'
import type { ChangeCall } from '../kernel/call'
import { sellAs } from '../leads'
import { rulesIn, suggestionsOf } from './filings'
import { joiningSteps } from './joining'
import type { Pack } from './library/pack'
import { PACKS } from './library/packs'
import { chosenPacks, PackChoices } from './pack-choices'

/** Fills in what the company lacks of it; what it has or set itself stays as it is. */
export function addPack(call: ChangeCall, pack: Pack): PackApplyResult {
  // Read before the record is written further down, so that the choice reflects the company as it
  // was before this call.
  const chosen = chosenPacks(call)
  const added = suggest(call, suggestionsOf(pack))
  const switched = switchOn(call, rulesIn(pack))
  // Sales of the packs that weren't chosen so far. When a pack is added for the first time, its
  // own sales are among them.
  const former = PACKS.filter(({ id }) => !chosen.includes(id)).map(({ sales }) => sales)
  const sales = sellAs(call, pack.sales, former)
  const before = call.records(PackChoices).get(pack.id)
  const name = `Joining · ${pack.name}`
  const there = journeyThere(call, { id: before?.journey, name })
  // Steps are built only when no journey was found by its stored id or its name. A found journey
  // keeps its own steps, and the result then has no journey entry.
  const steps = there ? [] : joiningSteps(pack)
  const journey = there ?? makeJourney(call, name, steps)
  // Rules from an earlier add are kept, or removePack would no longer know to switch them off.
  // With A stored and B switched on now, the record holds A and B.
  const rules = [...(before?.rules ?? []), ...switched]
  // The order of the spread matters. An earlier record overrides by and at, so a second add keeps
  // who chose the pack first and when, while journey and rules come last and are always renewed.
  call
    .records(PackChoices)
    .put({ id: pack.id, by: call.me.id, at: call.now.toISOString(), ...before, journey, rules })
  return {
    compliance: { added, switchedOn: switched.length },
    sales,
    ...(!there && { journey: { steps: steps.length } }),
  }
}

/** What somebody approved, used or changed stays. */
export function removePack(call: ChangeCall, pack: Pack): PackRemoveResult {
  // The record is needed for its journey and rules, so it is read before it is removed. One
  // without rules counts as having an empty list.
  const { journey, rules = [] } = call.records(PackChoices).need(pack.id)
  // Has to come before the chosen packs are read. Otherwise this pack would be among the others
  // and could be picked as heir of its own rules.
  call.records(PackChoices).remove(pack.id)
  const chosen = chosenPacks(call)
  const others = PACKS.filter(({ id }) => chosen.includes(id))
  // Suggestions are found by the origin that asSuggestion gave them, and those of the remaining
  // packs are passed along. The filter for switchedOff does the work as well as the counting: a
  // rule with an heir is handed over and not counted, and forgetSwitch runs only for the rest.
  // With rules A and B, where another pack needs A, only B can count, so the result is at most 1.
  return {
    suggestions: takeBack(call, packOrigin(pack.name), others.flatMap(suggestionsOf)),
    switchedOff: rules.filter(rule => !handOver(call, rule, others) && forgetSwitch(call, rule)).length,
    journey: deleteUnused(call, journey),
  }
}

/** Another pack that the company has may need it as well. */
function handOver(call: ChangeCall, rule: string, others: Pack[]) {
  // The first match in the order of PACKS inherits, and no other. If that pack is removed later,
  // the rule can be handed on again in the same way.
  const heir = others.find(pack => rulesIn(pack).some(one => one === rule))
  if (!heir) return false
  const { rules = [] } = call.records(PackChoices).need(heir.id)
  call.records(PackChoices).change(heir.id, { rules: [...rules, rule] })
  return true
}

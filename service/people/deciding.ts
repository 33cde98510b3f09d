import { joinNames } from '../../model/names'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import type { Stored } from '../kernel/store/kind'
import { everyone } from './everyone'

/** Nobody but an owner decides on themselves, also where their role lets them decide on everybody else. */
export function checkIsNotOneself(call: ReadCall, person: string) {
  if (person === call.me.id && call.me.role !== 'owner')
    refuse("You can't decide this for yourself. Ask an owner or another People admin.", 'forbidden')
}

/** What is decided is what was seen: by now, a request on an old screen or in a message may ask for something else. */
export function checkIsAsSeen({ rev }: Stored, seen: number | undefined) {
  if (rev !== seen)
    refuse('This has changed since you saw it. Open it again to see how it is now, then decide.', 'stale')
}

export interface Step {
  /** who took the steps before this one */
  taken: (string | null | undefined)[]
  /** everybody who may take this one */
  able(): string[]
  /** whom it concerns, and whether they asked for it or agreed to it themselves */
  concerned: { id: string; agrees: boolean }
}

/**
 * Money moves through the hands of several people: whoever took one step doesn't take the next. Where the company has
 * nobody else, the one it concerns must agree, and the step is marked as taken alone.
 */
export function checkSeparateHands(call: ReadCall, step: Step): { alone: boolean } {
  const others = waitsForOthers(call, step)
  if (others) refuse(`You had a hand in this already. ${others}`, 'forbidden')
  return { alone: step.taken.includes(call.me.id) }
}

/** Who takes the next step, in a sentence; empty where the caller can. */
export function waitsForOthers(call: ReadCall, { taken, able, concerned }: Step) {
  if (!taken.includes(call.me.id)) return ''
  const { nameOf, byId } = everyone(call)
  const others = able().filter(id => !taken.includes(id))
  if (others.length) return `It waits for ${joinNames(others.slice(0, 3).map(nameOf), 'or')}.`
  if (concerned.agrees) return ''
  const { name = '', signIn } = byId.get(concerned.id) ?? {}
  return signIn
    ? `Nobody else can decide it, so ${name} has to agree first, on their own profile.`
    : `Nobody else can decide it, so ${name} has to agree first. Switch their sign-in on for that, in Roles and access.`
}

import { joinNames } from '../../model/names'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import type { Stored } from '../kernel/store/kind'
import { everyone } from './everyone'

/** What a decision is held against. What a sort of decision has no rule for is left out. */
interface Decision {
  /** nobody has answered it yet, or taken it back */
  waits: boolean
  /** who answered it, where its `decidedBy` doesn't say so */
  decidedBy?: string | undefined
  /** the `rev` that was on the screen; none is refused as well */
  seen?: number | undefined
  /** those who decide it, where the right to the method doesn't say it all */
  able?: readonly string[]
  /** whom it is about */
  about?: string
  /** whose hands it goes through */
  hands?: Step
  /** how callers know the refusal of a second answer, where that isn't `stale` */
  code?: string
}

/**
 * The one guard of all decisions: it refuses whoever may not decide, or decides on something else than what waits. Answers
 * who decided and when, and whether they did so with nobody beside them, for the record to keep.
 */
export function checkDecision(
  call: ReadCall,
  record: Stored & { decidedBy?: string },
  { waits, decidedBy = record.decidedBy, able, about, hands, code = 'stale', ...screen }: Decision,
) {
  // first, as strangers don't learn either what became of it
  if (able && !able.includes(call.me.id))
    refuse(`You can't decide this. Ask ${firstNames(call, able)}.`, 'forbidden')
  checkStillWaits(call, { waits, decidedBy, code })
  if ('seen' in screen) checkIsAsSeen(record, screen.seen)
  if (about) checkIsNotOneself(call, about)
  const { alone } = hands ? checkSeparateHands(call, hands) : { alone: false }
  return { by: call.me.id, at: call.now.toISOString(), alone }
}

/** Refuses what somebody answered or took back meanwhile, for steps that are no decision themselves. */
export function checkStillWaits(
  call: ReadCall,
  { waits, decidedBy, code = 'stale' }: Pick<Decision, 'waits' | 'decidedBy' | 'code'>,
) {
  if (!waits) refuse(whyClosed(call, decidedBy), code)
}

function whyClosed(call: ReadCall, decidedBy = '') {
  if (!decidedBy) return "This isn't waiting for an answer. Open it again to see how it stands."
  const who = decidedBy === call.me.id ? 'You have' : `${everyone(call).nameOf(decidedBy)} has`
  return `${who} decided this already, so there is nothing left to do.`
}

/** Nobody but an owner decides on themselves, also where their role lets them decide on everybody else. */
export function checkIsNotOneself(call: ReadCall, person: string) {
  if (person === call.me.id && call.me.role !== 'owner')
    refuse("You can't decide this for yourself. Ask an owner or another People admin.", 'forbidden')
}

/** What is decided is what was seen: by now, a request on an old screen or in a message may ask for something else. */
export function checkIsAsSeen({ rev }: Pick<Stored, 'rev'>, seen: number | undefined, code = 'stale') {
  if (rev !== seen)
    refuse('This has changed since you saw it. Open it again to see how it is now, then decide.', code)
}

export interface Step {
  /** who took the steps before this one */
  taken: (string | null | undefined)[]
  /** everybody who may take this one */
  able(): readonly string[]
  /** whom it concerns, and whether they asked for it or agreed to it themselves */
  concerned: { id: string; agrees: boolean }
}

/**
 * Money moves through the hands of several people: whoever took one step doesn't take the next. Where the company has
 * nobody else, the one it concerns must agree, and the step is marked as taken alone.
 */
function checkSeparateHands(call: ReadCall, step: Step): { alone: boolean } {
  const others = waitsForOthers(call, step)
  if (others) refuse(`You had a hand in this already. ${others}`, 'forbidden')
  return { alone: step.taken.includes(call.me.id) }
}

/** Who takes the next step, in a sentence; empty where the caller can. */
export function waitsForOthers(call: ReadCall, { taken, able, concerned }: Step) {
  if (!taken.includes(call.me.id)) return ''
  const others = able().filter(id => !taken.includes(id))
  if (others.length) return `It waits for ${firstNames(call, others)}.`
  if (concerned.agrees) return ''
  const { name = '', signIn } = everyone(call).byId.get(concerned.id) ?? {}
  return signIn
    ? `Nobody else can decide it, so ${name} has to agree first, on their own profile.`
    : `Nobody else can decide it, so ${name} has to agree first. Switch their sign-in on for that, in Roles and access.`
}

/** Three are enough to ask. */
const firstNames = (call: ReadCall, people: readonly string[]) =>
  joinNames(people.slice(0, 3).map(everyone(call).nameOf), 'or')

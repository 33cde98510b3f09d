/*
 * Ends somebody's sessions in all companies open to them, apart from the one they ask from. The
 * companies of this cell come first, then the other cells are asked to do the same for the
 * address.
 */
import { z } from 'zod'
import { askCells, cellQuestion } from '../kernel/cells'
import type { OuterCall } from '../kernel/outer-call'
import { refuseAway } from '../kernel/refusal'
import { signOutOthers } from '../people'
import { callerOf } from './caller-of'
import { companiesOpenTo } from './memberships'

/** In all their companies: from any that stays open, one comes back into the others. */
export async function signOutElsewhere(call: OuterCall) {
  const { person, session } = callerOf(call)
  signOutHere(call, person.email, session)
  if ((await askCells(call, signOuts, { email: person.email })).isAway) refuseAway()
}

export const signOuts = cellQuestion({
  name: 'sign out',
  takes: z.object({ email: z.string() }),
  answer: (call, { email }) => signOutHere(call, email),
})

/**
 * Without `spared`, as when another cell asks, no session is left.
 */
function signOutHere(call: OuterCall, email: string, spared?: string) {
  for (const { number, member } of companiesOpenTo(call, email))
    call.enter(number, inside => signOutOthers(inside, member.id, spared))
}

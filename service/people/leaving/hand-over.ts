import { sumOf } from '../../../model/numbers'
import { isOnStaff } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkMayDecideOn } from '../access/standing'
import { People } from '../people'

/** Work in a person's name that somebody else must take over, as each module counts it. */
export const handOvers = (call: ReadCall) => call.modules.list.flatMap(module => module.handOvers ?? [])

export const leftWith = (call: ReadCall, person: string, key: string) =>
  sumOf(
    handOvers(call).filter(handOver => handOver.key === key),
    ({ count }) => count(call, person),
  )

/** Gives one person all of a kind that somebody who leaves still has. */
export function passOn(call: ChangeCall, from: string, key: string, to: string) {
  const people = call.records(People)
  checkMayDecideOn(call, people.need(from))
  if (to === from || !isOnStaff(people.need(to))) refuse('Choose somebody who stays.')
  const pass = handOvers(call).find(handOver => handOver.key === key)?.pass
  if (!pass) return refuse('Give these to others where they are.')
  pass(call, from, to)
}

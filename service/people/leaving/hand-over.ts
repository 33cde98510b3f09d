import { sumOf } from '../../../model/numbers'
import { isOnStaff } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkMayDecideOn } from '../access/standing'
import { everyone } from '../everyone'
import { People } from '../people'

/** Work in a person's name that somebody else must take over, as each module counts it. */
export const handOvers = (call: ReadCall) => call.modules.list.flatMap(module => module.handOvers ?? [])

export const leftWith = (call: ReadCall, person: string, key: string) =>
  sumOf(
    handOvers(call).filter(handOver => handOver.key === key),
    ({ count }) => count(call, person),
  )

/** Everybody who stays and can do what it asks. */
export function takersOf(call: ReadCall, from: string, key: string): string[] {
  const able = handOvers(call)
    .find(handOver => handOver.key === key)
    ?.takers?.(call)
  const among = able && new Set(able)
  return everyone(call).list.flatMap(person =>
    person.id !== from && isOnStaff(person) && (!among || among.has(person.id)) ? person.id : [],
  )
}

/** Gives one person all of a kind that somebody who leaves still has. */
export function passOn(call: ChangeCall, from: string, key: string, to: string) {
  const people = call.records(People)
  checkMayDecideOn(call, people.need(from))
  if (to === from || !isOnStaff(people.need(to))) refuse('Choose somebody who stays.')
  if (!takersOf(call, from, key).includes(to))
    refuse(`${everyone(call).nameOf(to)} has no access to these. Choose somebody else.`)
  const pass = handOvers(call).find(handOver => handOver.key === key)?.pass
  if (!pass) return refuse('Give these to others where they are.')
  pass(call, from, to)
}

import { sumOf } from '../../../model/numbers'
import { isOnStaff, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { checkMayDecideOn } from '../access/standing'
import { everyone, managersOf } from '../everyone'
import { companyOwners } from '../owners'
import { People } from '../people'

/** Work in a person's name that somebody else must take over, as each module counts it. */
export const handOvers = (call: ReadCall) => call.modules.list.flatMap(module => module.handOvers ?? [])

export const leftWith = (call: ReadCall, person: string, key: string) =>
  sumOf(
    handOvers(call).filter(handOver => handOver.key === key),
    ({ count }) => count(call, person),
  )

/** What is still open with somebody, as the checklist calls it. */
export const openWith = (call: ReadCall, person: string) =>
  handOvers(call).flatMap(({ label, count }) => {
    const open = count(call, person)
    return open ? `${label} (${open})` : []
  })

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

/**
 * Whoever deletes their account hands on nothing any more. What they still have goes to the next above them who can take
 * it, or to an owner; what is given out one by one is nobody's again. Their team has a rule of its own.
 */
export function passOnWork(call: ChangeCall, { id: from }: Rec<Person>) {
  const { byId } = everyone(call)
  const above = new Set(managersOf(byId.get(from)))
  // grows while it is walked; a circle ends where it began
  for (const id of above) for (const next of managersOf(byId.get(id))) above.add(next)
  for (const { key, count, pass, release } of handOvers(call)) {
    if (key === 'team' || !count(call, from)) continue
    release?.(call, from)
    const able = new Set(takersOf(call, from, key))
    const to = [...above, ...companyOwners(call)].find(id => able.has(id) && byId.get(id)?.signIn)
    if (to) pass?.(call, from, to)
  }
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

import type { ReadCall } from '../kernel/call'

/** Work in a person's name that somebody else must take over, as each module counts it. */
export const handOvers = (call: ReadCall) => call.modules.list.flatMap(module => module.handOvers ?? [])

export const leftWith = (call: ReadCall, person: string, key: string) =>
  handOvers(call)
    .filter(handOver => handOver.key === key)
    .reduce((sum, { count }) => sum + count(call, person), 0)

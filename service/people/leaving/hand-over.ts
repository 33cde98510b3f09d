import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'

/** Work in a person's name that somebody else must take over, as each module counts it. */
export const handOvers = (call: ReadCall) => call.modules.list.flatMap(module => module.handOvers ?? [])

export const leftWith = (call: ReadCall, person: string, key: string) =>
  sumOf(
    handOvers(call).filter(handOver => handOver.key === key),
    ({ count }) => count(call, person),
  )

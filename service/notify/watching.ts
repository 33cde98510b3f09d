/*
 * Keeps one record for each pair of follower and followed, where the followed may also be
 * EVERYONE. Rights are checked again when watches are read, not only when they are saved, so a
 * stored record alone doesn't prove that it counts. Changes go through saveWatches, which replaces
 * the whole list of whoever calls.
 */
import { EVERYONE } from '../../model/notify/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { actsAs } from '../kernel/rights'
import { kind } from '../kernel/store/kind'

/** Who follows whose first weeks. */
export const Watches = kind<{ by: string; person: string }>('watch', {
  area: null,
  download: false,
  columns: ['by', 'person'],
  indexes: [['by'], ['person']],
  about: 'person',
})

/** To whom a step of a joiner is told, as a notice of the kind `progress`. */
export function watchersOf(call: ReadCall, joiner: string) {
  const watches = call.records(Watches).find({ person: { in: [joiner, EVERYONE] } })
  // A watch on everyone counts only while its owner acts as admin; one on the joiner alone isn't
  // checked again here.
  return watches.filter(watch => watch.person === joiner || mayWatchAll(call, watch.by)).map(({ by }) => by)
}

export function watchingOf(call: ReadCall) {
  const people = call.modules.list.flatMap(module => module.joiners?.(call) ?? [])
  const mayWatch = (id: string) =>
    id === EVERYONE ? mayWatchAll(call, call.me.id) : people.some(({ pid }) => pid === id)
  return {
    people,
    mayWatch,
    canWatch: people.length > 0 || (mayWatchAll(call, call.me.id) && hasJoiners(call)),
    watch: call
      .records(Watches)
      .find({ by: call.me.id })
      .map(({ person }) => person)
      .filter(mayWatch),
  }
}

/**
 * Stopping needs no right. When adding, somebody already followed may stand in the list twice,
 * which the Set in saveWatches evens out.
 */
export function watch(call: ChangeCall, person: string, on: boolean) {
  const { watch, mayWatch } = watchingOf(call)
  if (on && !mayWatch(person)) refuse("You can't follow this person's progress.", 'forbidden')
  saveWatches(call, on ? [...watch, person] : watch.filter(other => other !== person))
}

/** Follows exactly these people; whom somebody may no longer follow is left out. */
export function saveWatches(call: ChangeCall, wanted: string[]) {
  const { mayWatch } = watchingOf(call)
  const by = call.me.id
  const watches = call.records(Watches)
  // All records of the caller go first, then the allowed ones are written anew: wanted [a, a, b]
  // without a right to b leaves one record, for a.
  for (const { id } of watches.find({ by })) watches.remove(id)
  for (const person of new Set(wanted.filter(mayWatch))) watches.add({ by, person })
}

/**
 * Looks only whether a module can name joiners, not whether there are some now.
 */
const hasJoiners = (call: ReadCall) => call.modules.list.some(module => module.joiners)

function mayWatchAll(call: ReadCall, person: string) {
  const member = call.member(person)
  return Boolean(member && actsAs(member, 'admin'))
}

import type { ChangeCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'

/** Somebody opened a part of a person's locked file. */
interface Disclosure {
  person: string
  /** those in a file that tells it of many; `person` is empty then */
  people?: string[]
  /** the field or picture */
  what: string
  reason: string
  viewer: string
  at: string
}

export const Disclosures = kind<Disclosure>('disclosure', {
  area: null,
  columns: ['person'],
  indexes: [['person']],
  about: 'person',
  outlives: true,
})

export function logDisclosure(call: ChangeCall, person: string, what: string, reason: string) {
  log(call, { person, what, reason })
}

/** Of a file with thousands, one for all of them. */
export function logFileDisclosure(call: ChangeCall, people: string[], what: string, reason: string) {
  if (people.length) log(call, { person: '', people, what, reason })
}

function log(call: ChangeCall, disclosed: Omit<Disclosure, 'viewer' | 'at'>) {
  const { actor, now } = call
  call.records(Disclosures).add({ ...disclosed, viewer: actor?.id ?? '', at: now.toISOString() })
}

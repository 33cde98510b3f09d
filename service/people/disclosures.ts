import type { ChangeCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'

/** Somebody opened a part of a person's locked file. */
interface Disclosure {
  person: string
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
  const { actor, now } = call
  call.records(Disclosures).add({ person, what, reason, viewer: actor?.id ?? '', at: now.toISOString() })
}

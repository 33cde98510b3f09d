/*
 * Keeps account of who opened which part of a locked file, when and why, and lists it for one
 * person. Entries come in two shapes, for one person or for many at once, and both are written
 * through the same function, which adds viewer and time itself. Reading has to look for both
 * shapes.
 */
import type { Page, PageAsked } from '../../model/page'
import type { DisclosureEntry } from '../../model/people/methods'
import { IDENTITY_FIELDS } from '../../model/people/profile-fields'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { seenWith } from '../kernel/rights'
import { kind } from '../kernel/store/kind'
import { everyone } from './everyone'

/** Somebody opened a part of a person's locked file. */
interface Disclosure {
  person: string
  /** those in a file that tells it of many; `person` is empty then */
  people?: string[]
  /** the field or picture */
  what: string
  reason: string
  /**
   * Empty when the call has no actor.
   */
  viewer: string
  /**
   * As ISO text in UTC, so that sorting the text sorts by time.
   */
  at: string
}

export const Disclosures = kind<Disclosure>('disclosure', {
  area: null,
  seenBy: seenWith({ area: 'people', role: 'admin' }),
  columns: ['person', 'at'],
  indexes: [['person', 'at']],
  lists: ['people'],
  about: 'person',
  outlives: true,
})

export function logDisclosure(call: ChangeCall, person: string, what: string, reason: string) {
  log(call, { person, what, reason })
}

/** Of a file with thousands, one for all of them. */
export function logFileDisclosure(call: ChangeCall, people: string[], what: string, reason: string) {
  // A file that tells of nobody leaves no entry.
  if (people.length) log(call, { person: '', people, what, reason })
}

function log(call: ChangeCall, disclosed: Omit<Disclosure, 'viewer' | 'at'>) {
  const { actor, now } = call
  call.records(Disclosures).add({ ...disclosed, viewer: actor?.id ?? '', at: now.toISOString() })
}

export function listDisclosures(call: ReadCall, person: string, asked: PageAsked): Page<DisclosureEntry> {
  // Entries for many have an empty person, so without the second condition they would be missing
  // from everybody's list.
  const where = { any: [{ person }, { people: { has: person } }] }
  const { items, next } = call.seen(Disclosures).page({ where, by: 'at', down: true, ...asked })
  const { nameOf } = everyone(call)
  return {
    items: items.map(({ id, viewer, what, reason, at }) => ({
      ...{ id, viewer: nameOf(viewer), what: LABELS.get(what) ?? what, reason, at },
    })),
    next,
  }
}

/**
 * The key is what is stored, so a changed label shows on old entries too; a key without a label is
 * shown as it is.
 */
const LABELS = new Map<string, string>([
  ...IDENTITY_FIELDS.map(({ key, label }) => [key, label] as const),
  ['nidFront', 'NID photo, front'],
  ['nidBack', 'NID photo, back'],
])

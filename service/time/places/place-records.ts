import type { PlaceKind, PlaceRequest } from '../../../model/time/places'
import type { Spot } from '../../../model/time/where'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { ledByMe } from '../leave/approvers'
import { seenTime } from '../rights'
import { timeSettings } from '../settings'

/** Where somebody lives or works, as they set it. */
export interface PersonPlace extends Spot {
  personId: string
  kind: PlaceKind
  /** what the area is called */
  place: string
  /** metres it may be off, where the person stood there */
  acc?: number | undefined
  src: 'here' | 'map'
}

export const PersonPlaces = kind<PersonPlace>('person_place', {
  area: 'time',
  seenBy: seenTime,
  personal: ['lat', 'lng', 'place'],
  columns: ['personId', 'kind'],
  indexes: [['personId', 'kind'], ['kind']],
  about: 'personId',
})

/** Somebody's wish to move one of their places. */
export interface PlaceWish extends PersonPlace {
  from: (Spot & { place: string }) | null
  reason: string
  status: PlaceRequest['status']
  askedAt: string
  decidedBy: string
  note: string
  /** until then an approval can be undone: the old place counts, and whoever asked still sees a waiting request */
  quietUntil?: string
}

/** The people whose changes of place the caller answers: `placeApproversOf` in `change-place.ts` from the other side. */
export function placesToDecide(call: ReadCall) {
  if (call.me.role === 'owner') return { not: call.me.id }
  return { in: timeSettings(call).homeApprovers === 'managers' ? ledByMe(call, 'time.home.decide') : [] }
}

const seenWishes = (call: ReadCall): Where<PlaceWish> => ({
  any: [{ personId: call.me.id }, { personId: placesToDecide(call) }],
})

export const PlaceWishes = kind<PlaceWish>('place_change', {
  area: 'time',
  seenBy: seenWishes,
  personal: ['lat', 'lng', 'place', 'from', 'reason', 'note'],
  history: true,
  columns: ['personId', 'kind', 'status', 'askedAt'],
  indexes: [
    ['personId', 'kind', 'askedAt'],
    ['status', 'personId'],
  ],
  about: 'personId',
})

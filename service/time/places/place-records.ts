import type { PlaceKind, PlaceRequest } from '../../../model/time/places'
import type { Spot } from '../../../model/time/where'
import { kind } from '../../kernel/store/kind'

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

export const PlaceWishes = kind<PlaceWish>('place_change', {
  area: 'time',
  personal: ['lat', 'lng', 'place', 'from', 'reason', 'note'],
  history: true,
  columns: ['personId', 'kind', 'status', 'askedAt'],
  indexes: [
    ['personId', 'kind', 'askedAt'],
    ['status', 'personId'],
  ],
  about: 'personId',
})

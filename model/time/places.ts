import type { LocationFix, Spot } from './where'

export type PlaceKind = 'home' | 'office'

export interface Place extends Spot {
  /** what the spot is called */
  place?: string | undefined
}

export interface PlaceRequest {
  id: string
  status: 'waiting' | 'approved' | 'declined' | 'withdrawn'
}

/** Somebody's own places, and what the company wants of them. */
export interface HomePlaces {
  home: Place | null
  office: Place | null
  /** the latest change asked for, of the home and of the office */
  request: PlaceRequest | null
  officeRequest: PlaceRequest | null
  /** still to be set before the first check-in */
  required: PlaceKind[]
  /** those that count only once somebody has approved them, as they stand now */
  needApproval: PlaceKind[]
  approvers: 'owners' | 'managers'
}

/** A change of place that waits for the viewer's answer. */
export interface PlaceChange extends Place {
  id: string
  name: string
  kind: PlaceKind
  acc?: number | undefined
  /** taken where the person stood, or put on the map */
  src: 'here' | 'map'
  reason: string
  /** metres from the old place */
  movedM: number | null
  from: Place | null
}

export interface PlaceResult extends Spot {
  label: string
  sub: string
}

export interface PlaceMethods {
  'time.home.get'(): HomePlaces
  /** says whether it counts at once, as `needApproval` told, or waits for an answer */
  'time.home.set'(
    spot: Spot | LocationFix,
    reason: string,
    kind: PlaceKind,
    source: 'here' | 'map',
  ): { set: boolean }
  'time.home.withdraw'(id: string): void
  /** with `undo`, nothing comes of an approval before these seconds have passed */
  'time.home.decide'(
    id: string,
    verdict: 'approve' | 'decline',
    reason: string,
    options?: { undo?: boolean },
  ): { undoSeconds: number }
  'time.home.undo'(id: string): void
  'time.place.search'(text: string, near: Spot | null): { results: PlaceResult[] }
}

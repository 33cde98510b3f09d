import type { HomePlaces, PlaceKind } from '../../../model/time/places'
import type { ReadCall } from '../../kernel/call'
import { isQuiet } from '../../people'
import { timeSettings } from '../settings'
import { PersonPlaces, PlaceWishes } from './place-records'

/** The caller's places, and what the company wants of them. */
export function ownPlaces(call: ReadCall): HomePlaces {
  const { requirePlaces, homeApprovers } = timeSettings(call)
  return {
    home: placeView(call, 'home'),
    office: placeView(call, 'office'),
    request: latestWish(call, 'home'),
    officeRequest: latestWish(call, 'office'),
    required: requirePlaces,
    isOwner: call.me.role === 'owner',
    approvers: homeApprovers,
  }
}

export const placeOf = (call: ReadCall, personId: string, kind: PlaceKind) =>
  call.records(PersonPlaces).first({ personId, kind })

/** Places the company wants set before the first check-in, and that this person hasn't. */
export const missingPlaces = (call: ReadCall, personId: string) =>
  timeSettings(call).requirePlaces.filter(kind => !placeOf(call, personId, kind))

function placeView(call: ReadCall, kind: PlaceKind) {
  const found = placeOf(call, call.me.id, kind)
  return found ? { lat: found.lat, lng: found.lng, place: found.place } : null
}

function latestWish(call: ReadCall, kind: PlaceKind) {
  const wish = call.records(PlaceWishes).first({ personId: call.me.id, kind }, { by: 'askedAt', down: true })
  return wish ? { id: wish.id, status: isQuiet(call, wish) ? 'waiting' : wish.status } : null
}

import type { HomePlaces, PlaceKind } from '../../../model/time/places'
import type { ReadCall } from '../../kernel/call'
import { isQuiet } from '../../people'
import { timeSettings } from '../settings'
import { PersonPlaces, PlaceWishes } from './place-records'

/** The caller's places, and what the company wants of them. */
export function ownPlaces(call: ReadCall): HomePlaces {
  const { homeApprovers } = timeSettings(call)
  return {
    home: placeView(call, 'home'),
    office: placeView(call, 'office'),
    request: latestWish(call, 'home'),
    officeRequest: latestWish(call, 'office'),
    required: missingPlaces(call, call.me.id),
    needApproval: (['home', 'office'] as const).filter(kind => needsApproval(call, kind)),
    approvers: homeApprovers,
  }
}

export const placeOf = (call: ReadCall, personId: string, kind: PlaceKind) =>
  call.records(PersonPlaces).first({ personId, kind })

/**
 * A first place counts at once, so that people can begin. Where the company has offices of its own, another one is for
 * somebody else to confirm, as is every later change.
 */
export const needsApproval = (call: ReadCall, kind: PlaceKind) =>
  call.me.role !== 'owner' &&
  Boolean(placeOf(call, call.me.id, kind) || (kind === 'office' && timeSettings(call).offices.length))

/** Places the company wants set before the first check-in, and that this person hasn't; one that waits keeps nobody out. */
export const missingPlaces = (call: ReadCall, personId: string) =>
  timeSettings(call).requirePlaces.filter(
    kind =>
      !placeOf(call, personId, kind) &&
      !call.records(PlaceWishes).first({ personId, kind, status: { in: ['waiting', 'approved'] } }),
  )

function placeView(call: ReadCall, kind: PlaceKind) {
  const found = placeOf(call, call.me.id, kind)
  return found ? { lat: found.lat, lng: found.lng, place: found.place } : null
}

function latestWish(call: ReadCall, kind: PlaceKind) {
  const wish = call.records(PlaceWishes).first({ personId: call.me.id, kind }, { by: 'askedAt', down: true })
  return wish ? { id: wish.id, status: isQuiet(call, wish) ? 'waiting' : wish.status } : null
}

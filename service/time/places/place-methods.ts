/*
 * Ties the names of the place and location calls to the functions that answer them, with the role
 * each needs and the arguments it takes. Arguments reach `run` in the order of `takes`, so the two
 * must be kept in step. Seeing where others checked in asks for a manager, while the calls about
 * homes and offices are open to members.
 */
import { z } from 'zod'
import type { LocationMethods } from '../../../model/time/locations'
import type { PlaceMethods } from '../../../model/time/places'
import { as, DAY, day, id, orNull, PAGE, text, UNDO } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { decidePlace, setPlace, undoPlace, withdrawPlace } from './change-place'
import { findPlaces } from './find-places'
import { locationLog } from './location-log'
import { locationSummary, whereToday } from './location-summary'
import { ownPlaces } from './own-places'
import { FIX, SPOT } from './position'

const area = 'time'
/**
 * Shorter searches, such as "ba", get an empty list and never reach the geocoder.
 */
const SHORTEST_SEARCH = 3

export const placeMethods: MethodsOf<PlaceMethods & LocationMethods> = {
  'time.locations': read({
    title: 'See where people checked in',
    may: { area, role: 'manager' },
    takes: [day('from'), day('to'), text('person', 80)],
    run: locationSummary,
  }),
  'time.locations.log': read({
    title: 'See when and where people checked in, day by day',
    may: { area, role: 'manager' },
    takes: [as('query', z.object({ from: DAY, to: DAY, person: z.string().max(80), ...PAGE }))],
    run: locationLog,
  }),
  'time.locations.today': read({
    title: 'See where people checked in today',
    may: { area, role: 'manager' },
    takes: [],
    run: whereToday,
  }),
  'time.home.get': read({
    title: "See one's own home and office location",
    may: { area, role: 'member' },
    takes: [],
    run: ownPlaces,
  }),
  'time.home.set': change({
    title: "Set one's home or office location",
    may: { area, role: 'member' },
    takes: [
      as('position', z.union([FIX, SPOT])),
      text('reason', 300),
      as('kind', z.enum(['home', 'office'])),
      as('source', z.enum(['here', 'map'])),
    ],
    // `spot` keeps its accuracy and device because the union tries FIX first: SPOT would match a
    // reading too, and zod drops the keys a schema doesn't name.
    run: (call, spot, reason, kind, src) => ({ set: setPlace(call, { spot, reason, kind, src }) }),
  }),
  'time.home.withdraw': change({
    title: 'Withdraw a change of home or office',
    may: { area, role: 'member' },
    takes: [id('request')],
    run: withdrawPlace,
  }),
  'time.home.decide': change({
    title: 'Approve or decline a change of home or office',
    may: { area, role: 'member' },
    takes: [id('request'), as('decision', z.enum(['approve', 'decline'])), text('reason', 300), UNDO],
    // The last argument may be left out, hence the empty default.
    run: (call, request, decision, reason, { undo } = {}) =>
      decidePlace(call, request, decision === 'approve', reason, undo),
  }),
  'time.home.undo': change({
    title: 'Undo an approval of a home or office',
    may: { area, role: 'member' },
    takes: [id('request')],
    run: undoPlace,
  }),
  'time.place.search': read({
    title: 'Find a place',
    may: { area, role: 'member' },
    takes: [text('place', 200), orNull(as('near', SPOT))],
    // Looking up a place has to be awaited, so it happens here; `run` only hands over what was
    // found.
    prepare: async (call, [place, near]) =>
      place.length < SHORTEST_SEARCH ? [] : findPlaces(call.office.settings.geocoder, place, near),
    run: call => ({ results: call.prepared }),
  }),
}

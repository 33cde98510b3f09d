/*
 * Gathers the person's own places and the company's offices, has judgeWhere compare a fix with
 * them, and adds the area the fix lies in.
 */
import { areaAt } from '../../../model/time/areas'
import { judgeWhere } from '../../../model/time/judge-where'
import type { CheckInWhere, LocationFix } from '../../../model/time/where'
import type { ReadCall } from '../../kernel/call'
import { timeSettings } from '../settings'
import { placeOf } from './own-places'

/** Where a punch was, by the person's places and the company's offices. */
export function judgePunchPlace(
  call: ReadCall,
  personId: string,
  fix: LocationFix,
  arrivedAt?: CheckInWhere,
): CheckInWhere {
  const places = {
    home: placeOf(call, personId, 'home'),
    office: placeOf(call, personId, 'office'),
    offices: timeSettings(call).offices,
  }
  // `place` comes after the spread, so the area of the fix itself is what counts.
  return { ...judgeWhere(fix, places, arrivedAt), place: areaAt(fix) }
}

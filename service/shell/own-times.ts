import { z } from 'zod'
import type { ReadCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'

/** In which zone and on which clock somebody reads times; the record has their id. */
export const OwnTimes = kind<{ tz?: string; clock?: '12' | '24' }>('own_times', { area: null, about: 'id' })

export function ownTimes(call: ReadCall) {
  const { tz = '', clock = '' } = call.records(OwnTimes).get(call.me.id) ?? {}
  return { tz, clock }
}

export const ZONE = z.string().max(60).refine(isZone, 'is not a time zone')

function isZone(zone: string) {
  if (!zone) return true
  try {
    return Boolean(new Intl.DateTimeFormat('en-GB', { timeZone: zone }))
  } catch {
    return false
  }
}

import { z } from 'zod'
import type { Clock } from '../../model/clock'
import type { ReadCall } from './call'
import { kind } from './store/kind'

interface Times {
  tz?: string
  clock?: Clock
}

/** In which zone and on which clock somebody reads times; the record has their id. */
export const OwnTimes = kind<Times>('own_times', { area: null, about: 'id' })

export function ownTimes(call: ReadCall, person = call.me.id) {
  const { tz = '', clock = '' }: Times = call.records(OwnTimes).get(person) ?? {}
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

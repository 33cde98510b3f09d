/*
 * Schemas for positions sent in calls: a spot within the valid degrees, and a device's reading
 * that adds accuracy, time and device.
 */
import { z } from 'zod'

export const SPOT = z.object({ lat: z.number().min(-90).max(90), lng: z.number().min(-180).max(180) })

/** A position as a device reads it. */
export const FIX = SPOT.extend({
  acc: z.number().min(0),
  ts: z.number(),
  dev: z.enum(['phone', 'computer']),
  tz: z.string().max(60).optional(),
  mock: z.boolean().optional(),
  simulated: z.boolean().optional(),
  approx: z.boolean().optional(),
  age: z.number().min(0).optional(),
})

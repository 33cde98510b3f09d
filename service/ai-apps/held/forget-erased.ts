/*
 * Clears erased data out of held requests and the activity log: a held request goes whole.
 */
import { forgetsErased } from '../../assistant'
import { Activity, HeldActions } from '../records'
import { forgetHeld } from './forget-held'

export const forgetWaiting = forgetsErased('ai-apps.forgetHeld', HeldActions, (call, held, tells) => {
  if (tells(held)) forgetHeld(call, held.id)
})

/**
 * The entry itself stays; only its error text is replaced.
 */
export const forgetFaults = forgetsErased('ai-apps.forgetFaults', Activity, (call, { id, error }, tells) => {
  if (error && tells({ error })) call.records(Activity).change(id, { error: 'It wasn’t done.' })
})

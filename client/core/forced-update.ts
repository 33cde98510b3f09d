import type { AndroidRelease } from '../../model/rpc'
import { listeners } from './listeners'

/** Why this build may not go on, and what replaces it. */
export interface ForcedUpdate extends Partial<AndroidRelease> {
  platform: 'android'
  message: string
}

let wanted: ForcedUpdate | undefined
const updates = listeners<[ForcedUpdate]>()

/** The service refuses this build: whoever shows the update screen is told, once in the page's life. */
export function forceUpdate(update: AndroidRelease | undefined, message: string) {
  if (wanted) return
  wanted = { platform: 'android', ...update, message }
  updates.tell(wanted)
}

/** Lets the next refusal show the screen again. */
export function resetForcedUpdate() {
  wanted = undefined
}

export function onForcedUpdate(listener: (update: ForcedUpdate) => void) {
  if (wanted) listener(wanted)
  return updates.add(listener)
}

/** Whether a stream was refused because this build is too old. */
export async function checkUpdateAnswer(response: Response) {
  if (response.status !== 426) return false
  const answer = await response.json().catch(() => ({}))
  if (answer?.code !== 'update') return false
  forceUpdate(answer.update, answer.error)
  return true
}

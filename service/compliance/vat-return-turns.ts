import type { ReadCall } from '../kernel/call'
import { vatReturnTimes } from './library/vat'
import { settings } from './settings'

/** How often VAT returns are filed, from which day on, as the tasks have it; nothing before the setup. */
export function vatReturnTurns(call: ReadCall) {
  const { answers, turns } = settings.get(call)
  return answers && vatReturnTimes({ ...answers, turns })
}

import type { ChangeCall } from '../../kernel/call'
import { notify } from '../../notify'
import { withRole } from '../../people'
import { outreachSettings } from '../settings'

/** After a long pause, until somebody has looked whom all that waits would still reach at a good time. */
export function switchOff(call: ChangeCall) {
  if (!outreachSettings.get(call).on) return
  outreachSettings.save(call, { on: false })
  notify(call, {
    ...{ to: withRole(call, 'owner'), by: '', kind: 'due', event: 'outreach.off', link: 'outreach.plans' },
    text: 'Outreach is off, as VexoKX was paused for more than a week: look at who is still to be reached, and switch it on again',
  })
}

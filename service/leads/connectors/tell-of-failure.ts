import type { ChangeCall } from '../../kernel/call'
import { type ConnectedService, connectionTo } from '../../kernel/connections'
import { notify } from '../../notify'
import { withRole } from '../../people'

const HOUR_MS = 60 * 60_000

/** Once, after an hour: most faults are over by the next check. */
export function tellOfFailure(
  call: ChangeCall,
  service: ConnectedService,
  { event, text, runBefore }: { event: string; text: string; runBefore: string },
) {
  const { failingSince, lastError } = connectionTo(call, service) ?? {}
  if (!failingSince) return
  const hour = new Date(Date.parse(failingSince) + HOUR_MS)
  if (call.now < hour || new Date(runBefore) >= hour) return
  notify(call, {
    ...{ to: withRole(call, 'owner'), by: '', kind: 'leads', event },
    ...{ text: `${text}: ${lastError}`, link: 'settings.connectors' },
  })
}

/*
 * Notifies the owners once a connected service has been failing for an hour. Callers note the run
 * first, so that lastError is current, and pass the time of the run before it as runBefore.
 */
import type { ChangeCall } from '../../kernel/call'
import { type ConnectedService, connectionTo, hasFailedFor } from '../../kernel/connections'
import { notify } from '../../notify'
import { withRole } from '../../people'

const HOUR_MS = 60 * 60_000

/** Once, after an hour: most faults are over by the next check. */
export function tellOfFailure(
  call: ChangeCall,
  service: ConnectedService,
  { event, text, runBefore }: { event: string; text: string; runBefore: string },
) {
  if (!hasFailedFor(call, service, HOUR_MS, runBefore)) return
  notify(call, {
    ...{ to: withRole(call, 'owner'), by: '', kind: 'leads', event },
    ...{ text: `${text}: ${connectionTo(call, service)?.lastError}`, link: 'settings.connectors' },
  })
}

import type { ChangeCall, ReadCall } from './call'
import { kind, type Rec } from './store/kind'
import type { Sealed } from './store/seal'

/** What a company is connected to: by the names of services, or by an account of which it can have several. */
export type ConnectedService = 'meta' | 'metaLeads' | 'gcal' | `${'outreach' | 'social' | 'target'}:${string}`

/** A connection to a service outside, with how it fares. Its token is opened for the service alone. */
interface Connection {
  token: Sealed
  /** by which people know the token again */
  tokenEnd: string
  /** others beside it, by their names, such as the one with which the service signs */
  secrets?: Record<string, Sealed>
  /** what is asked for there, such as an account */
  of: Record<string, string>
  /** moments; the last one at which it worked, and since when it doesn't */
  lastRun: string
  lastOk: string
  failingSince: string
  lastError: string
  runs: Run[]
}

interface Run extends Record<string, unknown> {
  at: string
  ok: boolean
}

export const Connections = kind<Connection>('connection', { area: null, download: false })

const RUNS_KEPT = 20

export const connectionTo = (call: ReadCall, service: ConnectedService): Rec<Connection> | undefined =>
  call.records(Connections).get(service)

/** An empty token leaves the one that is stored, and so does a secret that isn't given. */
export function connect(
  call: ChangeCall,
  service: ConnectedService,
  of: Record<string, string>,
  token: string,
  more: Record<string, string> = {},
) {
  const known = connectionTo(call, service)
  const opened = token ? { token: call.seal(token), tokenEnd: token.slice(-4) } : known
  if (!opened) return undefined
  const { token: sealed, tokenEnd } = opened
  const runs = known?.runs ?? []
  const given = Object.entries(more).map(([name, value]) => [name, call.seal(value)] as const)
  const secrets = { ...known?.secrets, ...Object.fromEntries(given) }
  const fresh = { lastRun: '', lastOk: '', failingSince: '', lastError: '' }
  return call.records(Connections).put({ ...fresh, id: service, token: sealed, tokenEnd, secrets, of, runs })
}

/** What came of asking the service: its failure stands there until it works again. */
export function noteRun(
  call: ChangeCall,
  service: ConnectedService,
  { error = '', ...run }: Record<string, unknown> & { error?: string | undefined },
  of: Record<string, string> = {},
) {
  const known = connectionTo(call, service)
  if (!known) return
  const at = call.now.toISOString()
  call.records(Connections).change(service, {
    ...{ lastRun: at, lastError: error, of: { ...known.of, ...of } },
    ...(error ? { failingSince: known.failingSince || at } : { lastOk: at, failingSince: '' }),
    runs: [{ at, ok: !error, ...(error && { error }), ...run }, ...known.runs].slice(0, RUNS_KEPT),
  })
}

/** Whether it fails for so long by now, in ms, and didn't at the run before: once, somebody is told. */
export function hasFailedFor(call: ReadCall, service: ConnectedService, long: number, runBefore: string) {
  const { failingSince } = connectionTo(call, service) ?? {}
  if (!failingSince) return false
  const due = new Date(Date.parse(failingSince) + long)
  return call.now >= due && new Date(runBefore) < due
}

export const disconnect = (call: ChangeCall, service: ConnectedService) =>
  call.records(Connections).erase(service)

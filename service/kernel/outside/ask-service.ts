/** Another service said that something is wrong. */
export class OutsideFault extends Error {
  constructor(
    message: string,
    /** of its answer; 0 where nobody was there */
    readonly status = 0,
    readonly answer?: unknown,
  ) {
    super(message)
  }
}

/** A clear no, or nobody there: nothing was done. Whatever else fails may have been done all the same. */
export class Declined extends OutsideFault {}

const PATIENCE = 20_000
/** What `fetch` says when a request never left. */
const NEVER_LEFT = ['ECONNREFUSED', 'ENOTFOUND', 'EAI_AGAIN', 'UND_ERR_CONNECT_TIMEOUT']

export interface Sent {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE' | undefined
  headers?: Record<string, string>
  json?: unknown
  form?: Record<string, string>
  body?: FormData | Uint8Array<ArrayBuffer>
  /** milliseconds */
  patience?: number
}

interface Service {
  /** as people know it */
  name: string
  /** what an answer says is wrong; empty where nothing is */
  faultIn(answer: unknown): string
}

/** Asks another service, which answers in JSON or with nothing. */
export async function askOutside({ name, faultIn }: Service, url: string, sent: Sent = {}) {
  const { json, form, headers, patience = PATIENCE } = sent
  const body = json === undefined ? (form ? new URLSearchParams(form) : sent.body) : JSON.stringify(json)
  const response = await fetch(url, {
    ...{ method: sent.method ?? (body ? 'POST' : 'GET'), redirect: 'error' },
    signal: AbortSignal.timeout(patience),
    headers: { ...headers, ...(json !== undefined && { 'content-type': 'application/json' }) },
    ...(body && { body }),
  }).catch(error => {
    const { code = '' } = (error as { cause?: { code?: string } }).cause ?? {}
    if (NEVER_LEFT.includes(code)) throw new Declined(`${name} can’t be reached. Try again in a while.`)
    throw error
  })
  const answer: unknown = await response.json().catch(() => ({}))
  const fault = faultIn(answer)
  if (response.ok && !fault) return { answer, headers: response.headers }
  // 408 and faults of the service's own say nothing of whether it was done
  const isClear = response.ok || (response.status < 500 && response.status !== 408)
  const says = `${name}: ${fault || `it answered ${response.status}`}`.slice(0, 300)
  throw isClear
    ? new Declined(says, response.status, answer)
    : new OutsideFault(says, response.status, answer)
}

export type Ask = (path: string, json?: unknown) => Promise<unknown>

/** The same for one address and key. */
export const asker =
  ({ address, headers, ...service }: Service & { address: string; headers: Record<string, string> }): Ask =>
  async (path, json) =>
    (await askOutside(service, address + path, { headers, json })).answer

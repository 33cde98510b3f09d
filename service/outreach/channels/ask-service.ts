/** A clear no, or nobody there: nothing was done. Whatever else fails may have been done all the same. */
export class Declined extends Error {}

const PATIENCE = 20_000
/** What `fetch` says when a request never left. */
const NEVER_LEFT = ['ECONNREFUSED', 'ENOTFOUND', 'EAI_AGAIN', 'UND_ERR_CONNECT_TIMEOUT']

interface Asked {
  method?: 'GET' | 'POST'
  headers: Record<string, string>
  body?: unknown
}

export type Ask = <Answer>(path: string, body?: unknown, method?: Asked['method']) => Promise<Answer>

/** Asks another service for JSON. `faultIn` finds what it says is wrong, wherever it says so. */
export function asker(
  { name, address, headers }: { name: string; address: string; headers: Record<string, string> },
  faultIn: (answer: unknown) => string,
): Ask {
  return async (path, body, method = body === undefined ? 'GET' : 'POST') => {
    const response = await fetch(address + path, {
      ...{ method, redirect: 'error', signal: AbortSignal.timeout(PATIENCE) },
      headers: { ...headers, ...(body !== undefined && { 'content-type': 'application/json' }) },
      ...(body !== undefined && { body: JSON.stringify(body) }),
    }).catch(error => {
      const { code = '' } = (error as { cause?: { code?: string } }).cause ?? {}
      if (NEVER_LEFT.includes(code)) throw new Declined(`${name} can’t be reached. Try again in a while.`)
      throw error
    })
    const answer = await response.json().catch(() => ({}))
    const fault = faultIn(answer)
    // 408 and faults of the service's own say nothing of whether it was done
    const isClear = response.ok || (response.status < 500 && response.status !== 408)
    if (response.ok && !fault) return answer
    const says = `${name}: ${fault || `it answered ${response.status}`}`.slice(0, 300)
    throw isClear ? new Declined(says) : new Error(says)
  }
}

import { vi } from 'vitest'
import type { RpcAnswer, RpcEnvelope } from '../../model/rpc'
import { rpc } from './rpc'
import type { Vexo } from './vexo'

/** What comes back for one call: an answer, any HTTP response, a broken connection, or nothing at all. */
export type Reply = RpcAnswer | Response | Error | 'silence'

/** Stands in for the service: answers as the test says and keeps every envelope it was sent. */
export function fakeService(reply: (envelope: RpcEnvelope) => Reply = () => ({ ok: true, data: null })) {
  const service = { sent: [] as RpcEnvelope[], reply }
  vi.stubGlobal('fetch', async (_url: string, { body, signal }: RequestInit) => {
    const envelope = JSON.parse(String(body)) as RpcEnvelope
    service.sent.push(envelope)
    const answer = service.reply(envelope)
    if (answer === 'silence') return untilAborted(signal)
    if (answer instanceof Error) throw answer
    return answer instanceof Response ? answer : Response.json(answer)
  })
  return service
}

/** `rpc` for methods that only exist in a test. */
export const callAny = rpc as unknown as (fn: string, ...args: unknown[]) => Promise<unknown>

function untilAborted(signal?: AbortSignal | null) {
  return new Promise<Response>((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason)))
}

/** Gives the window a width, and what measures it; the test environment has neither. */
export function fakeScreen(width = 1280) {
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: width <= Number(/max-width: (\d+)px/.exec(query)?.[1] ?? 0),
    addEventListener() {},
    removeEventListener() {},
  }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
}

/** Lets papers be laid out, with every font there at once and all letters as wide as nothing. */
export function fakeFonts() {
  vi.stubGlobal(
    'FontFace',
    class {
      async load() {
        return this
      }
    },
  )
  Object.defineProperty(document, 'fonts', { configurable: true, value: new Set() })
}

/** The assistant as a test needs it: whatever it doesn't name does nothing. */
export function fakeVexo(parts: Partial<Vexo> = {}): Vexo {
  const nothing = () => {}
  const later = async () => {}
  return {
    open: false,
    setOpen: nothing,
    toggle: nothing,
    boot: {
      mode: 'act',
      ready: true,
      canSettings: false,
      blocked: '',
      allowance: { cap: 0, pct: 0 },
      threads: [],
    },
    refreshBoot: nothing,
    page: { page: 'home', label: 'Home', params: {} },
    thread: '',
    title: '',
    msgs: [],
    confirms: {},
    running: false,
    unseen: 0,
    newChat: nothing,
    loadThread: later,
    removeThread: later,
    draft: '',
    setDraft: nothing,
    setAttached: nothing,
    attach: nothing,
    ask: nothing,
    handover: nothing,
    answer: nothing,
    reply: nothing,
    stop: nothing,
    setApproval: later,
    consentOk: true,
    consentDeclined: false,
    askConsent: nothing,
    onLive: () => nothing,
    ...parts,
  }
}

import { randomUUID } from 'node:crypto'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { type FakeCall, howItGoes, VOICE_SERVICES } from './voice-services'

interface Asked {
  service: string
  path: string
  body: any
}

/**
 * Answers in place of the outside services that call and write for a company: in tests, and beside `npm run dev`. Each has
 * a folder of its own, such as `/vapi`. Numbers that end in 99 are refused, in 88 get no answer in time.
 */
export async function openOutsideServices(port = 0) {
  const asked: Asked[] = []
  const calls = new Map<string, FakeCall>()
  /** where a service sends its results, and with which secret: what people set there by hand */
  const hooks = new Map<string, { address: string; secret: string }>()

  const server = createServer(async (request, response) => {
    const [, service = '', ...rest] = (request.url ?? '').split('/')
    const path = `/${rest.join('/')}`
    const text = await new Response(request as unknown as BodyInit, { duplex: 'half' } as ResponseInit).text()
    const body = text ? JSON.parse(text) : undefined
    asked.push({ service, path, body })
    const send = (status: number, answer: unknown) =>
      response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(answer))
    if (service === 'hooks') return void send(200, { ok: hooks.set(body.service, body) && true })
    const number = numberIn(body)
    if (number.endsWith('99'))
      return void send(400, { message: 'Not a number', status: 'error', error: NO_SUCH })
    if (number.endsWith('88')) return void request.socket.destroy()
    if (service === 'whatsapp') return void send(200, { messages: [{ id: `wamid.${randomUUID()}` }] })
    const fake = VOICE_SERVICES[service]
    const placed = body && fake?.place(path, body)
    if (!fake || !placed) return void send(fake ? 200 : 404, fake?.agents(path) ?? {})
    const call = { id: randomUUID(), to: placed.to, variables: placed.variables, how: howItGoes(placed.to) }
    calls.set(call.id, call)
    send(200, placed.answer(call.id))
    setTimeout(() => void tell(service, call.id), RINGS)
  })
  await new Promise<void>(resolve => server.listen(port, resolve))
  const address = `http://localhost:${(server.address() as AddressInfo).port}`

  /** What came of a call goes to whoever asked for it; answers how that was taken. */
  async function tell(service: string, id: string, secret?: string, now = new Date()) {
    const [hook, call] = [hooks.get(service), calls.get(id)]
    if (!hook || !call) return undefined
    const message = VOICE_SERVICES[service]?.result(call, secret ?? hook.secret, now)
    const taken = await fetch(hook.address, { method: 'POST', ...message }).catch(() => undefined)
    return taken?.status
  }

  return {
    asked,
    calls,
    hooks,
    tell,
    /** for the setting of the same name */
    outside: (name: string) => `${address}/${name}`,
    close: () => server.close(),
  }
}

const RINGS = 3_000
const NO_SUCH = { code: 131026, message: 'Message undeliverable' }

const numberIn = (body: any) =>
  String(
    body?.to ??
      body?.to_number ??
      body?.phone_number ??
      body?.customer?.number ??
      body?.outbound_calls?.[0]?.to_number ??
      '',
  )

import { randomUUID } from 'node:crypto'
import { createServer, type IncomingMessage } from 'node:http'
import type { AddressInfo } from 'node:net'
import { listAt, textAt } from '../kernel/outside/loose'
import { fakeGoogle } from './google'
import { SOCIAL, signedInAt } from './social-networks'
import { type FakeCall, howItGoes, VOICE_SERVICES } from './voice-services'

interface Asked {
  service: string
  path: string
  // tests look into it
  // biome-ignore lint/suspicious/noExplicitAny: it is what each service's test expects
  body: any
}

/**
 * Answers in place of the outside services that call and write for a company: in tests, and beside `npm run dev`. Each has
 * a folder of its own, such as `/vapi`. Numbers that end in 99 are refused, in 88 get no answer in time, and in 77 want no more
 * from companies on WhatsApp. What came of a call is told to whoever asks, once it is over: at once in daily work, where nobody
 * sends results.
 */
export async function openOutsideServices(port = 0, endsCalls = false) {
  const asked: Asked[] = []
  const calls = new Map<string, FakeCall>()
  const google = fakeGoogle()

  const server = createServer(async (request, response) => {
    const [, service = '', ...rest] = (request.url ?? '').split('/')
    const path = `/${rest.join('/')}`
    const signedIn = (SOCIAL[service] || service === 'google') && signedInAt(path)
    if (signedIn) return void response.writeHead(302, { location: signedIn }).end()
    const text = await textOf(request)
    const isJson = String(request.headers['content-type']).includes('json')
    const body = isJson && text ? JSON.parse(text) : text || undefined
    asked.push({ service, path, body })
    const send = (status: number, answer: unknown = {}, headers = {}) =>
      void response
        .writeHead(status, { 'content-type': 'application/json', ...headers })
        .end(JSON.stringify(answer))
    const number = numberIn(body)
    // LinkedIn wants a backslash before each bracket
    const said = text.replaceAll('\\', '')
    if (number.endsWith('99') || said.includes(REFUSED)) return send(400, NO)
    if (said.includes(SIGNED_OUT))
      return send(401, { ...NO, error: { code: 190, message: 'Session has expired' } })
    if (number.endsWith('88') || said.includes(LOST)) return void request.socket.destroy()
    const network =
      service === 'google'
        ? google.answer(request.method ?? '', path, body)
        : SOCIAL[service]?.(path, body, addressOf())
    if (network) return send(network.status ?? 200, network.body, network.headers)
    if (service === 'whatsapp' && number.endsWith('77'))
      return send(400, { error: { code: 131050, message: 'Opted out' } })
    if (service === 'whatsapp') return send(200, { messages: [{ id: `wamid.${randomUUID()}` }] })
    const fake = VOICE_SERVICES[service]
    const placed = body && fake?.place(path, body)
    const id = path.split('/').at(-1) ?? ''
    // begun anew with every change of the code, it doesn't know the calls before
    const known = calls.get(id) ?? (id.includes('~') ? callTo(id.replace(/.*~/, '+'), id) : undefined)
    if (fake && known) return send(200, known.isOver ? fake.ended(known) : {})
    if (!fake || !placed) return send(fake ? 200 : 404, fake?.agents(path))
    const call = callTo(placed.to, `${randomUUID()}~${placed.to.slice(1)}`, placed.variables)
    calls.set(call.id, call)
    send(200, placed.answer(call.id))
  })
  const callTo = (to: string, id: string, variables: FakeCall['variables'] = {}): FakeCall => ({
    ...{ id, to, variables, how: howItGoes(to), isOver: endsCalls },
  })
  // on a busy machine, one that closes after five seconds does so while the next request is on its way
  server.keepAliveTimeout = 60_000
  const addressOf = () => `http://localhost:${(server.address() as AddressInfo).port}`
  await new Promise<void>(resolve => server.listen(port, resolve))
  const address = addressOf()

  return {
    asked,
    calls,
    google,
    /** for the setting of the same name */
    outside: (name: string) => `${address}/${name}`,
    close: () => server.close(),
  }
}

/** In the text of a post: the network says no, knows the sign-in no more, or nothing comes back. */
const REFUSED = '[refused]'
const SIGNED_OUT = '[signed out]'
const LOST = '[lost]'
/** Read as a no by each of them. */
const NO = {
  ...{ status: 400, code: 1, message: 'Not possible', detail: 'Not possible' },
  error: { code: 131026, message: 'Not possible' },
}

async function textOf(request: IncomingMessage) {
  const pieces: Buffer[] = []
  for await (const piece of request) pieces.push(piece as Buffer)
  return Buffer.concat(pieces).toString('utf8')
}

/** Whom a request is to reach, whatever its service calls that. */
const numberIn = (body: unknown) =>
  ['to', 'to_number', 'phone_number', 'customer.number'].map(name => textAt(body, name)).find(Boolean) ??
  textAt(listAt(body, 'outbound_calls')[0], 'to_number')

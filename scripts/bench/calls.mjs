// Asks the service as a browser does, and tells how long that takes.
import { Agent, request } from 'node:http'

export const port = Number(process.env.BENCH_PORT ?? 8473)
export const OWNER = 'ayesha@padma.example'
const agent = new Agent({ keepAlive: true, maxSockets: 600 })

export function show(what, figure) {
  console.log(`${what.padEnd(54)} ${figure}`)
}

export const call = (t, fn, args = [], idem) => ready(t, fn, args, idem)()

/** A call that is only to be sent: writing thousands of lines down here would hold up what is measured beside it. */
export function ready(t, fn, args, idem) {
  const body = JSON.stringify({ t, fn, args, idem })
  return async () => {
    const answer = JSON.parse(await post('/api', body))
    if (!answer.ok) throw new Error(`${fn}: ${answer.error}`)
    return answer.data
  }
}

export function post(path, body, onData) {
  return new Promise((resolve, reject) => {
    const sent = request({ port, path, method: 'POST', agent: onData ? undefined : agent }, response => {
      let text = ''
      response.setEncoding('utf8')
      response.on('data', piece => {
        text += onData ? '' : piece
        onData?.(piece, sent)
      })
      response.on('end', () => resolve(text))
    })
    // a connection that the service had just closed, as nobody used it
    const isOver = error => sent.reusedSocket && error.code === 'ECONNRESET'
    sent.on('error', error => (isOver(error) ? resolve(post(path, body, onData)) : reject(error)))
    sent.end(typeof body === 'string' ? body : JSON.stringify(body))
  })
}

/** How long most take, and nearly all, while others go on with `meanwhile`. */
export async function howLong(aim, work, { meanwhile = [], others: many = 8, times: count = 100 } = {}) {
  let goesOn = true
  const others = meanwhile.length
    ? Array.from({ length: many }, async (_, at) => {
        while (goesOn) await meanwhile[at++ % meanwhile.length]()
      })
    : []
  const took = await times(work, count)
  goesOn = false
  await Promise.all(others)
  return `${within(took, 0.5)} ms, 95 of 100 within ${within(took, 0.95)} ms (aim: ${aim})`
}

/** In milliseconds, the shortest first. */
export async function times(work, count) {
  const took = []
  while (took.length < count) {
    const began = performance.now()
    await work()
    took.push(performance.now() - began)
  }
  return took.sort((one, other) => one - other)
}

export const within = (took, part) => took[Math.ceil(took.length * part) - 1].toFixed(1)

export async function token({ link }, email = OWNER) {
  const key = new URL(link(email)).searchParams.get('k')
  return (await call('', 'auth.key', [key])).token
}

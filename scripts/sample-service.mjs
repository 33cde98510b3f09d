import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { rmSync } from 'node:fs'

/** Starts the built service on a new sample company, for scripts that look at it from outside. */
export function openSample(port, data, built) {
  rmSync(data, { recursive: true, force: true })
  return openService(port, data, built)
}

/** Starts it on the data that is there. */
export async function openService(port, data, built = 'dist/service') {
  const origin = `http://localhost:${port}`
  if (await isOpen(origin)) throw new Error(`Another service is open at ${origin}. Stop it first.`)
  const env = { ...process.env, PORT: String(port), VKX_DATA: data, VKX_ORIGIN: origin }
  const service = spawn('node', [`${built}/main.js`], { env, stdio: 'ignore' })
  const close = async () => {
    const exit = once(service, 'exit')
    if (service.kill()) await exit
  }
  await untilOpen(origin, service)
  return {
    origin,
    pid: service.pid,
    close,
    /** Signs somebody in, once. */
    link: email => execFileSync('node', [`${built}/cli.js`, 'link', email], { env, encoding: 'utf8' }).trim(),
  }
}

/** However long it takes: a busy machine needs a minute for the sample company, a large company some for its indexes. */
async function untilOpen(origin, service) {
  while (service.exitCode === null && !service.signalCode) {
    if (await isOpen(origin)) return
    await new Promise(resolve => setTimeout(resolve, 100))
  }
  throw new Error('The service did not open. Is it built, and its port free?')
}

const isOpen = origin =>
  fetch(`${origin}/health`).then(
    response => response.ok,
    () => false,
  )

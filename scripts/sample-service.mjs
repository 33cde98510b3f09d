import { execFileSync, spawn } from 'node:child_process'
import { rmSync } from 'node:fs'

/** Starts the built service on a new sample company, for scripts that look at it from outside. */
export async function openSample(port, data) {
  const origin = `http://localhost:${port}`
  const env = { ...process.env, PORT: String(port), VKX_DATA: data, VKX_ORIGIN: origin }
  rmSync(data, { recursive: true, force: true })
  const service = spawn('node', ['dist/service/main.js'], { env, stdio: 'ignore' })
  const close = () => service.kill()
  await untilOpen(origin).catch(error => {
    close()
    throw error
  })
  return {
    origin,
    close,
    /** Signs somebody in, once. */
    link: email =>
      execFileSync('node', ['dist/service/cli.js', 'link', email], { env, encoding: 'utf8' }).trim(),
  }
}

async function untilOpen(origin) {
  for (let tries = 0; tries < 100; tries++) {
    const isOpen = await fetch(`${origin}/health`).then(
      response => response.ok,
      () => false,
    )
    if (isOpen) return
    await new Promise(resolve => setTimeout(resolve, 100))
  }
  throw new Error('The service did not open. Is it built?')
}

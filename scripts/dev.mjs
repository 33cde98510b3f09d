// For daily work: the service, restarted on change, the client with hot reload beside it, and what stands in for outside
// services that call, write and post.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { createServer } from 'node:http'
import { installPackages } from './install.mjs'

installPackages()
const { watchService } = await import('./service-bundle.mjs')
const port = process.env.PORT ?? '8080'
const standInPort = await freePort()
const env = {
  ...process.env,
  PORT: port,
  VKX_ORIGIN: process.env.VKX_ORIGIN ?? 'http://localhost:5173',
  VKX_STAND_IN: String(standInPort),
  VKX_NETWORK_APPS:
    process.env.VKX_NETWORK_APPS ??
    'linkedin=dev:dev facebook=dev:dev x=dev:dev pinterest=dev:dev google=dev:dev',
  VKX_OUTSIDE: process.env.VKX_OUTSIDE ?? `*=http://localhost:${standInPort}`,
}

let service
let standIn
await watchService(() => {
  service?.kill()
  standIn?.kill()
  standIn = spawn('node', ['dist/service/stand-in.js'], { stdio: 'inherit', env })
  service = spawn('node', ['--enable-source-maps', 'dist/service/main.js'], { stdio: 'inherit', env })
})
const client = spawn('node', ['node_modules/vite/bin/vite.js', '--clearScreen', 'false'], {
  stdio: 'inherit',
  env,
})
client.on('exit', stop)
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop)

function stop() {
  service?.kill()
  standIn?.kill()
  client.kill()
  process.exit()
}

/** The ones beside ours may be taken: several people work on one machine. */
async function freePort() {
  const probe = createServer().listen(0)
  await once(probe, 'listening')
  const { port } = probe.address()
  probe.close()
  await once(probe, 'close')
  return port
}

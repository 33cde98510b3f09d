// For daily work: the service, restarted on change, and the client with hot reload beside it.
import { spawn } from 'node:child_process'
import { installPackages } from './install.mjs'

installPackages()
const { watchService } = await import('./service-bundle.mjs')
const port = process.env.PORT ?? '8080'
const env = { ...process.env, PORT: port, VKX_ORIGIN: process.env.VKX_ORIGIN ?? 'http://localhost:5173' }

let service
await watchService(() => {
  service?.kill()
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
  client.kill()
  process.exit()
}

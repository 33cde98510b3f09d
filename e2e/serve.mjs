// A service of its own for the browser tests, on a company that begins anew.
import { rmSync } from 'node:fs'

rmSync(process.env.VKX_DATA, { recursive: true, force: true })
await import('../dist/service/main.js')

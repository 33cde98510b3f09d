// A service of its own for the browser tests, on a company that begins anew.
import { rmSync } from 'node:fs'

rmSync(process.env.VKX_DATA, { recursive: true, force: true })
// no plain path, which would have the types of what is just being built checked as well
await import(new URL('../dist/service/main.js', import.meta.url).href)

// Builds the service, the client, the careers site, and the client's service worker.
import { execFileSync } from 'node:child_process'
import { build } from 'esbuild'
import { buildService } from './service-bundle.mjs'

await buildService()
for (const mode of ['production', 'careers-pages', 'careers'])
  execFileSync('npx', ['vite', 'build', '--mode', mode, '--logLevel', 'warn'], { stdio: 'inherit' })
await build({
  entryPoints: ['client/core/worker/main.ts'],
  outfile: 'dist/client/sw.js',
  bundle: true,
  minify: true,
  format: 'iife',
  target: 'es2022',
})

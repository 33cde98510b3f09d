// Builds the client with Vite, its service worker, and the service, whose packages stay in node_modules.
import { execFileSync } from 'node:child_process'
import { cpSync } from 'node:fs'
import { build } from 'esbuild'

await build({
  entryPoints: { main: 'service/main.ts', worker: 'service/worker.ts', cli: 'service/cli.ts' },
  outdir: 'dist/service',
  bundle: true,
  platform: 'node',
  format: 'esm',
  target: 'node20',
  packages: 'external',
  sourcemap: true,
})
cpSync('service/kernel/pdf/fonts', 'dist/service/fonts', { recursive: true })
execFileSync('npx', ['vite', 'build', '--logLevel', 'warn'], { stdio: 'inherit' })
await build({
  entryPoints: ['client/core/worker/main.ts'],
  outfile: 'dist/client/sw.js',
  bundle: true,
  minify: true,
  format: 'iife',
  target: 'es2022',
})

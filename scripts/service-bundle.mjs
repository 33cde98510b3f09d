import { cpSync } from 'node:fs'
import { build, context } from 'esbuild'

const bundle = {
  entryPoints: { main: 'service/main.ts', worker: 'service/worker.ts', cli: 'service/cli.ts' },
  outdir: 'dist/service',
  bundle: true,
  platform: 'node',
  format: 'esm',
  target: 'node20',
  packages: 'external',
  sourcemap: true,
}

/** Bundles the service's own code, one file a process; packages stay in node_modules. */
export async function buildService() {
  copyFonts()
  await build(bundle)
}

/** Bundles it anew at every change, and calls `built` when that went well. */
export async function watchService(built) {
  copyFonts()
  const onEnd = { name: 'built', setup: build => build.onEnd(({ errors }) => errors.length || built()) }
  const watching = await context({ ...bundle, plugins: [onEnd] })
  await watching.watch()
}

const copyFonts = () => cpSync('service/kernel/pdf/fonts', 'dist/service/fonts', { recursive: true })

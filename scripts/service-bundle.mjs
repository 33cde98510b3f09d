import { execFileSync, spawn } from 'node:child_process'
import { cpSync, existsSync, readdirSync, statSync } from 'node:fs'
import { resolve } from 'node:path'
import { build, context } from 'esbuild'

const bundle = {
  entryPoints: {
    main: 'service/main.ts',
    worker: 'service/worker.ts',
    printer: 'service/printer.ts',
    rewriter: 'service/rewriter.ts',
    cli: 'service/cli.ts',
    learn: 'service/learn.ts',
  },
  outdir: 'dist/service',
  bundle: true,
  platform: 'node',
  format: 'esm',
  target: 'node20',
  packages: 'external',
  sourcemap: true,
}

/** Bundles the service's own code, one file a process or thread; packages stay in node_modules. */
export async function buildService({ outdir = bundle.outdir, modules } = {}) {
  copyFonts(outdir)
  await build({ ...bundle, outdir, plugins: modules ? [withModules(modules)] : [] })
  learnSayings(outdir)
}

/** What the assistant learns from the sayings beside each module takes a minute or more: nobody's question waits for that. */
const learnSayings = outdir =>
  execFileSync('node', [`${outdir}/learn.js`, `${outdir}/learned.bin`], { stdio: 'inherit' })

/** Puts another list of modules in the place of the product's. */
const withModules = modules => ({
  name: 'modules',
  setup: build =>
    build.onResolve({ filter: /^\.\/modules$/ }, ({ importer }) =>
      importer.includes('/service/') ? { path: resolve(modules) } : undefined,
    ),
})

/** With what stands in for outside services during daily work. Bundles it anew at every change, and calls `built` when that went well. */
export async function watchService(built) {
  copyFonts(bundle.outdir)
  let learning
  const ended = ({ errors }) => {
    if (errors.length) return
    if (!existsSync(LEARNED)) learnSayings(bundle.outdir)
    built()
    if (!sayings().some(isNewer)) return
    // that takes a while: until then it answers with what it knew
    learning?.kill()
    learning = spawn('node', [`${bundle.outdir}/learn.js`, LEARNED], { stdio: 'inherit' })
    learning.on('exit', code => code === 0 && built())
  }
  const watchesSayings = {
    name: 'sayings',
    setup: build => {
      build.onResolve({ filter: /\/learn\.ts$/ }, ({ path }) => ({
        path: resolve(path),
        watchFiles: sayings(),
      }))
      build.onEnd(ended)
    },
  }
  const entryPoints = { ...bundle.entryPoints, 'stand-in': 'service/stand-in/main.ts' }
  const watching = await context({ ...bundle, entryPoints, plugins: [watchesSayings] })
  await watching.watch()
}

const LEARNED = `${bundle.outdir}/learned.bin`

const sayings = () =>
  readdirSync('service')
    .map(module => resolve('service', module, 'sayings.txt'))
    .filter(file => existsSync(file))

const isNewer = file => statSync(file).mtimeMs > statSync(LEARNED).mtimeMs

const copyFonts = outdir => cpSync('service/kernel/pdf/fonts', `${outdir}/fonts`, { recursive: true })

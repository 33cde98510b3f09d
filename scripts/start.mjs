// Opens VexoKX on this machine: installs, builds what changed since the last time, and starts the service.
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import './settings.mjs'
import { installPackages, run } from './install.mjs'

const SOURCES = [
  'model',
  'client',
  'service',
  'scripts/build.mjs',
  'scripts/service-bundle.mjs',
  'vite.config.ts',
  'package-lock.json',
]
const NOTE = 'dist/.built'

installPackages()
buildIfChanged()
const service = spawn('node', ['dist/service/main.js'], { stdio: 'inherit' })
// A service that was ended by a signal has no exit code, and that counts as 1.
service.on('exit', code => process.exit(code ?? 1))
// The signal is only passed on: this process stays until the exit of the service, handled above,
// ends it.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal))

function buildIfChanged() {
  const hash = createHash('sha256')
  for (const source of SOURCES) {
    const files = statSync(source).isDirectory()
      ? readdirSync(source, { recursive: true }).map(file => join(source, file))
      : [source]
    // Sorted, as the order of a folder listing must not change the hash. The path goes in with the
    // content, so a renamed file counts as a change too.
    for (const file of files.sort()) if (statSync(file).isFile()) hash.update(file).update(readFileSync(file))
  }
  const state = hash.digest('hex')
  if (existsSync(NOTE) && readFileSync(NOTE, 'utf8') === state) return
  console.log('Building…')
  // The note goes before the build and comes back after it, so a build that was broken off is done
  // again next time.
  rmSync(NOTE, { force: true })
  run('node', ['scripts/build.mjs'])
  writeFileSync(NOTE, state)
}

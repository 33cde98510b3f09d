import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'

const NOTE = 'node_modules/.installed'

/** Installs the packages unless those of this lock file are there. */
export function installPackages() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  if (existsSync(NOTE) && readFileSync(NOTE, 'utf8') === lock) return
  console.log('Installing what VexoKX needs. This takes a minute or two the first time.')
  run('npm', ['ci', '--loglevel=error'])
  writeFileSync(NOTE, lock)
}

/** Runs a command in the open; ends with it when it fails or is killed. */
export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

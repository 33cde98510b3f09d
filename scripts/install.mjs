import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, statSync, writeFileSync } from 'node:fs'

const NOTE = 'node_modules/.installed'
/** npm leaves it once all is there, for whoever ran `npm ci` themselves. */
const NOTE_OF_NPM = 'node_modules/.package-lock.json'

/** Installs the packages unless those of this lock file are there. */
export function installPackages() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  if (existsSync(NOTE) ? readFileSync(NOTE, 'utf8') === lock : isNewer(NOTE_OF_NPM, 'package-lock.json'))
    return
  console.log('Installing what VexoKX needs. This takes a minute or two the first time.')
  run('npm', ['ci', '--loglevel=error'])
  writeFileSync(NOTE, lock)
}

const isNewer = (one, other) => existsSync(one) && statSync(one).mtimeMs > statSync(other).mtimeMs

/** Runs a command in the open; ends with it when it fails or is killed. */
export function run(command, args, options = {}) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', ...options })
  if (status !== 0) process.exit(status ?? 1)
}

// Runs every check there is, side by side where they don't need each other, and says at the end how many tests passed.
import { spawn } from 'node:child_process'
import { cpSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:net'
import { findChromium, which } from './find-chromium.mjs'
import { installPackages, run } from './install.mjs'

const READER = ['tesseract-ocr', 'tesseract-ocr-ben']
const LEARNED = 'service/assistant/engine/learned.bin'
const REPORTS = { unit: 'dist/unit.json', browser: 'dist/browser.json' }

installPackages()
installTools()
for (const report of Object.values(REPORTS)) rmSync(report, { force: true })

const steps = await Promise.all([
  step('types', 'npx', ['tsc', '--noEmit']),
  step('lint', 'npm', ['run', '--silent', 'lint']),
  step('build', 'node', ['scripts/build.mjs']),
])
const built = steps.every(({ name, ok }) => name !== 'build' || ok)
// else each process of the unit tests would learn the sayings by itself
process.on('exit', () => rmSync(LEARNED, { force: true }))
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))
if (built) cpSync('dist/service/learned.bin', LEARNED)
steps.push(
  await step('unit tests', 'npx', [
    'vitest',
    'run',
    '--reporter=default',
    '--reporter=json',
    `--outputFile.json=${REPORTS.unit}`,
  ]),
)
if (built)
  steps.push(
    await step('browser tests', 'npx', ['playwright', 'test'], {
      E2E_PORT: await freePort(),
      ...process.env,
      PLAYWRIGHT_JSON_OUTPUT_NAME: REPORTS.browser,
    }),
  )

const failedSteps = steps.filter(({ ok }) => !ok)
for (const { name } of failedSteps) console.log(`The ${name} failed`)
if (!which('haproxy')) console.log('Left out, as HAProxy is not installed here: several cells at one address')
const counts = [unitCounts(), browserCounts()]
const [passed, failed] = ['passed', 'failed'].map(key => counts.reduce((sum, count) => sum + count[key], 0))
console.log(`${passed} passed, ${failed} failed`)
process.exit(failedSteps.length || failed || !built ? 1 : 0)

/** Runs a step and shows what it printed once it's done, so that steps don't talk over each other. */
function step(name, command, args, env = process.env) {
  return new Promise(resolve => {
    const began = Date.now()
    const output = []
    const child = spawn(command, args, { env, stdio: ['ignore', 'pipe', 'pipe'] })
    for (const stream of [child.stdout, child.stderr]) stream.on('data', piece => output.push(piece))
    child.on('close', code => {
      console.log(
        `\n── ${name}: ${code ? 'failed' : 'done'} in ${((Date.now() - began) / 1000).toFixed(1)} s`,
      )
      process.stdout.write(Buffer.concat(output))
      resolve({ name, ok: code === 0 })
    })
  })
}

/** So that a service that runs on the usual one isn't tested in place of this build. */
function freePort() {
  return new Promise(resolve => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(port))
    })
  })
}

/** A browser, what reads papers, and what stands before several cells; on other people's machines only the browser is a must. */
function installTools() {
  const missing = [
    !findChromium() && 'chromium',
    !which('pdftotext') && 'poppler-utils',
    !which('tesseract') && READER,
    !which('haproxy') && 'haproxy',
  ]
    .filter(Boolean)
    .flat()
  if (!missing.length) return
  if (process.getuid?.() === 0 && which('apt-get')) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', ...missing])
  } else if (!findChromium()) run('npx', ['playwright', 'install', 'chromium'])
}

function unitCounts() {
  const { numPassedTests: passed = 0, numFailedTests: failed = 0 } = read(REPORTS.unit)
  return { passed, failed }
}

function browserCounts() {
  const { expected = 0, flaky = 0, unexpected = 0 } = read(REPORTS.browser).stats ?? {}
  return { passed: expected + flaky, failed: unexpected }
}

function read(file) {
  try {
    return JSON.parse(readFileSync(file, 'utf8'))
  } catch {
    return {}
  }
}

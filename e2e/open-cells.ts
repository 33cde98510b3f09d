/*
 * Runs two copies of the built service and a proxy as child processes, for tests that need to stop
 * and restart them. `openCells` just clears the data and picks ports; processes begin with `start`
 * and `openProxy`, which note them in `running` for `kill` and `close`. Calls go through the proxy
 * with `call` or straight to one cell with `direct`. Whoever opens cells has to close them, which
 * also deletes their data.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { rmSync } from 'node:fs'
import { createServer } from 'node:net'
import { expect } from '@playwright/test'
import type { AnswerOf, ArgsOf, MethodName } from '../model/rpc'
import { startHaproxy } from '../scripts/start-haproxy'

/**
 * Handed to each service as `VKX_FIRST_COMPANY`: 0 for a, and 36 × 36 × 36 × 36 = 1,679,616 for b.
 */
const FIRST = { a: 0, b: 36 ** 4 }
type Name = keyof typeof FIRST

/** Two services that share an address behind HAProxy, as `docs/haproxy` sets it up. */
export async function openCells(data: string, operators: string) {
  rmSync(data, { recursive: true, force: true })
  const [port, a, b] = (await freePorts(3)) as [number, number, number]
  const ports = { a, b }
  const origin = `http://127.0.0.1:${port}`
  const at = { a: `127.0.0.1:${a}`, b: `127.0.0.1:${b}` }
  const running = new Map<Name | 'proxy', ChildProcess>()

  const cells = {
    origin,
    outbox: (cell: Name) => `${data}/${cell}/outbox`,
    async start(cell: Name) {
      const other = cell === 'a' ? 'b' : 'a'
      const env = {
        ...process.env,
        PORT: String(ports[cell]),
        VKX_HOST: '127.0.0.1',
        VKX_DATA: `${data}/${cell}`,
        VKX_ORIGIN: origin,
        VKX_SAMPLE: 'no',
        VKX_FIRST_COMPANY: String(FIRST[cell]),
        VKX_CELL: cell,
        VKX_CELLS: `${other}=http://${at[other]}`,
        VKX_CELL_KEY: 'a long secret',
        OPERATOR_EMAILS: operators,
      }
      // of a group of its own, so that all of its processes can end at the same moment
      running.set(cell, spawn('node', ['dist/service/main.js'], { env, stdio: 'ignore', detached: true }))
      // Returns once the service answers, so a caller can use the cell straight away.
      await untilOpen(`http://${at[cell]}`)
    },
    /** As if its machine lost power. */
    async kill(cell: Name) {
      // The cell must have been started. Its data stays, so `start` can bring it back on the same
      // port with the same folder.
      const main = running.get(cell) as ChildProcess
      const ended = once(main, 'exit')
      // A negative number means the whole process group, whose number is that of the detached
      // child. SIGKILL leaves none of them time to finish writing.
      process.kill(-(main.pid as number), 'SIGKILL')
      await ended
    },
    async openProxy() {
      const places = { VKX_WAY_IN: `127.0.0.1:${port}`, VKX_CELL_A: at.a, VKX_CELL_B: at.b }
      running.set('proxy', startHaproxy(places))
      await untilOpen(origin)
    },
    direct: (cell: Name) => callerAt(`http://${at[cell]}`),
    call: callerAt(origin),
    async close() {
      for (const [name, child] of running) {
        // A process that has already ended, as after `kill`, won't emit `exit` again, and waiting
        // for it would hang.
        if (child.exitCode !== null || child.signalCode) continue
        const ended = once(child, 'exit')
        // Ctrl+C comes twice: from the terminal, and from `npm start`
        for (const signal of name === 'proxy' ? (['SIGKILL'] as const) : (['SIGINT', 'SIGTERM'] as const))
          child.kill(signal)
        // The code is null where a signal ended the process, so just a failing exit code counts as
        // an error.
        const [code] = await ended
        if (code) throw new Error(`${name} ended with ${code}`)
      }
      rmSync(data, { recursive: true, force: true })
    },
  }
  return cells
}

/** Calls as whoever holds the token; it rejects where no answer comes, as where the service refuses. */
const callerAt =
  (origin: string) =>
  async <Fn extends MethodName>(t: string, fn: Fn, ...args: ArgsOf<Fn>): Promise<AnswerOf<Fn>> => {
    const body = JSON.stringify({ t, fn, args })
    const response = await fetch(`${origin}/api`, {
      method: 'POST',
      body,
      signal: AbortSignal.timeout(60_000),
    })
    const answer = await response.json()
    if (!answer.ok) throw new Error(`${answer.code}: ${answer.error}`)
    return answer.data
  }

/**
 * A refused connection counts as "not yet" rather than a failure, and asking goes on for up to two
 * minutes.
 */
const untilOpen = (origin: string) =>
  expect
    .poll(
      () =>
        fetch(`${origin}/health`).then(
          ({ ok }) => ok,
          () => false,
        ),
      { timeout: 120_000 },
    )
    .toBe(true)

async function freePorts(count: number) {
  // Port 0 lets the system choose. The servers are open at the same time, so no two get the same
  // port, and they are closed before the numbers are handed on.
  const servers = Array.from({ length: count }, () => createServer().listen(0, '127.0.0.1'))
  await Promise.all(servers.map(server => once(server, 'listening')))
  const ports = servers.map(server => (server.address() as { port: number }).port)
  await Promise.all(servers.map(server => new Promise(resolve => server.close(resolve))))
  return ports
}

import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import { oneByOne } from './one-by-one'

const run = promisify(execFile)

/** Kilobytes. A PDF of some hundred can ask for more than a machine has. */
const MOST_MEMORY = 1024 * 1024

interface ToolLimits {
  /** milliseconds */
  timeout: number
  /** bytes that it may print */
  maxBuffer: number
  env?: NodeJS.ProcessEnv
}

/** However many files a company sends: each of the processes that work for it reads one at a time. */
const inTurn = oneByOne()

/** What another program of this machine prints, such as one that reads PDFs; it fails alone when it needs too much. */
export async function runTool(tool: string, args: string[], limits: ToolLimits) {
  // it also ends when whoever started it was ended
  const seconds = Math.ceil(limits.timeout / 1000)
  const limited = `ulimit -v ${MOST_MEMORY} 2>/dev/null; ulimit -t ${seconds}; exec "$0" "$@"`
  const { stdout } = await inTurn(() =>
    run('sh', ['-c', limited, tool, ...args], { killSignal: 'SIGKILL', ...limits }),
  )
  return stdout
}

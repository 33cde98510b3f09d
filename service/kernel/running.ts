import { readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

const note = (data: string) => join(data, 'running')

/** Notes which process is open on this data. */
export const markRunning = (data: string) => writeFileSync(note(data), String(process.pid))

export function isRunning(data: string) {
  try {
    return process.kill(Number(readFileSync(note(data), 'utf8')), 0)
  } catch {
    return false
  }
}

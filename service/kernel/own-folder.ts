import { chmodSync, mkdirSync } from 'node:fs'

/** What is kept is for nobody else on this machine, also where the folder was there before. Once, in the main process. */
export function ownFolder(data: string) {
  process.umask(0o077)
  mkdirSync(data, { recursive: true })
  try {
    chmodSync(data, 0o700)
  } catch {
    // a folder of somebody else's, who decides on it
  }
}

import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import Sqlite from 'better-sqlite3'

/** Held until it is released, or for the life of the process; the system lets go of it also when that is killed. */
const claims = new Map<string, Sqlite.Database>()

/** Makes this process the only one that serves or replaces the data here; false while another does. */
export function claimData(data: string, { patience = 5000 } = {}) {
  mkdirSync(data, { recursive: true, mode: 0o700 })
  const claim = new Sqlite(join(data, 'claim.db'), { timeout: patience })
  try {
    claim.exec('BEGIN EXCLUSIVE')
    claims.set(data, claim)
    return true
  } catch (error) {
    claim.close()
    if ((error as { code?: string }).code === 'SQLITE_BUSY') return false
    throw error
  }
}

export function releaseData(data: string) {
  claims.get(data)?.close()
  claims.delete(data)
}

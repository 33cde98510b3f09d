import { createHash, randomBytes } from 'node:crypto'
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { mayRead } from './company-folder'
import { hashOf } from './ids'
import { refuse } from './refusal'
import { seal, unseal } from './store/seal'

const PLAIN_LENGTH = 32
const NO_MASTER_KEY = 'This data is sealed with a master key. Set VKX_MASTER_KEY to the one it was made with.'

export function makeCompanyKey(folder: string, masterKey?: string) {
  if (existsSync(join(folder, 'key'))) throw new Error(`${folder} has a key already`)
  write(folder, randomBytes(PLAIN_LENGTH), masterKey)
}

/**
 * The key that opens a company's sealed texts and files. It lies beside them, so a copy of the folder opens them too,
 * unless it is sealed itself with a master key, which the operator keeps elsewhere.
 */
export function companyKey(folder: string, masterKey?: string) {
  const stored = readFileSync(join(folder, 'key'))
  if (stored.length === PLAIN_LENGTH) return stored
  if (!masterKey) return refuse(NO_MASTER_KEY)
  try {
    return Buffer.from(unseal(hashed(masterKey), { sealed: stored.toString('utf8') }), 'base64')
  } catch {
    return refuse('This data is sealed with another master key than the one in VKX_MASTER_KEY.')
  }
}

/** By which a company is told from another that got its number; empty where none is. */
export const keyMark = (folder: string, masterKey?: string) =>
  mayRead(join(folder, 'key')) ? markOf(companyKey(folder, masterKey)) : ''

export const markOf = (key: Buffer) => hashOf(key.toString('base64'))

/** For a master key that came later than the company. */
export function sealCompanyKey(folder: string, masterKey: string) {
  const stored = readFileSync(join(folder, 'key'))
  if (stored.length === PLAIN_LENGTH) write(folder, stored, masterKey)
}

/** For secrets of the whole service: as plain as the companies' keys while there is no master key. */
export const sealWithMaster = (text: string, masterKey?: string) =>
  masterKey ? seal(hashed(masterKey), text).sealed : `plain:${text}`

export function unsealWithMaster(stored: string, masterKey?: string) {
  if (stored.startsWith('plain:')) return stored.slice('plain:'.length)
  return masterKey ? unseal(hashed(masterKey), { sealed: stored }) : refuse(NO_MASTER_KEY)
}

/** At every moment there is a whole key, or none yet. */
function write(folder: string, key: Buffer, masterKey?: string) {
  const draft = join(folder, `key-${randomBytes(4).toString('hex')}`)
  const stored = masterKey ? seal(hashed(masterKey), key.toString('base64')).sealed : key
  writeFileSync(draft, stored, { mode: 0o600, flag: 'wx', flush: true })
  renameSync(draft, join(folder, 'key'))
}

const hashed = (masterKey: string) => createHash('sha256').update(masterKey).digest()

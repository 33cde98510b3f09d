import { createHash, randomBytes } from 'node:crypto'
import { readFileSync, renameSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { refuse } from './refusal'
import { seal, unseal } from './store/seal'

const PLAIN_LENGTH = 32

export function makeCompanyKey(folder: string) {
  writeFileSync(join(folder, 'key'), randomBytes(PLAIN_LENGTH), { mode: 0o600, flag: 'wx', flush: true })
}

/**
 * The key that opens a company's sealed texts and files. It lies beside them, so a copy of the folder opens them too;
 * with a master key, which the operator keeps elsewhere, it is sealed itself from the next opening on.
 */
export function companyKey(folder: string, masterKey?: string) {
  const file = join(folder, 'key')
  const stored = readFileSync(file)
  const master = masterKey && createHash('sha256').update(masterKey).digest()
  if (stored.length === PLAIN_LENGTH) {
    if (master) replace(file, seal(master, stored.toString('base64')).sealed)
    return stored
  }
  if (!master)
    return refuse('This data is sealed with a master key. Set VKX_MASTER_KEY to the one it was made with.')
  try {
    return Buffer.from(unseal(master, { sealed: stored.toString('utf8') }), 'base64')
  } catch {
    return refuse('This data is sealed with another master key than the one in VKX_MASTER_KEY.')
  }
}

/** At every moment there is a whole key. */
function replace(file: string, text: string) {
  const draft = `${file}-${randomBytes(4).toString('hex')}`
  writeFileSync(draft, text, { mode: 0o600, flag: 'wx', flush: true })
  renameSync(draft, file)
}

import { randomInt, scryptSync, timingSafeEqual } from 'node:crypto'
import type { Accounts } from './accounts'
import { refuse } from './refusal'

const VALID_MINUTES = 10
const MOST_TRIES = 5

/**
 * Six digits sent to an address to prove that it's read by who is here: one in 30 seconds, ten an hour, five tries
 * each. What is counted stays counted when the call that asks is refused.
 */
export function makeCode(accounts: Accounts, purpose: string, email: string, now: Date) {
  const key = `${purpose} ${email}`
  if (!accounts.allows(`code sent ${key}`, 1, { minutes: 0.5 }, now))
    refuse('We just sent a code. Wait half a minute before you ask for another one.', 'wait')
  if (!accounts.allows(`codes ${key}`, 10, { minutes: 60 }, now))
    refuse('Too many codes were sent to this address. Try again in an hour.', 'wait')
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  accounts.db.run(
    'INSERT OR REPLACE INTO code (email, purpose, hash, expires, tries) VALUES (?, ?, ?, ?, 0)',
    email,
    purpose,
    hashOf(key, code).toString('base64'),
    new Date(now.getTime() + VALID_MINUTES * 60_000).toISOString(),
  )
  return code
}

/** Refuses a wrong or old code; a right one works once. */
export function checkCode(accounts: Accounts, purpose: string, email: string, code: string, now: Date) {
  const row = accounts.db.get<{ hash: string; tries: number }>(
    'UPDATE code SET tries = tries + 1 WHERE email = ? AND purpose = ? AND expires > ? RETURNING hash, tries',
    email,
    purpose,
    now.toISOString(),
  )
  if (!row || row.tries > MOST_TRIES) return refuse('This code has run out. Ask for a new one.', 'expired')
  const given = hashOf(`${purpose} ${email}`, code.replaceAll(/\D/g, ''))
  if (!timingSafeEqual(given, Buffer.from(row.hash, 'base64')))
    refuse('That code is not right. Check the newest email and try again.', 'code')
  accounts.db.run('DELETE FROM code WHERE email = ? AND purpose = ?', email, purpose)
}

/** Slow on purpose: with a million codes, a fast hash would tell them to whoever copies the file. */
const hashOf = (salt: string, code: string) => scryptSync(code, salt, 32, { N: 4096 })
